/*
 * Lists the teams that a player can ask to join, and founds one for him if he came for an activity
 * that no listed team suits. Init hands over the wanted kind and requests the list, and
 * Get_Group_List then shows the teams and decides about founding. The view reaches the logic
 * through callbacks that bind sets, so bind must run before Init for the parameter to arrive.
 * Applications are marked in the shared records, from which the rows are filled again.
 */
#include "social/team_forming/team_list.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/string_helper.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "social/team/own_team.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterGroup;
using InterMsg::InterProtocol;

// Keeps the record as well, since RequestClick takes the team's id from it.
void TeamListItemData::SetData(const Ref<InterGroup>& team)
{
    teamGroup = team;
    showPortrait(headIcon_spr, headFrame_spr,
                 {team->leaderIconID, team->leaderFrameID, team->leaderSex, team->leaderJob});
    name_lbl->setText(StringHelper::GetShortName(team->m_leaderName));
    godName_lbl->setText("【" + Global::GetJobString(team->leaderJob) + "】");
    leaderLv_lbl->setText(Global::GetTotalLevelString(team->m_leaderLevel, true));

    targetName_lbl->setText(InterMsg::InterGroupMember::ActivityName(team->m_groupType, true));
    // A m_groupLv of 1 or less shows a fixed text instead of a level.
    level_lbl->setText(team->m_groupLv > 1 ? Global::GetTotalLevelString(team->m_groupLv, true)
                                           : Global::GetTip("mT_L_11044"));
    // The cast makes this a fraction. Dividing whole numbers would give 0 for any team that isn't
    // full.
    teamNumSld_sd->setValue(float(team->m_memberCount) / OwnTeam::places);
    teamNum_lbl->setText(std::to_string(team->m_memberCount) + "/" +
                         std::to_string(OwnTeam::places));

    const bool hasAsked = team->m_hadApply == 1;
    status_lbl->setText(hasAsked ? Global::GetTip("T_L_I_D_11729") : Global::GetTip("u_35"));
    setButtonGrey(btnBG_spr, status_lbl, hasAsked);
}

// Does nothing until SetData has given the row a team with a positive id. The button turns grey
// only after the server's answer has passed through ApplyStateChange.
void TeamListItemData::RequestClick()
{
    if (teamGroup && teamGroup->m_groupId > 0)
        Global::mInterClient->JoinGroup(teamGroup->m_groupId);
}

// clang-format off
void TeamListData::onCreate() { pairWith("TeamListLogic", "TeamList_Awake"); }
void TeamListData::Init(const Value& param) { LogicBQUIInit(param); }
void TeamListData::Gou_Click() { LogicGou_Click(nullptr); }
void TeamListData::Button1_Click() { LogicButton1_Click(nullptr); }
void TeamListData::Button3_Click() { LogicButton3_Click(nullptr); }
// clang-format on

namespace LogicLibrary {

// Compares with the activity chosen in uiMsgReceive, not with mChangeType. For 1001, say, a team
// of m_groupType 11 suits. With any other activity than these three no team does, so a wanted kind
// then leads to a new team.
static bool suitsActivity(const Ref<InterGroup>& team)
{
    switch (Global::uiMsgReceive->mAutoGroupTypeID) {
    case 1000: return team->m_groupType == 19;
    case 1001: return team->m_groupType == 11;
    case 1002: return team->m_groupType == 2;
    default: return false;
    }
}

TeamListLogic::TeamListLogic() : ViewLogic("TeamList_Awake") {}

void TeamListLogic::bind()
{
    Data->LogicBQUIInit = {this, &TeamListLogic::BQUIInit};
    Data->LogicGou_Click = {this, &TeamListLogic::Gou_Click};
    Data->LogicButton1_Click = {this, &TeamListLogic::Button1_Click};
    Data->LogicButton3_Click = {this, &TeamListLogic::Button3_Click};
    listen(InterProtocol::S_C_Group_Get_Group_List_By_Type, &TeamListLogic::Get_Group_List);
    listen(InterProtocol::S_C_Join_Group, &TeamListLogic::ApplyStateChange);
    listen(InterProtocol::S_C_Get_Group_Member_List, &TeamListLogic::joinTeam);
    listen(InterProtocol::cNotifyMapLeave, &TeamListLogic::Close);

    // Stays hidden until an answer proves that there are no teams.
    Data->NullTeam->setActive(false);
    if (!Global::mInterClient)
        return;
    Data->Gou->setActive(OwnTeam::joinsUnasked());
    Global::mInterClient->GetMatchStatus();
}

// The wanted kind is stored before the request, because Get_Group_List reads it when the answer
// comes.
void TeamListLogic::BQUIInit(const Value& param)
{
    mChangeType = numberIn(param, mChangeType);
    if (Global::mInterClient)
        Global::mInterClient->ReqGroupList(OwnTeam::plainKind);
}

void TeamListLogic::Get_Group_List(const List<Ref<InterGroup>>& teams)
{
    mTeamList = teams.clone();
    // Removed before the checks for emptiness, so an answer with nothing but unlisted teams counts
    // as empty.
    mTeamList.removeIf([](const auto& team) { return team->m_groupType == OwnTeam::unlistedKind; });
    mTeamList.sort([](const auto& a, const auto& b) { return a->createTime > b->createTime; });
    CreatObjs();
    Data->mScroll->resetPosition();

    Data->NullTeam->setActive(mTeamList.empty());
    // The list can be requested again and again. The check for children keeps a second tip from
    // being added to None_tf.
    if (mTeamList.empty() && Data->None_tf->childCount() == 0)
        InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("t_12"), Data->None_tf);

    // An empty list has no suitable team either, so it also leads to founding. The exchange passes
    // the kind on and sets mChangeType to 0: with 11, mAutoGroupChangeType becomes 11 and the next
    // list founds nothing. If a team suits, mChangeType stays, and a later list without one can
    // still found a team.
    if (mChangeType > 0 && std::ranges::none_of(mTeamList.view(), suitsActivity)) {
        Global::uiMsgReceive->mAutoGroupChangeType = std::exchange(mChangeType, 0);
        Global::mInterClient->CreateGroup(OwnTeam::plainKind);
    }
}

void TeamListLogic::CreatObjs()
{
    showRows(Data->item_gird, Data->ObjBlueprint, mTeamList, &TeamListItemData::SetData,
             {.perFrame = 6});
}

// Redraws from the changed records without a new request, and leaves the scroll position as it is.
void TeamListLogic::ApplyStateChange(int32_t teamId)
{
    for (const Ref<InterGroup>& team : mTeamList)
        if (team->m_groupId == teamId)
            team->m_hadApply = 1;
    CreatObjs();
}

void TeamListLogic::Gou_Click()
{
    Data->Gou->setActive(!Data->Gou->active());
    OwnTeam::setJoinsUnasked(Data->Gou->active());
}

void TeamListLogic::Button1_Click()
{
    if (founding.ask())
        Global::mInterClient->CreateGroup(OwnTeam::plainKind);
}

// The arrival of a member list counts as the answer to founding and releases the slot that
// Button1_Click took.
void TeamListLogic::joinTeam()
{
    founding.answered();
}

void TeamListLogic::Button3_Click()
{
    Global::mInterClient->ReqGroupList(OwnTeam::plainKind);
}

void TeamListLogic::Close()
{
    UIManager::Close("bqmenu");
}

}
