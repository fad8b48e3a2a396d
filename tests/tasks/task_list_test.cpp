/*
 * Tests the list of tasks at the edge of the screen: the order of its rows, its scrolling, what a
 * tap on a row or its flying shoes sends, and how it shares its place with the team. Other cases
 * cover tasks that start by themselves, the guide to the shoes, the choice of a reward and the
 * parsing of reward and name texts. Cases feed the list through tell and read it back with
 * taskRows or listedIds. Where only the start of a task matters, StartToDoTask is replaced by a
 * recorder, so the test sees the decision to start and the task id.
 */
#include "config/json_db.h"
#include "engine/widgets/panel.h"
#include "guides/guide_manager_logic.h"
#include "messages/FlyingShoes.h"
#include "messages/TaskInfoSpace.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tables/task150defDB.h"
#include "tasks/list/mini_task_controller_data.h"
#include "tasks/list/mini_task_panel_data.h"
#include "tasks/list/task_help.h"
#include "tasks/model/task_util.h"
#include "tests/kit/dragging_finger.h"
#include "tests/tasks/tasked.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

List<Ref<MiniTaskItemData>> taskRows()
{
    return shownRows<MiniTaskItemData>(MiniTaskPanelData::Intance->itemGrid);
}

std::vector<int32_t> listedIds()
{
    std::vector<int32_t> ids;
    for (const auto& row : taskRows())
        ids.push_back(row->logic()->GetTaskData()->mTaskID);
    return ids;
}

struct TaskList : Tasked {};

// The veteran brings further tasks with him: cases find 2001, 1001, 4001 and 6001 in his list
// without telling them.
struct VeteransTasks : Tasked {
    VeteransTasks() : Tasked(Veteran) { tell(3001, 1); }  // a task of his guild
};

TEST_F(VeteransTasks, StandInTheOrderOfTheirKinds)
{
    tell(1002, 1);
    tell(150, 1);
    // 150 was told last and stands first, so the order follows the kind of task and not the time
    // of arrival.
    EXPECT_EQ(listedIds(), (std::vector{150, 2001, 3001, -9999999, 1001, 1002, 4001, 6001}));
    tell(4001, 1, {.ring = 0});
    tell(2001, 2);
    EXPECT_EQ(listedIds(), (std::vector{150, 3001, -9999999, 1001, 1002, 6001}))
        << "one is only offered, one has ended";
}

TEST_F(VeteransTasks, StayWhereTheyAreDraggedUntilAnotherOneComes)
{
    const auto place = [] {
        return MiniTaskPanelData::Intance->scrollView->node()->component<Panel>()->clipOffset().y;
    };
    const float start = place();
    const auto drag = [] { return bool(dragToLast("itemGrid/minitaskitem", {0, 100})); };
    ASSERT_TRUE(drag());
    const float dragged = place();
    // Task 2001 is listed already, so this only updates its row and must not move the list. Task
    // 1002 below is new and brings the list back to its start.
    tell(2001, 1, {.count = 1});
    EXPECT_EQ(place(), dragged);
    tell(1002, 1);
    EXPECT_NEAR(place(), start, 0.1);

    ASSERT_TRUE(drag());
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    frames();
    EXPECT_NEAR(place(), start, 0.1) << "the next hero has tasks of his own";
}

TEST_F(VeteransTasks, HaveAHandAtTheirFirstRowOnly)
{
    const auto hasHand = [] {
        // The hand needs a moment to follow a change, so the check waits before it looks.
        pass(0.2);
        return MiniTaskPanelData::Intance->ZhiYinObj->activeInTree();
    };
    EXPECT_TRUE(hasHand());
    tap("SpriteTeam");
    EXPECT_FALSE(hasHand());
    tap("SpriteTask");
    EXPECT_TRUE(hasHand());
    ASSERT_TRUE(dragToLast("itemGrid/minitaskitem", {0, 100}));
    EXPECT_FALSE(hasHand());
}

TEST_F(VeteransTasks, FlyOnceForManyTapsAndGoOnThere)
{
    // The second tap follows the first at once, the third comes 1.2 seconds later. Neither may
    // cause another flight.
    for (const double pause : {0., 1.2, 0.}) {
        tap(taskRows()[0]->flyShoes_btn->node());
        pass(pause);
    }
    const auto flight = sent<FlyingShoes::C_S_UseFlyingShoes>("flying_shoes", 100);
    EXPECT_EQ(
        fmt::format("{} {} {} {}", Text(flight->sMapId), flight->nX, flight->nY, flight->nTaskId),
        "field 66 46 2001");

    // The journey's task goes on only after the server confirms the flight, and then with a single
    // click request.
    const auto success = make<FlyingShoes::S_C_UseSuccess>();
    success->nTaskId = 2001;
    replyToWindow(1007, 1, success);
    frames();
    EXPECT_EQ(requests(Id::cReqTaskClick).size(), 1u);
}

TEST_F(VeteransTasks, GetHelpFromTheServersButtons)
{
    const auto helps = make<TaskInfoSpace::Taskfunclist>();
    helps->funclist.add(make<TaskInfoSpace::Taskfuncinfo>());
    // Only the name is filled in, so the button must find its task, 4001, by that name.
    helps->funclist[0]->strname = Global::GetTip("S_O_U_11148");
    replyToWindow(1002, 11, helps);
    EXPECT_EQ(shown<TaskHelp>()->spriteBg->height(), 78);
    tap("face");
    frames();
    EXPECT_EQ(std::get<0>(requests(Id::cReqTaskClick).at(0).as<int32_t>()), 4001);
    EXPECT_FALSE(shown<TaskHelp>());
}

TEST_F(TaskList, StartsATaskOnlyWithTheServersConsent)
{
    tell(150, 3, {.count = 1});
    EXPECT_EQ(read("taskName"), "【主】溪畔采药(采集)");
    EXPECT_EQ(read("labelContent"), "采集止血草(1/2)");
    tap(taskRows()[0]->node());
    frames();
    EXPECT_EQ(requests(Id::cReqTaskClick).size(), 1u);

    // The last number decides: 1 refuses and leaves the hero idle, 0 allows the start, sets his
    // target and moves the highlight to the row.
    reply(Id::cRes_Task_Forbit_Staus, 150, 1);
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
    reply(Id::cRes_Task_Forbit_Staus, 150, 0);
    EXPECT_EQ(DisplayMap::mLastFindTargetName(), "2004");
    EXPECT_EQ(MiniTaskPanelData::Intance->selectEffect->parent(), taskRows()[0]->node());
}

TEST_F(TaskList, LetsAnotherTaskGoFirstWhileTheMainOneWaitsForALevel)
{
    tell(150, 8, {.waits = 0});
    tell(1001, 1);
    // The main task 150 normally leads the list. While it waits for a level it drops behind 1001,
    // shows a hint in place of its goal and is not started.
    EXPECT_EQ(listedIds(), (std::vector{1001, 150}));
    EXPECT_EQ(taskRows()[1]->labelContent->text(), Global::GetTip("TIP_MINITASK_MAINUPLEVELTIP"));
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
}

TEST_F(TaskList, GoesOnByItselfOnlyWhereTheNoticeAllows)
{
    const Ref<Calls> started = replace("XmlDataParse", "StartToDoTask");
    tell(150, 1);
    // A notice with waits = 0 lets a task start, but not with progress already made (count = 1),
    // nor, in the next line, with ring = 0. The same two notices without these obstacles start
    // both tasks.
    tell(150, 3, {.count = 1, .waits = 0});
    tell(4001, 1, {.waits = 0, .ring = 0});
    EXPECT_EQ(started->made, Lines());
    tell(150, 3, {.waits = 0});
    tell(4001, 1, {.waits = 0});
    EXPECT_EQ(started->made, (Lines{"150", "4001"}));
}

TEST_F(TaskList, LeadsAnIdleBeginnerAfterFifteenSeconds)
{
    const Ref<Calls> started = replace("XmlDataParse", "StartToDoTask");
    tell(150, 1);
    pass(16);
    EXPECT_EQ(started->made, Lines()) << "not at level 1";
    hero().mLevel = 2;
    // The 16 seconds spent at level 1 must not count. After 14 at level 2 nothing has happened,
    // and at 15.5 the task has started.
    pass(14);
    EXPECT_EQ(started->made, Lines());
    pass(1.5);
    EXPECT_EQ(started->made, Lines{"150"});

    // The value is already past 15, so the timer has to accept anything from the limit upwards; a
    // test for exactly 15 would miss it.
    tasks().SetmSec(16);  // auto-combat uses the same timer, and may leave it like this
    UIManager::Open("friendapplypanel");
    pass(2);
    EXPECT_EQ(started->made.size(), 1u) << "not while he reads";
    UIManager::CloseAll();
    pass(1.1);
    EXPECT_EQ(started->made.size(), 2u);

    DisplayMap::setMIsDoingTask(true);  // he is on his way when he falls
    // The revival must clear the flag set above, or he would count as busy and never be led on.
    reply(Id::cNotifyRelive, hero().mID, 0);
    pass(16);
    EXPECT_EQ(started->made.size(), 3u);
}

TEST_F(TaskList, LeadsABeginnerOnWhoWasInADungeonMeanwhile)
{
    const Ref<Calls> started = replace("XmlDataParse", "StartToDoTask");
    // A reference into the shared table, so changing the scene type turns the current map into a
    // dungeon without a journey. It is set back to 0 below before the idle time is measured.
    mapinfoDB& map = row(JsonDB::mapinfoDBDict, Global::GetMapID());
    hero().mLevel = 2;
    tell(150, 1);
    DisplayMap::setMIsDoingTask(true);
    map._scene_type = 1;
    pass(1);
    map._scene_type = 0;
    pass(16);
    EXPECT_EQ(started->made, Lines{"150"});
}

TEST_F(TaskList, EndsTheGuideToTheShoesWhereTheyWouldLead)
{
    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    tell(150, 6);
    pass(2);
    ASSERT_EQ(guides->guideId, guides->flyShoesGuide);
    // The fixture silenced the server, but a journey to another map needs its answers.
    server->isSilent = false;
    part<sandbox::MapServer>().travel(session(), "field", 24, 22);
    pass(3);
    EXPECT_FALSE(guides->isGuiding);
    EXPECT_TRUE(guides->CheckGuideIsDone(guides->flyShoesGuide));
}

TEST_F(TaskList, ComesIntoSightForTheGuideToTheShoes)
{
    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    // Folds the panel away first; the guide must bring it back to x = 0, since its pointer would
    // otherwise show a row out of sight.
    tap("mTaskShoufangButton");
    pass(0.3);
    tell(150, 6);
    pass(2);
    ASSERT_EQ(guides->guideId, guides->flyShoesGuide);
    EXPECT_EQ(MiniTaskControllerData::Instance->mLeftTaskPanel->localPosition().x, 0);
}

TEST_F(TaskList, SharesItsFrameWithTheTeam)
{
    const ValueList teamShown = hear("miniTeam_Show");
    tell(150, 1);
    tap("SpriteTeam");
    EXPECT_EQ(teamShown.size(), 1);
    EXPECT_FALSE(shown("taskName"));
    // Arrives while the team covers the list. The last check proves that its row was still filled
    // in.
    tell(1001, 1);
    tap("mTaskShoufangButton");
    pass(0.3);
    EXPECT_EQ(MiniTaskControllerData::Instance->mLeftTaskPanel->localPosition().x, -1000);

    MiniTaskControllerData::Instance->TaskItemPanelOffset();
    pass(0.3);
    EXPECT_EQ(MiniTaskControllerData::Instance->mLeftTaskPanel->localPosition().x, 0);
    EXPECT_EQ(read(taskRows()[1]->labelContent->node()), "替守卫给货郎捎个话")
        << "a row that came while it was hidden";
}

TEST_F(TaskList, GivesWayToTheTeamOnlyForTheHeroWhoChoseIt)
{
    const auto enter = [&] {
        MsgDispatch::SendMsg(Id::cNotifyCharacterLoad, client->mMainCharacter, true);
    };
    tap("SpriteTeam");
    enter();
    EXPECT_FALSE(shown("taskItem"));
    // Another role id makes this a different hero, for whom the earlier choice of the team view no
    // longer holds.
    ++hero().roleID;
    enter();
    EXPECT_TRUE(shown("taskItem"));
}

TEST_F(TaskList, IsWithinReachOnTheSharedServerWhoeverCameWithTheTeamInView)
{
    const auto enter = [](const char* map, bool isShared) {
        // The shared server is marked by equal ids, the home server by different ones.
        DisplayMap::mServerCrossId = isShared ? DisplayMap::mServerId : "99";
        world::map()->mMap_ID = map;
        MsgDispatch::SendMsg(Id::cNotifyMapEnter, world::map(), true);
        frames();
    };
    // Kept because enter overwrites the id of the current map.
    const Text home = world::mapId();
    const ValueList teamHidden = hear("miniTeam_Hide");
    tell(150, 1);
    tap("SpriteTeam");
    enter(home.c_str(), false);
    EXPECT_FALSE(shown("taskName")) << "at home the team stays";
    enter("kfrw", true);
    EXPECT_TRUE(shown("taskName"));
    EXPECT_EQ(teamHidden.size(), 1);
    EXPECT_TRUE(Ui::nodeAt(sandbox::Finger::middleOf(shown("labelTask")) + Vec2{40, 0}))
        << "a tap there would send him walking";
}

TEST_F(TaskList, ChoosesAFreeRewardForOneWhoHesitates)
{
    openPanel("taskselectrewardpanel", 7);
    EXPECT_EQ(read("mRightGoodNameLable"), "中级经验丹");
    pass(9);
    EXPECT_TRUE(requests("task", 109).empty());
    pass(1.5);
    // Nine seconds bring no choice, 10.5 do. Either reward may be picked, so the index is checked
    // as a range.
    EXPECT_TRUE(
        isWithin(sent<TaskInfoSpace::Msg_C_S_MainTask_Select_Award>("task", 109)->index, 1, 2));

    // The first reward now costs 30 and the second nothing. The change must come before the panel
    // opens. Eleven seconds outlast the wait seen above, and the request must name reward 2, whose
    // button he taps.
    row(JsonDB::task150defDBDict, 7)._t_manual_select_award = "1;4001;1;0;30|1;4002;1;0;0";
    openPanel("taskselectrewardpanel", 7);
    pass(11);
    tap("mMoneyBtn2");
    frames();
    EXPECT_EQ(sent<TaskInfoSpace::Msg_C_S_MainTask_Select_Award>("task", 109)->index, 2)
        << "a price is never paid by chance";
}

TEST_F(TaskList, ReadsRewardsByLevelAndNamesFromDescriptions)
{
    // Level 50 lies in both ranges, 1 to 50 and 50 to 100, and the first match wins with 100.
    // Level 51 gets 300. Level 101 is in neither, so found must keep its initial -1.
    for (const auto& [level, exp] : {std::pair(50, 100), {51, 300}, {101, -1}}) {
        hero().mLevel = level;
        int32_t found = -1, gold = 0;
        LogicLibrary::TaskUtil::GetRynamicReward("x|1;50#100;20|50;100#300;60", found, gold);
        EXPECT_EQ(found, exp) << level;
    }
    // What stands before the first [-] is dropped. If nothing stands there, two characters are
    // kept, so 采集草药 gives 采集 and a single x gives an empty name. An attach number is added as a
    // requirement, and in a b tag the placeholder and slash are cut off.
    for (auto [desp, expected] : std::initializer_list<std::pair<Text, Text>>{
             {"[FF0000]Main[-]x[-]", "x[-]"},
             {"[attach]7[-][FF0000]Main[-]x[-]", "x[-]（需要7）"},
             {"[-]采集草药", "采集"},
             {"[-]x", ""},
             {"<font>a</font> <b>狼##task_param_1##/</b>", "狼"},
             {"plain", ""}}) {
        Text name;
        XmlDataParse::GetName(desp, name);
        EXPECT_EQ(name, expected) << desp;
    }
}

}
