#pragma once

#include "protocol/records/social.h"
#include "social/team_forming/team_player_list.h"
#include "ui/panels/view_logic.h"

// The panel with the players who ask to join the team.
class TeamReqListData : public TeamPlayerList {
public:
    void Pass_Click(const Ref<Node>& button);
    void Refuse_Click(const Ref<Node>& button);
    void Button_Click();  // refuses all

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamReqListLogic : public ViewLogic<TeamReqListData> {
public:
    using Applicant = Ref<InterMsg::InterApplyGroupPlayerInfo>;

    TeamReqListLogic();

    void Get_Join_List(const List<Applicant>& applicants);
    void Fresh_Join_List(int64_t answered);
    static void SetPlayerObj(const Ref<Node>& row, const Applicant& player);
    void Pass_Click(const Ref<Node>& row);
    void Refuse_Click(const Ref<Node>& row);
    void Button_Click();
    void Close();

    List<Applicant> mPlayerList;  // the newest first

private:
    void bind() override;
    void ask();  // called again whenever somebody else wants to join
    void answer(const Ref<Node>& row, bool refuses);
};

}
