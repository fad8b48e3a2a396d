#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "social/team/own_team.h"
#include "ui/panels/view_logic.h"

class MiniMemberData;

// The popup with all that the player can do with a member. The team's page and the team's bar share
// it.
class TeamMemberOperateData : public BQBaseData {
public:
    void Button_Click(const Ref<Node>& button);
    void Hide_Click();

    Ref<Node> mObj;
    Ref<Sprite> BG;
    Ref<Grid> mGrid;
    List<Ref<Label>> ButtonFonts;  // the captions of the buttons

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamMemberOperateLogic : public ViewLogic<TeamMemberOperateData> {
public:
    TeamMemberOperateLogic();

    // The request holds "type" (see mType), the member as "info", and from the bar also
    // "miniMemberData".
    void Show(const ValueMap& request);
    void ShowKuang();
    void SetButton();
    int32_t ShowButton();  // returns how many buttons are shown
    void SetBG(int32_t buttons);
    void SetPos();
    void Button_Click(const Ref<Node>& button);
    void Hide();
    void Get_Group_Member_List();

    int32_t mType = 0;  // 0 if the bar has opened the popup, 1 if the page has
    OwnTeam::Member selectedMember;
    Ref<MiniMemberData> miniMemberData;

private:
    void bind() override;
    List<Text> actionKeys() const;
};

}
