/*
 * Runs the guides for new players against a local server: a change of the hero's task or level
 * starts one, its steps announce functions, open windows or point at buttons, and the server is
 * told how it ended. Guided adds helpers for table rows, task messages and the reported states to
 * a stage. Guide uses them with little more than the button bar, GuideOnTheMainScreen with the
 * whole main screen. Rows are put into the tables before the task or level changes, and then time
 * passes, since announcements, tips and flying icons take a while. Welcome covers the introduction
 * at a player's first arrival.
 */
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/render/particles.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_panel_data.h"
#include "guides/guide_tip_panel_data.h"
#include "guides/new_player_tips_data.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/bottom/down_controller_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/little_map_data.h"
#include "messages/PushPanelNamespace.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/map.h"
#include "sandbox/guides/guide_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_panel.h"
#include "tables/ActivitywindowDB.h"
#include "tables/DaiBiFuLiDB.h"
#include "tables/GMRechargeDB.h"
#include "tables/achievementDB.h"
#include "tables/chaojishizhuangDB.h"
#include "tables/godhood_consumeDB.h"
#include "tables/guide_configDB.h"
#include "tables/guide_step_configDB.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/guides.h"
#include "tests/kit/playing.h"
#include "tests/kit/screen.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using Id = InterMsg::InterProtocol;
using LogicLibrary::GuideManagerLogic;
using sandbox::Finger::reachable;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

namespace {

// Ids of guides and buttons in the local world's tables.
constexpr int32_t petGuide = 50000, forgeGuide = 100000, friendGuide = 16;
// Indices into the bar's buttonList.
constexpr int32_t petButton = 3, friendButton = 14;

// The friend guide begins when this task is told with state 16, which is why friendGuide is also
// passed to changeTask as a state. It is also the task that the hero is sent on to after a guide.
constexpr int32_t mainTask = 150;
// The states of a guide as the server keeps them. A guide that hasn't started has no entry there,
// unless it was dropped while it waited.
constexpr int32_t begun = 0, brokenOff = 1, finished = 2;

// The stage is a parameter, so that the same helpers serve on a bare Screen and on a Playing one.
// Names from a base that depends on a parameter aren't found by themselves, hence the using
// declaration.
template<class Stage>
class Guided : public Stage {
protected:
    using Stage::row, Stage::session, Stage::Stage;

    // Plays the server's message about a task. It goes through the session, so the game must have
    // been entered before.
    void changeTask(int32_t task, int16_t state)
    {
        constexpr int16_t none = 0;
        session().reply(Id::cNotifyTaskChange, task, 0, state, none, none, none, 0);
    }
    // Adds a guide of the test's own. It starts with the task of the same number.
    void addGuide(int32_t task, const Text& steps)
    {
        // The steps are ids of rows in guide_step_configDBDict, joined by "|" and taken in this
        // order.
        row(JsonDB::guide_configDBDict, task)._step = steps;
    }
    // Gives the step what a tip needs, a tip type and a button size of 60 by 60, and returns the
    // row for further changes. If the table already has the id, the fields not set here keep their
    // values.
    guide_step_configDB& addStep(int32_t id, GuideType type)
    {
        guide_step_configDB& step = row(JsonDB::guide_step_configDBDict, id);
        step._id = id;
        step._guide_type = int32_t(type);
        step._guide_tip_type = 1;
        step._guide_tip_btn_size = {60, 60};
        return step;
    }

    static GuideManagerLogic& guides() { return *ModelManager::Get<GuideManagerLogic>(); }
    // The map is sorted by the guide's id, not by time, so expectations list 16 before 50000
    // whichever began first.
    const std::map<int32_t, int32_t>& reported() const
    {
        return session().role->template state<sandbox::GuideServer::Guides>().states;
    }
};

// The bar is a member, so its buttons exist before the constructor's body makes the guide panel
// that looks for them.
class Guide : public Guided<Screen> {
protected:
    Guide() { instantiate(builtin<Node>("guidepanel"), Global::uiMsgReceive->longstandingWindow); }

    // Null when there is no tip. The tip can exist before its content is visible, so some tests
    // look at tipContent_tf as well.
    Ref<GuideTipPanelData> tip() const { return shown<GuideTipPanelData>(); }
    // Makes a plain node on the bar to stand for a button or a figure.
    Ref<Node> place(const char* name) const { return Node::create(name, bar->node()); }

    const Ref<DownControllerData> bar =
        instantiate(builtin<Node>("downcontroller"), Global::uiMsgReceive->outputPanel)
            ->component<DownControllerData>();
};

TEST_F(Guide, AnnouncesAFunctionAndLeadsToItsButton)
{
    // Function 1087 opens a plain panel instead of its real window.
    openPlainly(1087);
    // This guide ends at the main screen, and doesn't lead on into the window.
    row(JsonDB::guide_configDBDict, petGuide)._step = "5001|108801";
    enterGame();
    // The buttons are folded away, so that the guide itself has to bring them out.
    bar->ShowButtons(false);
    reachLevel(5);
    pass(0.5);
    EXPECT_THAT(reported(), ElementsAre(Pair(petGuide, begun)));
    const Ref<UnLockPanelData> unlock = shown<UnLockPanelData>();
    EXPECT_EQ(unlock->iconName_lbl->text(), "灵宠");
    EXPECT_TRUE(unlock->icon_tex->mainTexture());
    bar->ShowButtons(false);
    EXPECT_TRUE(bar->buttons->active()) << "the guide shows the buttons, and keeps them there";

    const Ref<Node> button = bar->buttonList[petButton]->node();
    tap(unlock->mButton_btn->node());
    pass(1);
    // After the tap the icon flies, and within a second it is over the button of the function.
    EXPECT_NEAR(unlock->icon_tex->node()->position().x, button->position().x, 0.01);
    pass(0.5);
    EXPECT_FALSE(unlock);
    ASSERT_TRUE(tip());
    // The tip exists, but its content comes later. The tap therefore reaches the button and opens
    // the panel, which is closed again so that the step can be played properly.
    tap(button);
    frames();
    EXPECT_TRUE(guides().isGuiding) << "the tip is not there yet, and doesn't take the tap";
    UIManager::Close("plainpanel");

    pass(1);
    const Ref<Calls> followed = replace("XmlDataParse", "StartToDoTask");
    // Once the tip is up, a button other than its own gets no tap and doesn't end the guide.
    tap(bar->buttonList[petButton + 1]->node());
    EXPECT_TRUE(guides().isGuiding);
    EXPECT_THAT(followed->made, IsEmpty());
    tap(button);
    frames();
    EXPECT_TRUE(shown<PlainPanelData>());
    EXPECT_FALSE(root->below<GuideTipPanelData>(true));
    EXPECT_THAT(reported(), ElementsAre(Pair(petGuide, finished)));
    // The end of the guide sends the hero on to his main task, once and not earlier.
    EXPECT_THAT(followed->made, ElementsAre(std::to_string(mainTask)));

    // At the next login, the server still knows that this guide is done.
    GuidePanelData::GetInstance()->BackLogin();
    // Dropping the models loses what the client knew of the guides, so the answers below rest on
    // what the server sends at the new login.
    ModelManager::Dispose();
    enterGame();
    EXPECT_FALSE(guides().CheckNeedAddGuide(petGuide));
    EXPECT_TRUE(guides().CheckNeedAddGuide(forgeGuide));
}

// A guide finds its target by the function's number, so a wrong entry would send the icon and the
// tip to another button.
TEST_F(Guide, KnowsTheButtonOfEachFunction)
{
    const std::pair<GuideIdentify, const char*> buttons[] = {
        {GuideIdentify::GuideUnlockMount, "Mount"},
        {GuideIdentify::GuideUnlockWing, "Wing"},
        {GuideIdentify::GuideUnlockUpgrade, "Forge"},
        {GuideIdentify::GuideUnlockFashion, "Looks"},
    };
    for (const auto& [function, button] : buttons)
        EXPECT_THAT(GuidePanelData::GetInstance()->GetTargetTrans(int32_t(function))->name(),
                    testing::EndsWith(button));
}

TEST_F(Guide, UnfoldsItsButtonOnceNoWindowHidesTheMainScreen)
{
    openPlainly(1087);
    row(JsonDB::guide_configDBDict, petGuide)._step = "108801";
    enterGame();
    bar->node()->setActive(false);
    bar->ShowButtons(false);
    reachLevel(5);
    // The step finds the bar hidden as if a window covered the main screen. It must neither give
    // up in these two seconds nor forget to unfold the buttons afterwards.
    pass(2);
    bar->node()->setActive(true);
    pass(3);
    ASSERT_TRUE(tip());
    EXPECT_TRUE(tip()->tipContent_tf->activeInTree());
}

TEST_F(Guide, BeginsAnewWhenTheLineWasLostMeanwhile)
{
    openPlainly(1087);
    enterGame();
    // The level is set directly rather than reached, so that the guide can come only from the
    // states asked of the server.
    hero().mLevel = 5;
    // Begun but not finished is what the server remembers after a lost connection, and such a
    // guide starts over.
    session().role->state<sandbox::GuideServer::Guides>().states[petGuide] = begun;
    guide_configDB& guide = row(JsonDB::guide_configDBDict, petGuide);
    // A guide needs a client version of at least its own. One more than the present version holds
    // it back, an equal one lets it start.
    guide._version = client->nVersion + 1;
    guides().ReqGuideState();
    pass(0.5);
    EXPECT_FALSE(guides().isGuiding) << "the server's content is too old for it";
    guide._version = client->nVersion;
    guides().ReqGuideState();
    pass(0.5);
    EXPECT_EQ(guides().guideId, petGuide);
}

TEST_F(Guide, BeginsAtTheNextLoginWhenItsLevelWasReachedElsewhere)
{
    addGuide(700, "7001");
    addStep(7001, GuideType::Tip);
    enterGame();
    // No guide may start on this map, so neither the level nor the task begins one, and the server
    // hears nothing.
    client->mMap->mMap_ID = "arena";
    reachLevel(10);
    changeTask(700, 1);
    pass(0.5);
    EXPECT_THAT(reported(), IsEmpty());

    GuidePanelData::GetInstance()->BackLogin();
    ModelManager::Dispose();
    enterGame();
    // At level 10 the forge guide is the one that begins. The pet guide, whose level has also been
    // passed, is neither running nor waiting.
    EXPECT_EQ(guides().guideId, forgeGuide);
    EXPECT_THAT(guides().guideQueue.view(), ElementsAre(700)) << "that of his task waits for it";
}

TEST_F(Guide, SendsTheHeroOnThoughItsTaskWasToldAgain)
{
    addGuide(700, "7001");
    // With this set, the guide holds the hero back from his task and sends him on when it ends.
    row(JsonDB::guide_configDBDict, 700)._auto_do_task = 1;
    addStep(7001, GuideType::Tip);
    enterGame();
    const Ref<Calls> followed = replace("XmlDataParse", "StartToDoTask");
    // The second message finds the guide running. It mustn't queue it again, and a single call to
    // go on must follow at the end.
    for (int time = 0; time < 2; ++time) {
        changeTask(700, 1);
        frames();
    }
    guides().EndGuide(GuideManagerLogic::Finished);
    EXPECT_THAT(followed->made, ElementsAre(std::to_string(mainTask)));
}

TEST_F(Guide, AnnouncesEachFunctionThatOpensAtOnce)
{
    // Both guides are cut down to their announcement, so they finish without a tip to follow.
    row(JsonDB::guide_configDBDict, petGuide)._step = "5001";
    row(JsonDB::guide_configDBDict, forgeGuide)._step = "10001";
    enterGame();
    // Level 12 passes the levels of both functions at once, so two announcements are due and have
    // to come one after the other.
    reachLevel(12);
    changeTask(mainTask, friendGuide);
    for (const char* function : {"灵宠", "锻造"}) {
        pass(1);
        const Ref<UnLockPanelData> unlock = shown<UnLockPanelData>();
        ASSERT_TRUE(unlock) << function;
        EXPECT_EQ(unlock->iconName_lbl->text(), function);
        tap(unlock->mButton_btn->node());
        pass(2);
    }
    // The friend guide, asked for last, is left begun at the end while both announcements are
    // finished.
    EXPECT_THAT(reported(), ElementsAre(Pair(friendGuide, begun), Pair(petGuide, finished),
                                        Pair(forgeGuide, finished)));
}

TEST_F(Guide, FollowsAButtonThatStillMoves)
{
    enterGame();
    changeTask(mainTask, friendGuide);
    pass(1.5);
    const Ref<Node> button = bar->buttonList[friendButton]->node();
    // The tip is already standing when the button moves, so it has to take the place anew in the
    // next frames and not just when it appears.
    button->setLocalPosition(button->localPosition() + Vec3{-90, 30});
    frames();
    EXPECT_LT(length(tip()->clickNext_btn->position() - button->position()), 0.01f);
}

TEST_F(Guide, PlayerSkipsItAfterAQuestion)
{
    enterGame();
    changeTask(mainTask, friendGuide);
    pass(1.5);
    // One dialog serves both questions, so it is fetched once. Its left button lets the guide go
    // on, its right one skips it.
    const Ref<CommTipData> dialog = shown<CommTipData>();
    tap(tip()->close_btn->node());
    frames();
    tap(dialog->LButton_btn->node());
    frames();
    EXPECT_THAT(reported(), ElementsAre(Pair(friendGuide, begun)));

    tap(tip()->close_btn->node());
    frames();
    tap(dialog->RButton_btn->node());
    frames();
    EXPECT_FALSE(tip());
    EXPECT_THAT(reported(), ElementsAre(Pair(friendGuide, brokenOff)));
    // A guide that was broken off counts as dealt with, just like a finished one, so the same task
    // message doesn't start it again.
    changeTask(mainTask, friendGuide);
    frames();
    EXPECT_FALSE(guides().isGuiding) << "it doesn't come again";
}

TEST_F(Guide, PanelsGoOnWithItsSteps)
{
    addGuide(700, "105501|105502|105503");
    // The first step comes from the tables and points at the friend button. The other two are
    // added for places inside the panel.
    addStep(105502, GuideType::Tip);
    addStep(105503, GuideType::Tip);
    openPlainly(1055);
    enterGame();
    client->mMainCharacter->mGender = 200;  // the hero needs a gender, because the window shows him
    changeTask(700, 1);
    pass(1.5);
    EXPECT_FALSE(guides().CheckIsGuideInPanel(GuideIdentify::GuidePet));
    tap(bar->buttonList[friendButton]->node());
    pass(1);
    EXPECT_FALSE(tip()) << "it waits for the panel";
    EXPECT_FALSE(guides().CheckNeedEndGuide()) << "a window may close for the one that opens";

    std::vector<int> pressed;
    ASSERT_TRUE(guides().CheckIsGuideInPanel(GuideIdentify::GuideSociality));
    std::map<int, Ref<Node>> places;
    // The places lie over two buttons of the bar and on its layer, with colliders as large as the
    // step's button.
    for (const int button : {2, 3}) {
        places[button] = Node::create("step", shown<PlainPanelData>()->node());
        places[button]->setLayer(bar->node()->layer());
        places[button]->add<BoxCollider>()->size = {60, 60, 0};
        places[button]->setPosition(bar->buttonList[button]->node()->position());
        guides().AddGuideAllBtnDic(
            105500 + button, places[button], [&, button] { pressed.push_back(button); }, true);
    }
    // Both buttons have been registered under the ids of their steps, so now the guide can leave
    // its waiting and point at the first.
    guides().DoNextGuideStep();
    // The 3 comes too early and is ignored, the first 2 fits step 105502, the second 2 comes too
    // late, and the last 3 ends the guide. So four taps give the two presses 2 and 3.
    for (const int button : {3, 2, 2, 3}) {
        pass(1.2);
        tap(places[button]);
    }
    frames();
    EXPECT_THAT(pressed, ElementsAre(2, 3));
    EXPECT_THAT(reported(), ElementsAre(Pair(700, finished)));
}

TEST_F(Guide, OpensAWindowForThePlayer)
{
    enterGame();
    reachLevel(2);
    // The window opens after a delay, so it isn't there yet when the level is reached.
    EXPECT_FALSE(shown<BqWindow>());
    pass(0.8);
    EXPECT_TRUE(shown<BqWindow>());
    // Opening the window is the whole of the step, so the guide is finished without a tap.
    EXPECT_THAT(reported(), ElementsAre(Pair(20000, finished)));
}

TEST_F(Guide, GoesOnWhenTheAnnouncementOfAFunctionIsClosedWithAllWindows)
{
    // Both guides go from an announcement to a tip. They are separate, because a guide that has
    // ended doesn't begin again.
    for (const int32_t task : {700, 701})
        addGuide(task, "5001|108801");
    enterGame();
    for (const int32_t task : {700, 701}) {
        changeTask(task, 1);
        pass(1);
        const Ref<UnLockPanelData> unlock = shown<UnLockPanelData>();
        if (task == 701) {  // the announced function is still flying to its button
            tap(unlock->mButton_btn->node());
            pass(0.3);
        }
        // Closing all windows takes the announcement away without a tap, once while it waits and
        // once while its icon flies. In both cases the guide has to reach step 108801.
        UIManager::CloseAll();
        pass(2);
        EXPECT_FALSE(unlock);
        EXPECT_EQ(guides().guideStep, 108801);
        EXPECT_TRUE(tip());
        // Ended by hand, so that the second guide can begin in the next round.
        guides().EndGuide(GuideManagerLogic::Finished);
    }
    frames();
    EXPECT_THAT(reported(), ElementsAre(Pair(700, finished), Pair(701, finished)));
}

TEST_F(Guide, BreaksOffOnlyWhenTheWindowOfItsStepCloses)
{
    addGuide(700, "7001");
    addStep(7001, GuideType::Tip);
    enterGame();
    // Opens a window, registers a button for step 7001 in it, begins the guide and closes the
    // window by its own close button. The button has to be registered before the task changes, as
    // the step looks for it.
    const auto beginInWindow = [&](int32_t task, int16_t state) {
        SystemOpenUtil::OpenPanel(8801);
        frames();
        guides().AddGuideAllBtnDic(7001, Node::create("step", shown<BqWindow>()->node()), {}, true);
        changeTask(task, state);
        pass(1.5);
        tap(BqWindowMgr::Instance->GetCloseTransform()->below<Widget>()->node());
        frames();
    };
    beginInWindow(mainTask, friendGuide);
    EXPECT_TRUE(tip()) << "it points at the main screen";
    guides().EndGuide(GuideManagerLogic::Finished);
    // This time the step points at the button inside the window, so closing the window takes its
    // target away and breaks the guide off.
    beginInWindow(700, 1);
    EXPECT_FALSE(tip());
    EXPECT_THAT(reported(), ElementsAre(Pair(friendGuide, finished), Pair(700, brokenOff)));
}

TEST_F(Guide, GivesThePanelItsParameter)
{
    addGuide(700, "7001|7002");
    guide_step_configDB& step = addStep(7001, GuideType::OpenPanel);
    step._guide_open_panel = 1232;
    step._open_param = "4";
    openPlainly(1232);
    enterGame();
    changeTask(700, 1);
    pass(1);
    // The table holds the parameter as text, but the panel receives the number 4.
    EXPECT_EQ(shown<PlainPanelData>()->openedWith, Value(4));
    EXPECT_TRUE(guides().CheckLastStepIsOpenPanel(1232));
    EXPECT_FALSE(guides().CheckLastStepIsOpenPanel(1103));
}

TEST_F(Guide, StopsTheHeroWhenItBegins)
{
    enterGame();
    // The hero is put into a static field, which is cleared at the end because his node goes with
    // the scene.
    const auto hero = DisplayMap::mTarget = place("hero")->add<Player3DMain>();
    // He starts with a path, a target and a running task, so that the checks below can see the
    // guide take all three from him.
    hero->mAStarArray = {{3, 4}, {3, 5}};
    hero->setAttackTarget(place("boar")->add<Player3D>());
    DisplayMap::setMIsDoingTask(true);
    changeTask(mainTask, friendGuide);
    pass(1.5);
    EXPECT_TRUE(tip());
    EXPECT_TRUE(hero->mAStarArray.empty());
    EXPECT_FALSE(hero->AttackTarget());
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
    DisplayMap::mTarget = nullptr;
}

TEST_F(Guide, PreviewsMarriageInARainOfFlowers)
{
    addGuide(700, "7001");
    guide_step_configDB& step = addStep(7001, GuideType::OpenPanel);
    // This function with parameter 1 is a special case: the parameter doesn't reach the panel, but
    // isGuideMarry is set and flowers fall.
    step._guide_open_panel = 1228;
    step._open_param = "1";
    openPlainly(1228);
    instantiate(builtin<Node>("poolmanager"), root);
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
    enterGame();
    changeTask(700, 1);
    const auto flowers = [] {
        return Global::uiMsgReceive->uiEffectPanel->below<ParticleSystem>();
    };
    // Goes frame by frame up to the first flowers, so that the seven seconds below count from
    // their start. The limit of 200 keeps a failure from hanging the test.
    for (int frame = 0; frame < 200 && !flowers(); ++frame)
        frames(1);
    EXPECT_TRUE(flowers());
    EXPECT_FALSE(shown<PlainPanelData>()->openedWith);
    // Reads the flag and clears it in one go, since it is global and would reach later tests.
    EXPECT_TRUE(std::exchange(Global::isGuideMarry, false));
    pass(7);
    EXPECT_FALSE(flowers()) << "the table gives them six seconds";
}

TEST_F(Guide, StartsOnlyWhereAndWhenItMay)
{
    addGuide(700, "105501");
    JsonDB::guide_configDBDict.at(700)->_version = 3;
    // Before the server has sent its states, the client can't know what is done and so starts
    // nothing.
    EXPECT_FALSE(guides().CheckNeedAddGuide(petGuide)) << "the server has told nothing yet";
    enterGame();
    changeTask(700, friendGuide);
    frames();
    EXPECT_THAT(reported(), IsEmpty()) << "the server's content is too old for it";
    EXPECT_FALSE(guides().CheckGuideNeedStopAutoDoTask(700, 1));
    client->nVersion = 3;
    // Holding back the hero's automatic task depends on the same version as the start: he must not
    // be stopped for a guide that won't come.
    EXPECT_TRUE(guides().CheckGuideNeedStopAutoDoTask(700, 1));

    client->mMap->mMap_ID = "arena";
    // Both guides come due where none may start. The second takes the place of the first, which is
    // reported as broken off without having run.
    changeTask(700, 1);
    changeTask(mainTask, friendGuide);
    frames();
    EXPECT_THAT(reported(), ElementsAre(Pair(700, brokenOff))) << "only the last one waits";
    // Back on an ordinary map, the waiting guide starts without a new message.
    client->mMap->mMap_ID = "village";
    frames();
    EXPECT_THAT(reported(), ElementsAre(Pair(friendGuide, begun), Pair(700, brokenOff)));
}

TEST_F(Guide, BreaksOffWhenItsButtonGoes)
{
    // The button goes at three moments: right after the task message, before the tip's content has
    // come, and when the tip is standing. Each has a guide of its own, because one that was broken
    // off doesn't come again.
    const std::pair<int32_t, double> goneAfter[] = {{700, 0}, {701, 0.5}, {702, 1.5}};
    for (const auto& [guide, time] : goneAfter)
        addGuide(guide, "7001");
    addStep(7001, GuideType::Tip);
    enterGame();
    for (const auto& [guide, time] : goneAfter) {
        const Ref<Node> button = place("button");
        // The loss of the button mustn't count as a press, so the action reports a failure.
        guides().AddGuideAllBtnDic(7001, button, [] { ADD_FAILURE() << "it was pressed"; }, true);
        changeTask(guide, 1);
        pass(time);
        destroyNow(button);
        pass(1.5);
        EXPECT_EQ(reported().at(guide), brokenOff) << time;
        EXPECT_FALSE(tip());
    }
}

TEST_F(Guide, GoesBackToTheButtonThatLedToAClosedPanel)
{
    addGuide(700, "7001|7002");
    addStep(7001, GuideType::Tip);
    addStep(7002, GuideType::Tip);
    enterGame();
    const Ref<Node> opener = place("opener"), button = place("button");
    guides().AddGuideAllBtnDic(7001, opener, {}, true);
    guides().AddGuideAllBtnDic(7002, button, {}, true);
    changeTask(700, 1);
    pass(1.5);
    tap(tip()->clickNext_btn);
    pass(1.5);
    EXPECT_EQ(guides().guideStep, 7002);
    // Stands for a panel that was closed while the guide pointed into it. The guide doesn't break
    // off here, because the button of the step before still exists and can open the panel again.
    destroyNow(button);
    pass(1.5);
    EXPECT_EQ(guides().guideStep, 7001);
    EXPECT_TRUE(tip()->tipContent_tf->activeInTree());

    // A new button under the same id replaces the destroyed one, so the two taps lead through 7001
    // and 7002 to the end.
    guides().AddGuideAllBtnDic(7002, place("button"), {}, true);
    for (int step = 0; step < 2; ++step) {
        tap(tip()->clickNext_btn);
        pass(1.5);
    }
    EXPECT_THAT(reported(), ElementsAre(Pair(700, finished)));
}

TEST_F(Guide, EndsWithTheSession)
{
    enterGame();
    changeTask(mainTask, friendGuide);
    pass(1.5);
    // This message alone leaves the guide running; it is DisConnect that ends it.
    MsgDispatch::SendMsg(Id::cResConnetSta, 0, true);
    EXPECT_TRUE(guides().isGuiding);
    GuidePanelData::GetInstance()->DisConnect(2);
    frames();
    EXPECT_FALSE(tip());
    // The state stays at begun, so the server will still offer the guide at a later login.
    EXPECT_THAT(reported(), ElementsAre(Pair(friendGuide, begun))) << "nobody is there to be told";

    enterGame();
    reachLevel(2);
    // The player leaves while the step's delay is running. The second that follows would be long
    // enough for the window to open, as it needs less than 0.8 seconds.
    GuidePanelData::GetInstance()->BackLogin();
    pass(1);
    EXPECT_EQ(reported().at(20000), brokenOff);
    EXPECT_FALSE(shown<BqWindow>()) << "the step that was still waiting is dropped";
}

// A faulty row must neither stop the game nor block the guides after it. Each fault writes one
// line, and the state tells whether the guide was given up, went through or is still running.
TEST_F(Guide, FaultyRowsCostOneLineEach)
{
    const struct {
        int32_t guide;
        const char* steps;
        const char* line;
        int32_t state;
    } faults[] = {
        {700, "x|105501", "guide 700 has no step 0", brokenOff},
        {701, "", "guide 701 has no step 0", brokenOff},
        {702, "7002", "guide step 7002 has no type 9", brokenOff},
        {703, "7003", "guide step 7003 has no function and type in 1", finished},
        {704, "7004", "guide step 7004 has no function to announce", brokenOff},
        {705, "105501", "guide step 105501 has no tip type 7", begun},
    };
    for (const auto& fault : faults)
        addGuide(fault.guide, fault.steps);
    addStep(7002, GuideType(9));
    guide_step_configDB& trial = addStep(7003, GuideType::OpenPanel);
    trial._guide_open_panel = 993;
    trial._open_param = "1";
    // -1 stands for a function chosen by job, but this step has no list of jobs, so nothing is
    // left to announce.
    addStep(7004, GuideType::Unlock)._guide_unlock_id = -1;
    // This tip is shown in spite of its unknown type, so its guide keeps running. It has to be the
    // last of the table, or it would hold up the others.
    addStep(105501, GuideType::Tip)._guide_tip_type = 7;
    enterGame();
    for (const auto& fault : faults) {
        changeTask(fault.guide, 1);
        pass(1.5);
        // Exactly one line is expected per round, so a fault that wrote again in later frames
        // would be noticed in the next one.
        EXPECT_THAT(errors(), ElementsAre(HasSubstr(fault.line)));
        EXPECT_EQ(reported().at(fault.guide), fault.state) << fault.line;
    }
    EXPECT_FALSE(shown<UnLockPanelData>());
    EXPECT_TRUE(tip());
}

TEST_F(Guide, WaitsForTheEndOfAChaptersCard)
{
    enterGame();
    UIManager::Open("chapterbegin", ValueMap{{"chapter", "2;落霞狼影;;"}});
    // The function opens while the card covers the screen. Its announcement is kept back and comes
    // within two frames of the card's closing.
    reachLevel(5);
    pass(1);
    EXPECT_FALSE(shown<UnLockPanelData>());
    UIManager::Close("chapterbegin");
    frames(2);
    EXPECT_TRUE(shown<UnLockPanelData>());
}

TEST_F(Guide, TipKeepsItsWordsInItsBoxOnTheSideOfItsType)
{
    enterGame();
    // Overrides a step from the tables that points at the pet button, which is why the box is
    // compared with that button.
    guide_step_configDB& step = addStep(108801, GuideType::Tip);
    for (const int type : {1, 2, 3, 4})
        for (const Text& words : {Text("点击"), Text(70, 'w')}) {
            step._guide_tip_type = type;
            step._guide_tip_text = words;
            // Called directly, without a guide, since just the placing of the tip matters here.
            GuidePanelData::GetInstance()->GuideTip(Ref(&step));
            pass(1);
            const auto box = tip()->bg_spr->worldCorners(), text = tip()->desp_lbl->worldCorners();
            // Corner 0 is the lower left and corner 2 the upper right, so these two pairs show
            // that the words lie inside the box.
            EXPECT_TRUE(text[0].x > box[0].x && text[0].y > box[0].y) << type << words;
            EXPECT_TRUE(text[2].x < box[2].x && text[2].y < box[2].y) << type << words;
            const Ref<Camera> camera = Camera::forLayer(tip()->node()->layer());
            EXPECT_GE(camera->worldToScreen(box[0]).y, 0) << type << words;
            EXPECT_LE(camera->worldToScreen(box[2]).y, Device::screenHeight()) << type << words;
            const float target = bar->buttonList[petButton]->node()->position().x;
            // Odd types put the box to the right of the button, even types to the left.
            EXPECT_TRUE(type % 2 ? box[0].x > target : box[2].x < target) << type;
        }
}

struct GuideOnTheMainScreen : Guided<Playing> {
    // Nobody is in the game at first, so that a test can change the tables before it enters as the
    // veteran.
    GuideOnTheMainScreen() : Guided(Nobody) {}

    // Leaves the tip of step 117901 standing at the boss icon, with guide 700 running.
    void pointAtBosses()
    {
        addGuide(700, "117901");
        addStep(117901, GuideType::Tip);
        enterAs(veteran);
        changeTask(700, 1);
        pass(1.5);
    }
    // Looks the icon up at each call, so it may be used only after the player has entered the
    // game.
    static Ref<Node> bossIcon()
    {
        return Global::uiMsgReceive->littleMap->iconsManagerData->btnBoss->node();
    }

    // A player who has done all guides but those that a test adds.
    const sandbox::Role veteran = createRole(Veteran);
};

TEST_F(GuideOnTheMainScreen, UnlocksTheSkillOfTheOwnJobWhenTheCountDownEnds)
{
    addGuide(700, "7001");
    guide_step_configDB& step = addStep(7001, GuideType::Unlock);
    step._guide_unlock_id = -1;
    // One function for each of two jobs. Job 101 gets the second, 1048, whose name is 锻造.
    step._job_unlock_id = "1087|1048";
    step._guide_move_target_id = 1064;
    // Nobody taps the announcement here; it closes by itself after these two seconds and flies off
    // as after a tap.
    step._leave_count_down = 2;
    enterAs(veteran);
    hero().mJob = 101;
    client->serverSystemOpenDic.set(1064, 1);
    const List<Ref<RotaryButton>> skills = Global::uiMsgReceive->Rotary->ButtonTrans;
    // Both skills are locked by hand, so that the test can tell which lock the guide opens.
    for (const int index : {0, 1})
        skills[index]->objLock->setActive(true);
    // Brings out the lower buttons, which share their place with the skill pad. The guide has to
    // switch back, as its icon flies to a skill.
    tap("downcontroller/Switch");
    pass(1);
    EXPECT_TRUE(reachable("downcontroller/锻造"));

    changeTask(700, 1);
    pass(1);
    EXPECT_EQ(shown<UnLockPanelData>()->iconName_lbl->text(), "锻造");
    pass(3);
    EXPECT_FALSE(reachable("downcontroller/锻造")) << "the pad has their place";
    EXPECT_TRUE(skills[0]->objLock->active());
    EXPECT_FALSE(skills[1]->objLock->active());
    EXPECT_EQ(reported().at(700), finished);
}

TEST_F(GuideOnTheMainScreen, UnfoldsTheIconThatItsTipPointsAtAndOpensItsFunction)
{
    addGuide(700, "117901");
    addStep(117901, GuideType::Tip);
    enterAs(veteran);
    // The calls are recorded instead of carried out, so the test sees which function is asked for
    // without its window opening.
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap("Fold");
    pass(1);

    changeTask(700, 1);
    pass(1.5);
    const Ref<IconButtonData> boss = Global::uiMsgReceive->littleMap->iconsManagerData->btnBoss;
    // The row of icons was folded away above; a y of 0 means that this one is back in its place.
    EXPECT_EQ(boss->node()->localPosition().y, 0);
    tap(boss->node());
    frames();
    EXPECT_THAT(opened->made, ElementsAre(testing::StartsWith(std::to_string(boss->UID))));
}

TEST_F(GuideOnTheMainScreen, LeavesAWindowOverItsButtonAlone)
{
    addGuide(700, "117901");
    addStep(117901, GuideType::Tip);
    enterAs(veteran);
    changeTask(700, 1);
    pass(1.5);
    const Ref<GuideTipPanelData> tip = shown<GuideTipPanelData>();
    EXPECT_TRUE(tip->tipContent_tf->activeInTree());

    constexpr int32_t rolePage = 1034;
    // Each of these covers the button in another way: the page of a function, a window opened by
    // name, one that the server sends, a question, and the tip of an item.
    const auto openers = {std::function([] { SystemOpenUtil::OpenPanel(rolePage); }),
                          std::function([] { UIManager::Open("headiconpicker"); }),
                          std::function([this] {  // the pedlar offers something
                              reply(Id::cResNPCTalkWindow, 7u, 69, 0, Text("2001"));
                          }),
                          std::function([] { ask("离开？", {}); }), std::function([] {
                              MsgDispatch::SendMsg("MatItemTip_Show_Tip",
                                                   ValueMap{{"typeid", 7001}}, true);
                          })};
    for (const auto& open : openers) {
        open();
        pass(0.5);
        EXPECT_FALSE(tip->tipContent_tf->activeInTree());
        // The tap goes to the place of the covered button. If it got through, the guide would end
        // behind the window.
        tap(tip->clickNext_btn);
        frames();
        EXPECT_TRUE(guides().isGuiding) << "the window took the tap";

        // CloseAll doesn't reach everything that was opened, so the item's tip, the question and
        // the pedlar's panel are closed in their own ways. Something left open would spoil the
        // next round.
        UIManager::CloseAll();
        MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
        if (const Ref<CommTipData> question = shown<CommTipData>())
            tap(question->LButton_btn->node());
        if (shown("buypanel"))
            tap("buypanel/close_btn");
        pass(0.5);
        EXPECT_TRUE(tip->tipContent_tf->activeInTree());
    }
}

TEST_F(GuideOnTheMainScreen, LetsNewsOfWhatHasRunOutWait)
{
    pointAtBosses();
    const auto news = make<PushPanelNamespace::PushModel>();
    news->nFunc = 2;
    news->nType = 2;
    // The news arrives while a guide is running. It has to be kept, neither covering the tip nor
    // getting lost.
    SystemOpenUtil::OpenPanel(993, news);
    pass(0.5);
    EXPECT_TRUE(shown<GuideTipPanelData>()->tipContent_tf->activeInTree());
    EXPECT_FALSE(shown("LostVipObj"));

    // From here on, the tap on the icon opens no window that could cover the news. The replacement
    // must come after the news was sent, because that goes through the same function.
    replace("SystemOpenUtil", "OpenPanel");
    tap(bossIcon());
    frames();
    EXPECT_FALSE(guides().isGuiding);
    EXPECT_TRUE(reachable("LostVipObj/ok_btn"));
}

TEST_F(GuideOnTheMainScreen, EndsOnceItsButtonHasLeftTheScreen)
{
    pointAtBosses();
    // The icon is gone for 2 + 2 = 4 seconds in all, longer than the 3.5 that end the guide below.
    // It goes on because the time starts anew whenever the icon comes back.
    for (const double goneFor : {2, 2}) {  // a reply from the server shows the icon again
        bossIcon()->setActive(false);
        pass(goneFor);
        bossIcon()->setActive(true);
        frames();
    }
    EXPECT_TRUE(shown<GuideTipPanelData>()->tipContent_tf->activeInTree());
    bossIcon()->setActive(false);
    pass(3.5);
    EXPECT_FALSE(shown<GuideTipPanelData>());
    EXPECT_EQ(reported().at(700), brokenOff);
}

TEST_F(GuideOnTheMainScreen, LeadsIntoThePageOfTargets)
{
    enterAs(veteran);
    const auto guide = beginGuide("108601|108602");
    pass(1.5);
    // The tap opens the page, which then has to offer the button of the second step by itself.
    tap(shown<GuideTipPanelData>()->clickNext_btn);
    pass(2);
    EXPECT_EQ(guide->guideStep, 108602);
}

// For each panel, the guide first reaches the button inside it. Then the tables are changed so
// that the button isn't made, and the guide has to end instead of waiting for it.
TEST_F(GuideOnTheMainScreen, EndsInAPanelThatLacksItsButton)
{
    const struct {
        int32_t opening, function, pointing;
        void (*loseButton)();
    } panels[] = {
        {1072, 1072, 101002, [] { empty(JsonDB::ActivitywindowDBDict); }},
        {1086, 1086, 108602, [] { empty(JsonDB::achievementDBDict); }},
        {1139, 1139, 113901, [] { row(JsonDB::godhood_consumeDBDict, 1)._bagnum = 0; }},
        {133703, 133703, 13370302, [] { empty(JsonDB::GMRechargeDBDict); }},
        {133708, 133708, 13370802, [] { empty(JsonDB::DaiBiFuLiDBDict); }},
        {13371001, 133710, 13371002, [] { empty(JsonDB::chaojishizhuangDBDict); }},
    };
    row(JsonDB::ActivitywindowDBDict, 102)._t_ui_id = 1010;
    enterAs(veteran);
    for (const auto& panel : panels)
        for (const bool hasButton : {true, false}) {
            if (!hasButton)
                panel.loseButton();
            const auto guide =
                beginGuide(fmt::format("{}|{}", panel.opening, panel.pointing), panel.function);
            pass(2);
            // Step 0 means that no guide is running any more.
            EXPECT_EQ(guide->guideStep, hasButton ? panel.pointing : 0);
            // Clears the guide and closes its panel, so that the next round builds the panel from
            // the tables as they are then.
            guide->ClearEndGuide();
            UIManager::CloseAll();
            frames();
        }
}

class Welcome : public Screen {
protected:
    // A panel of the test's own takes the place of the main screen, so that its transparency can
    // be read.
    Welcome() { Global::uiMsgReceive->mMainPanel = mainScreen; }
    // The flag is static and would make later tests begin with the introduction.
    ~Welcome() override { DisplayMap::mIsFirstInGame = false; }

    static void arriveFirstTime()
    {
        DisplayMap::mIsFirstInGame = true;
        DisplayGround::ShowNewPlayerTipsPanel();
    }

    const Ref<Panel> mainScreen = Node::create("main", root)->add<Panel>();
};

TEST_F(Welcome, HidesTheMainScreenUntilItHasFaded)
{
    const Ref<Calls> followed = replace("XmlDataParse", "StartToDoTask");
    arriveFirstTime();
    // After 14.5 seconds the introduction is still fully visible and the main screen hidden. By 17
    // seconds they have changed places, and the hero is sent on to his main task.
    pass(14.5);
    EXPECT_EQ(shown<NewPlayerTipsData>()->mPanel->alpha(), 1);
    EXPECT_LT(mainScreen->alpha(), 0.01f);
    pass(2.5);
    EXPECT_FALSE(shown<NewPlayerTipsData>());
    EXPECT_EQ(mainScreen->alpha(), 1);
    EXPECT_THAT(followed->made, ElementsAre(std::to_string(mainTask)));

    // The flag isn't set anew here, so the first arrival must have used it up.
    DisplayGround::ShowNewPlayerTipsPanel();
    EXPECT_FALSE(shown<NewPlayerTipsData>()) << "not on the next map";
}

TEST_F(Welcome, EachTouchMakesItFadeFaster)
{
    arriveFirstTime();
    frames();
    // The button and the area around it both count as a touch. Two touches cut the wait of over 14
    // seconds down to less than 30 frames.
    tap(shown<NewPlayerTipsData>()->begin_btn->node());
    tap(shown<NewPlayerTipsData>()->mask_btn->node());
    frames(15);
    EXPECT_TRUE(shown<NewPlayerTipsData>());
    frames(15);
    EXPECT_FALSE(shown<NewPlayerTipsData>());
}

}
