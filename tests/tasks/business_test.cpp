/*
 * Drives the two business task pages, commercialtaskpanel and runbusinesstaskpanel, with server
 * answers written by hand. Tests tell the state of tasks, then send window 2019 its messages: the
 * run, the page lock, the terms of aid and the calls for aid. Taps on the pages are checked by the
 * TaskRunBusiness messages they send. In the task states told here, outcome 1 is done but not yet
 * claimed and outcome 2 is settled.
 */
#include "engine/base/clock.h"
#include "messages/TaskRunBusiness.h"
#include "sandbox/world/inhabitants.h"
#include "tables/system_openDB.h"
#include "tasks/business/business_task.h"
#include "tasks/business/commercial_task_panel.h"
#include "tasks/business/run_business_task_panel_data.h"
#include "tasks/list/task_fly_shoes_logic.h"
#include "tests/tasks/tasked.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using namespace TaskRunBusiness;

namespace {

struct Business : Tasked {
    // Opens the run as the server would. The time of the last call is counted back from now, so 61
    // means that the minute's wait is just over. Each ring is a pair of its number and state: 0
    // not reached, 1 ready to claim, 2 claimed.
    void tellRun(int32_t calls, int32_t secondsSinceCall,
                 std::initializer_list<std::pair<int32_t, int32_t>> rings = {})
    {
        const auto run = make<S_C_OpenPanel>();
        run->nHelpCnt = calls;
        run->nLastHelpTm = int32_t(Clock::unixSeconds()) - secondsSinceCall;
        for (const auto& [ring, state] : rings) {
            run->ExtraAward.add(make<ExtraAwardInfo>());
            run->ExtraAward.back()->nRing = ring;
            run->ExtraAward.back()->nState = state;
        }
        replyToWindow(2019, 1, run);
    }
    void lockPages(bool isLocked) const
    {
        const auto lock = make<S_C_RefreshWholePanel>();
        lock->nFlag = isLocked ? 2 : 1;
        replyToWindow(2019, 2, lock);
    }
};

TEST_F(Business, ListsFirstWhatCanBeDoneAtOnce)
{
    tell(5001, 3, {.outcome = 2});
    tell(5002, 2);
    tell(5004, 3, {.outcome = 1});
    tell(5005, 2);
    // Four pills are one short of the five that 5005 asks for, so its button offers to acquire
    // them. The fifth, given below, turns the same button into a shipment.
    give(2002, 4);
    const auto page = open<CommercialTaskPanel>("commercialtaskpanel");
    tellRun(0, 999, {{4, 0}, {2, 2}, {6, 1}});
    Lines rows, awards;
    for (const auto& row : shownRows<CommercialTaskItem>(page->commercialTask_grid))
        rows.push_back(read(row->taskContent_label->node()));
    for (const auto& row : shownRows<CommercialTaskTotalItem>(page->totalReward_grid))
        awards.push_back(row->roundName_label->text() + row->getRewards_label->text());
    // The order is 5004 waiting to be claimed, the two under way, then the settled 5001. The rings
    // follow the same rule: 6 can be claimed, 4 is not reached, 2 is claimed.
    EXPECT_EQ(rows, (Lines{"收购草药：已办妥", "商队需要回春丹5个", "替商队问候药师",
                           "运送强化石：已办妥"}));
    EXPECT_EQ(awards, (Lines{"完成6环领取", "完成4环未达成", "完成2环已领取"}));

    EXPECT_EQ(read("loading_label"), Global::GetTip("R_acquire"));
    give(2002, 1);
    tap("btn_loading");
    frames();
    EXPECT_EQ(sent<C_S_Shipment>("TaskRunBusiness", 103)->nTaskId, 5005);
}

TEST_F(Business, AKillCountsForNoBox)
{
    constexpr int32_t boars = 5003, pills = 5005;
    // 2002 is a kind of monster here and the number of the pills elsewhere. Killing that monster
    // must not raise the count of a task that wants the item with the same number.
    for (const auto& [task, kind, counted] : {std::tuple(boars, 2005, 1), {pills, 2002, 0}}) {
        part<sandbox::TaskServer>().set(session(), task, {.state = BusinessTask::UnderWay});
        server->tellKill(session(), sandbox::monsterAt(kind, 30, 30));
        EXPECT_EQ(session().role->state<sandbox::Tasks>().held.at(task).count, counted) << task;
    }
}

TEST_F(Business, CallsForAidAtMostOnceAMinute)
{
    tell(5005, 2);
    openPanel("commercialtaskpanel");
    tellRun(1, 61);
    const auto call = [&] {
        tap("btn_getHelp");
        pass(0.6);
        tap("世界求助");
        pass(0.6);
    };
    call();
    // The task is sent with its step: 5005 at step 2 becomes 500502.
    EXPECT_EQ(sent<C_S_ReqAid>("TaskRunBusiness", 101)->nTaskId, 500502);

    const auto calls = make<S_C_RefreshReqAidData>();
    calls->nHelpCnt = 2;
    // A call made just now starts the minute again, so the next one has to end in the tip and not
    // in a request.
    calls->nLastHelpTm = int32_t(Clock::unixSeconds());
    replyToWindow(2019, 4, calls);
    call();
    EXPECT_TRUE(requests("TaskRunBusiness", 101).empty());
    EXPECT_EQ(read("TaskLabel"), Global::GetTip("TIP_TASKRUNBUSINESS_SEEKHELPTIMETIP"));
}

TEST_F(Business, OnlyAnOpenAuctionTakesThePagesPlace)
{
    tell(5005, 2);
    openPanel("commercialtaskpanel");
    tellRun(0, 999);
    // The replaced method notes its calls, so the number made tells whether the auction was
    // allowed to take over.
    const auto closed = replace("SystemOpenUtil", "ClosePanel");
    const auto goToTheAuction = [&] {
        tap("btn_getHelp");
        pass(0.6);
        tap("去拍卖行");
        frames();
        return closed->made.size();
    };
    EXPECT_EQ(goToTheAuction(), 0);
    // With an opening level of 1 the auction is open to the hero, and the same taps now lead
    // there.
    row(JsonDB::system_openDBDict, 1274)._t_level_active = 1;
    EXPECT_EQ(goToTheAuction(), 1);
}

TEST_F(Business, ShelfFollowsTheBagAndTheLastTask)
{
    tell(5002, 3, {.outcome = 2});
    tell(5005, 2);
    openPanel("runbusinesstaskpanel");
    frames();
    EXPECT_EQ(read("curTaskMsg_lbl"), "商队需要回春丹5个");
    EXPECT_FALSE(shown("loadItemBtnRedPoint_go"));
    give(2002, 1);
    // The button must work a second time. The server's word on the task, though it brings the same
    // state, is what follows each shipment before the next tap.
    for (const char* time : {"first", "again"}) {
        tap("loadItem_btn");
        frames();
        EXPECT_EQ(sent<C_S_Shipment>("TaskRunBusiness", 103)->nTaskId, 5005) << time;
        tell(5005, 2);
        pass(0.5);
    }
    // Here the state is told before each tap, so a claim already sent must not block the button
    // once the server says again that the reward is waiting.
    for (const char* time : {"first", "again"}) {
        tell(5005, 3, {.outcome = 1});
        tap("finish_btn");
        frames();
        EXPECT_EQ(sent<C_S_FinishTask>("TaskRunBusiness", 105)->nTaskId, 5005) << time;
        pass(0.5);
    }
    tell(5005, 3, {.outcome = 2});
    EXPECT_FALSE(shown("finish_btn"));
}

TEST_F(Business, PagesShowWhatIsDoneWhileTheyAreOpen)
{
    constexpr int32_t boars = 5003;
    tell(boars, 2);
    openPanel("commercialtaskpanel");
    ASSERT_TRUE(shown("btn_goTask"));
    tell(boars, 3, {.outcome = 1});
    EXPECT_FALSE(shown("btn_goTask"));
    EXPECT_TRUE(shown("btn_finish"));
    UIManager::CloseAll();

    tell(boars, 2);
    openPanel("runbusinesstaskpanel");
    ASSERT_TRUE(shown("goTo_btn"));
    // The change arrives while the page is locked. It must not be lost, so the buttons are checked
    // only after the lock is lifted.
    lockPages(true);
    tell(boars, 3, {.outcome = 1});
    lockPages(false);
    EXPECT_FALSE(shown("goTo_btn"));
    EXPECT_TRUE(shown("finish_btn"));
}

TEST_F(Business, AnErrandGoesOnWhereTheShoesHaveCarriedHim)
{
    constexpr int32_t boars = 5003, shoes = 19067;
    give(shoes, 1);
    tell(boars, 2);
    // Unlike the tests that write the answers by hand, this journey needs the server itself to
    // reply.
    server->isSilent = false;
    // Listening starts before the flight, so that a notice sent on the way is caught as well.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    ModelManager::Get<LogicLibrary::TaskFlyShoesLogic>()->RequestqUseFlyingShoes("field_24_22",
                                                                                 boars);
    ASSERT_TRUE(until([] { return world::mapId() == "field"; }, 5));
    // Arriving is not enough: the errand is to kill boars, so he must start fighting without
    // another tap.
    EXPECT_TRUE(until([] { return DisplayMap::mAutoFightState != DisplayMap::notFighting; }, 10));
    EXPECT_THAT(texts(notices), testing::Not(testing::Contains(testing::HasSubstr("无法到达"))));
}

TEST_F(Business, TheNewStateAnswersAClaim)
{
    tell(5002, 2);
    openPanel("commercialtaskpanel");
    // The second round claims the same ring after the same state was told again, so a sent claim
    // must not keep the button shut for good.
    for (const char* time : {"first", "again"}) {
        tellRun(0, 999, {{2, 1}});
        pass(0.5);
        tap("btn_getRewards");
        frames();
        EXPECT_EQ(sent<C_S_GetExtraAward>("TaskRunBusiness", 104)->nRing, 2) << time;
    }
}

TEST_F(Business, AidIsConfirmedOnTheServersTerms)
{
    const auto terms = make<S_C_AidConfirmPanel>();
    terms->nFlag = terms->nOperType = 1;
    terms->nAidCnt = 3;
    terms->nTaskId = 500102;
    terms->strRoleId = "77";
    replyToWindow(2019, 3, terms);
    EXPECT_TRUE(shown("6000")) << "three times 2000";
    tap("use_btn");
    frames();
    const auto aid = sent<C_S_HelpingOthers>("TaskRunBusiness", 102);
    // Role and task go back as they came, while the flag is 2 although the terms came with 1, so
    // it is not an echo.
    EXPECT_EQ(fmt::format("{} {} {}", Text(aid->strRoleId), aid->nTaskId, aid->nFlag),
              "77 500102 2");
}

}
