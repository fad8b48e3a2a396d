/*
 * Walks through the wardrobe, the sale, the suits, the portraits and the role page as a player
 * would, tapping widgets by name or label and waiting for a text, a state or an amount. The roads
 * for pieces, portraits and renaming first try without the material or diamonds and then give
 * them, so that both outcomes are seen. In the road for two players, one dresses and speaks while
 * the other looks at him, and meet() keeps them in step.
 */
#include "sandbox/growth/fashion/fashion_roads.h"

#include "actors/hero/player3d_main.h"
#include "engine/widgets/widget.h"
#include "protocol/records/character.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/items/belongings_server.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using namespace sandbox;

namespace wardrobe {
constexpr double unlocking = 3;  // how many seconds a new piece is shown
constexpr int32_t starryRobe = 12102, blossomFrame = 12603;
// These are numbers of pieces, not of items. The items above go into the bag through give and are
// used to unlock a piece, while a piece number goes straight to FashionServer::own.
constexpr int32_t starryRobePiece = 2002, blossomFramePiece = 20003, blossomBubblePiece = 21003;

static bool isWearing(const Ref<Player3D>& model, const char* clothes)
{
    // The figure or its clothes may not be there yet, which counts as not wearing. Only the start
    // of the name is compared, so a name that goes on after the number fits too.
    return model && model->saveClothMode && model->saveClothMode->name().starts_with(clothes);
}
}

Routine FashionPiecesRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("时装");
    co_await tap("衣装");
    co_await tap("星羽法衣");
    co_await see("achieveDesp_lbl", "商城购买");
    co_await picture("without-material");
    co_await tap("achieve_btn");
    co_await see("matitemtip/星羽法衣");
    co_await picture("where-to-get-it");
    co_await tap("matitemtip/close_btn");
    co_await dress();
    co_await frame();
}

Routine FashionPiecesRoad::dress()
{
    // One robe unlocks the piece, and the other is for raising it with upGrade_btn below.
    give(wardrobe::starryRobe, 2);
    co_await tap("active_btn");
    co_await see("modelName_lbl", "星羽法衣");
    co_await realSeconds(wardrobe::unlocking);
    co_await picture("gained");
    co_await tap("unlockpanel/bg_btn");
    co_await tap("dress_btn");
    co_await expect("the robe on the hero",
                    [] { return wardrobe::isWearing(DisplayMap::mTarget, "61002"); });
    co_await tap("upGrade_btn");
    co_await see("upGrade_btn");
    co_await picture("worn-and-raised");
    co_await tap("attr_btn");
    co_await picture("attributes");
    co_await tap("attrBg_btn");
}

Routine FashionPiecesRoad::frame()
{
    give(wardrobe::blossomFrame, 1);
    co_await tap("头像框");
    co_await tap("落花头像框");
    co_await tap("active_btn");
    co_await see("iconName_lbl", "落花头像框");
    co_await realSeconds(wardrobe::unlocking);
    co_await picture("frame-gained");
    co_await tap("unlockpanel/mButton_btn");
    co_await tap("dress_btn");
    co_await picture("frame-worn");
    co_await tap("all_btn");
    co_await picture("all-attributes");
    co_await tap("fashionallattrpanel/close_btn");
    co_await tap("closeBtnSprite");
    co_await picture("in-the-world");
}

Routine FashionSaleRoad::travel()
{
    co_await enterWithEmptyBag();
    // Noted before the purchase, so that the end can ask for exactly 160 less, whatever the role
    // began with: 1000 would have to become 840.
    const int64_t diamonds = held(ItemType::diamonds);
    co_await openFunction("时装");
    co_await tap("衣装");
    co_await tap("星羽法衣");
    co_await tap("achieve_btn");
    co_await tap("matitemtip/时装抢购");
    co_await see("fashionsnatchitem/buyNum_lbl", "剩余1次");
    co_await realSeconds(1);
    co_await picture("goods");
    co_await tap("fashionsnatchitem/btn_spr");
    co_await see("content_lbl", "160钻石");
    co_await tap("确定");
    co_await see("fashionsnatchitem/buyNum_lbl", "剩余0次");
    co_await expectHeld(wardrobe::starryRobe, 1);
    co_await expectHeld(ItemType::diamonds, diamonds - 160);
    // The stock went from 1 to 0, so this tap must bring the refusal instead of the question about
    // the price.
    co_await tap("fashionsnatchitem/btn_spr");
    co_await see("该时装已售罄");
    co_await picture("sold-out");
}

Routine FashionSuitsRoad::travel()
{
    using namespace wardrobe;
    co_await enterWithEmptyBag();
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("时装");
    co_await tap("幻化");
    co_await tap("踏雪乌骓");
    co_await picture("mount");
    co_await tap("法阵");
    co_await picture("magic-array");
    co_await tap("仙印");
    co_await picture("step");
    co_await tap("套装");
    co_await tap("流云套装");
    co_await picture("tiers-to-activate");
    // Nothing is given on this road, so the pieces of the suit must be owned before it begins. The
    // attributes are activated before the suit is put on, because a suit without them is refused,
    // as the attempt with the other suit below shows.
    co_await tap("activeAttr_btn");
    co_await tap("dressSuit_btn");
    co_await expect("the suit's robe on the hero",
                    [] { return isWearing(DisplayMap::mTarget, "61001"); });
    co_await realSeconds(1);
    co_await picture("worn");
    co_await tap("closeBtnSprite");

    co_await tap("典藏套装");
    co_await picture("best-suits");
    co_await tap("dressSuit_btn");
    co_await see("激活全部套装属性后才能穿戴");
    co_await tap("满星属性");
    co_await picture("full-attributes");
}

Routine PortraitsRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("角色");
    co_await tap("换头像");
    co_await picture("portraits");
    const int64_t diamonds = player().role->state<Belongings>().count(ItemType::diamonds);
    // Takes away as many diamonds as the role holds, so that the first portrait is too dear
    // whatever the role began with.
    part<BelongingsServer>().subtract(player(), ItemType::diamonds, diamonds);
    co_await tap("2_3/iconBg");
    co_await tap("attributebuytippanel/btnBuy_btn");
    co_await see("钻石不足，是否前往充值？");
    co_await picture("too-dear");
    // Two windows are open here: the question about buying diamonds is closed first, then the
    // offer of the portrait, before another portrait is tapped.
    co_await tap("取消");
    co_await tap("attributebuytippanel/btnCancel_btn");

    give(ItemType::diamonds, 200);
    co_await tap("2_2/iconBg");
    co_await tap("attributebuytippanel/btnBuy_btn");
    co_await seeGone("headiconpicker");
    co_await expect("the new portrait", [] { return world::self()->GetHeadIcon() == 2; });
    co_await picture("worn");
}

Routine RolePageRoad::travel()
{
    constexpr int32_t renameCard = 1013;
    co_await enterWithEmptyBag();
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("角色");
    co_await picture("role");
    co_await tap("世界等级");
    co_await picture("world-level");
    co_await tap("worldleveltip/close_btn");
    co_await tap("改名");
    co_await see("buysellpanel/改名卡");
    co_await picture("without-card");
    co_await tap("buysellpanel/closeSpr");
    // Without a card, the tap on the rename button led to an offer to buy one. With a card in the
    // bag, the same tap opens the panel for the new name, and the renaming uses up the card.
    give(renameCard, 1);
    co_await tap("改名");
    co_await see("renamepanel/TipLabel", "角色名");
    co_await picture("with-card");
    co_await type("renamepanel/mInput", "云中鹤");
    co_await tap("renamepanel/确定");
    co_await see("rolemsgpanel/nameLabel", "云中鹤");
    co_await expectHeld(renameCard, 0);
    co_await picture("renamed");
}

Routine TwoDressedRoad::wear(Text part, Text piece)
{
    co_await tap(part);
    co_await tap(piece);
    co_await tap("dress_btn");
    // The button's label turns to taking off once the piece is worn. Waiting for it keeps the road
    // from going on to the next part too early.
    co_await see("dress_btn", "卸下");
}

Routine TwoDressedRoad::lead()
{
    using namespace wardrobe;
    // The pieces are owned at once, without items, so no unlocking display has to be waited for or
    // closed.
    for (const int32_t piece : {starryRobePiece, blossomFramePiece, blossomBubblePiece})
        part<FashionServer>().own(player(), piece);
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("时装");
    co_await wear("衣装", "星羽法衣");
    co_await wear("头像框", "落花头像框");
    co_await wear("聊天气泡", "落花气泡");
    co_await picture("bubble");
    co_await tap("closeBtnSprite");
    co_await tap("ChatButton");
    co_await type("mInputMsg", "看看我的新衣！");
    co_await tap("chatpanel/send");
    co_await picture("said");
    // The first meeting tells the other player that the clothes are on and the words are said. The
    // second keeps this routine from ending before he has looked at everything.
    co_await meet();
    co_await meet();
}

Routine TwoDressedRoad::accompany()
{
    co_await meet();
    co_await expect("his new robe", [this] { return wardrobe::isWearing(otherFigure(), "61002"); });
    co_await picture("his-robe");
    co_await tap("ChatButton");
    co_await picture("his-words");
    // The portrait beside the words leads to the speaker's card, so this step needs the message
    // that lead sent before the first meeting.
    co_await tap("chatpanel/mTouXiang");
    co_await see("friendattributepanel/mName", LoginServer::veteranName);
    co_await picture("his-card");
    co_await tap("查看信息");
    co_await tap("Pos-4");
    co_await picture("his-sword");
    co_await meet();
}
