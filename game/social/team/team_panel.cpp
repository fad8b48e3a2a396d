/*
 * Runs the page of the player's own team: its target and limits, join requests, the leader's
 * orders, following, leaving and the shout with its wait. BQUIInit() resets the page and asks the
 * server for the details. The replies arrive through the listeners made in bind() and fill
 * teamSet, mGroupType and requestMemList, which the buttons and marks go by. mySelfMember keeps
 * the player's last known record, so that a change of leadership can be noticed and the details
 * asked for again.
 */
#include "social/team/team_panel.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/platform/input.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterGroupMember;
using InterMsg::InterProtocol;

// clang-format off
void mTeamData::onCreate() { pairWith("mTeamLogic", "mTeam_Awake"); }
// The popup may have been opened from this page, so it goes away together with it.
void mTeamData::onDisable() { MsgDispatch::SendMsg("TeamMemberOperate_Hide", {}, true); }
void mTeamData::Init(const Value& param) { LogicBQUIInit(param); }
void mTeamData::TeamSet_Click() { LogicTeamSet_Click(nullptr); }
void mTeamData::LeaveTeam_Click() { LogicLeaveTeam_Click(nullptr); }
void mTeamData::OneKeyTalk_Click() { LogicOneKeyTalk_Click(nullptr); }
void mTeamData::ReqList_Click() { LogicReqList_Click(nullptr); }
void mTeamData::Order_Click() { LogicOrder_Click(nullptr); }
void mTeamData::StartFollow_Click() { LogicStartFollow_Click(nullptr); }
void mTeamData::StopFollow_Click() { LogicStopFollow_Click(nullptr); }
void mTeamData::Dissolve_Click() { LogicDissolve_Click(nullptr); }
void mTeamData::GoTo_Click() { LogicGoTo_Click(nullptr); }
// clang-format on

namespace LogicLibrary {

// The question is tied to the present team, because the callback itself names none: a late yes
// would otherwise act on whichever team the player is in by then.
static void askAboutTeam(const Text& key, const Callback<>& yes)
{
    const Ref<TipParam> question = ask(OwnTeam::questionAboutIt(Global::GetTip(key)), yes);
    question->Width = 468;
    question->Height = 330;
}

mTeamLogic::mTeamLogic() : ViewLogic("mTeam_Awake") {}

void mTeamLogic::bind()
{
    Data->LogicBQUIInit = {this, &mTeamLogic::BQUIInit};
    Data->LogicTeamSet_Click = {this, &mTeamLogic::TeamSet_Click};
    Data->LogicLeaveTeam_Click = {this, &mTeamLogic::LeaveTeam_Click};
    Data->LogicOneKeyTalk_Click = {this, &mTeamLogic::OneKeyTalk_Click};
    Data->LogicReqList_Click = {this, &mTeamLogic::ReqList_Click};
    Data->LogicOrder_Click = {this, &mTeamLogic::Order_Click};
    Data->LogicStartFollow_Click = {this, &mTeamLogic::StartFollow_Click};
    Data->LogicStopFollow_Click = {this, &mTeamLogic::StopFollow_Click};
    Data->LogicDissolve_Click = {this, &mTeamLogic::Dissolve_Click};
    Data->LogicGoTo_Click = {this, &mTeamLogic::GoTo_Click};

    for (const int32_t change : OwnTeam::changes)
        listen(change, &mTeamLogic::Get_Group_Member_List);
    listen(InterProtocol::S_C_Group_GET_SET_INFO, &mTeamLogic::Group_GET_SET_INFO);
    listen(InterProtocol::S_C_Group_SET, &mTeamLogic::Group_SET);
    listen(InterProtocol::S_C_Someone_Want_To_Join_Group,
           &mTeamLogic::S_C_Someone_Want_To_Join_Group);
    listen(InterProtocol::S_C_Agree_Join_Group, &mTeamLogic::Fresh_Join_List);
    listen(InterProtocol::S_C_Want_To_Join_List_Group, &mTeamLogic::Get_Join_List);
    listen("TeamReqList_Button_Click", &mTeamLogic::forgetRequests);
    listen(InterProtocol::cNotifyMapLeave, &mTeamLogic::Close);
}

void mTeamLogic::BQUIInit(const Value& param)
{
    // Reads the stored type and sets it back to 0 in one step, so that it counts for a single
    // opening.
    const int32_t lookedFor = std::exchange(Global::uiMsgReceive->mAutoGroupChangeType, 0);
    changeType = numberIn(param, lookedFor);

    // Clears what an earlier opening has left, until the server's replies fill the page again. The
    // target button stays grey until the kind of team is known.
    Data->TargetLabel->setText({});
    for (const Ref<Node>& leaders :
         {Data->ZhiLingKuang, Data->ShenQingButton, Data->ZhiLingButton, Data->ShenQingTip})
        leaders->setActive(false);
    setButtonGrey(Data->QianWangButtonBG, Data->QianWangButtonFont, true);
    Data->QianWangButtonFont->setText(Global::GetTip("A_go_to"));
    // Has to follow the hiding above, since it shows the leader's buttons again.
    Get_Group_Member_List();

    constexpr int32_t admitsUnasked = 1;
    // Only a leader who comes with a type changes the team's settings. This is sent before
    // askForDetails(), so that the settings are requested after the change.
    if (changeType > 0 && InterGroupMember::mIsCommder())
        Global::mInterClient->ChangeGroupSet(changeType, InterGroupMember::LimitLevel(changeType),
                                             InterGroupMember::LimitPower(changeType),
                                             admitsUnasked);
    askForDetails();
}

// The settings are requested for any member, the list only for the leader.
void mTeamLogic::askForDetails()
{
    if (InterGroupMember::mIsCommder())
        Global::mInterClient->ReqGroupList();
    Group_SET();
}

void mTeamLogic::Get_Group_Member_List()
{
    const OwnTeam::Member self = OwnTeam::self();
    if (!self)
        return;
    // The old record is needed for the comparison at the end. On the first call there is none, so
    // that call doesn't ask for the details.
    const OwnTeam::Member before = std::exchange(mySelfMember, self);

    const bool leads = self->type == OwnTeam::leader;
    Data->ShenQingButton->setActive(leads);
    Data->ZhiLingButton->setActive(leads);
    // A player who has just lost the leadership may still have the orders open.
    if (!leads)
        Data->ZhiLingKuang->setActive(false);
    // The caption has to agree with GoTo_Click(), which chooses between the same three actions.
    Data->QianWangButtonFont->setText(leads ? Global::GetTip("A_go_to")
                                      : self->status == OwnTeam::following
                                          ? Global::GetTip("m_11")
                                          : Global::GetTip("mT_L_11043"));
    if (before && before->type != self->type)
        askForDetails();  // the player has become the leader, or is it no longer
}

void mTeamLogic::Group_GET_SET_INFO(const ValueMap& settings)
{
    if (!settings)
        return;
    // Kept whole, because TeamSet_Click() hands it to the settings panel.
    teamSet = settings;
    mGroupType = settings.at("groupType").to<int32_t>();
    const auto level = settings.at("limitLevel").to<int32_t>();
    const auto power = settings.at("limitCompat").to<int64_t>();

    Data->TargetLabel->setText(InterGroupMember::ActivityName(mGroupType, true));
    // Low values mean that there is no limit and show a text instead: level 1 gives the text and
    // level 2 the level itself, power 0 gives the text and power 1 the number.
    Data->levelLimit_lbl->setText(level > 1 ? Global::GetTotalLevelString(level, true)
                                            : Global::GetTip("mT_L_11044"));
    Data->powerLimit_lbl->setText(power > 0 ? std::to_string(power) : Global::GetTip("m_5"));
    // Grey only for the leader of a plain team. For other members the same button starts or stops
    // following, which doesn't depend on the target.
    setButtonGrey(Data->QianWangButtonBG, Data->QianWangButtonFont,
                  mGroupType == OwnTeam::plainKind && InterGroupMember::mIsCommder());
}

// Asks the server for the settings; the reply goes to Group_GET_SET_INFO(). It is also the handler
// of S_C_Group_SET, so a change of the settings leads to a new request.
void mTeamLogic::Group_SET()
{
    if (Global::mInterClient)
        Global::mInterClient->ReqGroupSet();
}

// Replaces the whole list instead of adding to it, so an empty one also puts out the mark.
void mTeamLogic::Get_Join_List(const List<Ref<InterMsg::InterApplyGroupPlayerInfo>>& requests)
{
    requestMemList.clear();
    for (const auto& request : requests)
        requestMemList.add(request->rollid);
    Data->ShenQingTip->setActive(!requestMemList.empty());
}

void mTeamLogic::Fresh_Join_List(int64_t answered)
{
    // The mark stays while others are waiting: with 5 and 9 in the list, an answer to 5 leaves 9
    // and the mark.
    requestMemList.remove(answered);
    Data->ShenQingTip->setActive(!requestMemList.empty());
}

// Called when the player refuses all requests at once, because the server doesn't answer that.
void mTeamLogic::forgetRequests()
{
    Get_Join_List({});
}

// Shows the mark but adds nothing to requestMemList, which is filled when the server sends the
// whole list.
void mTeamLogic::S_C_Someone_Want_To_Join_Group()
{
    Data->ShenQingTip->setActive(true);
}

void mTeamLogic::TeamSet_Click()
{
    if (clickedAsLeader())
        UIManager::Open("teamsetpanel", teamSet);
}

void mTeamLogic::ReqList_Click()
{
    if (clickedAsLeader())
        UIManager::Open("teamreqlist");
}

void mTeamLogic::Order_Click()
{
    if (!clickedAsLeader())
        return;
    Data->ZhiLingKuang->setActive(!Data->ZhiLingKuang->active());
    // Started even if this click has closed the orders; the routine then sees them inactive on the
    // next frame and ends.
    orderWatch.start(closeOrdersOnOtherClick());
}

void mTeamLogic::StartFollow_Click()
{
    if (Global::mInterClient)
        Global::mInterClient->GroupReqFollow();
    Data->ZhiLingKuang->setActive(false);
}

void mTeamLogic::StopFollow_Click()
{
    if (Global::mInterClient)
        Global::mInterClient->GroupCancelFollow();
    Data->ZhiLingKuang->setActive(false);
}

void mTeamLogic::LeaveTeam_Click()
{
    askAboutTeam("mT_L_11048", [] {
        if (Global::mInterClient)
            Global::mInterClient->LeaveGroup();
    });
}

void mTeamLogic::Dissolve_Click()
{
    // The callback holds the node itself instead of this page, which may be gone when the player
    // answers. That is also why the node is tested before use.
    askAboutTeam("mT_L_11049", [orders = Data->ZhiLingKuang] {
        if (Global::mInterClient)
            Global::mInterClient->GroupDisband();
        if (orders)
            orders->setActive(false);
    });
}

void mTeamLogic::OneKeyTalk_Click()
{
    // mCDTime holds the seconds left of the wait after the last shout. Until it is 0, a click only
    // brings the alert.
    if (mCDTime != 0)
        return Global::Alert("Z_D_Y_Q_L_10978", true);
    if (Global::mInterClient)
        Global::mInterClient->OneKeyGroupTalk(0);
    shoutWait.start(RefreshCDTime, {Data, [this](int32_t left) { showShoutWait(left); }});
}

// One button with two meanings: it takes the leader to the team's target, and lets any other
// member start or stop following, by his last known status.
void mTeamLogic::GoTo_Click()
{
    if (InterGroupMember::mIsCommder())
        return leadToTarget();
    if (!mySelfMember || !Global::mInterClient)
        return;
    if (mySelfMember->status == OwnTeam::following)
        Global::mInterClient->GroupCancelFollow();
    else
        Global::mInterClient->GroupReqFollow();
}

void mTeamLogic::Close_Click()
{
    Global::CloseButtonSound();
    Close();
}

// Closes without a sound, as fits leaving the map; Close_Click() adds the sound for a click.
void mTeamLogic::Close()
{
    UIManager::Close("bqmenu");
}

// Shared by the buttons that only the leader may use. It plays the click's sound in either case
// and shows the alert itself, so a caller simply stops on false.
bool mTeamLogic::clickedAsLeader()
{
    Global::OpenCloseSound();
    const bool leads = InterGroupMember::mIsCommder();
    if (!leads)
        Global::Alert("mT_L_11047", true);
    return leads;
}

// Goes by the category of the team's kind. The first category sends a script message instead of
// opening a panel, and a category that isn't in the table does nothing. Category 2 closes the
// window and opens function 1003, while category 4 opens 1172 and leaves the window alone.
void mTeamLogic::leadToTarget()
{
    struct Target {
        int32_t category, function;
        bool closesWindow;
    };
    constexpr int32_t noTarget = 1;
    constexpr Target targets[] = {
        {2, 1003, true}, {3, 1015, true}, {4, 1172, false}, {6, 1104, false}};

    const int32_t category = InterGroupMember::SmallTypeToBigType(mGroupType);
    if (category == noTarget)
        return Global::SendLuaMsg("group", 100);
    const auto target = std::ranges::find(targets, category, &Target::category);
    if (target == std::end(targets))
        return;
    if (target->closesWindow)
        Close_Click();
    SystemOpenUtil::OpenPanel(target->function);
}

// Shows the seconds left and stores them for OneKeyTalk_Click(). The wait has to end with a call
// with 0, which clears the grey, restores the caption and allows the next shout.
void mTeamLogic::showShoutWait(int32_t seconds)
{
    mCDTime = seconds;
    Global::SetGrey(Data->TalkBtn_spr, seconds > 0);
    Data->TalkButtonFont->setText(seconds > 0
                                      ? std::to_string(seconds) + Global::GetTip("P_S_10285")
                                      : Global::GetTip("m_7"));
}

// Closes the orders at the next release of the button anywhere but on their ground. The wait at
// the head of the loop keeps the click that opened them from closing them in the same frame.
Routine mTeamLogic::closeOrdersOnOtherClick()
{
    // Own references let the routine notice after each wait that the node is gone, without reading
    // the page again.
    const Ref<Node> orders = Data->ZhiLingKuang, ground = Data->ZhiLingKuangBG;
    do {
        co_await nextFrame();
        if (!orders || !orders->active())
            co_return;
    } while (!Input::buttonUp(0) || Ui::nodeAt(Input::pointer()) == ground);

    co_await nextFrame();  // lets an order that was clicked run first
    if (orders)
        orders->setActive(false);
}

}
