#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "social/team/own_team.h"
#include "ui/panels/view_logic.h"

// The page of the player's own team: its target and limits, and what the leader and the members can
// do. Three TeamMemberData show the members.
class mTeamData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the kind of team that it should become, or nothing
    void TeamSet_Click();
    void LeaveTeam_Click();
    void OneKeyTalk_Click();
    void ReqList_Click();
    void Order_Click();
    void StartFollow_Click();
    void StopFollow_Click();
    void Dissolve_Click();
    void GoTo_Click();

    Ref<Label> TargetLabel, levelLimit_lbl, powerLimit_lbl;
    Ref<Label> TalkButtonFont;  // the caption of 一键喊话
    Ref<Sprite> TalkBtn_spr;
    Ref<Node> ZhiLingKuang, ZhiLingKuangBG;  // the list of the leader's orders, and its ground
    Ref<Node> ShenQingButton, ZhiLingButton;
    Ref<Node> ShenQingTip;  // shown while somebody asks to join
    Ref<Sprite> QianWangButtonBG;
    Ref<Label> QianWangButtonFont;

    Callback<Value> LogicBQUIInit;
    DataCallLogic LogicTeamSet_Click, LogicLeaveTeam_Click, LogicOneKeyTalk_Click;
    DataCallLogic LogicReqList_Click, LogicOrder_Click, LogicStartFollow_Click;
    DataCallLogic LogicStopFollow_Click, LogicDissolve_Click, LogicGoTo_Click;

protected:
    void onCreate() override;
    void onDisable() override;
};

namespace LogicLibrary {

class mTeamLogic : public ViewLogic<mTeamData> {
public:
    mTeamLogic();

    void BQUIInit(const Value& param);
    void Get_Group_Member_List();
    void Group_GET_SET_INFO(const ValueMap& settings);
    void Group_SET();
    void Get_Join_List(const List<Ref<InterMsg::InterApplyGroupPlayerInfo>>& requests);
    void Fresh_Join_List(int64_t answered);
    void S_C_Someone_Want_To_Join_Group();

    void TeamSet_Click();
    void ReqList_Click();
    void Order_Click();
    void StartFollow_Click();
    void StopFollow_Click();
    void LeaveTeam_Click();
    void Dissolve_Click();
    void OneKeyTalk_Click();
    void GoTo_Click();
    void Close_Click();
    void Close();

    int32_t mGroupType = 0;
    ValueMap teamSet = nullptr;  // the team's settings, as the server last told them
    int32_t changeType = 0;
    int32_t mCDTime = 0;  // seconds until the next shout
    int32_t RefreshCDTime = 15;
    OwnTeam::Member mySelfMember;
    List<int64_t> requestMemList;

private:
    void bind() override;
    void askForDetails();
    void forgetRequests();
    bool clickedAsLeader();
    void leadToTarget();
    void showShoutWait(int32_t seconds);
    Routine closeOrdersOnOtherClick();

    CountdownSlot shoutWait{this};
    RoutineSlot orderWatch{this};
};

}
