/*
 * Lists the marriage rings on offer and lets the player buy or choose one. The panel first settles
 * which ring is worn: 0 at once for a single or divorced player, otherwise the id that an event
 * brings after a request to the server. That id goes into each row together with the item, its
 * currency and its price, and the row picks its buttons from it and from the bag. A choice goes
 * out as an event and closes the panel; a purchase passes a question before it is ordered.
 */
#include "marriage/ring/marry_select_ring_panel_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/base/clock.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/shopsystem.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/marriageDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::MarrySystemLogic;

void MarrySelectRingItemData::SetData(int32_t ring, int32_t currency, int32_t price, int32_t worn)
{
    itemID = ring;
    moneyID = currency;
    moneyNum = price;
    curRingId = worn;
    showItem(item_tf, itemID);
    name_lbl->setText(itemName(itemID));
    moneyIcon_spr->setSpriteName(Global::GetMoneyTypeSpriteName(moneyID));
    moneyNum_lbl->setText(std::to_string(moneyNum));
    isUsed_go->setActive(itemID == curRingId);
    // Item ids serve as ranks here. If ring 30 is worn, ring 20 is greyed and ring 40 is not.
    Global::SetGreyRecursively(buy_btn, itemID < curRingId);
    // Comes last because it compares the ids set above.
    UpdateStatus();
}

bool MarrySelectRingItemData::offers(int32_t itemType) const
{
    return itemType == itemID;
}

void MarrySelectRingItemData::noteChange()
{
    // Any change in the number of this ring counts as the answer to a purchase, whatever caused
    // it.
    buying.answered();
    UpdateStatus();
}

void MarrySelectRingItemData::UpdateStatus()
{
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(itemID);
    const bool isWorn = itemID == curRingId;
    // At most one of the two buttons shows. The worn ring has neither, a ring with none in the bag
    // has the buy button, and one with two in the bag has the select button.
    buy_btn->setActive(!isWorn && held < 1);
    select_btn->setActive(!isWorn && held > 0);
    ownNum_lbl->setText(held > 0 ? Global::GetTip("A_P_D_11480") + std::to_string(held) : "");
}

void MarrySelectRingItemData::SelectClick()
{
    // Sent before closing, so that itemID is read while the row still exists.
    MsgDispatch::SendMsg(MarrySystemLogic::CLICK_RING_ITEM, itemID);
    UIManager::Close("marryselectringpanel");
}

static Ref<shop_itemDB> goodsOf(int32_t item)
{
    // Takes the first goods that sell this item; none if the table has no match.
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_itemid == item)
            return goods;
    return nullptr;
}

void MarrySelectRingItemData::BuyClick()
{
    // Holds to the rule that SetData shows by greying, should a click come through all the same.
    if (itemID < curRingId)
        return;
    const auto logic = ModelManager::Get<MarrySystemLogic>();
    // The price is checked beforehand only while isPopWindow is set.
    if (logic->isPopWindow &&
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(moneyID, moneyNum, true, false))
        return;
    // Builds the question from the row's state at the time it is called, and gives none once
    // UpdateStatus has hidden the buy button.
    const auto offer = [this]() -> std::optional<Question> {
        if (!buy_btn->active())
            return {};  // the player has this ring by now
        const Text price = std::to_string(moneyNum) + itemName(moneyID);
        return Question{Global::GetTip("TIP_MARRY_BUY_RING_ITEM", price, itemName(itemID)),
                        {itemID, moneyNum}};
    };
    askWhile(this, logic->isPopWindow, offer, {this, &MarrySelectRingItemData::buy})->GouFont =
        Global::GetTip("TIP_COMMON_NOT_LOGIN_SHOW");
}

void MarrySelectRingItemData::buy()
{
    const Ref<shop_itemDB> goods = goodsOf(itemID);
    // Looked up before the slot is asked, so that a missing entry doesn't leave the slot waiting
    // for an order that was never sent.
    if (!goods)
        return LoggerHelper::Error("MarrySelectRingItemData.BuyClick，shopItemDB为空");
    if (!buying.ask())
        return;
    const auto order = make<shopsystem::C2S_ReqBuyItem>();
    order->nid = goods->_id;
    order->nshopid = goods->_shopid;
    order->nitemid = goods->_itemid;
    order->nbuynum = 1;
    Global::SendLuaMsg("shop", 101, order);
}

void MarrySelectRingPanelData::onCreate()
{
    listen(MarrySystemLogic::MarrySelectRingPanelData_GetRing,
           &MarrySelectRingPanelData::GetRingID);
    listen(InterMsg::InterProtocol::cNotifyItemChange,
           &MarrySelectRingPanelData::Process_Item_Change);
}

// A player who has a partner has a ring too, and only the server knows which.
void MarrySelectRingPanelData::onStart()
{
    const LocalTime now = Clock::local();
    // Pads the numbers, so month 3 and day 5 appear as 03.05.
    timer->setText(fmt::format("{:04}.{:02}.{:02}", now.year, now.month, now.day));
    const int32_t status = world::self()->GetMarriageStatus();
    if (status == MarrySystemLogic::Single || status == MarrySystemLogic::Divorced)
        GetRingID(0);
    else
        Global::SendLuaMsg("marrySystem", 100, nullptr);
}

void MarrySelectRingPanelData::GetRingID(int32_t worn)
{
    // The offered rings are all in row 1 of the table; without that row the list stays as it is.
    const Ref<marriageDB> marriage = JsonDB::Get_marriageDB(1);
    if (!marriage)
        return;
    // An entry of 30, 2, 500 means ring 30 for 500 of currency 2.
    showRows(item_grid, marrySelectRingItem_pref, marriage->_ring,
             [worn](MarrySelectRingItemData& row, const DBVector3& offer) {
                 row.SetData(offer._value_x, offer._value_y, offer._value_z, worn);
             });
}

void MarrySelectRingPanelData::Process_Item_Change(const ChangedItem& change)
{
    // Only rows that offer the changed item are told, so the purchases of other rings stay open.
    if (change.fromServer)
        for (const auto& row : shownRows<MarrySelectRingItemData>(item_grid))
            if (row->offers(change.typeId))
                row->noteChange();
}

void MarrySelectRingPanelData::CloseClick()
{
    UIManager::Close("marryselectringpanel");
}
