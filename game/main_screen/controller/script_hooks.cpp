/*
 * Gives empty bodies to handlers that have no C++ behaviour, several of which are registered for
 * server and interface messages. OnOpenOtherPlayerPanel alone makes a call, passing its value on
 * to openOtherPlayerPanel, which is empty as well.
 */
#include "main_screen/controller/ui_msg_receive.h"

void UIMsgReceive::OnOpenOtherPlayerPanel(const Value& param)
{
    openOtherPlayerPanel(param);
}

void UIMsgReceive::PlayWelcomeSound() {}
void UIMsgReceive::InviteTeam(const Value&) {}
void UIMsgReceive::OpenCZJL(const Value&) {}
void UIMsgReceive::OpenCHAOZHIPanel(const Value&) {}
void UIMsgReceive::openOtherPlayerPanel(const Value&) {}
void UIMsgReceive::OnShowNewFunctionSpecial(const Value&) {}
void UIMsgReceive::OtherPlayerTradeInvite() {}
void UIMsgReceive::OtherPlayerTradeInfo(const Value&) {}
void UIMsgReceive::PLAY_ZHIYIN_SOUND(const Value&) {}
void UIMsgReceive::ChangeInfo(const Value&) {}
void UIMsgReceive::OnNotifyHighFocus(const Value&) {}
void UIMsgReceive::ProcessChinaLimit(const Value&) {}
