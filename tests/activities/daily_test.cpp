/*
 * Tests the daily, event and calendar panels from the outside: a test fills static tables, opens a
 * panel, injects the messages a server would send and reads back cells, texts and requests. Table
 * rows have to be in place before the page opens, and state messages come after it. The fixture
 * builds rows and messages; its openPage also clears the request record, so a later look at it
 * starts with what the opening itself sent. One test instead lets the local server do the
 * counting.
 */
#include "activities/daily/daily_panel.h"
#include "activities/daily/weekly_panel.h"
#include "core/time/timers.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "guides/guide_manager_logic.h"
#include "messages/Activitywindow.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/Activity_rewardDB.h"
#include "tables/ActivitywindowDB.h"
#include "tables/bigdealDB.h"
#include "tables/huodongzhouDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace Activitywindow;
using testing::ElementsAre;
using testing::StartsWith;

struct DailyActivities : Playing {
    // Returns the row by reference, so a test can go on to set what differs, such as _npc or
    // _t_ui_id. The id also becomes the cell's name, by which order() and tap() find it.
    ActivitywindowDB& daily(int32_t id, const Text& level = "1")
    {
        ActivitywindowDB& made = row(JsonDB::ActivitywindowDBDict, id);
        made._id = id;
        made._level = level;
        made._name = "activity " + std::to_string(id);
        made._icon = "function_boss";
        return made;
    }
    // The start hour is free text, so a test can also hand in one that is no hour at all, like
    // "soon".
    bigdealDB& event(int32_t id, const Text& start)
    {
        bigdealDB& made = row(JsonDB::bigdealDBDict, id);
        made._id = id;
        made._view = "1";
        made._name = "event " + std::to_string(id);
        made._icon = "function_boss";
        made._Starting_time = start;
        made._newEndTime = "24:00";
        return made;
    }
    void openPage(int32_t page)
    {
        // With the server silenced, the panel's answers come from the test. The discarded
        // requests() call empties the record before the panel opens.
        silenceServer();
        requests();
        open<DailyPanelData>("dailypanel", page);
    }
    // Each state fills both the text and the number: atoi reads up to the first non-digit, so
    // "3/3" gives 3, "2" gives 2 and "x/y" gives 0. The daily page is read by its text, the event
    // page by its number.
    void tellPage(int32_t page, std::initializer_list<std::pair<int32_t, const char*>> told)
    {
        const auto message = make<Display_panel>();
        message->npageState = page;
        for (const auto& [id, state] : told) {
            const auto info = make<DisplayInfo>();
            info->nFbId = id;
            info->strLeftText = "left";
            info->strRightText = state;
            info->nDisState = std::atoi(state);
            message->listDisplayInfo.add(info);
        }
        replyToWindow(5, 1, message);
    }
    // Both pages fill the same grid, so this reads whichever one is open, from top to bottom.
    Lines order()
    {
        Lines names;
        for (const Ref<Node>& cell : shown<DailyPanelData>()->grid_leftParent_grid->cells())
            names.push_back(cell->name());
        return names;
    }
};

TEST_F(DailyActivities, AreThoseOfHisLevelAndWhatIsDoneComesLast)
{
    empty(JsonDB::ActivitywindowDBDict);
    // Ids 99 and 300 lie just outside what the page shows, 100 and 299 just inside. Row 120 is in
    // range but drops out by its level.
    for (const int32_t id : {99, 100, 150, 299, 300})
        daily(id);
    daily(120, "100000");
    openPage(DailyPanelData::dailyPage);
    EXPECT_EQ(sent(), (Lines{"activitywindow 100 200", "activitywindow 100 300"}));
    EXPECT_THAT(order(), ElementsAre("100", "150", "299"));

    tellPage(1, {{100, "3/3"}});  // this is told of the other page
    EXPECT_FALSE(shown("finishFlag_go"));
    // 100 is finished and sinks below 150. The unreadable count puts 299 behind the finished one
    // too, and id 7, which has no row, must add no cell.
    tellPage(0, {{100, "3/3"}, {150, "1/3"}, {299, "x/y"}, {7, "1/1"}});
    EXPECT_THAT(order(), ElementsAre("150", "100", "299"));
    EXPECT_EQ(read("100/finishFlag_lbl"), "已完成");
    EXPECT_EQ(read("150/label_Active_lbl"), "活跃度：1/3");

    // A single change comes as message 7 of the same window and updates its cell without sorting
    // the list again.
    const auto change = make<DisplayInfo>();
    change->nFbId = 150;
    change->strRightText = "3/3";
    replyToWindow(5, 7, change);
    EXPECT_TRUE(shown("150/finishFlag_lbl"));
    EXPECT_THAT(order(), ElementsAre("150", "100", "299"));  // the order stays until the next list
}

TEST_F(DailyActivities, AGainedLevelAddsWhatItOpensAndLeavesTheListInPlace)
{
    empty(JsonDB::ActivitywindowDBDict);
    for (int32_t id = 100; id < 120; ++id)
        daily(id);
    // One level above the hero's present one, so the test holds whatever level he starts with.
    daily(150, std::to_string(hero().mLevel + 1));
    openPage(DailyPanelData::dailyPage);
    const Ref<ScrollView> list = shown<DailyPanelData>()->leftScroll_sv;
    // The list is scrolled away from its start first; otherwise a refresh that jumps back to the
    // top would go unnoticed.
    list->moveBy({0, 200});
    const Vec3 place = list->node()->localPosition();
    EXPECT_EQ(order().size(), 20);
    reachLevel(hero().mLevel + 1);
    EXPECT_EQ(order().size(), 21);
    EXPECT_EQ(list->node()->localPosition(), place);
}

// The expected order puts state 2 first, then 3, then 1, then 0. Within state 2 the hour decides:
// 9:05 comes before 20:30, which a comparison as text would reverse, and the unreadable "soon"
// goes last. Event 6 is hidden by its _view although its state is 2, while event 7 is listed
// despite its level.
TEST_F(DailyActivities, EventsGoByTheirStateAndThenByTheirHour)
{
    empty(JsonDB::bigdealDBDict);
    event(1, "20:30");
    event(2, "9:05");
    event(3, "12:00");
    event(4, "soon");
    event(5, "10:00");
    event(6, "10:00")._view = "0";
    event(7, "8:00")._level = 100000;
    openPage(DailyPanelData::eventPage);
    tellPage(1, {{1, "2"}, {5, "0"}, {4, "2"}, {3, "3"}, {2, "2"}, {7, "1"}, {6, "2"}});
    EXPECT_THAT(order(), ElementsAre("2", "1", "4", "3", "7", "5"));

    // Listens anew for each tap, so the returned texts are those of this one tap. The frames give
    // the notice time to arrive.
    const auto noticeOf = [&](const char* row) {
        const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
        tap(Text(row) + "/goIn_btn");
        frames();
        return texts(alerts);
    };
    // Stands in for the real call and records it, which lets the end of the test prove that none
    // of the three refused taps opened a panel.
    const auto calls = replace("SystemOpenUtil", "OpenPanel");
    EXPECT_THAT(noticeOf("3"), ElementsAre("活动还没有开始"));
    EXPECT_THAT(noticeOf("5"), ElementsAre("活动已经结束了"));
    EXPECT_THAT(noticeOf("7"), ElementsAre(testing::HasSubstr("才能参加")));
    EXPECT_TRUE(calls->made.empty());
}

// A tap made before the state list arrives is kept, without a notice, and settled when the list
// comes: event 1 with state 2 opens its panel, event 2 with state 0 gives the notice that it is
// over.
TEST_F(DailyActivities, WhoTapsAnEventBeforeItsStateIsKnownJoinsItThen)
{
    empty(JsonDB::bigdealDBDict);
    for (const int32_t id : {1, 2})
        event(id, "10:00")._panelID = 1075;
    const struct {
        const char *row, *notice;
        size_t panels;
    } events[] = {{"1", "", 1}, {"2", "活动已经结束了", 0}};
    for (const auto& [row, notice, panels] : events) {
        openPage(DailyPanelData::eventPage);
        const auto calls = replace("SystemOpenUtil", "OpenPanel");
        const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
        tap(Text(row) + "/goIn_btn");
        frames();
        EXPECT_THAT(alerts, testing::IsEmpty());
        tellPage(1, {{1, "2"}, {2, "0"}});
        EXPECT_EQ(calls->made.size(), panels);
        EXPECT_EQ(alerts.empty() ? "" : texts(alerts)[0], notice);
        // The same list once more: the kept tap has to be used up by the first, or the panel would
        // open a second time.
        tellPage(1, {{1, "2"}, {2, "0"}});
        EXPECT_EQ(calls->made.size(), panels);
        // Closing everything makes the next round start from a page that again knows no states.
        UIManager::CloseAll();
        frames();
    }
}

// The table shows which field wins. A link is followed by itself, or handed to the activity if
// there is one; without a link the panel goes before the activity, and the activity alone is the
// last choice.
TEST_F(DailyActivities, LeadToWhereTheyAre)
{
    const struct {
        const char* npc;
        int32_t panel, activity;
        const char *method, *call;
    } ways[] = {
        {"link", 1075, 0, "XmlDataParse.ParseLinkText", "link"},
        {"link", 1075, 9, "SystemOpenUtil.EnterActivity", "9 link"},
        {"", 1075, 9, "SystemOpenUtil.OpenPanel", "1075"},
        {"", 0, 9, "SystemOpenUtil.EnterActivity", "9"},
    };
    empty(JsonDB::ActivitywindowDBDict);
    for (const auto& way : ways) {
        ActivitywindowDB& row = daily(110);
        row._npc = way.npc;
        row._panelID = way.panel;
        row._activityID = way.activity;
        const Text method = way.method;
        const size_t dot = method.find('.');
        // Splits at the dot: "XmlDataParse.ParseLinkText" has it at index 12, giving the class
        // before it and the method after it. Only the target expected in this round is replaced.
        const auto calls = replace(method.substr(0, dot).c_str(), method.substr(dot + 1).c_str());
        openPage(DailyPanelData::dailyPage);
        tap("110/ground");
        tap("立即前往");
        frames();
        // Has to stop the test on failure, since the next line reads the first recorded call.
        ASSERT_EQ(calls->made.size(), 1) << way.call;
        EXPECT_THAT(calls->made[0], StartsWith(way.call));
        EXPECT_FALSE(shown("Go_DesPanel"));
        UIManager::CloseAll();
        frames();
    }
}

// The new level puts 110 in front of 120, so the described activity moves from first to second
// place. The button must still follow 120's link, which it would miss if the goal were remembered
// by its position.
TEST_F(DailyActivities, WhatIsDescribedStaysTheGoalWhenALevelAddsOthers)
{
    empty(JsonDB::ActivitywindowDBDict);
    daily(110, std::to_string(hero().mLevel + 1))._npc = "another link";
    daily(120)._npc = "its link";
    const auto calls = replace("XmlDataParse", "ParseLinkText");
    openPage(DailyPanelData::dailyPage);
    tap("120/ground");
    reachLevel(hero().mLevel + 1);
    ASSERT_THAT(order(), ElementsAre("110", "120"));
    tap("立即前往");
    frames();
    EXPECT_THAT(calls->made, ElementsAre(StartsWith("its link")));
}

TEST_F(DailyActivities, ABoxIsOpenedOnceAndElseTellsWhatIsInIt)
{
    openPage(DailyPanelData::dailyPage);
    // Sends 50 points, which fill the bar to one half, and one state per box. The first list has
    // seven states for five boxes and the later one only two, so neither length may be relied on.
    const auto tell = [&](std::initializer_list<int32_t> states) {
        const auto points = make<HuoYueDu>();
        points->nPoint = 50;
        points->nState = states;
        replyToWindow(5, 5, points);
    };
    tell({2, 1, 0, 0, 0, 1, 1});
    EXPECT_FLOAT_EQ(shown<DailyPanelData>()->sprite_Schedule_spr->fillAmount(), 0.5f);
    const auto boxes =
        shownRows<DailyActiveItemData>(shown<DailyPanelData>()->grid_ActiveParent_grid);
    ASSERT_EQ(boxes.size(), 5);
    requests();
    // Box index 1 has state 1 and can be opened. Two taps without an answer between them may send
    // just one request, and that counts boxes from 1, hence "300 2".
    for (int taps = 0; taps < 2; ++taps) {
        tap(boxes[1]->icon_tf);
        frames();
    }
    EXPECT_EQ(sent(), Lines{"activitywindow 300 2"});
    // With state 2 the box is already opened: a tap now shows the item tip and sends nothing.
    tell({2, 2});
    tap(boxes[1]->icon_tf);
    pass(0.5);
    EXPECT_EQ(sent(), Lines{});
    EXPECT_TRUE(shown("matitemtip"));
}

TEST_F(DailyActivities, TheGuideLeadsOnToTheArena)
{
    using LogicLibrary::GuideManagerLogic;
    empty(JsonDB::ActivitywindowDBDict);
    daily(110);
    daily(111)._t_ui_id = 1010;
    // The guide is made to believe it is in this panel, and its next step is recorded, not run, so
    // the count shows that the told page moves it on exactly once.
    const auto inPanel = replace("LogicLibrary.GuideManagerLogic", "CheckIsGuideInPanel", true);
    const auto next = replace("LogicLibrary.GuideManagerLogic", "DoNextGuideStep");
    openPage(DailyPanelData::dailyPage);
    tellPage(0, {{110, "0/1"}});
    EXPECT_EQ(next->made.size(), 1);
    const auto step = ModelManager::Get<GuideManagerLogic>()->CheckAllBtnDicParam(
        int32_t(GuideIdentify::GuideArenaDailyItem));
    ASSERT_TRUE(step);
    // The step's target sits inside a cell, so its parent's name tells which activity the guide
    // points to: 111, the row with the _t_ui_id.
    EXPECT_EQ(step->target->parent()->name(), "111");
}

TEST_F(DailyActivities, TheLocalWorldCountsThem)
{
    auto& server = part<sandbox::DailyServer>();
    // Two more than the ten that count, so the shown 10/10 proves the cap.
    for (int times = 0; times < 12; ++times)
        server.note(session(), sandbox::DailyServer::Hunting);
    open<DailyPanelData>("dailypanel", DailyPanelData::dailyPage);
    frames();
    EXPECT_EQ(read("102/label_Num_lbl"), "次数：10/10");
    EXPECT_EQ(read("label_Explanation_lbl"), "今日活跃度：40");  // 10 of these are for his visit
    const auto& own = session().role->state<sandbox::Belongings>();
    const int64_t before = own.count(8001);
    for (int times = 0; times < 2; ++times) {
        // Sent past the panel, whose own guard against repeated taps would hide what the server
        // does. The four requests together must bring exactly two of item 8001.
        client->LuaMsg("activitywindow", 300, "1");
        client->LuaMsg("activitywindow", 300, "3");
        frames();
    }
    EXPECT_EQ(own.count(8001), before + 2);
}

TEST_F(DailyActivities, TheCalendarMarksTodayAndExplainsItsCells)
{
    huodongzhouDB& hour = row(JsonDB::huodongzhouDBDict, 2);
    // Split at '#', the parts belong to columns 0, 1 and 2: 11, 12 and an unreadable one that
    // gives 0. Column 3 has no part. Tapping 1, 2, 3, 0 therefore asks for help 12, 0, nothing and
    // 11.
    hour._despID = "11#12#x";
    hour._week1 = "first day";
    open<WeeklyPanelData>("weeklypanel");
    pass(0.3);
    const auto panel = shown<WeeklyPanelData>();
    const int32_t today = WeeklyPanelData::today();
    EXPECT_EQ(panel->sprite_now->parent(), panel->listDays[today - 1]->node());
    const auto rows = shownRows<WeeklyItemData>(panel->grid_itemsParent_grid);
    EXPECT_EQ(rows.size(), JsonDB::huodongzhouDBDict.size());
    // Rows have a leading column before the days, so today indexes them directly, while the list
    // of days needs today - 1.
    for (const auto& row : rows)
        EXPECT_EQ(row->select->parent(), row->iconSpriteList[today]->node());

    const ValueList helps = hear("PubHelp_ShowHelp");
    const auto cells = rows[0]->iconSpriteList;
    for (const int32_t column : {1, 2, 3, 0}) {
        tap(cells[column]->node());
        // Closes the help just opened, so that it isn't in the way of the next tap.
        MsgDispatch::SendMsg("PubHelp_Close_Click", {}, true);
        frames();
    }
    EXPECT_EQ(taken<int32_t>(helps), (std::vector{12, 0, 11}));
}

TEST_F(DailyActivities, TheCalendarGoesByTheServersDay)
{
    constexpr int32_t day = 24 * 60 * 60;
    // Puts the server one day (86400 seconds) ahead of the device, and must be set before the
    // panel opens and picks its day. On a Wednesday the clock gives 3, and place 3 counted from
    // Monday is Thursday.
    TimerManager::mServerTimeDiff = day;
    open<WeeklyPanelData>("weeklypanel");
    const auto panel = shown<WeeklyPanelData>();
    // The clock counts from Sunday, the list from Monday, so today's number is tomorrow's place.
    const int32_t tomorrow = Clock::local().weekDay;
    EXPECT_EQ(panel->sprite_now->parent(), panel->listDays[tomorrow]->node());
}

}
