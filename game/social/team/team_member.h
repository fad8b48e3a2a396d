#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "social/team/own_team.h"
#include "ui/panels/view_logic.h"

class PubPowerData;
class UI3DModel;

// A place on the page of the player's own team: a member's figure, or a button to invite somebody.
class TeamMemberData : public BQBaseData {
public:
    void AddMember_Click();
    void Member_Click();

    Ref<Node> PowerObj, powerBlueprint;
    Ref<Node> emptyObj, roleObj;
    Ref<Label> NameLabel, LevelLabel, bangPaiName_label;
    Ref<Node> ModeTran;
    Ref<Node> flagTip, stateTip;  // the marks of the leader, and of a member who is offline
    int32_t mIndex = 0;           // the member's place in the team

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class TeamMemberLogic : public ViewLogic<TeamMemberData> {
public:
    TeamMemberLogic();

    void Get_Group_Member_List();
    void CheckmInfo();
    void ShowModel(int32_t job, int32_t sex, int32_t clothId, int32_t weaponId);
    void ShowState(int32_t status);
    void AddMember_Click();
    void Member_Click();

    OwnTeam::Member selfMember;
    Ref<PubPowerData> pubPowerData;
    Ref<UI3DModel> ui3DModel;

private:
    void bind() override;
    void start();
    void releaseModel();

    std::array<int64_t, 5> modelled{};  // the role id and looks of the figure
};

}
