/*
 * Plays the achievement panel and checks it by its widgets and by the requests it sends. Some
 * tests leave the sandbox's server to answer; others let it fill the panel in visit(), then
 * silence it and put their own answers before window 20. There, message 2 brings a page of goals,
 * 3 a single goal, 5 the red points and 6 the state of a page. What the panel is to find when it
 * opens, such as kills or a changed table row, has to be set before visit().
 */
#include "activities/achievements/target_panel_data.h"
#include "core/global.h"
#include "engine/reflection/registry.h"
#include "engine/widgets/scroll.h"
#include "guides/guide_manager_logic.h"
#include "messages/AchieveSystem.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item.h"
#include "sandbox/activities/achievements/achievement_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/world/land.h"
#include "settings/functions/system_open_util.h"
#include "tables/achievementDB.h"
#include "tables/achievement_attrDB.h"
#include "tables/guide_step_configDB.h"
#include "tests/kit/playing.h"

using namespace AchieveSystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Achievements : Playing {
    // The half second lets the panel open and the server's first answers arrive, so a test may tap
    // or silence the server straight afterwards.
    void visit()
    {
        SystemOpenUtil::OpenPanel(1060);
        pass(0.5);
    }
    // Returns a reference into the role's own state, so writing to it changes what the sandbox's
    // server counts with.
    sandbox::AchievementServer::Goals& goals()
    {
        return session().role->state<sandbox::AchievementServer::Goals>();
    }
    // Speaks in the server's place about one page. In these tests state 3 gives the page a tick,
    // and state 1 lets its award be claimed.
    void tellPage(int32_t page, int32_t state) const
    {
        const auto told = make<S_C_UpdatePageState>();
        told->pageid = page;
        told->bossState = state;
        replyToWindow(20, 6, told);
        frames();
    }
};

// The first page has the goals 101 to 105. With four of them claimed the button of the page must
// send nothing, and the fifth makes the same button send request 600 once.
TEST_F(Achievements, APageGivesItsAwardOnceAllItsGoalsAreClaimed)
{
    goals().kills = 100;
    visit();
    for (const char* goal : {"101", "102", "103", "104"}) {
        tap(Text("grid_leftPanle/") + goal + "/claim_btn");
        frames();
    }
    tap("btn_challenge");
    EXPECT_TRUE(requests("achieve", 600).empty());
    tap("grid_leftPanle/105/claim_btn");
    frames();
    tap("btn_challenge");
    frames();
    EXPECT_EQ(requests("achieve", 600).size(), 1);
    EXPECT_TRUE(shown("finish_go") && shown("grid_upPanel/1/sprite_gou"));
}

// Each page is told state 3 and then state 1, so the tick has to go away again as well as appear.
TEST_F(Achievements, OnlyAPageWhoseAwardIsTakenHasATick)
{
    visit();
    silenceServer();
    for (const int32_t page : {1, 3}) {  // the page that he looks at, and another
        const Text tick = "grid_upPanel/" + std::to_string(page) + "/sprite_gou";
        tellPage(page, 3);
        EXPECT_TRUE(shown(tick)) << page;
        tellPage(page, 1);
        EXPECT_FALSE(shown(tick)) << page;
    }
}

// Both rounds tell the same claimable states and must send both claims again. A panel that kept a
// mark of its first claim past the answer would fail in the second round.
TEST_F(Achievements, AreClaimedAgainWhereTheAnswerLeavesSomethingToClaim)
{
    goals().kills = 100;
    visit();
    silenceServer();
    const auto goal = make<S_C_AchieveInfo>();
    goal->typeid_ = 101;
    goal->state = TargetChallengItemData::ToClaim;
    for (int claim = 0; claim < 2; ++claim) {
        tellPage(1, 1);
        replyToWindow(20, 3, goal);
        tap("btn_challenge");
        tap("grid_leftPanle/101/claim_btn");
        // requests() takes away only the requests that it matches, so the claim of the goal is
        // still there for the next line, and the second round starts from none.
        EXPECT_EQ(requests("achieve", 600).size(), 1) << claim;
        EXPECT_EQ(requests("achieve", 300).size(), 1) << claim;
    }
}

// Goals 104 and 105 both count kills, so both labels must arrive at 18 + 4 = 22.
TEST_F(Achievements, AllThatCountKillsFollowAFightToItsEnd)
{
    const auto shownCounts = [] {
        return Lines{read("grid_leftPanle/104/label_Condition"),
                     read("grid_leftPanle/105/label_Condition")};
    };
    goals().kills = 18;
    visit();
    // The numbers 19 to 22 are passed as the kind of monster; the count rises by one with each
    // call. No frame passes between the kills.
    for (const int32_t kills : {19, 20, 21, 22})
        part<sandbox::AchievementServer>().onKill(
            session(), {.type = InterMsg::InterGhost::GHOST_TYPE_MONSTER, .kind = kills});
    // The labels are read only after this wait, so the last of the four kills must have reached
    // them, not just the first.
    pass(1.1);
    EXPECT_THAT(shownCounts(), ElementsAre(HasSubstr("22"), HasSubstr("22")));
}

// Calls SendMsg by its name, as a script does, with a request and a page. Request 400 must carry
// page 3, and 700 must send nothing.
TEST_F(Achievements, ScriptsAskForTheBossOfAPageAndForNothingUnknown)
{
    visit();
    const auto panel = shown<TargetPanelData>();
    for (const int32_t request : {400, 700})
        Registry::call(*panel, "SendMsg", std::array<Value, 2>{request, 3});
    EXPECT_EQ(sent<C_S_ChallengeBoss>("achieve", 400)->pageid, 3);
    EXPECT_TRUE(requests("achieve", 700).empty());
}

TEST_F(Achievements, TheBossTargetsHaveRoomForTheirFigures)
{
    visit();
    // Records the call, so that the arguments with which the panel opens the other window can be
    // read.
    const auto opened = replace("UIManager", "Open");
    shown<TargetPanelData>()->BossTargetBtn();
    ASSERT_GE(opened->arguments.size(), 3);
    EXPECT_EQ(opened->arguments[2], Value(2000));
}

TEST_F(Achievements, ANewLevelLeavesThePageThatThePlayerLooksAt)
{
    visit();
    tap("grid_upPanel/3/sprite_bg");
    frames();
    // The request carries no page, so nothing in it says that he is looking at page 3. That page
    // must stay all the same.
    Global::SendLuaMsg("achieve", 100, nullptr);
    frames();
    EXPECT_TRUE(shown("grid_leftPanle/301/claim_btn"));

    const auto late = make<S_C_Achievesystem>();
    // The type is the number of the page, so this claimable award belongs to page 1 while page 3
    // is in view.
    late->type = 1;
    late->bossState = 1;
    replyToWindow(20, 2, late);
    EXPECT_FALSE(shown("sprite_btnRedPoint")) << "that is another page's";
}

// Three cases in turn: a request without a page keeps the list moved by 60, a request that names a
// page returns it to the top, even for the page in view, and so does a tap on another page.
TEST_F(Achievements, ANewLevelLeavesTheListOfGoalsInPlaceAndAnotherPageBeginsAtItsTop)
{
    visit();
    const Ref<ScrollView> list = shown<TargetPanelData>()->goals_sv;
    const Vec3 top = list->node()->localPosition();
    list->moveBy({0, 60});
    reachLevel(hero().mLevel + 1);
    frames(20);
    Global::SendLuaMsg("achieve", 100, nullptr);  // the main screen asks like this at a new level
    frames(5);
    EXPECT_NEAR(list->node()->localPosition().y, top.y + 60, 0.1);

    const auto shownPage = make<C_S_ReqSinglePage>();
    shownPage->pageid = 1;
    Global::SendLuaMsg("achieve", 200, shownPage);
    frames(5);
    EXPECT_NEAR(list->node()->localPosition().y, top.y, 0.1);

    list->moveBy({0, 60});
    tap("grid_upPanel/3/sprite_bg");
    frames();
    EXPECT_NEAR(list->node()->localPosition().y, top.y, 0.1);
}

TEST_F(Achievements, ANewLevelBringsAPageAndLeavesTheMarksOfTheOthers)
{
    // Puts page 2 one level out of reach. This has to come before visit(), so that the page is
    // missing at first and arrives with the new level.
    row(JsonDB::achievement_attrDBDict, 2)._need_level = hero().mLevel + 1;
    visit();
    tap("grid_upPanel/3/sprite_bg");
    frames();
    // From here nobody repeats the marks, so the panel must keep them by itself when page 2 is put
    // between the others.
    silenceServer();
    const auto tell = [this](int32_t page, int32_t state) {
        const auto told = make<S_C_UpdatePageState>();
        told->pageid = page;
        told->bossState = state;
        replyToWindow(20, 6, told);
    };
    tell(1, 3);
    tell(3, 1);
    const auto points = make<S_C_PageLabelRedPoint>();
    points->RedPointList.add(make<RedPointInfo>());
    points->RedPointList[0]->pageid = 3;
    replyToWindow(20, 5, points);

    reachLevel(hero().mLevel + 1);
    EXPECT_TRUE(shown("grid_upPanel/2"));
    for (const int32_t page : {1, 2, 3}) {
        const Text tick = "grid_upPanel/" + std::to_string(page) + "/sprite_gou";
        EXPECT_EQ(bool(shown(tick)), page == 1) << page;
    }
    EXPECT_TRUE(shown("grid_upPanel/3/sprite_RedPoint"));
    // Empties the list of requests, so that the next check sees only what the button sends. It
    // must still claim for page 3, the page in view.
    requests();
    tap("btn_challenge");
    EXPECT_EQ(sent<C_S_GetPageAward>("achieve", 600)->pageid, 3);
    tap("grid_upPanel/2/sprite_bg");
    EXPECT_EQ(sent<C_S_ReqSinglePage>("achieve", 200)->pageid, 2);
}

TEST_F(Achievements, TheGuidePointsAtWhatCanBeDoneForTheFirstGoal)
{
    using LogicLibrary::GuideManagerLogic;
    visit();
    silenceServer();
    const auto inPanel = replace("LogicLibrary.GuideManagerLogic", "CheckIsGuideInPanel", true);
    const auto next = replace("LogicLibrary.GuideManagerLogic", "DoNextGuideStep");
    const auto end = replace("LogicLibrary.GuideManagerLogic", "EndGuide");
    // Tells page 1 with goal 101 alone and returns the name of the button at which the guide then
    // points, or an empty text if it took no next step.
    const auto target = [&](int32_t state, int32_t function) -> Text {
        // Without a place to go to, the function in the next line is all that the goal can lead
        // to.
        row(JsonDB::achievementDBDict, 101)._pos = "";
        row(JsonDB::achievementDBDict, 101)._panel_id = function;
        const auto page = make<S_C_Achievesystem>();
        page->type = 1;
        page->info.add(make<S_C_AchieveInfo>());
        page->info.back()->typeid_ = 101;
        page->info.back()->state = state;
        // Forgets the steps of the former call, so that an empty list means that this answer
        // caused none.
        next->made.clear();
        replyToWindow(20, 2, page);
        if (next->made.empty())
            return "";
        const auto step = ModelManager::Get<GuideManagerLogic>()->CheckAllBtnDicParam(
            int32_t(GuideIdentify::GuideTargetInRightItemGet));
        return step->target->name();
    };
    EXPECT_EQ(target(TargetChallengItemData::ToClaim, 1010), "claim_btn");
    EXPECT_EQ(target(TargetChallengItemData::UnderWay, 1010), "go_btn");
    EXPECT_EQ(end->made.size(), 0);
    EXPECT_EQ(target(TargetChallengItemData::UnderWay, 0), "") << "he grows by himself";
    EXPECT_EQ(end->made.size(), 1);
}

// The guide's next steps come after an award, so it ends when he sets out for the goal.
TEST_F(Achievements, WhoGoesToAGoalIsGuidedNoMore)
{
    constexpr int32_t toPage = int32_t(GuideIdentify::GuideTarget),
                      toGoal = int32_t(GuideIdentify::GuideTargetInRightItemGet),
                      toClose = int32_t(GuideIdentify::GuideTargetInClose);
    // Records the journey in place of making it, so the test can count it.
    const auto travel = replace("DisplayMap", "DoGotoCommand");
    part<sandbox::TaskServer>().set(session(), InterMsg::InterTask::mainTask, {.state = 2});
    visit();
    silenceServer();
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    // Ends whatever guide is running before the fields below set up another by hand.
    guide->EndGuide(LogicLibrary::GuideManagerLogic::Finished);
    guide->guideId = 50000;  // a guide after which the main task goes on
    for (const int32_t step : {toPage, toGoal, toClose}) {
        row(JsonDB::guide_step_configDBDict, step)._guide_type = 2;
        row(JsonDB::guide_step_configDBDict, step)._guide_tip_btn_size = {60, 60};
    }
    guide->guideMapList.add(Global::GetMapID());
    guide->isGuiding = true;
    // The guide stands at the page, with the goal and the closing of the panel still to come. The
    // last of them is still waiting when he sets out, and the guide must end regardless.
    guide->guideStep = toPage;
    guide->guideStepQueue.add(toGoal);
    guide->guideStepQueue.add(toClose);

    row(JsonDB::achievementDBDict, 101)._pos = "event:local_goto_village_23_35_3";
    const auto page = make<S_C_Achievesystem>();
    page->type = 1;
    page->info.add(make<S_C_AchieveInfo>());
    page->info.back()->typeid_ = 101;
    page->info.back()->state = TargetChallengItemData::UnderWay;
    replyToWindow(20, 2, page);
    pass(2);
    // Does what a tap on the button of the guide's step would do.
    guide->CheckAllBtnDicParam(toGoal)->clickFunc();
    pass(1);
    EXPECT_EQ(travel->made.size(), 1);
    EXPECT_FALSE(guide->isGuiding);
}

// Goal 999999, which stands first, is the one that the tables lack. It must not keep the known
// goals after it from being shown.
TEST_F(Achievements, WhatTheTablesLackIsLeftOut)
{
    visit();
    silenceServer();
    const auto page = make<S_C_Achievesystem>();
    page->type = 1;
    for (const int32_t id : {999999, 102, 101}) {
        page->info.add(make<S_C_AchieveInfo>());
        page->info.back()->typeid_ = id;
        page->info.back()->state = 3;
    }
    replyToWindow(20, 2, page);
    EXPECT_EQ(read("grid_leftPanle/label_Condition"), "达到等级：0/8");
}

}
