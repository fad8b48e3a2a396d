/*
 * Checks when cutscenes begin, what they take from the game while they play, and that all of it is
 * given back however they end. A test adds rows to the story table, sends the list of stories
 * already seen, then tells a step of main task 150 to set one off. What the client reports to the
 * server shows which story began or ended, and in what order. The last tests cover the fade, talk
 * and chapter card panels.
 */
#include "engine/assets/resource.h"
#include "engine/platform/input.h"
#include "engine/render/surroundings.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Misc.h"
#include "sandbox/tour/finger.h"
#include "tables/storyConfigDB.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/story/story_manager.h"
#include "tasks/story/story_panels.h"
#include "tests/tasks/tasked.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/camera/camera_manager.h"

namespace {

struct Cutscenes : Tasked {
    static StoryManager& stories() { return *StoryManager::_instance(); }

    // Adds a story with the cutscene of the wolves at this step of the main task, in the village.
    static storyConfigDB& story(int32_t id, int32_t step)
    {
        storyConfigDB& made = row(JsonDB::storyConfigDBDict, id);
        made._id = made._storySort = id;
        made._storyName = "story_wolves";
        made._triggerType = {1, 3};
        made._param = {"village", std::to_string(step)};
        made._canSkip = 1;
        return made;
    }
    // Starts the manager afresh, then gives it the finished stories. Tests add their rows before
    // calling this. A story whose id is in the list does not play again.
    void haveSeen(const List<int32_t>& ids)
    {
        stories().Dispose();
        const auto seen = make<Misc::Msg_S_C_Send_Finish_Story_ID>();
        seen->idList = ids;
        replyToWindow(2009, 6, seen);
    }
    // True while a cover named tapRest lies on top in the middle of the screen and catches the
    // taps there.
    static bool tapsRest()
    {
        const Ref<Node> reached = Ui::nodeAt({640, 360});
        return reached && reached->name() == "tapRest";
    }
    // Waits up to a second of play, so false means that nothing began in that time. A story
    // already playing also makes it true.
    bool beginsAt(int16_t step)
    {
        tell(150, step);
        return until([] { return stories().IsPlayStorying(); }, 1);
    }
    // Takes the reports made since the last call, so each check lists only what is new. A type of
    // 1 is a beginning, and other types count as an end.
    Lines reports()
    {
        frames();
        Lines told;
        for (const sandbox::Request& request : requests("misc", 101)) {
            const auto notice = request.message<Misc::Msg_C_S_Notify_Story_Process>();
            told.push_back(
                fmt::format("{} {}", notice->nID, notice->nType == 1 ? "begins" : "ends"));
        }
        return told;
    }
};

TEST_F(Cutscenes, TakeTheScreenAndGiveItBackWhenSkipped)
{
    story(7, 2);
    haveSeen({1});
    // Noted before the start, since the cutscene changes both and has to put back these very
    // values.
    const uint32_t worldLayers = CameraManager::MainCamera()->cullingMask;
    const float fogEnd = surroundings().fogEnd;
    const ValueList music = hear(LocalMsgType::PLAY_BACKGROUND_SOUND);
    ASSERT_TRUE(beginsAt(2));
    pass(2);
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, 0);
    EXPECT_EQ(Ui::eventMask(), layerMask({"Story"}));
    EXPECT_TRUE(shown("忽闻风里狼嗥起"));
    EXPECT_EQ(reports(), Lines{"7 begins"});

    tap("storyskippanel(Clone)/bg_btn");
    EXPECT_EQ(reports(), Lines{"7 ends"});
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, worldLayers);
    EXPECT_EQ(Ui::eventMask(), layerMask({"Quill"}));
    EXPECT_EQ(surroundings().fogEnd, fogEnd);
    EXPECT_EQ(UIManager::GetDisplayPanelCount(), 0);
    EXPECT_EQ(texts(music), Lines{"1003"});
    // The same step is told again, but the story has been seen by now.
    EXPECT_FALSE(beginsAt(2)) << "once";
}

TEST_F(Cutscenes, EndAnOpenTalkAndLetNoneBeginDuringThem)
{
    const auto greet = [] {
        MsgDispatch::SendMsg(Id::S_C_NPCProtoTalk,
                             ValueMap{{"npcID", villager(1)}, {"msg", Ref<Stream>()}}, true);
        pass(0.6);
        return NpcTalkPanel::isTalking();
    };
    story(7, 2);
    haveSeen({1});
    ASSERT_TRUE(greet());
    ASSERT_TRUE(beginsAt(2));
    pass(0.5);
    // The talk that was open ends as the story begins, and its closing must not turn the world's
    // layers on again.
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, 0) << "the village stays out of the film";
    EXPECT_FALSE(greet());
}

TEST_F(Cutscenes, WaitForAllTheirTriggersAndForEachOther)
{
    // At step 2 nothing may begin: 7 has the right step but the wrong map, and 10 has both but is
    // listed as seen.
    story(7, 2)._param[0] = "field";
    story(8, 3)._canSkip = 0;
    story(9, 4);
    story(10, 2);
    haveSeen({1, 10});
    EXPECT_FALSE(beginsAt(2));

    ASSERT_TRUE(beginsAt(3)) << "though another one was preloaded";
    // Story 8 cannot be skipped, so this must leave it playing. Step 4 then makes 9 due, which has
    // to wait for its end.
    stories().Skip();
    tell(150, 4);
    EXPECT_FALSE(shown("storyskippanel(Clone)"));
    EXPECT_EQ(reports(), Lines{"8 begins"});
    EXPECT_TRUE(until([] { return !stories().IsPlayStorying(); }));
    EXPECT_TRUE(beginsAt(4));
    EXPECT_EQ(reports(), (Lines{"8 ends", "9 begins"}));
}

TEST_F(Cutscenes, EndWhereHeFallsAndWaitUntilHeHasRisen)
{
    story(7, 2)._canSkip = 0;
    story(8, 3);
    haveSeen({1});
    ASSERT_TRUE(beginsAt(2));
    pass(0.5);
    // The fall ends even a story that cannot be skipped.
    MsgDispatch::SendMsg(LocalMsgType::SHOWRELIVEPANEL);
    pass(1);
    EXPECT_FALSE(stories().IsPlayStorying());
    EXPECT_FALSE(beginsAt(3));
    EXPECT_EQ(Ui::eventMask(), layerMask({"DIE"}));
    MsgDispatch::SendMsg(LocalMsgType::QUITRELIVEPANEL);
    // Step 3 is not told again, so the story that came due while he lay there must have been
    // remembered.
    EXPECT_TRUE(until([] { return stories().IsPlayStorying(); }, 2));
    EXPECT_EQ(reports(), (Lines{"7 begins", "7 ends", "8 begins"}));
}

TEST_F(Cutscenes, PoseTheHeroWhoseModelComesAfterTheStart)
{
    story(7, 2);
    haveSeen({1});
    ASSERT_TRUE(beginsAt(2));
    // Gives the hero's model time to arrive. The head has to move in the half second after that,
    // which it would not if the animation had missed a late model.
    pass(0.5);
    const Ref<Node> head = stories().node()->findBelow("hero")->findBelow("headBone");
    const Vec3 before = head->position();
    pass(0.5);
    EXPECT_NE(head->position(), before);
}

TEST_F(Cutscenes, WithoutTheirBundleMakeWayForTheNext)
{
    story(7, 2)._storyName = "story_lost";
    story(8, 2);
    allowError("story_lost");
    haveSeen({1});
    // Story 7 comes first but its bundle fails, and 8 must still begin within the same second. The
    // reports show that 7 was never announced.
    EXPECT_TRUE(beginsAt(2));
    EXPECT_EQ(reports(), Lines{"8 begins"});
}

TEST_F(Cutscenes, WithoutLengthMakeWayForTheNext)
{
    const Ref<Calls> length = replace("Cutscene", "duration", 0.f);
    story(7, 2);
    story(8, 2);
    allowError("story_wolves");
    haveSeen({1});
    EXPECT_FALSE(beginsAt(2));
    // With a length again, the same step starts 8 and not 7, so the first story without length was
    // passed over for good.
    length->result = 5.f;
    EXPECT_TRUE(beginsAt(2));
    EXPECT_EQ(reports(), Lines{"8 begins"});
}

TEST_F(Cutscenes, TakeNoKeysAndRestTheTapsWhenTheyEndByThemselves)
{
    const auto opensTheBag = [] {
        for (const bool isDown : {true, false}) {
            engine::Input::feed(engine::KeyChange{engine::Key::B, isDown});
            frames();
        }
        return bool(BqWindowMgr::Instance->curWindow);
    };
    pass(3);  // the end of the loading switches the keys on
    story(7, 2);
    haveSeen({1});
    ASSERT_TRUE(beginsAt(2));
    EXPECT_FALSE(opensTheBag());
    ASSERT_TRUE(until([] { return !stories().IsPlayStorying(); }));
    // Taps meant for the film could land on the game just after it, so a cover catches them for a
    // moment. It must be gone a second later.
    EXPECT_TRUE(tapsRest());
    pass(1);
    EXPECT_FALSE(tapsRest());
    EXPECT_TRUE(opensTheBag());
}

TEST_F(Cutscenes, LeaveNoPanelOpenThatArrivesAfterTheirEnd)
{
    story(7, 2);
    haveSeen({1});
    // The replaced loader only notes its calls, so the skip panel stays on its way until the test
    // hands it over.
    const Ref<Calls> loads = replace("UIManager", "loadTemplate");
    ASSERT_TRUE(beginsAt(2));
    stories().Skip();
    frames();
    ASSERT_EQ(loads->arguments[0].to<Text>(), "storyskippanel");
    // The second argument is the callback waiting for the panel. Calling it after the skip plays a
    // load that finishes too late.
    loads->arguments[1].to<Callback<Value, Value>>()(builtin<Node>("storyskippanel"), Value());
    frames();
    EXPECT_EQ(UIManager::GetDisplayPanelCount(), 0) << "an open panel holds back every talk";
}

TEST_F(Cutscenes, EndSilentlyWithTheGame)
{
    story(7, 2);
    haveSeen({1});
    ASSERT_TRUE(beginsAt(2));
    stories().Dispose();
    // Long enough for a story left running to reach its end and report it, which must not happen.
    pass(20);
    EXPECT_EQ(reports(), Lines{"7 begins"});
    EXPECT_EQ(Ui::eventMask(), layerMask({"Quill"}));
    EXPECT_FALSE(stories().node()->findBelow("king"));
}

TEST_F(Cutscenes, MakeWayForTheReasonWhenTheServerClosesTheSession)
{
    story(7, 2);
    haveSeen({1});
    ASSERT_TRUE(beginsAt(2));
    MsgDispatch::SendMsg(Id::cNotifySessionClosed, "1#维护");
    pass(0.5);
    // The film lets only its own layer receive taps, so the button of the notice is within reach
    // only if the story has given way.
    EXPECT_TRUE(sandbox::Finger::reachable("MButton_btn"));
}

TEST_F(Cutscenes, FadeAlongTheirCurveAndTypeWholeCharacters)
{
    // Both slopes are 1, so the curve is a straight line. Halfway through the 2 seconds the alpha
    // is 0.5, and the tolerance of 0.03 allows 0.06 seconds either way.
    const auto rising = make<Curve>(List<CurveKey>{{0, 0, 1, 1}, {1, 1, 1, 1}});
    UIManager::Open("storyfadepanel", ValueMap{{"curve", rising}, {"duration", 2.f}});
    UIManager::Open("storytalkpanel", ValueMap{{"dialogID", 2}, {"isSelf", true}});
    // One character takes three bytes in UTF-8, so typing byte by byte would show a broken one
    // here.
    EXPECT_EQ(read("labelTalkContent"), "你");
    frames(50);
    EXPECT_NEAR(shown<StoryFadePanelData>()->bg_spr->alpha(), 0.5, 0.03);
    EXPECT_EQ(read("labelTalkContent"), "你快回村报信，这里交给我。");
}

TEST_F(Cutscenes, AChaptersCardDoesNotBringBackTheStepThatEndedBehindIt)
{
    tell(150, 5);
    ASSERT_TRUE(shown("mContentLab"));
    // Step 7 arrives while the card of step 5 covers the screen. When the card goes, it must leave
    // the newer step in the task list.
    tell(150, 7);
    pass(8);
    EXPECT_FALSE(shown("mContentLab"));
    EXPECT_EQ(read("labelContent"), "向原上的守卫报捷");
}

TEST_F(Cutscenes, AChaptersCardHandsOnOnceHoweverItEndsButNotAfterTheGame)
{
    int32_t handedOn = 0;
    const auto showCard = [&] {
        // The first piece is the chapter's number, drawn as two pictures: 12 becomes word_zj10 for
        // the tens and word_zj2 for the units.
        UIManager::Open("chapterbegin", ValueMap{{"chapter", "12;甲;乙;丙"},
                                                 {"action", Callback<>([&] { ++handedOn; })}});
        frames();
    };
    setting("JUQING_TIME", "2");
    showCard();
    EXPECT_EQ(shown("tens")->component<Sprite>()->spriteName(), "word_zj10");
    EXPECT_EQ(shown("units")->component<Sprite>()->spriteName(), "word_zj2");
    EXPECT_EQ(read("mEndLab"), "乙");
    // The card hands on between about 2.7 and 3.2 seconds, later than the 2 of the setting.
    pass(2.7);
    EXPECT_EQ(handedOn, 0);
    pass(0.5);
    EXPECT_EQ(handedOn, 1);
    EXPECT_TRUE(tapsRest());

    showCard();
    // Closing the card early must hand on as well, and once: the count goes from 1 to 2.
    UIManager::CloseAll();
    frames();
    EXPECT_EQ(handedOn, 2);

    showCard();
    // A reset of the game also removes the card, but what was to follow belongs to the game that
    // has ended, so the count stays at 2.
    Global::uiMsgReceive->ResetGameData();
    frames();
    EXPECT_EQ(handedOn, 2);
}

}
