/*
 * Plays the window of activities and checks the goals in sight and the requests that it sends. In
 * most tests the server is silent and the test gives its answers: the list of activities makes the
 * tabs, a page brings the goals of one activity, and a state changes a single goal. They come to
 * window 61 as messages 1, 2 and 4, and message 3 sets the time left. Many tests send these
 * answers late, twice or for another window, since the window has to work out which of them still
 * concern it. Two tests near the end leave the sandbox's server running.
 */
#include "activities/window/activity_page.h"
#include "activities/window/activity_state.h"
#include "activities/window/activity_window.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "messages/GameActivity.h"
#include "messages/SServerGiftSpace.h"
#include "sandbox/activities/window/celebration_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/sservergiftDB.h"
#include "tables/sservergift_titleDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace GameActivity;

// Makes a goal whose text follows from its number, so goal(5, 1) reads "goal 5" and can be
// claimed. A later change of state finds it by that number, nSubID.
Ref<NotifyRewardInfo> goal(int32_t number, int32_t state)
{
    const auto told = make<NotifyRewardInfo>();
    told->despText = "goal " + std::to_string(number);
    told->changeInfo = make<NotifyActivityChange>();
    told->changeInfo->nSubID = number;
    told->changeInfo->nState = state;
    return told;
}

// With no seconds given, the window shows no time left.
Ref<NotifyActivityInfo> head(int32_t activity, int32_t kind, int32_t seconds = 0)
{
    const auto told = make<NotifyActivityInfo>();
    told->nID = activity;
    told->nType = kind;
    told->nLeftTime = seconds;
    return told;
}

// The window of activities. The test speaks in the server's place.
struct ActivityWindow : Playing {
    // The server falls silent before the window opens, so only the test answers it. The earlier
    // requests are dropped, so the next sent() begins with the window's own.
    void openGroup(int32_t function)
    {
        silenceServer();
        requests();
        SystemOpenUtil::OpenHotluaPanel(function, {});
        frames();
    }
    // The window sends its request for a page under the name in strLua, so activity 7 asks as
    // "System7 200 7". Odd numbers are locked, and a tab is tapped by its text, such as "activity
    // 7".
    void tellActivities(std::initializer_list<int32_t> ids)
    {
        const auto list = make<NotifyActivitybt>();
        for (const int32_t id : ids) {
            const auto activity = make<NotifybtInfo>();
            activity->strLua = "System" + std::to_string(id);
            activity->btID = id;
            activity->btText = "activity " + std::to_string(id);
            activity->btPic = "";
            activity->btLock = id % 2;
            list->btList.add(activity);
        }
        replyToWindow(61, 1, list);
    }
    // The kind chooses the layout: 1 and 7 show a list of goals, while 4 and 9 show a single
    // reward with one button for the page.
    void tellPage(int32_t activity, int32_t kind, const List<Ref<NotifyRewardInfo>>& goals)
    {
        const auto page = make<NotifyPanelInfo>();
        page->nInfo = head(activity, kind);
        page->rewardInfo = goals;
        replyToWindow(61, 2, page);
    }
    // The message names the goal and its state but not the activity, so the window itself has to
    // know which page it is about.
    void tellState(int32_t number, int32_t state)
    {
        replyToWindow(61, 4, goal(number, state)->changeInfo);
    }
    // Leaves the window on activity 7 with no requests pending, so whatever sent() returns next
    // was caused by the test.
    void openPage(int32_t kind, const List<Ref<NotifyRewardInfo>>& goals)
    {
        openGroup(20001);
        tellActivities({7});
        tellPage(7, kind, goals);
        requests();
    }
    // Makes goal 3, ready to claim, with the same item as every reward.
    static Ref<NotifyRewardInfo> richGoal(int32_t item, int32_t rewards = 12)
    {
        const Ref<NotifyRewardInfo> rich = goal(3, ActivityState::toClaim);
        for (int32_t reward = 0; reward < rewards; ++reward) {
            rich->rewardList.add(make<NotifyItemInfo>());
            rich->rewardList.back()->nTypeid = item;
        }
        return rich;
    }
    // Gives the numbers from top to bottom as the window has sorted them. A goal without
    // changeInfo counts as 0.
    std::vector<int32_t> goalsInSight()
    {
        std::vector<int32_t> numbers;
        for (const auto& row : shownRows<ActivityGoal>(shown<HuoDongCtrlData>()->otherGrid))
            numbers.push_back(numberOf(row->goal()));
        return numbers;
    }
    // The index is a place in the shown list, not the number of a goal, and must be that of a row
    // in sight. The name hides the kit's row() for tables, so tests of this fixture write
    // KitTest::row for those.
    Ref<ActivityGoal> row(int32_t index = 0)
    {
        return shownRows<ActivityGoal>(shown<HuoDongCtrlData>()->otherGrid)[index];
    }
};

TEST_F(ActivityWindow, AsksForThePageOfAnActivityOnlyOnceItIsChosen)
{
    openGroup(20003);
    EXPECT_EQ(sent(), Lines{"GameActivity 100 20003"});
    tellActivities({6, 7});
    EXPECT_EQ(sent(), Lines{"System6 200 6"});
    EXPECT_TRUE(shown("Lock"));

    tellPage(6, 1, {goal(1, 1)});
    // This tab is already chosen, so only the next tap may send a request.
    tap("activity 6");
    tap("activity 7");
    frames();
    EXPECT_EQ(sent(), Lines{"System7 200 7"});
    // The former page stays in view until the new one arrives.
    EXPECT_EQ(goalsInSight(), std::vector{1});
    tellPage(7, 1, {goal(2, 1)});
    EXPECT_EQ(goalsInSight(), std::vector{2});
}

TEST_F(ActivityWindow, ShowsThePageThatWasTappedLastHoweverLateTheOthersCome)
{
    openGroup(20001);
    tellActivities({6, 7, 8});
    tap("activity 7");
    // Page 6 was asked for when the list came, but he has tapped 7 since, so it is dropped
    // although there is nothing else to show.
    tellPage(6, 1, {goal(1, 1)});
    EXPECT_EQ(goalsInSight(), std::vector<int32_t>{}) << "before there was any page";
    tap("activity 6");
    tellPage(6, 1, {goal(1, 1)});
    tap("activity 7");
    tap("activity 6");
    // He has gone from 6 to 7 and back, so the answer for 7 comes too late and goal 1 stays.
    tellPage(7, 1, {goal(2, 1)});
    EXPECT_EQ(goalsInSight(), std::vector{1});

    tap("activity 7");
    tap("activity 8");
    // Again an answer for a tab that he has left: the page of activity 6 remains until that of 8
    // arrives.
    tellPage(7, 1, {goal(2, 1)});
    EXPECT_EQ(goalsInSight(), std::vector{1});
    tellPage(8, 1, {goal(3, 1)});
    EXPECT_EQ(goalsInSight(), std::vector{3});
}

TEST_F(ActivityWindow, AGoalOfTwelveRewardsShowsThemAllAndIsClaimed)
{
    openPage(1, {richGoal(4001)});
    EXPECT_TRUE(dragToLast("otherGrid/mQua", {-150, 0}));
    tap("otherGrid/claim_spr");
    EXPECT_EQ(sent().size(), 1);
}

TEST_F(ActivityWindow, ASingleRewardOfTwelveThingsShowsThemAllBesideItsButton)
{
    // Opens as a list without goals, so the pages below also have to change the layout of an open
    // window.
    openPage(1, {});
    for (const int32_t kind : {4, 9}) {
        SCOPED_TRACE(kind);
        tellPage(7, kind, {richGoal(4001)});
        // The button must be within reach of a finger, not covered by the strip of rewards.
        EXPECT_TRUE(sandbox::Finger::reachable("topBT"));
        EXPECT_TRUE(dragToLast("SpecialObj/mQua", {-150, 0}));
    }
}

// The strip keeps its place when the rewards are the same or one more is added, and returns to its
// start only when the item is another.
TEST_F(ActivityWindow, OnlyOtherRewardsOfAGoalBeginAtTheirStart)
{
    openPage(1, {richGoal(4001)});
    const auto strip = row()->node()->below<ScrollView>()->node()->component<Panel>();
    ASSERT_TRUE(dragToLast("otherGrid/mQua", {-150, 0}));
    const Vec2 end = strip->clipOffset();
    // If the strip hadn't moved, the comparisons below would hold without proving anything.
    EXPECT_GT(end.x, 0);
    tellPage(7, 1, {richGoal(4001)});
    EXPECT_EQ(strip->clipOffset(), end);
    tellPage(7, 1, {richGoal(4001, 13)});
    EXPECT_EQ(strip->clipOffset(), end) << "there is one more";
    tellPage(7, 1, {richGoal(4002)});
    EXPECT_EQ(strip->clipOffset(), Vec2());
}

// At a new level the window asks for its page by itself.
TEST_F(ActivityWindow, APageThatIsAskedForAgainTurnsNoTabBack)
{
    // Announces a new level and then answers with the same three tabs, as if the window had just
    // asked for them.
    const auto rise = [this] {
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyLevelChange, {}, true);
        tellActivities({6, 7, 8});
    };
    openGroup(20001);
    tellActivities({6, 7, 8});
    tellPage(6, 1, {goal(1, 1)});
    tap("activity 7");
    rise();
    // Both pages come, the tapped one first. Page 6, which was in view when the level rose, must
    // not replace it.
    tellPage(7, 1, {goal(2, 1)});
    tellPage(6, 1, {goal(1, 1)});
    EXPECT_EQ(goalsInSight(), std::vector{2});

    tap("activity 8");  // the page of this activity never comes
    rise();
    // Tab 8 was tapped, but its page is missing, so the fresh answer for page 7, still in view,
    // has to be taken. The second goal shows that it was.
    tellPage(7, 1, {goal(2, 1), goal(3, 1)});
    EXPECT_EQ(goalsInSight(), (std::vector{2, 3}));
}

TEST_F(ActivityWindow, KeepsItsPageWhateverOtherWindowsAskFor)
{
    openGroup(20001);
    tellActivities({6, 7, 8});
    tellPage(7, 1, {goal(1, 1)});
    UIManager::Open("investmentpanel");
    frames();
    requests();

    // The other window hears the same messages. Neither its tabs nor its page nor its time left
    // may get into this one.
    tellActivities({20, 21});
    tellPage(20, 1, {goal(2, 1)});
    replyToWindow(61, 3, head(20, 1, 500));
    EXPECT_EQ(goalsInSight(), std::vector{1});
    EXPECT_EQ(read("timeLabel"), "");
    UIManager::Close("investmentpanel");
    frames();
    requests();

    tellActivities({7, 8});  // activity 6 has ended
    EXPECT_FALSE(shown("activity 6"));
    EXPECT_EQ(sent(), Lines{"System7 200 7"});
    // Now the activity in view has ended too, so the window turns to the one that is left.
    tellActivities({8});
    EXPECT_EQ(sent(), Lines{"System8 200 8"});
}

// The list for the former window arrives first, and then the list for the open one.
TEST_F(ActivityWindow, ShowsItsOwnGroupThoughALateAnswerComesFirst)
{
    openGroup(20001);
    shown<HuoDongCtrlData>()->Close_Click();
    frames();
    openGroup(20003);
    tellActivities({6, 7});
    tellPage(6, 1, {goal(1, 1)});
    requests();
    // The second list replaces the tabs of the first and asks for its own first activity, although
    // a page is already in view.
    tellActivities({20, 21});
    EXPECT_FALSE(shown("activity 6"));
    EXPECT_EQ(sent(), Lines{"System20 200 20"});
    tellPage(20, 1, {goal(2, 1)});
    EXPECT_EQ(goalsInSight(), std::vector{2});
}

// Goal 5 exists on both pages. The claim was made on page 7, so the first answer belongs there and
// leaves page 8 as it is; with that claim settled, the second answer changes the goal in view.
TEST_F(ActivityWindow, ALateAnswerIsForThePageOnWhichHeHasClaimed)
{
    openPage(1, {goal(5, 1)});
    tellActivities({7, 8});
    tap(row()->claim_spr->node());
    frames();
    tellPage(8, 1, {goal(5, 1)});
    tellState(5, 2);
    EXPECT_EQ(stateOf(row()->goal()), 1) << "the goal of that number on another page";
    tellState(5, 2);
    EXPECT_EQ(stateOf(row()->goal()), 2);
}

// One goal goes through the states in turn, so each look has to undo the one before. That is why
// state 1 comes a second time, after a stamp. States 0 and 99 share a plain look: a button to
// claim without a red point.
TEST_F(ActivityWindow, AGoalLooksAsItsStateSays)
{
    const struct {
        int32_t state;
        const char* caption;  // or the name of the stamp's picture
        bool isStamped, hasRedPoint, takesClicks;
    } looks[] = {
        {1, "领取", false, true, true},
        {2, "img_flylqzhang", true, false, false},
        {3, "前往充值", false, false, true},
        {4, "img_weidacheng", true, false, false},
        {1, "领取", false, true, true},
        {5, "img_yidacheng", true, false, false},
        {6, "img_weidacheng", true, false, false},
        {7, "兑换", false, false, true},
        {8, "兑换", false, true, true},
        {9, "已兑完", false, false, false},
        {10, "查看排行", false, false, true},
        {12, "购买", false, false, true},
        {0, "领取", false, false, true},
        {99, "领取", false, false, true},
    };
    openPage(1, {goal(3, 0)});
    for (const auto& look : looks) {
        SCOPED_TRACE(look.state);
        tellState(3, look.state);
        const Ref<ActivityGoal> shownGoal = row();
        EXPECT_EQ(shownGoal->got_spr->node()->activeInTree(), look.isStamped);
        EXPECT_EQ(shownGoal->redPoint_go->activeInTree(), look.hasRedPoint);
        EXPECT_EQ(look.isStamped ? shownGoal->got_spr->spriteName()
                                 : read(shownGoal->claim_spr->node()),
                  look.caption);
        requests();
        pass(0.3);  // so that two claims are no double tap
        tap(shownGoal->claim_spr->node());
        frames();
        // The count is compared with a truth value, so it must be exactly one or none. State 3
        // takes clicks but leads away and claims nothing.
        EXPECT_EQ(requests("GameActivity", 300).size(), look.takesClicks && look.state != 3);
        if (look.state == 3) {
            EXPECT_FALSE(shown("huodongpanel"));  // the button has led to the recharge
            // The window has closed, so the states that follow need a new one.
            openPage(1, {goal(3, 0)});
        }
    }
}

TEST_F(ActivityWindow, WhatCanBeClaimedComesFirst)
{
    // Makes new goals at each call, so the change told to goal 4 below can't carry over into the
    // second half.
    const auto goals = [] { return List{goal(1, 3), goal(4, 1), goal(2, 2), goal(3, 1)}; };
    openPage(1, goals());
    // By state: 4 and 3 can be claimed and keep the order in which they were told, then come 2
    // with state 2 and 1 with state 3.
    EXPECT_EQ(goalsInSight(), (std::vector{4, 3, 2, 1}));
    tellState(4, 2);
    // Without the setting, a change of state moves no row.
    EXPECT_EQ(goalsInSight(), (std::vector{4, 3, 2, 1}));

    // Activity 7 is on the list now; the entry "x" is no number and mustn't spoil the rest. Goals
    // go by number within their group, and claimed ones come last, also when the state changes
    // later.
    setting("NEEDSORT_ACTIVITY_IDLIST", "x|7");
    tellPage(7, 1, goals());
    EXPECT_EQ(goalsInSight(), (std::vector{3, 4, 1, 2}));
    tellState(3, 2);
    EXPECT_EQ(goalsInSight(), (std::vector{4, 1, 2, 3}));
}

// Each goal waits for its own answer. Goal 6 can be claimed while 5 is waiting, and the answer
// about 6 doesn't free 5, but a refusal does, though it leaves the state at 1.
TEST_F(ActivityWindow, AClaimIsSentOnceUntilItsAnswer)
{
    openPage(1, {goal(5, 1), goal(6, 1)});
    const auto press = [this](int32_t index) {
        tap(row(index)->claim_spr->node());
        frames();
    };
    press(0);
    press(0);
    const auto click = sent<C2S_ButtonClick>("GameActivity", 300);
    EXPECT_EQ(click->nActType, 7);
    EXPECT_EQ(click->nSubID, 5);
    press(1);
    EXPECT_EQ(sent<C2S_ButtonClick>("GameActivity", 300)->nSubID, 6);
    tellState(6, 2);  // the answer about another goal
    press(0);
    EXPECT_EQ(sent(), Lines{});
    tellState(5, 1);  // the server refuses
    press(0);
    EXPECT_EQ(sent<C2S_ButtonClick>("GameActivity", 300)->nSubID, 5);
}

// A server may answer an exchange with the whole page.
TEST_F(ActivityWindow, APageThatNobodyAskedForAnswersAClaimAfterTheTimeOfADoubleTap)
{
    openPage(7, {goal(5, 8)});
    // Calls claim() directly, so no tap or button can hold the second one back and only the
    // window's own check decides.
    const auto claims = [this] {
        shown<HuoDongCtrlData>()->claim(row()->goal());
        return requests("GameActivity", 300).size();
    };
    EXPECT_EQ(claims(), 1);
    tellPage(7, 7, {goal(5, 8)});
    EXPECT_EQ(claims(), 0);
    pass(0.5);
    EXPECT_EQ(claims(), 1);
}

TEST_F(ActivityWindow, ASingleRewardIsClaimedByTheButtonOfThePage)
{
    // Goal 2 can't be claimed, so the button has to pick goal 5 although it comes second.
    openPage(4, {goal(2, 0), goal(5, 1)});
    tap("topBT");
    frames();
    EXPECT_EQ(sent<C2S_ButtonClick>("GameActivity", 300)->nSubID, 5);
    // The state of goal 2 doesn't concern the button, which goes only when goal 5 is claimed.
    tellState(2, 2);
    EXPECT_TRUE(shown("topBT"));
    tellState(5, 2);
    EXPECT_FALSE(shown("topBT"));
    EXPECT_TRUE(shown("got"));

    tellPage(7, 9, {goal(5, 2)});  // a free reward tells on its button that it is claimed
    EXPECT_EQ(read("topBT"), "已领取");
    EXPECT_FALSE(shown("got"));

    // Records the function that would open, as the button of these states leads to another panel
    // and claims nothing.
    const auto opened = replace("SystemOpenUtil", "OpenPanel");
    for (const auto& [state, function] :
         {std::pair(ActivityState::recharge, "1108"), {ActivityState::shop, "1026"}}) {
        tellPage(7, 5, {goal(5, state)});
        tap("topBT");
        frames();
        EXPECT_FALSE(shown("huodongpanel"));
        ASSERT_EQ(opened->made.size(), 1);
        EXPECT_TRUE(opened->made[0].starts_with(function));
        opened->made.clear();
        // The button has closed the window, so the next state needs it open again.
        openPage(5, {});
    }
}

// While he taps a button, the answer to a tapped tab puts another page's button in its place.
TEST_F(ActivityWindow, AQuickTapIsForThePageThatHeSaw)
{
    openPage(4, {goal(5, 1)});
    tellActivities({7, 8});
    tap("activity 8");
    pass(1);
    // The place is taken once, before the page changes, so the later touches land on whatever
    // button stands there by then.
    const Vec2 place = sandbox::Finger::middleOf(sandbox::Finger::reachable("topBT"));
    const auto claims = [&] {
        constexpr int finger = 97;
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{finger, phase, place});
            frames(1);
        }
        return requests("GameActivity", 300).size();
    };
    EXPECT_EQ(claims(), 1);
    tellPage(8, 4, {goal(6, 1)});
    // The button of page 8 has only just appeared under his finger, so the tap is ignored. A
    // second later the same tap counts.
    EXPECT_EQ(claims(), 0);
    pass(1);
    EXPECT_EQ(claims(), 1);
}

TEST_F(ActivityWindow, APageThatLacksSomethingShowsTheRest)
{
    // Has a text but no changeInfo, so neither number nor state; it must still get its row.
    const auto bare = make<NotifyRewardInfo>();
    bare->despText = "bare";
    openPage(7, {bare, goal(5, 8)});
    EXPECT_EQ(goalsInSight(), (std::vector{0, 5}));
    tellPage(7, 1, {bare, goal(5, 1)});
    EXPECT_TRUE(shown("bare"));
    for (const int32_t single : {4, 9}) {
        // Without a goal the page keeps its background but has no button, since there is nothing
        // to claim.
        tellPage(7, single, {});
        EXPECT_TRUE(shown("singleBG"));
        EXPECT_FALSE(shown("topBT"));
    }
    tellPage(7, 6, {goal(5, 1)});  // an activity without a function to lead to
    EXPECT_FALSE(shown("leadOn_btn"));
}

TEST_F(ActivityWindow, CountsDownToItsLastSecond)
{
    openGroup(20001);
    // 90061 seconds are 86400 + 3600 + 60 + 1, one of each unit.
    replyToWindow(61, 3, head(7, 5, 90061));  // before any page
    EXPECT_EQ(read("timeLabel"), "剩余时间：1天1小时1分1秒");
    pass(62);
    // 89999 seconds are left, a day and 3599 seconds. The hours are zero and are left out.
    EXPECT_EQ(read("timeLabel"), "剩余时间：1天59分59秒");
    replyToWindow(61, 3, head(7, 5, 2));
    pass(10);
    // The countdown stops at one second however long it waits. Only the server's message without
    // time left clears the label.
    EXPECT_EQ(read("timeLabel"), "剩余时间：1秒");
    replyToWindow(61, 3, head(7, 5));
    EXPECT_EQ(read("timeLabel"), "");
}

// A new level or power changes the red points without a press, a kill or a payment.
TEST_F(ActivityWindow, RedPointsFollowHisLevelAndPower)
{
    // The server isn't silenced here, since the red points must come from its own reckoning.
    constexpr int32_t levelPlan = 20097, forPower = 20032;
    const auto claimable = [this](int32_t activity) { return client->mRedPointDic.get(activity); };
    const auto click = make<C2S_ButtonClick>();
    click->nActType = levelPlan;
    Global::SendLuaMsg("GameActivity", 300, click);  // buys the plan
    pass(1.2);
    EXPECT_EQ(claimable(levelPlan), 3);
    reachLevel(350);
    pass(1.2);
    EXPECT_EQ(claimable(levelPlan), 4);

    // There must be something to lose, or the zero at the end would prove nothing.
    EXPECT_GT(claimable(forPower), 0);
    auto& items = session().role->state<sandbox::Belongings>().items;
    // Takes off all that he wears.
    std::erase_if(items, [](const auto& held) { return held.first < 0; });
    pass(1.2);
    EXPECT_EQ(claimable(forPower), 0);
}

TEST_F(ActivityWindow, NamesALevelAsItStandsAtHisPortrait)
{
    SystemOpenUtil::OpenHotluaPanel(20001, {});
    // The sandbox's server answers here in its own time, so the test waits up to three seconds for
    // the text.
    EXPECT_TRUE(until([] { return bool(shown("角色达到1转50")); }, 3));
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(10016);
    EXPECT_TRUE(until([] { return bool(shown("达到1转100返还")); }, 3));
}

// The server sends only numbers for these gifts, and the window looks up their texts and rewards.
// It hears them as window 73 but shows them like other activities.
TEST_F(ActivityWindow, TheGiftsOfAYoungServerHaveTheirTextsInTables)
{
    sservergift_titleDB& title = KitTest::row(JsonDB::sservergift_titleDBDict, 31);
    title._name = "gift 31";
    title._jpg = 1351;
    sservergiftDB& row = KitTest::row(JsonDB::sservergiftDBDict, 45);
    // The brackets are dropped when the text is shown.
    row._content = "reach 【50】 now";
    // The entry in the middle can't be read as an item and a count, so two rewards remain of
    // three.
    row._reward = "2001;5|broken|8001;2";
    openGroup(1135);
    EXPECT_EQ(sent(), Lines{"SServerGift 100 "});

    const auto gifts = make<SServerGiftSpace::ActivitybtList>();
    // The test writes no title for 999; the known gift beside it must be shown and asked for.
    for (const int32_t id : {31, 999}) {
        gifts->btList.add(make<SServerGiftSpace::btState>());
        gifts->btList.back()->strLua = "Gifts";
        gifts->btList.back()->btID = id;
    }
    replyToWindow(73, 1, gifts);
    EXPECT_EQ(sent(), Lines{"Gifts 200 31"});
    EXPECT_TRUE(shown("gift 31"));

    const auto page = make<SServerGiftSpace::ActivityTotalInfo>();
    page->nID = 31;
    page->nChart = 12;  // a page with a ranking
    page->nLeftTime = 61;
    page->infoDesp = "welcome";
    // No gift is written for 998 either, yet its goal keeps its row.
    for (const int32_t number : {45, 998}) {
        page->gsList.add(make<SServerGiftSpace::goalStates>());
        page->gsList.back()->subID = number;
        page->gsList.back()->goalState = ActivityState::toClaim;
    }
    replyToWindow(73, 2, page);
    EXPECT_EQ(read("otherInfoLabel"), "welcome");
    EXPECT_EQ(read("timeLabel"), "剩余时间：1分1秒");
    EXPECT_TRUE(shown("leadOn_btn"));
    EXPECT_EQ(goalsInSight(), (std::vector{45, 998}));
    EXPECT_EQ(read("despText_lbl"), "reach 50 now");
    EXPECT_EQ(this->row()->goal()->rewardList.size(), 2);
    tap(this->row()->claim_spr->node());
    frames();
    // The page was asked for under "Gifts", but a claim goes out as "GameActivity" like those of
    // other activities.
    EXPECT_EQ(sent<C2S_ButtonClick>("GameActivity", 300)->nActType, 31);
}

}
