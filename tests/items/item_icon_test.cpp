/*
 * Tests item cells and the panels around them, from counts and comparison tags to tips, wearing,
 * sources and worn slots. The fixture prepares a hero with sample items, and showItem refills the
 * icon in a shared holder, so one fill can affect the next. Wearing is checked through recorded
 * requests, and tips and offers through messages whose listeners are set up before the tap.
 * Several results depend on time, so the tests let it pass before they read.
 */
#include "engine/widgets/label.h"
#include "items/cells/attribute_button.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_tips_goto_btn_data.h"
#include "items/obtaining/better_item_tip.h"
#include "net/changed_item.h"
#include "protocol/records/item.h"
#include "sandbox/items/tip_exhibits.h"
#include "sandbox/items/tip_samples.h"
#include "tests/kit/screen.h"
#include "ui/dialog/tip_param.h"

namespace {

using InterMsg::InterItem;
using testing::ElementsAre;

struct ItemIcon : Screen {
    // The samples have to be held before a test starts, as some tests read pieces such as
    // hero().mItems.at(-3804) without putting them there.
    ItemIcon()
    {
        hero().mLevel = 90;
        TipSamples::holdExhibits();
    }

    // Ties the icon to a concrete item and not just to a type, so that its position counts too;
    // kind selects the panel whose buttons the tip offers.
    Ref<PubItemInitData> iconOf(const Ref<InterItem>& item, PubItemUIType kind = {}) const
    {
        const auto icon = showItem(holder, item->mTypeID, 1, [&](ItemParam& param) {
            param.mItem = item;
            param.UIType = kind;
        });
        frames();
        return icon;
    }
    // The duration of 1 keeps the piece whole, since a worn slot is crossed out at 0.
    static Ref<InterItem> itemAt(int32_t position, int32_t type)
    {
        const auto item = make<InterItem>();
        item->mPosition = position, item->mTypeID = type, item->mDuration = 1;
        return item;
    }

    const Ref<Node> holder = addNode(panel);
};

TEST_F(ItemIcon, ShowsItsCountInTheFormAskedFor)
{
    // A single piece shows no number, which is reported as a dash. 150000 is written in units of
    // ten thousand, 15.0万. mAlwaysShowNum brings out even a 0, and showText takes the place of the
    // number.
    const auto count = [&](int64_t number, const IconLook& look = {}) {
        const auto icon = showItem(holder, 7001, number, look);
        return icon->mNumObj->active() ? Label::strip(icon->mNumLabel->text()) : "-";
    };
    EXPECT_EQ(count(1), "-");
    EXPECT_EQ(count(150000), "15.0万");
    EXPECT_EQ(count(0, [](ItemParam& icon) { icon.mAlwaysShowNum = true; }), "0");
    EXPECT_EQ(count(1, [](ItemParam& icon) { icon.showText = "满"; }), "满");

    const auto cost = showCost(holder, 7001, 20);
    EXPECT_EQ(cost->mNumLabel->text(), "[CB0A05]12[-]/20");
    // The count is changed first and announced afterwards, so that the label finds 12 + 8 = 20
    // when the message reaches it. The currency below has a message of its own.
    client->BagItemNumAdd(7001, 8);
    MsgDispatch::SendMsg(Id::cNotifyItemChange, ChangedItem().toMap(), true);
    EXPECT_EQ(Label::strip(cost->mNumLabel->text()), "20/20");

    constexpr int32_t diamonds = 19008;
    client->CurrencyNumDic.set(diamonds, 5);
    const auto price = showCost(holder, diamonds, 60);
    client->CurrencyNumDic.set(diamonds, 300);
    MsgDispatch::SendMsg(Id::cNotifyGameMoneyChange, {}, true);
    EXPECT_EQ(Label::strip(price->mNumLabel->text()), "300/60");
}

TEST_F(ItemIcon, KeepsNothingOfItsLastFill)
{
    // Sets flags that the later fills leave out, so whatever is still visible then is a leftover
    // in the reused icon.
    const auto icon = showItem(holder, 20304, 1, [](ItemParam& param) {
        param.BiaoQian = param.ShowItemName = param.IsSetGrey = true;
    });
    load();
    EXPECT_TRUE(icon->ItemEffect->node()->active());
    showItem(holder, 0);
    EXPECT_FALSE(icon->ItemTex->mainTexture());
    EXPECT_FALSE(icon->mQua->grey());
    showItem(holder, 20304);
    load();
    EXPECT_TRUE(icon->ItemTex->mainTexture());
    EXPECT_FALSE(icon->Biaoqian->active() || icon->itemName_lbl->node()->active());
}

TEST_F(ItemIcon, TellsWhetherAPieceIsBetterThanTheWornOne)
{
    hero().mPlayerSystemLevelDic.set(300, 2);
    // With its phase raised to 5, 320002 gets the same tag as 20303 when compared with the 320001
    // worn at -3804. 320001 itself is no better than the worn one and gets no tag.
    row(JsonDB::itemdefDBDict, 320002)._phase = 5;
    hero().mItems.at(-3804)->DB = JsonDB::Get_itemdefDB(320001);
    const std::pair<int32_t, const char*> cases[] = {
        {20303, "img_lsejt"},
        {20101, "img_hsejt"},
        // The worn sword is of the same type, so the pieces' own power decides.
        {20202, "img_hsejt"},
        {20405, "img_jinzhi"},
        {21303, "img_jinzhi"},
        {7001, "null"},
        {320001, "null"},
        {320002, "img_lsejt"},
    };
    for (const auto& [type, sprite] : cases) {
        const auto icon = showItem(holder, type, 1, [&](ItemParam& param) {
            param.mItem = itemAt(9, type);
            param.ShowTag = true;
            param.TargetPos = -4;
        });
        EXPECT_EQ(icon->mTag->spriteName(), sprite) << type;
    }
}

TEST_F(ItemIcon, OffersTheButtonsOfItsPanel)
{
    using enum PubItemUIType;
    // Lets the piece be destroyed, which adds the last button for position 12000. At the worn
    // position -3802 the last button takes the piece off instead.
    row(JsonDB::itemdefDBDict, 320001)._destroy = 1;
    const ValueList requested = hear("MatItemTip_Show_Tip");
    const struct {
        int32_t position;
        PubItemUIType panel;
        const char* buttons;
    } cases[] = {
        {12000, FourSysEqpBag, "穿戴强化套装销毁"},
        {12000, FourSysEqpStr, "套装销毁"},
        {-3802, FazhenSystem, "更换强化套装脱下"},
        {-3802, FourSysSuit, ""},
        {9, Default, ""},
    };
    for (const auto& [position, panel, buttons] : cases) {
        tap(iconOf(itemAt(position, 320001), panel)->node());
        // A tap may be the first of two, so the tip is held back for a moment and the test has to
        // wait for it.
        pass(0.4);
        // One tip is expected in every round, because taken empties the list.
        ASSERT_EQ(requested.size(), 1);
        Text captions;
        for (const auto& button :
             taken<ValueMap>(requested)[0].at("buttons").to<List<Ref<ButtonParam>>>())
            captions += button->ButtonFont;
        EXPECT_EQ(captions, buttons);
    }
}

TEST_F(ItemIcon, WearsAtASecondTapAndAsksBeforeASuitIsLost)
{
    const ValueList requested = hear("MatItemTip_Show_Tip");
    const Ref<Calls> used = replace("ClientRequests", "BagUseItem");
    const auto piece = itemAt(12005, 320001);
    hero().mItems.set(12005, piece);
    const auto icon = iconOf(piece);
    // Two clicks in a row count as a second tap. The half second after them would bring up the tip
    // of a single tap, and none may come.
    const auto tapTwice = [&] {
        icon->On_Click();
        icon->On_Click();
        pass(0.5);
    };
    tapTwice();  // the hero's level is too low, but that is for the server to decide
    EXPECT_THAT(used->made, ElementsAre("12005 320001 1 300 0"));
    EXPECT_TRUE(requested.empty());
    pass(10);  // no answer comes, so he may try again

    // With this level set, wearing the piece would cost a suit, so a dialog asks first and the
    // number of requests stays at 1.
    hero().mPlayerSystemLevelDic.set(300, 2);
    tapTwice();
    EXPECT_EQ(used->made.size(), 1);
    iconOf(itemAt(12006, 320002));  // the icon gets another piece behind the dialog
    tap("确定");
    // The second request names 12005 and not 12006, so the dialog has kept the piece it asked
    // about.
    EXPECT_THAT(used->made, ElementsAre("12005 320001 1 300 0", "12005 320001 1 300 0"));
}

TEST_F(ItemIcon, OfABetterItemIsPutOnAfterFourSeconds)
{
    constexpr int32_t weaponPlace = -4;
    const Ref<Calls> used = replace("ClientRequests", "BagUseItem");
    // An offer is a bag position followed by a type; both reappear at the start of the request, 3
    // 20304.
    const List<int32_t> offer{sandbox::tipExhibits::BetterWeapon, 20304};
    open<ChangItemTipsData>("changitemtipspanel", offer);
    // After 2.2 of the four seconds 1.8 are left, which the panel shows as 1.
    pass(2.2);
    EXPECT_EQ(read("ZHANDOULI"), "+4480");
    EXPECT_EQ(read("TIME"), "1 秒后自动装备");
    tap("changitemtipspanel/close_btn");
    pass(4);
    EXPECT_TRUE(used->made.empty());

    const Ref<InterItem> weapon = hero().mItems.at(offer[0]);
    hero().mItems.remove(offer[0]);
    open<ChangItemTipsData>("changitemtipspanel", offer);
    hero().mItems.set(offer[0], weapon);  // a script may offer it before the server has told of it
    pass(4.3);
    EXPECT_THAT(used->made, ElementsAre("3 20304 1 0 0"));
    EXPECT_FALSE(UIManager::IsPanelDisplay("changitemtipspanel"));

    // The former weapon has the offered type too and ends up at the offered position. A match of
    // type and position is therefore not enough to put it on; doing so would undo the hero's own
    // change.
    const auto former = itemAt(weaponPlace, offer[1]);
    hero().mItems.set(weaponPlace, former);
    open<ChangItemTipsData>("changitemtipspanel", offer);
    former->mPosition = offer[0];  // he puts the better one on himself
    hero().mItems.set(offer[0], former);
    hero().mItems.set(weaponPlace, weapon);
    pass(4.3);
    EXPECT_EQ(used->made.size(), 1) << "the former one stays in the bag";
}

TEST_F(ItemIcon, HasSourcesThatAllLeadSomewhere)
{
    const auto source = show<ItemTipsGotoBtnData>("itemtipsgotobtn");
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    const ValueList offers = hear(LocalMsgType::BUYSELLITEM);
    // Clears the recorded arguments first, so an empty result means that this entry opened no
    // panel.
    const auto follow = [&](const Text& entry) {
        opened->arguments.clear();
        source->InitData(entry, 190101);
        source->BgClick();
        return opened->arguments;
    };
    // The text after # is passed on as the argument, and without it the item's own type, 190101,
    // takes its place. The entry with a semicolon opens no panel and sends its second part as an
    // offer.
    EXPECT_EQ(follow("1131#7")[1], Value("7"));
    EXPECT_EQ(follow("1047")[1], Value(190101)) << "the talisman itself is to be fused";
    EXPECT_TRUE(follow("1131;5003_2").empty());
    EXPECT_THAT(texts(offers), ElementsAre("5003_2"));
}

TEST_F(ItemIcon, OfAWornSlotHasOneStarAndIsCrossedWhenBroken)
{
    const auto slot = show<AttributeButton>("attributebutton");
    const auto weapon = itemAt(-4, 20304);
    weapon->mUpgradeCount = 5;
    slot->SetItem(weapon);
    // The label shows the 15 set here and not the 5 of the weapon, with a single star beside it
    // instead of one for each upgrade.
    slot->SetUpgradeCount(15);
    frames();
    EXPECT_EQ(slot->mUpgradeCount->text(), "[00B1FF]15");
    ASSERT_EQ(slot->mUpgradeCount->node()->childCount(), 1);
    EXPECT_EQ(slot->mUpgradeCount->node()->below<Sprite>()->spriteName(), "xing2_lan");
    EXPECT_EQ(slot->ItemEffect->spriteName(), "head_kuang01");
    EXPECT_FALSE(slot->spriteX->active());
    // The slot looks at its item again as frames run, so the cross appears without a second
    // SetItem.
    weapon->mDuration = 0;
    frames();
    EXPECT_TRUE(slot->spriteX->active());
}

}
