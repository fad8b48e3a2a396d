/*
 * Turns the server's messages about the hot spring into events for the panels and keeps none of
 * their content. The one state here is buyingBoat, which the list of boats takes before it asks to
 * buy and UpdateMainInfo frees again. Invitations open a question whose answer goes straight to
 * the server.
 */
#include "marriage/hot_spring/hot_spring_panel_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/Sauna.h"
#include "tables/sauna_boatDB.h"
#include "ui/kit/questions.h"

namespace LogicLibrary {

using namespace Sauna;

void HotSpringPanelLogic::UpdateMainInfo(const Ref<Msg_S2C_Sauna_Update_Main_Info>& info)
{
    // Any main record counts as the answer to a purchase. The slot is freed before the listeners
    // hear of it.
    buyingBoat.answered();
    MsgDispatch::SendMsg(HotSpringLeftPanelData_UpdateMainInfo, info);
}

void HotSpringPanelLogic::UpdateExpInfo(const Ref<Msg_S2C_Sauna_Update_Exp_Info>& info)
{
    MsgDispatch::SendMsg(HotSpringLeftPanelData_UpdateExpInfo, info);
}

void HotSpringPanelLogic::UpdateBossTimeInfo(const Ref<Msg_S2C_Send_BossRefreshTime>& time)
{
    MsgDispatch::SendMsg(HotSpringLeftPanelData_UpdateBossTimeInfo, time);
}

void HotSpringPanelLogic::UpdateSelectPlayerInfo(
    const Ref<Msg_S2C_Sauna_Send_Can_Love_List>& players)
{
    MsgDispatch::SendMsg(HotSpringSelectPlayerPnaelData_UpdateSelectPlayerInfo, players);
}

// A player who doesn't answer in time accepts the invitation.
void HotSpringPanelLogic::ShowInvitedWindow(const Ref<Msg_S2C_Sauna_Be_Notify_Love>& invitation)
{
    const Text inviter = StringHelper::GetShortName(invitation->strSrcRoleName);
    // The callback holds its own copy of the role, as it runs after this method has returned.
    ask(Global::GetTip("TIP_HOTSPRING_INVITED_DOUBLE", inviter), [role = invitation->strSrcRoleID] {
        const auto answer = make<Msg_C2S_Sauna_Agree_Love>();
        answer->strInviteRoleID = role;
        Global::SendLuaMsg(protoFileName, 104, answer);
    })->nCountDown = 10;
}

void HotSpringPanelLogic::SetPlayerBoatMsg()
{
    MsgDispatch::SendMsg(HotSpringCloseBoatData_UpdateBoatInfo);
}

bool HotSpringPanelLogic::CheckHasBoat(int32_t boatMsg, int32_t boatId) const
{
    // Boat 1 is bit 0, so a boatMsg of 5 means boats 1 and 3. The range keeps the shift between 0
    // and 30.
    return boatId >= 1 && boatId <= 31 && boatMsg >> (boatId - 1) & 1;
}

bool HotSpringPanelLogic::CheckHasAllBoat(int32_t boatMsg) const
{
    for (const int32_t boat : JsonDB::sauna_boatDBDict.keys())
        if (!CheckHasBoat(boatMsg, boat))
            return false;
    return true;
}

}
