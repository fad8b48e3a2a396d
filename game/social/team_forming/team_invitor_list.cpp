/*
 * Shows the teams that have invited the player and lets him accept one or decline all. Each notice
 * of another invitation makes the logic ask for the whole list again, and the answer replaces
 * mPlayerList. Records with a groupId of 0 or less are mere fillers. SetTeamObj and
 * Operation_Click both rely on that sign.
 */
#include "social/team_forming/team_invitor_list.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "social/team/own_team.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterGroupMember;
using InterMsg::InterProtocol;

// clang-format off
void TeamInvitorListData::onCreate() { pairWith("TeamInvitorListLogic", "TeamInvitorList_Awake"); }
void TeamInvitorListData::Operation_Click(const Ref<Node>& button) { tellRow("TeamInvitorList_Operation_Click", button); }
void TeamInvitorListData::Gou_Click() { tellLogic("TeamInvitorList_Gou_Click"); }
void TeamInvitorListData::Button_Click() { tellLogic("TeamInvitorList_Button_Click"); }
// clang-format on

namespace LogicLibrary {

TeamInvitorListLogic::TeamInvitorListLogic() : ViewLogic("TeamInvitorList_Awake") {}

void TeamInvitorListLogic::bind()
{
    listen("TeamInvitorList_Operation_Click", &TeamInvitorListLogic::Operation_Click);
    listenToView("TeamInvitorList_Gou_Click", &TeamInvitorListLogic::Gou_Click);
    listenToView("TeamInvitorList_Button_Click", &TeamInvitorListLogic::Button_Click);
    listen(InterProtocol::S_C_Group_Get_Invite_List, &TeamInvitorListLogic::Get_Invite_List);
    // The panel closes when the server answers the agreement, not at the click.
    listen(InterProtocol::S_C_Agree_Invite_Group, &TeamInvitorListLogic::Close);
    listen(InterProtocol::S_C_Be_Invite_Group, &TeamInvitorListLogic::ask);

    showSmallFrame("F_invited_team", Data->mBG, {this, &TeamInvitorListLogic::Close}, 996, 534);
    if (Global::mInterClient)
        Data->Gou->setActive(OwnTeam::joinsUnasked());
    ask();
}

void TeamInvitorListLogic::ask()
{
    if (Global::mInterClient)
        Global::mInterClient->ReqGroupInviteList();
}

// An empty answer raises the alert and closes the panel, so the rows below are built for at least
// one invitation.
void TeamInvitorListLogic::Get_Invite_List(const List<Invitation>& invitations)
{
    if (invitations.empty()) {
        Global::Alert("ALERT_TEAM_INVITOR_NOT_ONLINE", true);
        return Close();
    }

    mPlayerList = invitations.clone();
    mPlayerList.sort([](const auto& a, const auto& b) { return a->createTime > b->createTime; });
    // Fillers get the ids 0, -1, -2 and so on, which keeps the row names distinct. With 3
    // invitations and a minItemNum of 5, two are added, with the ids 0 and -1. With 5 or more,
    // none is. This has to follow the sort, or the fillers would be sorted among the real teams.
    for (int32_t id = 0; mPlayerList.size() < minItemNum; --id) {
        mPlayerList.add(make<InterMsg::InterGroupInvitor>());
        mPlayerList.back()->groupId = id;
    }
    Data->showList(mPlayerList, SetTeamObj);
}

void TeamInvitorListLogic::SetTeamObj(const Ref<Node>& row, const Invitation& team)
{
    row->setName(std::to_string(team->groupId));
    // Both parts are switched for either kind of row, so a row that is filled again can change
    // from filler to team and back. A filler returns early, as it has no leader to show.
    row->find("Team")->setActive(team->groupId > 0);
    row->find("6_Operation")->setActive(team->groupId > 0);
    if (team->groupId <= 0)
        return;

    showPortrait(rowSprite(row, "0_Photo"), rowSprite(row, "0_Frame"),
                 {team->headIconID, team->frameID, team->sex, team->leaderJob});
    rowLabel(row, "1_Level")->setText(Global::GetTotalLevelString(team->leaderLevel));
    rowLabel(row, "2_Name")->setText(StringHelper::GetShortName(team->leaderName));
    rowLabel(row, "4_Power")->setText(std::to_string(team->compat));

    // The level is added to the activity's name only if it is above 1.
    const int32_t level = InterGroupMember::LimitLevel(team->groupType);
    rowLabel(row, "3_Target")
        ->setText(InterGroupMember::ActivityName(team->groupType, true) +
                  (level > 1 ? Global::GetTip("T_I_L_L_11054", level) : ""));

    // With 4 members the count gets red_light_4, with 5 green_lihgt_6. The "[-]" ends the colour
    // before the slash, so the number of places isn't tinted.
    const NewPanelColor colour =
        team->memberCount < 5 ? NewPanelColor::red_light_4 : NewPanelColor::green_lihgt_6;
    rowLabel(row, "5_Num")
        ->setText(ColorFormatHelper::NewGetPanelColorStr(colour, true) +
                  std::to_string(team->memberCount) + "[-]/" + std::to_string(OwnTeam::places));
}

void TeamInvitorListLogic::Operation_Click(const Ref<Node>& row)
{
    const int32_t team = BQUtil::ParseInt(row->name());
    // The slot is asked last, so a filler's row or a missing client doesn't use it up.
    if (team > 0 && Global::mInterClient && agreeing.ask())
        Global::mInterClient->AgreeInviteGroup(team);
}

void TeamInvitorListLogic::Gou_Click()
{
    // The tick's own visibility holds the setting: it is flipped first, then read back and stored.
    Data->Gou->setActive(!Data->Gou->active());
    OwnTeam::setJoinsUnasked(Data->Gou->active());
}

void TeamInvitorListLogic::Button_Click()
{
    if (Global::mInterClient)
        Global::mInterClient->ClearGroupInviteList();
    Close();
}

void TeamInvitorListLogic::Close()
{
    UIManager::Close("teaminvitorlist");
}

}
