/*
 * Feeds keys and pad axes to the game and checks what they do to the hero, the panels, the mount
 * and the camera. The tests send input through press(), or straight to Input when a key must stay
 * down or an axis must move, and then read the hero's logic position, the recorded events or the
 * replaced OpenPanel. The hero starts at 30, 30, which the expected positions rely on.
 */
#include "actors/animation/player3d_animator.h"
#include "engine/platform/input.h"
#include "main_screen/hot_keys/vm_hotkey.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tests/kit/on_the_map.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/camera/camera_controller.h"

namespace {

struct HotKeys : OnTheMap {
    static void press(std::initializer_list<Key> keys, double seconds = 0.04)
    {
        // All keys of the list go down together, stay down for the given seconds and come up
        // together. The half second after the release lets their effect settle before the caller
        // looks.
        for (const bool down : {true, false}) {
            for (const Key key : keys)
                Input::feed(KeyChange{key, down});
            pass(down ? seconds : 0.5);
        }
    }
};

TEST_F(HotKeys, WalkTheHeroAndEndHisOwnWay)
{
    // The automatic way leads towards 38, 40, so coordinates below 29 can come only from the keys.
    // The last check wants the session's role on the same spot as the body.
    DisplayMap::CrossAutoFindRoad("village", 38, 40, "", 1, false);
    press({Key::W, Key::A}, 0.7);
    EXPECT_FALSE(DisplayMap::mIsCrossAuto);
    EXPECT_LT(body().mLogicPositionX, 29);
    EXPECT_LT(body().mLogicPositionY, 29);
    EXPECT_TRUE(body().isWithin(0, session().role->x, session().role->y));
}

TEST_F(HotKeys, ActOnceEachWhileHeRuns)
{
    const ValueList clicks = hear(LocalMsgType::VMHotkey_Click);
    const Ref<Calls> functions = replace("SystemOpenUtil", "OpenPanel");
    Input::feed(KeyChange{Key::S, true});
    for (const Key key : {Key::Space, Key::J, Key::BackQuote, Key::B}) {
        SCOPED_TRACE(keyName(key));
        const int32_t before = body().mLogicPositionY;
        // S stays down all the while, so Y must grow during each press. Space, J and BackQuote
        // give the clicks 5, 1 and 6, and B opens panel 1041 instead, each once although the key
        // is held for a while.
        press({key});
        EXPECT_GT(body().mLogicPositionY, before);
    }
    Input::feed(KeyChange{Key::S, false});
    EXPECT_EQ(taken<int32_t>(clicks), (std::vector{5, 1, 6}));
    EXPECT_THAT(functions->made, testing::ElementsAre(testing::StartsWith("1041")));
}

TEST_F(HotKeys, WalkAwayFromTheCameraHoweverItIsTurned)
{
    // At this angle W raises X and leaves Y at 30, whereas in the first test it helped to lower
    // the coordinates.
    CameraController::_instance()->targetAngleY = 90;
    press({Key::W}, 0.7);
    EXPECT_GT(body().mLogicPositionX, 31);
    EXPECT_EQ(body().mLogicPositionY, 30);
}

TEST_F(HotKeys, DontWalkAwayFromATalk)
{
    const Ref<NpcTalkPanel> talk = open<NpcTalkPanel>("npctalkpanel");
    talk->objContent->setActive(true);
    press({Key::W}, 0.7);
    EXPECT_TRUE(body().isWithin(0, 30, 30));
}

TEST_F(HotKeys, OpenAPanelAndCloseItAgain)
{
    // A key's panel may belong to either window manager, so both are asked. A panel left open
    // would spoil the check of the next key.
    const auto isAnyOpen = [] {
        return UIManager::HasWindow() || BqWindowMgr::Instance->curWindow;
    };
    for (const Key key : {Key::O, Key::C, Key::B, Key::F, Key::Z, Key::P, Key::G, Key::X, Key::T,
                          Key::M, Key::Q, Key::R, Key::V}) {
        SCOPED_TRACE(keyName(key));
        press({key});
        EXPECT_TRUE(isAnyOpen());
        press({key});
        EXPECT_FALSE(isAnyOpen());
    }
}

TEST_F(HotKeys, CallTheMountOrTellThatItCantCome)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    const Text refusal = Global::GetTip("ALERT_COMMON_MOUNT_FAUILRE");
    body().playerAnimator->EnterFight();
    press({Key::Y});
    EXPECT_FALSE(body().IsOnMount());
    EXPECT_THAT(taken<Text>(notices), testing::ElementsAre(refusal));
    // The fight has to wear off before the mount can come. The second look at the notices finds
    // none because taken() has already removed the refusal.
    pass(4);
    press({Key::Y});
    EXPECT_TRUE(body().IsOnMount());
    EXPECT_THAT(taken<Text>(notices), testing::IsEmpty());
}

TEST_F(HotKeys, BringTheViewNearerAndFarther)
{
    const auto distance = [] { return CameraController::_instance()->CurrentCameraDistance(); };
    const float usual = distance();
    press({Key::PageUp}, 0.2);
    const float near = distance();
    EXPECT_LT(near, usual - 10);
    press({Key::PageDown}, 0.3);
    EXPECT_GT(distance(), near + 10);
}

TEST_F(HotKeys, ReadBothAxisPairsOfAPad)
{
    VMHotkey& keys = *findNode("Game")->component<VMHotkey>();
    keys.OpenHotkey = false;
    // An axis keeps its last value from case to case. The stick stays at 0, -1 from the second
    // case on, yet the other pair decides while it is moved: 1, 1 gives 5. When that pair returns
    // to 0, 0, the stick's 4 comes back.
    const struct {
        const char *across, *along;
        float x, y;
        int32_t dir;
    } cases[] = {{"X axis", "Y axis", 0.9f, 0.1f, 7},
                 {"X axis", "Y axis", 0, -1, 4},
                 {"6th axis", "7th axis", 1, 1, 5},
                 {"6th axis", "7th axis", -1, 0, 2},
                 {"6th axis", "7th axis", 0, 0, 4}};  // the stick counts again
    for (const auto& one : cases) {
        Input::feed(AxisMove{one.across, one.x});
        Input::feed(AxisMove{one.along, one.y});
        frames(1);
        EXPECT_EQ(keys.GetDirection(), one.dir);
    }
}

TEST_F(HotKeys, PressThePadsButtonsUnlessTheyAreOff)
{
    const ValueList clicks = hear(LocalMsgType::VMHotkey_Click);
    const Ref<Calls> functions = replace("SystemOpenUtil", "OpenPanel");
    for (const Key key : {Key::L, Key::BackQuote, Key::B})
        press({key});
    // After this message H must add no click, so only the 3 of L and the 6 of BackQuote are found.
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, false, true);
    press({Key::H});
    EXPECT_EQ(taken<int32_t>(clicks), (std::vector{3, 6}));
    EXPECT_THAT(functions->made, testing::ElementsAre(testing::StartsWith("1041")));
}

}
