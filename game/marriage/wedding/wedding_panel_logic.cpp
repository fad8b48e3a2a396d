/*
 * Turns each server message about the wedding party into a local event with the same data, so that
 * panels need only listen. The end of the parade also changes the hero's state here, before its
 * event goes out.
 */
#include "marriage/wedding/wedding_panel_logic.h"

#include "actors/hero/player3d_main.h"
#include "core/events/event_bus.h"
#include "messages/WeddingParty.h"
#include "world/map/display_map.h"

using namespace WeddingParty;

namespace LogicLibrary {

void WeddingPanelLogic::UpdateWeddingData(const Ref<S_C_LeftRankPanel>& ranking)
{
    MsgDispatch::SendMsg(UPDATE_WEDDING_DATA, ranking);
}

void WeddingPanelLogic::UpdateProgressData(const Ref<S_C_TopInfo>& progress)
{
    MsgDispatch::SendMsg(UPDATE_PROGRESS_DATA, progress);
}

// When the parade ends, the hero stops following it.
void WeddingPanelLogic::UpdatePatrolLeftData(const Ref<S_C_WalkLeftPanel>& parade)
{
    // The hero may not exist yet, so he is tested as well.
    if (parade->nCountDown == 0 && DisplayMap::mTarget)
        DisplayMap::mTarget->SetWeddingPartyFollow(false);
    MsgDispatch::SendMsg(UPDATE_PATROL_LEFT_DATA, parade);
}

void WeddingPanelLogic::UpdatePatrolData(const Ref<S_C_WalkPanel>& couple)
{
    MsgDispatch::SendMsg(UPDATE_PATROL_DATA, couple);
}

void WeddingPanelLogic::UpdateFollowStateData(
    const std::optional<Ref<S_C_Wedding_Send_Cruise_Info>>& carriage)
{
    // Without a carriage the listeners get null and must expect it.
    MsgDispatch::SendMsg(UPDATE_FOLLOW_DATA, carriage.value_or(nullptr));
}

}
