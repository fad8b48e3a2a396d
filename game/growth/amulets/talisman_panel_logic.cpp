/*
 * Passes the amulet's state on to the page and keeps the level in the hero's record up to date.
 */
#include "growth/amulets/talisman_panel_logic.h"

#include "core/global.h"
#include "messages/amulet.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"

namespace LogicLibrary {

void TalismanPanelLogic::UpdateTalismanPanelData(const Ref<amulet::S_C_Amuletpreview>& state)
{
    MsgDispatch::SendMsg(talismanPanel_Data, state, true);
}

void TalismanPanelLogic::UpdateMainCharacterTalismanLevel(
    const Ref<amulet::S_C_SendAmuletLevel>& change)
{
    // The record is written before the broadcast, so listeners that read the level from it get the
    // new one.
    Global::mInterClient->mMainCharacter->mTalismanLevel = change->achAmuletLvl;
    MsgDispatch::SendMsg(SET_TALISMAN_LEVEL, change);
}

}
