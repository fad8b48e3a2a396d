/*
 * Runs the buy dialog from one stored parameter. Init reads it into an offer, shows the item and
 * hands the picker its range; the picker reports the chosen count to SetNumPrice, which writes the
 * price and the button. Buy_Click reads the parameter again, and either starts over with a changed
 * price or calls the offer's buy function with the count. An offer without that function leaves
 * the description of the item, with the sale part hidden.
 */
#include "economy/purchase/buy_sell_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "items/tips/tip_lines.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/render_order.h"
#include "ui/color_format_helper.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/count_picker.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

namespace {

// Returns the item's description. That of a god soul has gaps for numbers, which stand in another
// column.
Text descriptionOf(const itemdefDB& row)
{
    const bool hasNumbers =
        InterItemDef::IsGodHood(row._item_id) && TableText::entries(row._use).size() > 1;
    return hasNumbers ? tipLines::ofGodHood(row, 1) : row._desp;
}

Text countLine(const GoodsOffer& offer)
{
    constexpr int32_t anyNumber = 0;
    // Sold out is tested before the number, because a left of 0 would otherwise read as any
    // number, and one below 0 as a request to show how many the player has.
    if (offer.isSoldOut)
        return Global::GetTip("B_S_L_10992") + "0";
    if (offer.left > anyNumber)
        return Global::GetTip("B_S_L_10992") + std::to_string(offer.left);
    return offer.left == anyNumber
               ? Global::GetTip("B_S_L_11000")
               : Global::GetTip("B_S_L_10991") +
                     std::to_string(InterItemDef::GetItemNumInBag(offer.typeId));
}

Text levelLine(const itemdefDB& row)
{
    return row._need_level > 1 ? Global::GetTip("B_S_L_10993") + std::to_string(row._need_level)
                               : Global::GetTip("B_S_L_10994");
}

Text powerLine(const itemdefDB& row)
{
    // Whole division picks the ids from 100000 to 119999: 105123 / 10000 is 10.
    const bool isArtifact = row._item_id / 10000 == 10 || row._item_id / 10000 == 11;
    return fmt::format("{}: {}", Global::GetTip(isArtifact ? "M_I_T_L_10886" : "M_I_T_L_10883"),
                       row._combat_effectiveness);
}

}

void BuySellData::onCreate()
{
    sale->setActive(false);
    listen("BuySell_SetShenHunBlueprint", &BuySellData::SetShenHunBlueprint);
}

void BuySellData::Init(const Value& param)
{
    goods = param;
    // Without a readable parameter the offer falls back to its defaults, so nothing of the goods
    // shown before can still be bought.
    offer = GoodsOffer::read(goods).value_or(GoodsOffer());
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(offer.typeId);
    if (!row)
        return;
    showItem(mICON, offer.typeId, 1, [](ItemParam& icon) { icon.CanClick = false; });
    ShowName();
    mDesp->setText(descriptionOf(*row));

    sale->setActive(bool(offer.buy));
    // most() is at least 1, so the clamp has a valid range: with most() 5 a first count of 0
    // becomes 1 and one of 9 becomes 5.
    if (offer.buy)
        mNumInput->offer(offer.most(), std::clamp(offer.first, 1, offer.most()),
                         {this, &BuySellData::SetNumPrice});
}

void BuySellData::ShowName()
{
    // Needs an item that is in the table. Init returns before this call if there is no row.
    const itemdefDB& row = *JsonDB::Get_itemdefDB(offer.typeId);
    const int32_t type = row._item_id;
    const bool isStacked = InterItemDef::IsMaterial(type) || InterItemDef::IsBaoXiang(type);
    const Text kind = isStacked || InterItemDef::IsGodHood(type)
                          ? Global::GetTip("B_S_L_10990") + row._type_desp
                          : row._type_desp;
    mName->setText(isStacked ? kind + '\n' + countLine(offer) + '\n' + levelLine(row)
                             : kind + '\n' + levelLine(row) + '\n' + powerLine(row));
}

void BuySellData::onStart()
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(offer.typeId);
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        row ? row->_name : Global::GetTip("Buy_tip"), mBG, {this, &BuySellData::Close},
        PubBgBlueprintType::BgType1, 480, 480);
    frame->isBgShieldClosed = true;
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame, true);
}

void BuySellData::SetNumPrice(int32_t count)
{
    const Text total = std::to_string(offer.total(count));
    Global::SetPrice(Global::GetMoneyTypeSpriteName(offer.moneyId), total, mPriceType,
                     mPriceTypeTex, mPrice);
    // Affordable means that the player can pay for one piece. That is enough to judge the whole
    // total, since most() then keeps the count within what he can pay.
    mPrice->setColor(offer.isAffordable() ? ColorFormatHelper::GetDefaultColor()
                                          : ColorFormatHelper::GetEnoughColor(false));
    BtnName_lbl->setText(Global::GetTip(offer.buttonKey, total));
}

// The dialog closes before it buys. So it doesn't cover what the purchase has to say, and nothing
// is bought twice.
void BuySellData::Buy_Click()
{
    if (const auto now = GoodsOffer::read(goods); now && now->price != offer.price)
        // A discount has just run out or begun, so the player sees the new price first.
        return Init(goods);
    // An offer that closes the dialog gives up its function here, so a second click finds none and
    // returns. One that stays open is copied and can buy again.
    const auto buy = offer.staysOpen ? offer.buy : std::exchange(offer.buy, nullptr);
    if (!buy)
        return;
    if (!offer.staysOpen)
        UIManager::Close("buysellpanel");
    buy(mNumInput->chosen());
}

void BuySellData::Resource_Click()
{
    ItemTip{.type = offer.typeId}.showNext();
}

void BuySellData::Close()
{
    Global::CloseButtonSound();
    UIManager::Close("buysellpanel");
}

void BuySellData::SetShenHunBlueprint(const Ref<Node>& blueprint)
{
    // A second event replaces the earlier model instead of adding another one.
    if (mShenhunItem)
        destroy(mShenhunItem);
    hideItem(mICON);
    mShenhunItem = Global::AddWidget(mICON, blueprint);
    if (const auto order = mShenhunItem->component<RenderQueueBySprite>()) {
        order->useSharedMaterial = false;
        order->SetRenderAction(order->centerSprite);
        order->ForeceUpdate();
    }
}
