/*
 * Shows who wants to join the team and sends the player's decision on each. A row carries the
 * applicant's rollid as its name, from which a click finds the role again. The server's answers
 * drive the list: a full one replaces mPlayerList, and an answer about a single applicant takes
 * out just him.
 */
#include "social/team_forming/team_req_list.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "social/player_card/player_widgets.h"

using InterMsg::InterProtocol;

// clang-format off
void TeamReqListData::onCreate() { pairWith("TeamReqListLogic", "TeamReqList_Awake"); }
void TeamReqListData::Pass_Click(const Ref<Node>& button) { tellRow("TeamReqList_Pass_Click", button); }
void TeamReqListData::Refuse_Click(const Ref<Node>& button) { tellRow("TeamReqList_Refuse_Click", button); }
void TeamReqListData::Button_Click() { tellLogic("TeamReqList_Button_Click"); }
// clang-format on

namespace LogicLibrary {

TeamReqListLogic::TeamReqListLogic() : ViewLogic("TeamReqList_Awake") {}

void TeamReqListLogic::bind()
{
    listen("TeamReqList_Pass_Click", &TeamReqListLogic::Pass_Click);
    listen("TeamReqList_Refuse_Click", &TeamReqListLogic::Refuse_Click);
    listenToView("TeamReqList_Button_Click", &TeamReqListLogic::Button_Click);
    listen(InterProtocol::S_C_Want_To_Join_List_Group, &TeamReqListLogic::Get_Join_List);
    listen(InterProtocol::S_C_Agree_Join_Group, &TeamReqListLogic::Fresh_Join_List);
    listen(InterProtocol::S_C_Someone_Want_To_Join_Group, &TeamReqListLogic::ask);

    showSmallFrame("m_8", Data->mBG, {this, &TeamReqListLogic::Close}, 885, 546);
    ask();
}

// Without an argument, ReqGroupList asks for the applicants, who arrive in Get_Join_List.
// TeamListLogic passes a kind to get teams instead.
void TeamReqListLogic::ask()
{
    if (Global::mInterClient)
        Global::mInterClient->ReqGroupList();
}

// Sorts a clone, so the list in the message keeps its order. The scroll position isn't reset,
// although this also runs when somebody new applies.
void TeamReqListLogic::Get_Join_List(const List<Applicant>& applicants)
{
    mPlayerList = applicants.clone();
    mPlayerList.sort(
        [](const auto& a, const auto& b) { return a->m_createTime > b->m_createTime; });
    Data->showList(mPlayerList, SetPlayerObj);
}

// The row stays after a click until this answer arrives. An id that isn't listed removes nothing.
// When the last applicant goes, showList turns on the view's none_go.
void TeamReqListLogic::Fresh_Join_List(int64_t answered)
{
    mPlayerList.removeIf([&](const Applicant& player) { return player->rollid == answered; });
    Data->showList(mPlayerList, SetPlayerObj);
}

void TeamReqListLogic::SetPlayerObj(const Ref<Node>& row, const Applicant& player)
{
    row->setName(std::to_string(player->rollid));
    rowLabel(row, "2_Name")->setText(StringHelper::GetShortName(player->m_name));
    rowLabel(row, "3_Power")->setText(std::to_string(player->m_compat));
}

void TeamReqListLogic::Pass_Click(const Ref<Node>& row)
{
    // The flag means refusal, so accepting passes false.
    answer(row, false);
}

void TeamReqListLogic::Refuse_Click(const Ref<Node>& row)
{
    answer(row, true);
}

void TeamReqListLogic::answer(const Ref<Node>& row, bool refuses)
{
    Global::OpenCloseSound();
    // Despite its name, AgreeJoinGroup serves both decisions, and its second argument tells them
    // apart. A row whose name gives no positive id sends nothing.
    if (const int64_t role = BQUtil::ParseInt64(row->name()); role > 0 && Global::mInterClient)
        Global::mInterClient->AgreeJoinGroup(role, refuses);
}

// Closes the panel even if there is no client to clear the list.
void TeamReqListLogic::Button_Click()
{
    if (Global::mInterClient)
        Global::mInterClient->ClearReqList();
    Close();
}

void TeamReqListLogic::Close()
{
    InterMsg::InterGroupMember::CloseTeam("teamreqlist");
}

}
