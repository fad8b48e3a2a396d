/*
 * Offers lists of players to invite and sends the invitations. The view's clicks travel as
 * messages to TeamInvitorLogic, which asks the server. The server's answer, not the click, changes
 * mType, the marked tab and the rows. The records in mPlayerList hold the state, and the rows are
 * filled from them again after a change.
 */
#include "social/team_forming/team_invitor.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/tabs.h"

using InterMsg::InterProtocol;

// clang-format off
void TeamInvitorData::onCreate() { pairWith("TeamInvitorLogic", "TeamInvitor_Awake"); }
void TeamInvitorData::Button1_Click() { tellLogic("TeamInvitor_Button1_Click"); }
void TeamInvitorData::Button2_Click() { tellLogic("TeamInvitor_Button2_Click"); }
void TeamInvitorData::Button3_Click() { tellLogic("TeamInvitor_Button3_Click"); }
void TeamInvitorData::Operation_Click(const Ref<Node>& button) { tellRow("TeamInvitor_Operation_Click", button); }
// clang-format on

namespace LogicLibrary {

TeamInvitorLogic::TeamInvitorLogic() : ViewLogic("TeamInvitor_Awake") {}

void TeamInvitorLogic::bind()
{
    listenToView("TeamInvitor_Button1_Click", &TeamInvitorLogic::Button1_Click);
    listenToView("TeamInvitor_Button2_Click", &TeamInvitorLogic::Button2_Click);
    listenToView("TeamInvitor_Button3_Click", &TeamInvitorLogic::Button3_Click);
    listen("TeamInvitor_Operation_Click", &TeamInvitorLogic::Operation_Click);
    listen(InterProtocol::S_C_Group_Get_Can_Join_Player, &TeamInvitorLogic::Get_Can_Join_Player);
    listen(InterProtocol::S_C_Invite_Group, &TeamInvitorLogic::InviteStateChange);

    // The listeners are in place before SendMsg goes out. Until the answer comes, ChangeButton
    // marks the tab of the initial mType.
    showSmallFrame("m_13", Data->mBG, {this, &TeamInvitorLogic::Close}, 885, 546);
    ChangeButton();
    SendMsg(mType);
}

void TeamInvitorLogic::SendMsg(int32_t type)
{
    if (Global::mInterClient)
        Global::mInterClient->ReqCanJoinGroupPlayer(type);
}

// The answer names its own list type, so the marked tab fits the rows even if several requests
// were under way. Only a new list resets the scroll position. An invitation redraws the rows and
// leaves it alone.
void TeamInvitorLogic::Get_Can_Join_Player(const ValueMap& answer)
{
    mType = answer.at("type").to<int32_t>();
    ChangeButton();

    mPlayerList = answer.at("list").to<List<Candidate>>().clone();
    mPlayerList.sort([](const auto& a, const auto& b) { return a->m_compat > b->m_compat; });
    Data->showList(mPlayerList, SetPlayerObj);
    Data->mScroll->resetPosition();
}

void TeamInvitorLogic::ChangeButton()
{
    markTabs(Data->ButtonBGs, mType);
}

// The row's name carries the rollid to Operation_Click, which parses it back, so it must stay a
// plain number.
void TeamInvitorLogic::SetPlayerObj(const Ref<Node>& row, const Candidate& player)
{
    const bool isInvited = player->m_state == 1;
    const Ref<Label> caption = rowLabel(row, "1_ButtonFont");
    row->setName(std::to_string(player->rollid));
    rowLabel(row, "2_Name")->setText(StringHelper::GetShortName(player->name));
    rowLabel(row, "3_Power")->setText(std::to_string(player->m_compat));
    caption->setText(isInvited ? Global::GetTip("T_I_L_11057") : Global::GetTip("t_10"));
    setButtonGrey(rowSprite(row, "0_ButtonBG"), caption, isInvited);
}

// clang-format off
void TeamInvitorLogic::Button1_Click() { chooseList(0); }
void TeamInvitorLogic::Button2_Click() { chooseList(1); }
void TeamInvitorLogic::Button3_Click() { chooseList(2); }
// clang-format on

void TeamInvitorLogic::chooseList(int32_t type)
{
    // The sound also plays for the tab that is already shown, but only another type sends a
    // request.
    Global::OpenCloseSound();
    if (type != mType)
        SendMsg(type);
}

void TeamInvitorLogic::Operation_Click(const Ref<Node>& row)
{
    if (const int64_t role = BQUtil::ParseInt64(row->name()); role > 0 && Global::mInterClient)
        Global::mInterClient->InviteGroup(role);
}

// Marks the record rather than the row, because SetPlayerObj takes caption and grey from m_state.
// An id that isn't in the list changes no record.
void TeamInvitorLogic::InviteStateChange(int64_t invited)
{
    for (const Candidate& player : mPlayerList)
        if (player->rollid == invited)
            player->m_state = 1;
    Data->showList(mPlayerList, SetPlayerObj);
}

void TeamInvitorLogic::Close()
{
    InterMsg::InterGroupMember::CloseTeam("teaminvitorpanel");
}

}
