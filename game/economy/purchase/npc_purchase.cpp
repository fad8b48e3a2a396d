/*
 * Handles two dialogs for buying from an NPC. BuyPlugs asks the server for a shop's list, picks
 * its item from the reply, lets the player choose a count and sends NpcBuy; until the reply has
 * come, its button does nothing. BuyPanel needs no list: its fields must hold the name, price and
 * NPC before InitializeBuy runs, and the count goes out in a talk message. BuyPlugs destroys its
 * node on closing, while BuyPanel hides its own and can be filled again. Both show the money
 * through MoneyKindIcon.
 */
#include "economy/purchase/npc_purchase.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "protocol/records/social.h"
#include "tables/itemdefDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/count_picker.h"
#include "ui/panels/awaited_page.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

// Sent with both the request for the list and the purchase, so the two must keep the same number.
static constexpr int32_t npcShop = 20;

void MoneyKindIcon::show(int32_t kind) const
{
    constexpr struct {
        const char* sprite;
        bool isBound;
    } kinds[] = {{"jinbi", false}, {"yuanbao", false}, {"yuanbao", true},
                 {"jinbi", true},  {"jinbi", true},    {"yuanbao", true}};
    // A kind outside 0 to 5 leaves the sprite and the lock as they were. Kind 3, for example, is
    // "jinbi" with the lock.
    if (kind < 0 || kind >= int32_t(std::size(kinds)))
        return;
    money->setSpriteName(kinds[kind].sprite);
    lock->setActive(kinds[kind].isBound);
}

void MoneyKindIcon::showOf(const InterMsg::InterGoods& goods) const
{
    constexpr int32_t kinds = 100;
    // The last two digits are the kind, so a price_type of 203 shows kind 3.
    show(goods.price_type % kinds);
}

// The dialog stands beside the windows and doesn't close with them. So it closes itself when the
// hero leaves the map or the session ends.
void BuyPlugs::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &BuyPlugs::Close_Click);
    listen(LocalMsgType::ResetGameData, &BuyPlugs::Close_Click);
}

void BuyPlugs::SetID(const Text& msg)
{
    // Reads the id up to the first '?' or ',', or the whole text without them: "1170?5" and "1170"
    // both give 1170.
    mType_ID = BQUtil::ParseInt(msg.substr(0, msg.find_first_of("?,")));
    showItem(ItemTran, mType_ID);
    SetName();
    // Listens before asking, so the reply can't come before there is a handler.
    listen(InterMsg::InterProtocol::cResNPCShop, &BuyPlugs::SetData);
    Global::mInterClient->VcoinShopList(npcShop, 0);
    AwaitedPage::begin(node());
}

// If the tables don't have the item, the server is asked to describe it.
void BuyPlugs::SetName()
{
    const Ref<InterMsg::InterItemDef> item = InterClient::TryGetItemDesp(mType_ID);
    if (!item) {
        Global::mInterClient->GetItemDesp(mType_ID, "");
        return nameComes.request(0.5);
    }
    mNameLabel->setText(EquipUtil::GetEffectLabelColor(item->DB->_quality) + item->DB->_name);
    TipsLabel->setText(item->DB->_name + Global::GetTip("B_P_11415"));
}

void BuyPlugs::SetData(const ValueMap& shop)
{
    // Later lists are for other panels.
    unlisten(InterMsg::InterProtocol::cResNPCShop, &BuyPlugs::SetData);
    // If the list has several goods of this type, the first one is taken.
    for (const auto& goods : shop.get("data").to<List<Ref<InterMsg::InterGoods>>>())
        if (!mGood && goods->type_id == mType_ID)
            mGood = goods;
    if (!mGood) {
        Global::Alert("B_P_11414", true, mType_ID);
        return Close_Click();
    }
    ShopID = shop.get("srcid", 0).to<uint32_t>();
    MoneyKindIcon{mPriceTypeSprite, LockSuo}.showOf(*mGood);
    mPriceLabel->setText(std::to_string(mGood->price));
    CountInput->offer(mGood->number, 1,
                      {this, [this](int32_t count) {
                           mTotalPriceLabel->setText(std::to_string(int64_t(mGood->price) * count));
                       }});
}

void BuyPlugs::Buy_Click()
{
    if (!mGood)
        return;
    BuyItemID = mType_ID;
    Global::mInterClient->NpcBuy(ShopID, npcShop, mGood->pos, mGood->good_id, mType_ID,
                                 CountInput->chosen());
    Close_Click();
}

void BuyPlugs::Close_Click()
{
    destroy(node());
}

void BuyPanel::InitializeBuy()
{
    constexpr int32_t mostAtOnce = 99, inGuildShop = 2;
    Ref<itemdefDB> item;
    for (const auto& [id, row, _] : JsonDB::itemdefDBDict)
        if (!item && row->_name == mname)
            item = row;
    // Nothing has been written to the widgets yet, so the exception leaves the dialog as it was.
    if (!item)
        throw KeyFault("Item Info Not Found " + mname);

    namelabel->setText(mname);
    priceLabel->setText(price);
    showItemPicture(icon, *item);
    MoneyKindIcon{money, suo}.show(moneyType);
    // In the guild shop _overlay limits the count too: 20 gives 20, and 999 gives 99.
    numLabel->offer(DisplayMap::mMallState == inGuildShop ? std::min(item->_overlay, mostAtOnce)
                                                          : mostAtOnce,
                    1, {this, &BuyPanel::NumChange});
    node()->setActive(true);
}

void BuyPanel::NumChange(int32_t num)
{
    totalLabel->setText(std::to_string(BQUtil::ParseInt64(price) * num));
}

void BuyPanel::SureButton_Click()
{
    // With talkid 7 and a count of 3 the message is "7||3".
    Global::mInterClient->NpcTalk(uint32_t(npcid),
                                  fmt::format("{}||{}", talkid, numLabel->chosen()), 0, 0);
    CancleButton_Click();
}

void BuyPanel::CancleButton_Click()
{
    node()->setActive(false);
}
