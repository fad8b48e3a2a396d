#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/text/parse.h"
#include "guides/guide_tip_panel_data.h"
#include "protocol/records/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/tasks/task_steps.h"
#include "settings/functions/system_open_util.h"
#include "tables/guide_step_configDB.h"
#include "tables/main_btn_configDB.h"
#include "tables/system_openDB.h"
#include "tables/task150defDB.h"
#include "tables/taskdef_storyDB.h"
#include "tasks/control/link.h"
#include "tasks/storyline/storyline_proxy.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;
using sandbox::Tasks;
using sandbox::TaskStep;

namespace {

struct MainTask : Playing {
    MainTask() : Playing(Beginner) {}

    int32_t step() const
    {
        return session().role->state<Tasks>().held.at(InterTask::mainTask).state;
    }
    TaskStep nextStep() const { return TaskStep::of(InterTask::mainTask, step()); }
    void begin(int32_t step) const
    {
        part<sandbox::TaskServer>().set(session(), InterTask::mainTask, {.state = step});
        frames();
    }
};

TEST_F(MainTask, LeadsToFunctionsThatOpenAndEndTheStep)
{
    constexpr int32_t forge = 1075, storyline = 1300, weapon = -4, once = 1, sword = 20101,
                      stone = 1170, silver = 19011, noSection = 1;
    for (const auto& [type, count] : {std::pair(sword, 1), {stone, 50}, {silver, 10000}})
        give(type, count);
    for (const auto& [number, row, removed] : JsonDB::task150defDBDict) {
        const int32_t function = BQUtil::ParseInt(row->_t_target);
        if (row->_t_shortdesp.find("local_openui_") == Text::npos)
            continue;
        reachLevel(row->_t_needlevel);
        begin(number);
        XmlDataParse::mInstance->SetmSec(0);  // so that he takes up no task by himself
        EXPECT_EQ(step(), number) << "before he has opened " << function;
        XmlDataParse::mInstance->GotoTheTarget(lastLinkIn(row->_t_shortdesp));
        pass(1);
        if (function == forge)  // opening the forge isn't enough, he must use it
            client->UpgradeEquip(weapon, once);
        if (function == storyline)
            // The section is unknown, so he stays on this map.
            StorylineProxy::RequestChallenge(noSection);
        pass(1);
        EXPECT_EQ(step(), row->_t_next_status) << row->_t_shortdesp;
        UIManager::CloseAll();
        pass(1);
    }
}

TEST_F(MainTask, LeavesHimWithTheLeaderWhomHeFollows)
{
    begin(2);
    DisplayMap::setMIsDoingTask(true);
    const uint32_t leader = hero().mID;
    reply(Id::S_C_Group_Update_Follow_OBJ_ID, leader);
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
    XmlDataParse::mInstance->StartToDoTask(InterTask::mainTask);
    pass(1.5);
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
    reply(Id::S_C_Group_Update_Follow_OBJ_ID, uint32_t(0));
    XmlDataParse::mInstance->StartToDoTask(InterTask::mainTask);
    EXPECT_TRUE(until([] { return DisplayMap::mIsDoingTask(); }, 2));
}

// The server has told of the next step while the player had a window open.
struct BetweenWindows : MainTask {
    BetweenWindows()
    {
        reachLevel(2);
        UIManager::Open("friendapplypanel");
        begin(2);
        pass(3);
        XmlDataParse::mInstance->StartToDoTask(InterTask::mainTask);
        EXPECT_FALSE(DisplayMap::mIsDoingTask());
    }
    // Returns whether he sets out for his task within this time.
    static bool isLed(double seconds)
    {
        return until([] { return DisplayMap::mIsDoingTask(); }, seconds);
    }
};

TEST_F(BetweenWindows, HeWaitsForWhoOpensTheNextOne)
{
    UIManager::CloseAll();
    EXPECT_FALSE(isLed(1.5));
    UIManager::Open("friendapplypanel");
    EXPECT_FALSE(isLed(3));
    UIManager::CloseAll();
    EXPECT_FALSE(isLed(1.5));
    EXPECT_TRUE(isLed(1.5)) << "no other one is opened";
}

// He walks off, maybe because of a stray tap on the ground. That doesn't end his task: he is led on
// when he has stood still for a while.
TEST_F(BetweenWindows, HeMayGoHisOwnWayFirst)
{
    UIManager::CloseAll();
    pass(0.5);
    for (const int32_t cells : {6, -6}) {
        DisplayMap::mTarget->AutoGotoLogic(hero().mX + cells, hero().mY, 0);
        EXPECT_TRUE(until([] { return DisplayMap::mTarget->moveTargetPixelX == 0; }, 5));
        EXPECT_FALSE(isLed(3)) << "he may still look around";
    }
    EXPECT_TRUE(isLed(4));
}

TEST_F(BetweenWindows, HeMayTravelFirst)
{
    UIManager::CloseAll();
    Global::mInterClient->Fly("field", 0, 0, 0, "", 1);
    EXPECT_TRUE(until([] { return world::mapId() == "field" && DisplayMap::mMapVDMLoadDone; }, 5));
    EXPECT_FALSE(isLed(3)) << "he may still look around";
    EXPECT_TRUE(isLed(4));
}

TEST_F(BetweenWindows, HeStaysWhereHeIsSentByTheMap)
{
    UIManager::CloseAll();
    UIManager::Open("npcmappanel");
    pass(0.5);
    tap("ExitTab/_btnSprite");
    tap("mNpcNameGrid/mBg");
    UIManager::CloseAll();
    EXPECT_TRUE(until([] { return DisplayMap::mTarget->standsStill(); }, 20));
    XmlDataParse::mInstance->SetmSec(0);  // otherwise he would be led on because he is idle
    EXPECT_FALSE(isLed(10));
}

TEST_F(MainTask, GoesOnWhileTheChatIsOpen)
{
    reachLevel(2);
    UIManager::Open("chatpanel");
    begin(2);
    XmlDataParse::mInstance->StartToDoTask(InterTask::mainTask);
    EXPECT_TRUE(until([] { return DisplayMap::mIsDoingTask(); }, 3));
    EXPECT_TRUE(UIManager::IsPanelDisplay("chatpanel"));
}

// The guide to the pets is followed by that to the flights. The task must wait for both.
TEST_F(MainTask, GoesOnWhenHeSkipsTheGuidesToPetsAndFlights)
{
    constexpr int32_t firstWithFlight = 5;
    reachLevel(5);
    begin(firstWithFlight);
    for (const char* subject : {"灵宠", "小飞鞋"}) {
        ASSERT_TRUE(until(
            [&] {
                const auto tip = shown<GuideTipPanelData>();
                return tip && tip->desp_lbl->text().find(subject) != Text::npos;
            },
            20));
        pass(1);
        tap(shown<GuideTipPanelData>()->close_btn->node());
        pass(0.5);
        XmlDataParse::mInstance->SetmSec(0);  // otherwise he would be led on because he is idle
        tap("确定");
    }
    EXPECT_TRUE(until([] { return DisplayMap::mIsDoingTask(); }, 4));
}

TEST_F(MainTask, BeginsThoughHeTapsOnceMoreThanTheWelcomeNeeds)
{
    UIManager::Open("friendapplypanel");
    begin(2);
    pass(3);
    UIManager::CloseAll();
    DisplayMap::mTarget->AutoGotoLogic(hero().mX + 1, hero().mY, 0);
    EXPECT_TRUE(until([] { return DisplayMap::mIsDoingTask(); }, 2));
}

TEST_F(MainTask, GoesOnWhenHeHasReadTheHandbook)
{
    begin(1);
    DisplayMap::mTarget->dropOrders();
    part<sandbox::TaskServer>().finishStep(session(), InterTask::mainTask);
    ASSERT_TRUE(until([] { return UIManager::HasWindow(); }, 5));
    pass(1);
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
    UIManager::CloseAll();
    EXPECT_TRUE(until([] { return DisplayMap::mIsDoingTask(); }, 4));
}

TEST_F(BetweenWindows, HeMayFightFirst)
{
    UIManager::CloseAll();
    pass(0.5);
    MsgDispatch::SendMsg("hook", true);
    EXPECT_FALSE(isLed(5));
    MsgDispatch::SendMsg("hook", false);
    EXPECT_TRUE(isLed(3));
}

TEST_F(BetweenWindows, HeGoesOnAtOnceWhenHeHasTalked)
{
    UIManager::CloseAll();
    pass(0.5);
    UIManager::Open("dialogcontroller");
    EXPECT_FALSE(isLed(3));
    UIManager::CloseAll();
    EXPECT_TRUE(isLed(0.6));
}

// Such a step ends when the player opens a window. What the client asks of the server as it enters
// the game must not count as that.
struct FunctionStep : Playing, testing::WithParamInterface<int32_t> {
    FunctionStep() : Playing(Nobody) {}
};

TEST_P(FunctionStep, IsStillAheadWhenHeComesBack)
{
    constexpr int32_t allOfThem = 60;
    sandbox::Role role = createRole(Beginner);
    role.level = allOfThem;
    int32_t& step = role.state<Tasks>().held[InterTask::mainTask].state;
    step = GetParam();
    enterAs(role);
    pass(5);
    EXPECT_EQ(step, GetParam());
}

INSTANTIATE_TEST_SUITE_P(MainTask, FunctionStep, testing::Values(11, 20));

TEST_F(MainTask, CarriesHimToTheVeteransLevel)
{
    constexpr int32_t firstAfterTheVillage = 9;
    reachLevel(10);
    begin(firstAfterTheVillage);
    for (TaskStep next = nextStep(); !next.isEnd; next = nextStep()) {
        EXPECT_GE(session().role->level, next.level) << "step " << step();
        EXPECT_EQ(JsonDB::taskdef_storyDBDict.has(step()), next.npc != 0) << "step " << step();
        part<sandbox::TaskServer>().finishStep(session(), InterTask::mainTask);
    }
    EXPECT_GE(session().role->level, sandbox::CharacterServer::veteranLevel);
}

// A beginner is led from step to step. If steps that open functions followed one another, he would
// see nothing of them.
TEST_F(MainTask, LeavesRoomBetweenTheFunctionsThatItOpens)
{
    constexpr int32_t ledByItself = 60, cavesBoss = 2002;
    reachLevel(10);
    begin(9);
    bool hasOpened = false, isBesideTheBoss = false;
    for (TaskStep next = nextStep(); next.level < ledByItself; next = nextStep()) {
        const Text& words = JsonDB::task150defDBDict.at(step())->_t_shortdesp;
        const bool opens = words.find("local_openui_") != Text::npos;
        EXPECT_FALSE(opens && (hasOpened || isBesideTheBoss)) << words;
        hasOpened = opens;
        isBesideTheBoss = next.target == cavesBoss;
        const int32_t level = session().role->level;
        part<sandbox::TaskServer>().finishStep(session(), InterTask::mainTask);
        if (next.npc != 0) {
            EXPECT_LE(session().role->level, level + 1) << words;
        }
    }
}

// When the main screen gets a button for a function, a task or an announcement must lead the player
// there as soon as he can use it.
TEST_F(MainTask, AndSideTasksLeadToWhatTheMainScreenGetsButtonsFor)
{
    constexpr int32_t byLevel = 1, soon = 25;
    // Nobody needs to be led to rankings, shops and the market.
    constexpr int32_t speakForThemselves[] = {1059, 1160, 1336, 1337, 2217};
    std::set<Text> led;  // the functions and windows that he is led to
    const auto note = [&](int32_t function) {
        led.insert(std::to_string(function));
        if (const Text window = SystemOpenUtil::GetBqWindowPanelName(function); !window.empty())
            led.insert(window);
    };
    for (const auto& step : JsonDB::guide_step_configDBDict.values())
        note(step->_guide_unlock_id);

    // Functions by the level at which their buttons come.
    std::map<int32_t, std::vector<int32_t>> buttons;
    for (const auto& [function, button, removed] : JsonDB::main_btn_configDBDict) {
        // Offers and events stand in the lists of the groups, or by the portrait.
        const bool isEvent = button->_row >= 4 && button->_row <= 8;
        const Ref<system_openDB> rule = JsonDB::system_openDBDict.get(function);
        if (!isEvent && rule && rule->_t_type == byLevel && rule->_t_level_active > 1 &&
            !std::ranges::count(speakForThemselves, function))
            buttons[rule->_t_level_active].push_back(function);
    }
    begin(1);
    for (const auto& [level, functions] : buttons) {
        reachLevel(level);
        for (const auto& [task, progress] : session().role->state<Tasks>().held)
            note(TaskStep::of(task, progress.state).target);
        for (const auto& step : JsonDB::task150defDBDict.values())
            if (step->_t_needlevel <= level + soon)
                note(BQUtil::ParseInt(step->_t_target));
        for (const int32_t function : functions)
            EXPECT_TRUE(led.contains(std::to_string(function)) ||
                        led.contains(SystemOpenUtil::GetBqWindowPanelName(function)))
                << JsonDB::system_openDBDict.at(function)->_t_system_name << " " << function;
    }
}

TEST_F(MainTask, SendsHimToThePedlarWhenACaravanWaits)
{
    constexpr int32_t firstBox = 5001, pedlar = 15;
    begin(pedlar);
    EXPECT_FALSE(session().role->state<Tasks>().held.contains(firstBox));
    reachLevel(nextStep().level);
    EXPECT_TRUE(session().role->state<Tasks>().held.contains(firstBox));
}

TEST_F(MainTask, GivesABeginnerWhatHeCanWearAndWorkOn)
{
    constexpr int32_t weapon = -4, armour = -6;
    begin(1);
    part<sandbox::TaskServer>().finishStep(session(), InterTask::mainTask);
    EXPECT_TRUE(until([&] { return hero().mItems.has(weapon) && hero().mItems.has(armour); }, 10));
}

}
