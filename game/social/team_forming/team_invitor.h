#pragma once

#include "engine/widgets/widget.h"
#include "protocol/records/social.h"
#include "social/team_forming/team_player_list.h"
#include "ui/panels/view_logic.h"

// The panel where the player invites others into the team. Its three tabs list players nearby,
// friends and members of the guild.
class TeamInvitorData : public TeamPlayerList {
public:
    void Button1_Click();
    void Button2_Click();
    void Button3_Click();
    void Operation_Click(const Ref<Node>& button);

    List<Ref<Sprite>> ButtonBGs;  // the tabs

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamInvitorLogic : public ViewLogic<TeamInvitorData> {
public:
    using Candidate = Ref<InterMsg::InterOutGroupPlayer>;

    TeamInvitorLogic();

    void SendMsg(int32_t type);
    void Get_Can_Join_Player(const ValueMap& answer);  // with "type" and "list"
    void ChangeButton();
    static void SetPlayerObj(const Ref<Node>& row, const Candidate& player);
    void Button1_Click();
    void Button2_Click();
    void Button3_Click();
    void Operation_Click(const Ref<Node>& row);
    void InviteStateChange(int64_t invited);
    void Close();

    int32_t mType = 0;            // the tab that is shown
    List<Candidate> mPlayerList;  // the strongest first

private:
    void bind() override;
    void chooseList(int32_t type);
};

}
