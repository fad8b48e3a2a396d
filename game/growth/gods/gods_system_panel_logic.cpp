/*
 * Carries the player's wishes about his gods to the server and brings the answers into the lists
 * that the panels read. A request changes no god or slot: the matching Receive method stores the
 * result, and several of them then send a named message. ReceiveOnEnterGodsState has to build the
 * slots before other answers can update them, since UpdateBattleDataList only changes slots that
 * exist.
 */
#include "growth/gods/gods_system_panel_logic.h"

#include "actors/hero/player3d_main.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "messages/GodsSystem.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

void GodsSystemPanelLogic::RequestOpenGodsPanel()
{
    Global::SendLuaMsg(systemName, 100, nullptr);
}

bool GodsSystemPanelLogic::RequestGodsHandle(Deed deed, int32_t god)
{
    // All four deeds share this wait, so while one god is being won, no other can gain a star.
    // ReceiveGodsHandle ends it.
    if (!handling.ask())
        return false;
    const auto request = make<GodsSystem::C_S_GodsHandle>();
    request->nType = deed;
    request->nGodsId = god;
    Global::SendLuaMsg(systemName, 101, request);
    return true;
}

void GodsSystemPanelLogic::RequestReqBattle(SlotDeed deed, int32_t slot, int32_t god)
{
    const auto request = make<GodsSystem::C_S_ReqBattle>();
    request->nType = deed;
    request->nPosId = slot;
    request->nGodsId = god;
    Global::SendLuaMsg(systemName, 102, request);
}

bool GodsSystemPanelLogic::RequestReqTransform(int32_t slot)
{
    // This wait is separate from `handling`, so a transformation can be requested while a god is
    // being raised.
    if (!transforming.ask())
        return false;
    const auto request = make<GodsSystem::C_S_ReqTransform>();
    request->nPosId = slot;
    Global::SendLuaMsg(systemName, 103, request);
    return true;
}

// The server lists only the gods whom the player has won, so the others are added from the table.
void GodsSystemPanelLogic::ReceiveOpenGodsPanel(const Ref<GodsSystem::S_C_OpenGodsPanel>& list)
{
    // Starts every god of the table afresh, so one who is missing from the new list falls back to
    // a blank record instead of keeping old data.
    for (const int32_t id : JsonDB::GodsSystemDBDict.keys()) {
        const auto god = make<GodsSystem::GodsData>();
        god->nId = id;
        allGodsDataList.set(id, god);
    }
    for (const God& god : list->godsList)
        if (rowOf(god))
            allGodsDataList.set(god->nId, god);
    GodsDataSortBase();
    MsgDispatch::SendMsg(OpenGodsPanel, list, true);
}

// Puts the gods who can be won or gain a star first.
void GodsSystemPanelLogic::GodsDataSortBase()
{
    const List<God> gods = allGodsDataList.values();
    std::ranges::stable_sort(gods.view(), {}, [](const God& god) {
        // False sorts before true, so gods with a red point lead, and ids order each group: if 3
        // and 7 out of 1, 3, 5, 7 have one, the order becomes 3, 7, 1, 5.
        return std::pair(!GetActiveBtnRpState(god), int32_t(god->nId));
    });
    // The order of the window is the order in which the gods enter the map, so the map is filled
    // anew.
    allGodsDataList = Map<int32_t, God>();
    for (const God& god : gods)
        allGodsDataList.set(god->nId, god);
}

void GodsSystemPanelLogic::ReceiveGodsHandle(const Ref<GodsSystem::S_C_GodsHandle>& result)
{
    // Comes before the check, so that an answer without a god also lets the next request through.
    handling.answered();
    if (!result->singleData || !rowOf(result->singleData))
        return;
    allGodsDataList.set(result->singleData->nId, result->singleData);
    MsgDispatch::SendMsg(GodsHandle, result, true);
}

void GodsSystemPanelLogic::ReceiveReqBattle(const Ref<GodsSystem::S_C_ReqBattle>& result)
{
    placing.answered();
    for (const Slot& slot : result->battleNode)
        UpdateBattleDataList(slot);
    MsgDispatch::SendMsg(UpdateBattleData);
}

// As a god the hero has other skills, so auto-combat begins with the first of them.
void GodsSystemPanelLogic::ReceiveReqTransform(const Ref<GodsSystem::S_C_ReqTransform>& result)
{
    transforming.answered();
    SkillUtil::bestSkillIndex = -1;
    if (result->battleNode)
        UpdateBattleDataList(result->battleNode);
}

void GodsSystemPanelLogic::ReceiveOnEnterGodsState(
    const Ref<GodsSystem::S_C_OnEnterGodsState>& slots)
{
    constexpr int32_t locked = -1, empty = 0;
    allBattleDataList = List<Slot>();
    // Each slot starts from its price: a count of 0 makes it open and empty (0), a count of 10
    // makes it locked (-1). The server's list then overwrites the slots it names.
    for (const SlotCost& cost : slotCosts()) {
        const auto slot = make<GodsSystem::BattleData>();
        slot->nPosId = cost.slot;
        slot->nGodsId = IsFreeUnlockGoBattle(cost.slot) ? empty : locked;
        allBattleDataList.add(slot);
    }
    std::ranges::sort(allBattleDataList.view(), {},
                      [](const Slot& slot) { return int32_t(slot->nPosId); });
    for (const Slot& slot : slots->list)
        UpdateBattleDataList(slot);
    MsgDispatch::SendMsg(OnEnterGodsState, slots);
}

void GodsSystemPanelLogic::UpdateBattleDataList(const Slot& changed)
{
    const Slot slot = GetPosIndexBattleData(changed->nPosId);
    if (!slot)
        return;
    // Copies into the existing record, so a Slot handed out earlier shows the new state until
    // ReceiveOnEnterGodsState replaces the records.
    slot->nGodsId = int32_t(changed->nGodsId);
    slot->nState = int32_t(changed->nState);
    slot->nCdTime = int32_t(changed->nCdTime);
    slot->nTfTime = int32_t(changed->nTfTime);
}

// Changes the body of a player on the map who has become a god, or himself again.
void GodsSystemPanelLogic::ReceiveUpDateGodsTransformState(
    const Ref<GodsSystem::S_C_UpDateGodsTransformState>& change)
{
    const auto id = uint32_t(change->nSrcId);
    const Ref<InterMsg::InterGhost> looks =
        world::isSelf(id) ? Ref<InterMsg::InterGhost>(world::self()) : world::record(id);
    if (!looks)
        return;
    // The record changes even if there is no figure to refresh, and it changes before the refresh.
    looks->mBodyId = change->nPlyTsformGodId;
    if (const Ref<Player3D> figure =
            world::isSelf(id) ? Ref<Player3D>(DisplayMap::mTarget) : world::model(id))
        figure->RefreshBodyModel(true);
}

bool GodsSystemPanelLogic::IsInitiativeSkill(int32_t skill)
{
    // Both ends count: 7000 and 7999 pass, while 8000 already belongs to IsPassiveSkill, so no id
    // is both.
    return skill >= 7000 && skill <= 7999;
}

bool GodsSystemPanelLogic::IsPassiveSkill(int32_t skill)
{
    return skill >= 8000 && skill <= 8999;
}

}
