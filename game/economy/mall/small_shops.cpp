/*
 * Holds a cell for an item of a shop and a window for a discounted gift. The cell is blank until
 * InitGood fills it; a tap then sends the item and the shop on as text, and a drag becomes a
 * message of its own. The gift window talks to the server by IconTalk: it asks for the gift when
 * it starts, shows the items from the reply and sends a second request when the player buys.
 */
#include "economy/mall/small_shops.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void ShopItemData::onCreate()
{
    // These values stand until InitGood finds the item's row.
    mLevelObj->setActive(false);
    NumObj->setActive(false);
    mQuaBG->setSpriteName("wupink_0");
    mValueType->setSpriteName("jinbi2");
    mValueLabel->setText("0");
}

void ShopItemData::InitGood(const Ref<shop_itemDB>& good)
{
    constexpr int32_t frameSize = 68;
    mGood = good;
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(good->_itemid);
    if (!item)
        return;
    EquipUtil::SetItemQua(mQuaBG, item->_quality, frameSize);
    EquipUtil::SetItemEffect(mQuaEffect, item->_quality);
    showItemPicture(mIcon, *item);
    NumLabel->setText(std::to_string(good->_buypile));
    // A single piece shows no number.
    NumObj->setActive(good->_buypile > 1);
    mNameLabel->setText(item->_name);
    mNameLabel->setColor(EquipUtil::GetLabelColor(item->_quality, false));
    // The sprites for money are named after the item id of the money.
    mValueType->setSpriteName(std::to_string(good->_moneyid));
    mValueLabel->setText(StringHelper::IntToCommaString(good->_price));
    EquipUtil::SetEquipType(mLevelObj, mLevelLabel, item->_item_id);
}

void ShopItemData::On_Click()
{
    // A cell that hasn't been filled ignores the tap. Item 1170 of shop 5 is sent as "1170_5",
    // without the count of purchases left that the mall's cells add.
    if (mGood)
        MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM,
                             fmt::format("{}_{}", mGood->_itemid, mGood->_shopid), true);
}

void ShopItemData::On_DragStart()
{
    swipe.begin();
}

void ShopItemData::On_DragEnd()
{
    // What swipe.end() returns becomes part of the message's name, so each outcome has a name of
    // its own to listen for.
    MsgDispatch::SendMsg("EquipShop_" + swipe.end(), {}, true);
}

static void talkOfGift(const Text& request)
{
    Global::mInterClient->IconTalk("LowPriceGift", {}, request);
}

void DiscountShopping::onCreate()
{
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &DiscountShopping::ShowGift);
}

void DiscountShopping::onStart()
{
    // The listener is in place since onCreate, so the reply to this request can't be missed.
    talkOfGift("100");
}

// Shows the items of the gift. The server sends them as "6_1170_4001", in which the first number
// isn't read.
void DiscountShopping::ShowGift(const ValueMap& talk)
{
    constexpr int32_t giftWindow = 64, most = 11;
    // Other talks arrive by the same event, and only this pair of ids belongs to the gift.
    if (talk.get("windowid") != Value(giftWindow) || talk.get("talkid") != Value(0))
        return;
    const Text offer = talk.get("msg", Text()).to<Text>();
    // Text from a question mark on is cut off; without one, find gives npos and the whole text is
    // kept.
    const List<Text> fields = TableText::entries(offer.substr(0, offer.find('?')), '_');
    fields.removeIf([](const Text& field) { return field.empty(); });
    Rewards gift;
    // Starting at 1 leaves out the first field, and the limit of 12 keeps at most 11 items.
    // "6_1170_4001" gives one piece each of 1170 and 4001. An empty offer gives an empty gift.
    for (int32_t i = 1; i < std::min(fields.size(), 1 + most); ++i)
        gift.entries.push_back({BQUtil::ParseInt(fields[i]), 1});
    showRewards(mItemPanel, gift);
}

void DiscountShopping::Buy()
{
    Global::UIOpenSound();
    talkOfGift("101");
    // The window closes without waiting for an answer to the purchase.
    Close();
}

void DiscountShopping::Close()
{
    UIManager::Close("discountshopping");
}
