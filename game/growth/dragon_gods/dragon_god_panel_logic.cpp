/*
 * Sends the player's requests about dragon gods to the server and keeps the answers. One message
 * brings the whole list; the other answers patch single gods in place, found by id. The data is
 * updated before the event goes out, so listeners already read the new values. Raising a star,
 * changing the look and awakening each have a slot that is asked before sending and released by
 * the matching answer.
 */
#include "growth/dragon_gods/dragon_god_panel_logic.h"

#include "core/global.h"
#include "messages/DragonGod.h"
#include "settings/unlock/unlock_param.h"
#include "tables/DragonGodOverviewDB.h"

namespace LogicLibrary {

DragonGodPanelLogic::God DragonGodPanelLogic::find(int32_t dragonGodId) const
{
    for (const God& god : gods)
        if (god->nDragonGodId == dragonGodId)
            return god;
    return nullptr;
}

// The choice is stored before the event, so a listener that reads it back gets the new god.
void DragonGodPanelLogic::choose(const God& god)
{
    GetBallPanelCurSelectDragonGodData = god;
    MsgDispatch::SendMsg(RefreshDragonGodItemShow, god);
}

void DragonGodPanelLogic::RequestActivePanelData()
{
    Global::SendLuaMsg(systemName, 105, nullptr);
}

void DragonGodPanelLogic::RequestDragonGodStarPanel()
{
    Global::SendLuaMsg(systemName, 100, nullptr);
}

void DragonGodPanelLogic::RequestDragonGodUpStar(int32_t dragonGodId, int32_t partId)
{
    // Until the previous request of this kind is answered, another tap sends nothing.
    if (!raising.ask())
        return;
    const auto request = make<DragonGod::C_S_DragonGodUpStar>();
    request->nDragonGodId = dragonGodId;
    request->nPartId = partId;
    Global::SendLuaMsg(systemName, 101, request);
}

void DragonGodPanelLogic::RequestDragonGodDressModel(int32_t dragonGodId)
{
    if (!changingLook.ask())
        return;
    const auto request = make<DragonGod::C_S_DragonGodDressModel>();
    request->nDragonGodId = dragonGodId;
    Global::SendLuaMsg(systemName, 102, request);
}

void DragonGodPanelLogic::RequestActDragonGod(int32_t dragonGodId)
{
    if (!activating.ask())
        return;
    const auto request = make<DragonGod::C_S_ActDragonGod>();
    request->nDragonGodId = dragonGodId;
    Global::SendLuaMsg(systemName, 106, request);
}

void DragonGodPanelLogic::ReceiveDragonGodStarPanel(
    const Ref<DragonGod::S_C_DragonGodStarPanel>& list)
{
    gods = list->dragonGodList;
    MsgDispatch::SendMsg(DragonGodStarPanel, list);
}

void DragonGodPanelLogic::ReceiveDragonGodUpStarSucc(
    const Ref<DragonGod::S_C_DragonGodUpStarSucc>& result)
{
    raising.answered();
    // An unknown id patches nothing, but the event below still goes out.
    if (const God god = find(result->nDragonGodId)) {
        god->nModelDressFg = result->nModelDressFg;
        god->nGrade = result->nGrade;
        god->nTotalCE = result->nTotalCE;
        // Despite its name, the answer's partList is a single part and may be null. Only the star
        // of the part with the same id changes.
        for (const Part& part : god->partList)
            if (result->partList && part->nPartId == result->partList->nPartId)
                part->nStar = result->partList->nStar;
    }
    MsgDispatch::SendMsg(DragonGodUpStarSucc, result);
}

void DragonGodPanelLogic::ReceiveDragonGodDressModelSucc(
    const Ref<DragonGod::S_C_DragonGodDressModelSucc>& result)
{
    changingLook.answered();
    // The answer can carry several gods, so each look flag is matched by id.
    for (const auto& change : result->modelList)
        if (const God god = find(change->nDragonGodId))
            god->nModelDressFg = change->nModelDressFg;
    MsgDispatch::SendMsg(DragonGodDressModelSucc, result);
}

void DragonGodPanelLogic::ReceiveActDragonGodSucc(
    const Ref<DragonGod::S_C_ActDragonGodSucc>& result)
{
    activating.answered();
    if (const God god = find(result->nDragonGodId)) {
        god->nModelDressFg = result->nModelDressFg;
        god->nGrade = result->nGrade;
        god->nTotalCE = result->nTotalCE;
        god->nDragonGodState = result->nDragonGodState;
        // The new state is already stored here. The unlock is announced only if it is above 0.
        if (god->nDragonGodState > 0)
            OpenUnLockPanel(god);
    }
    MsgDispatch::SendMsg(ActDragonGodSucc, result);
}

void DragonGodPanelLogic::OpenUnLockPanel(const God& god)
{
    // Without a table row there is no id to announce, so nothing opens.
    if (const auto row = GetDragonGodOverviewDB(god))
        announceUnlocked(row->_activeId);
}

}
