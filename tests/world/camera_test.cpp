#include "actors/animation/player3d_animator.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "main_screen/hot_keys/vm_hotkey.h"
#include "sandbox/tour/finger.h"
#include "tables/camera_shake_eff_configDB.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tests/kit/on_the_map.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_manager.h"
#include "world/camera/camera_shake.h"
#include "world/camera/drag_rotation.h"
#include "world/math_cast_helper.h"

namespace {

struct SceneCamera : OnTheMap {
    static constexpr Vec2 openGround{640, 400};

    static CameraController& controller() { return *CameraController::_instance(); }
    static Vec3 place() { return controller().node()->position(); }
    static float range() { return distance(place(), controller().cameraTarget->position()); }
    static void touch(int finger, Phase phase, Vec2 at)
    {
        Input::feed(Touch{finger, phase, at});
        frames(1);
    }
    static void drag(Vec2 from, Vec2 by)
    {
        touch(0, Phase::Began, from);
        touch(0, Phase::Moved, from + by);
        touch(0, Phase::Ended, from + by);
    }
    static camera_shake_eff_configDB& shakeRow(int32_t kinds)
    {
        camera_shake_eff_configDB& shake = row(JsonDB::camera_shake_eff_configDBDict, 900);
        shake._shake_type = kinds;
        return shake;
    }
    static void shake() { CameraShakeEffectManager::Instance().DoShake(900, "MainGame"); }
};

TEST_F(SceneCamera, JumpsBehindTheHeroOnANewMap)
{
    session().role->dir = 6;
    part<sandbox::MapServer>().travel(session(), "field", 20, 30);
    frames();
    EXPECT_NEAR(controller().node()->euler().y, 270, 0.1);
    EXPECT_NEAR(controller().node()->euler().x, 30, 0.1);
    EXPECT_NEAR(range(), 1000, 0.5);
    EXPECT_NEAR(place().z, -30 * 48, 0.5);
}

TEST_F(SceneCamera, TurnsWithADragWhichWalksNowhere)
{
    drag(openGround, {120, -40});
    EXPECT_EQ(Vec2(controller().targetAngleX, controller().targetAngleY), Vec2(40, 30));
    drag(openGround, {0, 200});  // tries to go below the lowest pitch
    controller().isLockYAxis = true;
    drag(openGround, {40, -40});
    drag(sandbox::Finger::middleOf(shown("Joystick")), {0, 0});
    pass(2);
    EXPECT_NEAR(controller().node()->euler().x, 40, 0.1);
    EXPECT_NEAR(controller().node()->euler().y, 40, 0.1);
    EXPECT_TRUE(body().isWithin(0, 30, 30));

    drag(sandbox::Finger::middleOf(shown("Joystick")), {400, 300});
    EXPECT_EQ(controller().targetAngleY, 40);
}

TEST_F(SceneCamera, TurnsWithASwipeThatIsShorterThanAFrame)
{
    const auto swipe = [](float way) {
        constexpr Vec2 from{800, 480};
        Input::feed(Touch{0, Phase::Began, from});
        Input::feed(Touch{0, Phase::Moved, from + Vec2{way, 0}});
        Input::feed(Touch{0, Phase::Ended, from + Vec2{way, 0}});
        pass(1);
    };
    const float before = controller().targetAngleY;
    swipe(120);
    EXPECT_EQ(controller().targetAngleY, before + 30);
    EXPECT_TRUE(body().isWithin(0, 30, 30));
    swipe(3);  // a finger that only trembles still taps
    EXPECT_EQ(controller().targetAngleY, before + 30);
    EXPECT_FALSE(body().isWithin(0, 30, 30));
}

TEST_F(SceneCamera, TakesTheRightButtonForAFinger)
{
    const auto swings = replace("CameraController", "AutoCamera");
    DisplayMap::mIsCrossAuto = true;
    const auto drag = [](Vec2 from) {
        Input::feed(PointerMove{from});
        Input::feed(KeyChange{Key::Mouse1, true});
        frames(1);
        Input::feed(PointerMove{from + Vec2{120, 0}});
        pass(6);
        Input::feed(KeyChange{Key::Mouse1, false});
        frames(1);
    };
    const float before = controller().targetAngleY;
    drag(sandbox::Finger::middleOf(shown("Joystick")));
    EXPECT_EQ(controller().targetAngleY, before);
    drag(openGround);
    EXPECT_EQ(controller().targetAngleY, before + 30);
    EXPECT_TRUE(swings->made.empty());
    pass(6);
    EXPECT_EQ(swings->made.size(), 1);
}

TEST_F(SceneCamera, ComesNearerWithAPinch)
{
    touch(0, Phase::Began, openGround);
    touch(1, Phase::Began, openGround + Vec2{50, 0});
    touch(1, Phase::Moved, openGround + Vec2{150, 0});
    pass(2);
    EXPECT_NEAR(range(), 950, 0.5);
    controller().SetScaleDistance(-1e6);
    EXPECT_EQ(controller().currentScaleDistance, 450);
}

TEST_F(SceneCamera, LetsTheMouseWalkAgainAfterAClickOnAWidget)
{
    const auto click = [](Vec2 at) {
        Input::feed(PointerMove{at});
        for (const bool down : {true, false}) {
            Input::feed(KeyChange{Key::Mouse0, down});
            frames(2);
        }
    };
    click(sandbox::Finger::middleOf(shown("Joystick")));
    const Vec3 cell = MathCastHelper::ParsePixelPositionToLogic(33, 28) + Vec3{24, 0, -24};
    click(Vec2(CameraManager::MainCamera()->worldToScreen(cell)));
    EXPECT_TRUE(until([] { return body().isWithin(0, 33, 28); }, 5));
}

TEST_F(SceneCamera, SwingsAndComesToRest)
{
    auto& swing = shakeRow(CameraShakeEffect::verticalKind);
    swing._vertical_speed = 10;
    swing._vertical_count = 2;
    swing._vertical_strength = 40;
    swing._vertical_decay = 0.5;
    const float rest = place().y;
    shake();
    for (const float amplitude : {20, 10}) {
        float highest = 0;
        for (int frame = 0; frame < 32; ++frame, frames(1))
            highest = std::max(highest, place().y - rest);
        EXPECT_NEAR(highest, amplitude, 0.5);
    }
    pass(1);
    EXPECT_NEAR(place().y, rest, 0.5);
}

TEST_F(SceneCamera, PulsesTowardTheHeroAndBack)
{
    auto& pulse = shakeRow(7);
    pulse._scale_value = 0.8f;
    pulse._scale_wait_time = 1;
    pulse._vertical_count = pulse._horizontal_count = 3;
    shake();  // all speeds are 0, so the shake would never end
    EXPECT_FALSE(CameraShakeEffectManager::Instance().CheckIsScaling("MainGame"));
    EXPECT_EQ(CameraShakeEffectManager::Instance().CheckIsShaking("MainGame"), 0);

    pulse._scale_speed = 25;
    shake();
    frames(25);
    EXPECT_NEAR(range(), 800, 26);
    frames(75);
    EXPECT_FALSE(CameraShakeEffectManager::Instance().CheckIsScaling("MainGame"));
    EXPECT_NEAR(range(), 1000, 0.5);
}

TEST_F(SceneCamera, KeepsItsSizeWhenAPanelShowsAModel)
{
    BQDragRota::SetGameCameraSize(-1000);
    Node::create("model")->add<BQDragRota>();
    EXPECT_EQ(CameraManager::MainCamera()->orthographicSize, 157);

    controller().node()->component<BQDragRota>()->SetGameCameraSize();
    frames(25);
    EXPECT_EQ(CameraManager::MainCamera()->orthographicSize, 350);
    EXPECT_EQ(Settings::getFloat("Setting_CAMERA_SIZE"), 350);
}

struct HotKeys : OnTheMap {
    static void press(std::initializer_list<Key> keys, double seconds = 0.04)
    {
        for (const bool down : {true, false}) {
            for (const Key key : keys)
                Input::feed(KeyChange{key, down});
            pass(down ? seconds : 0.5);
        }
    }
};

TEST_F(HotKeys, WalkTheHeroAndEndHisOwnWay)
{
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
        press({key});
        EXPECT_GT(body().mLogicPositionY, before);
    }
    Input::feed(KeyChange{Key::S, false});
    EXPECT_EQ(taken<int32_t>(clicks), (std::vector{5, 1, 6}));
    EXPECT_THAT(functions->made, testing::ElementsAre(testing::StartsWith("1041")));
}

TEST_F(HotKeys, WalkAwayFromTheCameraHoweverItIsTurned)
{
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
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, false, true);
    press({Key::H});
    EXPECT_EQ(taken<int32_t>(clicks), (std::vector{3, 6}));
    EXPECT_THAT(functions->made, testing::ElementsAre(testing::StartsWith("1041")));
}

}
