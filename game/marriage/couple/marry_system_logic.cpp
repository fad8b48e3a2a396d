#include "marriage/couple/marry_system_logic.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"

namespace LogicLibrary {

void MarrySystemLogic::C_S_Attention_Somebody(const Text& roleId)
{
    const auto request = make<MarrySystem::C_S_Attention_Somebody>();
    request->strTargetRoleId = roleId;
    Global::SendLuaMsg("marrySystem", 109, request);
}

void MarrySystemLogic::UpdateMainCharacterMarriageStatus(
    const Ref<MarrySystem::S_C_MateRoleID>& status)
{
    InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    player.mMarryRoleID = StringExpand::BQToInt64(status->strMateRoleID);
    player.mMarryState = status->nMarryState;
    MsgDispatch::SendMsg("MarrySystemLogic_SET_MARRIAGE_STATUS", status);
}

}
