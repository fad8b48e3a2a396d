#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "social/team/own_team.h"
#include "ui/panels/view_logic.h"

class MiniMemberData;

// What can be done with a member. There is one such popup, for the team's page and its bar alike.
class TeamMemberOperateData : public BQBaseData {
public:
    void Button_Click(const Ref<Node>& button);
    void Hide_Click();

    Ref<Node> mObj;
    Ref<Sprite> BG;
    Ref<Grid> mGrid;
    List<Ref<Label>> ButtonFonts;  // each stands on its button

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamMemberOperateLogic : public ViewLogic<TeamMemberOperateData> {
public:
    TeamMemberOperateLogic();

    void Show(const ValueMap& request);  // "type", "info", and from the bar "miniMemberData"
    void ShowKuang();
    void SetButton();
    int32_t ShowButton();  // how many there are
    void SetBG(int32_t buttons);
    void SetPos();
    void Button_Click(const Ref<Node>& button);
    void Hide();
    void Get_Group_Member_List();

    int32_t mType = 0;  // 0 from the bar, 1 from the page
    OwnTeam::Member selectedMember;
    Ref<MiniMemberData> miniMemberData;

private:
    void bind() override;
    List<Text> actionKeys() const;
};

}
