/*
 * Carries a treasure hunt draw from the button press to the display of its prizes. A draw first
 * compares its price with the bag and, if items are short, asks before buying them. The request
 * then goes out through a slot that admits it or turns it away, and both possible replies report
 * back to that slot. The pressed button is remembered in between, because the prize panel needs it
 * for the price and for a repeat. Replies are also passed on as local messages for the pages that
 * listen.
 */
#include "activities/treasure_hunt/treasure_hunt_system_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "items/item_name.h"
#include "messages/EquipTreasureHunt.h"
#include "messages/Misc.h"
#include "protocol/records/item_def.h"
#include "tables/equip_treasure_huntDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"

namespace LogicLibrary {

static constexpr const char* ProtoName = "EquipTreasureHunt";
static constexpr const char* ProtoNameWarehourse = "misc";

DBVector3 TreasureHuntSystemLogic::priceOf(int32_t nTreasureHuntType, int32_t nType)
{
    // An unknown hunt yields a default price instead of failing. Any button other than 1 and 2
    // takes the third price list, and only the first entry of a list counts.
    const Ref<equip_treasure_huntDB> hunt = JsonDB::Get_equip_treasure_huntDB(nTreasureHuntType);
    if (!hunt)
        return {};
    const List<DBVector3>& price = nType == 1   ? hunt->_consume1
                                   : nType == 2 ? hunt->_consume2
                                                : hunt->_consume3;
    return price.empty() ? DBVector3() : price[0];
}

// Missing items are bought for diamonds. The player is asked first, until he agrees and ticks "not
// again".
void TreasureHuntSystemLogic::hunt(int32_t nTreasureHuntType, int32_t nType)
{
    // Gives no question when the bag already covers the cost. With a cost of 10 and 7 in the bag,
    // missing is 3, and the shop price is worked out for those 3 only.
    const auto question = [=]() -> std::optional<Question> {
        constexpr int32_t diamonds = InterMsg::InterItemDef::ITEM_DIAMOND_ID;
        const DBVector3 cost = priceOf(nTreasureHuntType, nType);
        const int32_t item = cost._value_y;
        const int32_t missing = cost._value_z - InterMsg::InterItemDef::GetItemNumInBag(item);
        if (missing <= 0)
            return {};
        const int32_t price = CheckFuncHelper::GetShopPrice(diamonds, item, missing);
        return Question{Global::GetTip("treasureHunt_tip4", itemName(item), price, missing),
                        {price, missing}};
    };
    // With nothing missing the draw is sent at once, and AutoType is left untouched, so the
    // request does not ask for a purchase.
    if (!question())
        return Send_TreasureHunt(nTreasureHuntType, nType);
    const auto buy = [=, this] {
        // Must be set right before sending, since Send_TreasureHunt reads the permission and
        // clears it in the same step.
        AutoType = 1;
        Send_TreasureHunt(nTreasureHuntType, nType);
    };
    askWhile(this, isPopWindow, question, {this, buy});
}

void TreasureHuntSystemLogic::Send_OpenInfo(int32_t nTreasureHuntType)
{
    const auto request = make<EquipTreasureHunt::C_S_GetPanel>();
    request->nTreasureHuntType = nTreasureHuntType;
    Global::SendLuaMsg(ProtoName, 100, request);
}

void TreasureHuntSystemLogic::Send_TreasureHunt(int32_t nTreasureHuntType, int32_t nType)
{
    // Taken before the slot is asked, so that a press that is turned away also uses up the
    // permission to buy. Otherwise it would carry over to a later draw that the player has not
    // agreed to.
    const int32_t buysMissing = std::exchange(AutoType, 0);
    if (!hunting.ask())
        return;
    // Stored only once the slot has admitted the draw. A press that is turned away thus cannot
    // change the button under which the awaited prizes are shown.
    drawn = nType;
    const auto request = make<EquipTreasureHunt::C_S_TreasureHunt>();
    request->nType = nType;
    request->nAutoBuy = buysMissing;
    request->nTreasureHuntType = nTreasureHuntType;
    Global::SendLuaMsg(ProtoName, 200, request);
}

void TreasureHuntSystemLogic::Send_pickItem(int32_t nPosFlag, int32_t nPos)
{
    const auto request = make<Misc::c_s_pickItem>();
    request->nPosFlag = nPosFlag;
    request->nPos = nPos;
    Global::SendLuaMsg(ProtoNameWarehourse, 118, request);
}

void TreasureHuntSystemLogic::Send_pickAllItem(int32_t nPosFlag)
{
    const auto request = make<Misc::c_s_pickAllItem>();
    request->nPosFlag = nPosFlag;
    Global::SendLuaMsg(ProtoNameWarehourse, 119, request);
}

void TreasureHuntSystemLogic::Result_OpenInfo(
    const Ref<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel>& state)
{
    MsgDispatch::SendMsg("TreasureHunt_OpenInfo", state);
}

void TreasureHuntSystemLogic::Result_TreasureHunt(
    const Ref<EquipTreasureHunt::S_C_TreasureHunt>& result)
{
    // The slot is released before anything is shown, so a listener that reacts to the message
    // finds the draw already finished.
    hunting.answered();
    MsgDispatch::SendMsg("TreasureHunt_Find", result);
    showResult(*result);
}

static bool isWindowOpen(const Text& tab)
{
    const Ref<BqWindowMgr> windows = BqWindowMgr::Instance;
    // Without a window manager no window counts as open, and the prizes are then not shown.
    return windows && std::ranges::any_of(windows->BqWindowLists.view(), [&](const auto& window) {
               return window->template component<BqWindow>()->curMenu->Contain(tab);
           });
}

// Shows the prizes if the window with this hunt is still open, even if the player has turned to
// another page of it.
void TreasureHuntSystemLogic::showResult(const EquipTreasureHunt::S_C_TreasureHunt& result) const
{
    const int32_t hunt = result.nTreasureHuntType;
    if (!isWindowOpen(hunt == 1 ? "134301" : "134302"))
        return;
    // The button comes from drawn, not from the reply. The price and the button are passed along
    // so that the panel can show the cost and repeat the same draw.
    UIManager::Open("treasurehuntgetitempanel", ValueMap{{"priceInfo", priceOf(hunt, drawn)},
                                                         {"nGetItem", result.nGetItem},
                                                         {"nType", drawn},
                                                         {"nTreasureHuntType", hunt}});
}

void TreasureHuntSystemLogic::Result_TreasureHuntBagIsFull(
    const Ref<EquipTreasureHunt::S_C_TreasureHuntBagIsFull>& full)
{
    // A full warehouse also ends the draw. Without this the slot would not learn of the answer on
    // this path.
    hunting.answered();
    MsgDispatch::SendMsg("TreasureHunt_Full", full);
}

}
