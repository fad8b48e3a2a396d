#pragma once

#include "core/time/answer_slot.h"
#include "protocol/records/social.h"
#include "social/team_forming/team_player_list.h"
#include "ui/panels/view_logic.h"

// The panel with the teams that invite the player.
class TeamInvitorListData : public TeamPlayerList {
public:
    void Operation_Click(const Ref<Node>& button);
    void Gou_Click();
    void Button_Click();  // declines all

    Ref<Node> Gou;  // ticked if the player joins any team that invites him

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamInvitorListLogic : public ViewLogic<TeamInvitorListData> {
public:
    using Invitation = Ref<InterMsg::InterGroupInvitor>;

    TeamInvitorListLogic();

    void Get_Invite_List(const List<Invitation>& invitations);
    static void SetTeamObj(const Ref<Node>& row, const Invitation& team);
    void Operation_Click(const Ref<Node>& row);
    void Gou_Click();
    void Button_Click();
    void Close();

    List<Invitation> mPlayerList;  // the newest first
    // Empty rows, whose team is 0 or less, fill the list up to so many.
    int32_t minItemNum = 5;

private:
    void bind() override;
    void ask();  // called again whenever another team invites the player

    DeedSlot agreeing;
};

}
