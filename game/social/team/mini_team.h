#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "social/team/own_team.h"
#include "ui/panels/view_logic.h"

namespace GroupProto {
struct ReqTeamTip;
}

// The team's bar on the main screen, in the place of the task list.
class miniTeamData : public BQBaseData {
public:
    void BG_Click();

    Ref<Node> mObj, Select, bgObj;
    Ref<Label> TipLabel;  // shown while the player has no team
    DataCallLogic LogicBG_Click;

protected:
    void onCreate() override;
};

// A row of the team's bar, with a member.
class MiniMemberData : public BQBaseData {
public:
    void miniMember_Click();

    Ref<Node> mObj;
    Ref<Sprite> mPhotoBg, mPhoto, HPBar;
    Ref<Label> NameLabel, HPLabel, LevelLabel, PowerLabel;
    // The marks of the leader, and of a member who is offline or far away.
    Ref<Node> flagTip, stateTip;
    Ref<Label> stateTip_lbl;
    int32_t mIndex = 0;  // the member's place in the team

protected:
    void onCreate() override;
};

namespace LogicLibrary {

// The logic of the team's bar. It lives as long as the main screen, so it also opens and closes the
// team's windows as the team comes and goes, and puts the server's questions to the player.
class miniTeamLogic : public ViewLogic<miniTeamData> {
public:
    miniTeamLogic();

    void Show(std::optional<Vec3> home);
    void Hide();
    void SetObjPos(std::optional<Vec3> place);
    void MoveLeft();
    void MoveRight();
    void Select(const OwnTeam::Member& member);
    void HideSelect();
    void BG_Click();

    OwnTeam::Member selectMember;
    Vec3 curObjV3;  // the bar's place while it is slid in

private:
    void bind() override;
    void refresh();
    void setShown(bool isShown);
    void slideTo(Vec3 place);
    void joined();
    void closeWindows();
    void sessionEnded();
    void askToFollow();
    void askForServer(const Ref<GroupProto::ReqTeamTip>& prompt);
};

class MiniMemberLogic : public ViewLogic<MiniMemberData> {
public:
    MiniMemberLogic();

    void miniMember_Click();
    void S_C_ChangeName(uint32_t object);
    void GetCampNumber(int32_t page);  // for scripts: asks for a page of the player's camp

    OwnTeam::Member selfMember;

private:
    void bind() override;
    void refresh();
    void draw();
};

}
