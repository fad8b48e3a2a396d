/*
 * Checks the scene camera against the hero it follows: where it stands after a map change, how
 * drags, swipes, pinches and the mouse act on it, and how shake rows displace it. Input goes in as
 * touch, pointer or key events, then frames or seconds are run, and the camera's node or the
 * controller's targets are read. The target angles are ready right after a drag, while the node
 * turns toward them over time, so its angles are read after a wait. The tests build on a hero who
 * starts on cell (30, 30).
 */
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "sandbox/tour/finger.h"
#include "tables/camera_shake_eff_configDB.h"
#include "tests/kit/on_the_map.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_manager.h"
#include "world/camera/camera_shake.h"
#include "world/camera/drag_rotation.h"
#include "world/math_cast_helper.h"

namespace {

struct SceneCamera : OnTheMap {
    // A screen point where touches reach the scene. A drag from here turns the camera, while one
    // that begins on the joystick must not.
    static constexpr Vec2 openGround{640, 400};

    static CameraController& controller() { return *CameraController::_instance(); }
    static Vec3 place() { return controller().node()->position(); }
    static float range() { return distance(place(), controller().cameraTarget->position()); }
    static void touch(int finger, Phase phase, Vec2 at)
    {
        // The frame after each event lets the controller see the phases one by one. The swipe test
        // feeds them without frames between.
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
        // Row 900 is the one that shake() plays, so what a test sets here takes effect at its next
        // shake().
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
    // Direction 6 at 45 degrees each gives a yaw of 270. The camera then stands off along x only,
    // so its z is the hero's own: row 30 times 48, negated.
    EXPECT_NEAR(controller().node()->euler().y, 270, 0.1);
    EXPECT_NEAR(controller().node()->euler().x, 30, 0.1);
    EXPECT_NEAR(range(), 1000, 0.5);
    EXPECT_NEAR(place().z, -30 * 48, 0.5);
}

TEST_F(SceneCamera, TurnsWithADragWhichWalksNowhere)
{
    drag(openGround, {120, -40});
    // Four pixels make a degree: 120 across turn the yaw from 0 to 30, and -40 raise the pitch
    // from 30 to 40.
    EXPECT_EQ(Vec2(controller().targetAngleX, controller().targetAngleY), Vec2(40, 30));
    drag(openGround, {0, 200});  // tries to go below the lowest pitch
    controller().isLockYAxis = true;
    // The yaw still turns under this lock: 30 + 40 / 4 = 40.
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
        // All three phases arrive within one frame. A controller that looked only at the finger's
        // final state would miss the turn.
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
        // Six seconds with the button held must bring no automatic swing. The same time after the
        // release brings exactly one.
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
    // The fingers spread from 50 to 150 pixels apart, and these 100 pixels bring the camera 50
    // nearer: 1000 - 50 = 950.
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
    // A widget takes the first click. If it kept its claim on the mouse, the second click would
    // not make him walk.
    click(sandbox::Finger::middleOf(shown("Joystick")));
    // Half a cell of 48 each way moves the aim from the cell's corner to its middle.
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
    // Each window of 32 frames holds one peak, and the decay of 0.5 halves it from 20 to 10.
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
    // A scale of 0.8 on the usual 1000 gives 800. The 75 frames that follow cover the wait and the
    // way back.
    EXPECT_NEAR(range(), 800, 26);
    frames(75);
    EXPECT_FALSE(CameraShakeEffectManager::Instance().CheckIsScaling("MainGame"));
    EXPECT_NEAR(range(), 1000, 0.5);
}

TEST_F(SceneCamera, KeepsItsSizeWhenAPanelShowsAModel)
{
    BQDragRota::SetGameCameraSize(-1000);
    Node::create("model")->add<BQDragRota>();
    // The request for -1000 was held at 157, and a new model must leave that size alone.
    EXPECT_EQ(CameraManager::MainCamera()->orthographicSize, 157);

    controller().node()->component<BQDragRota>()->SetGameCameraSize();
    frames(25);
    EXPECT_EQ(CameraManager::MainCamera()->orthographicSize, 350);
    EXPECT_EQ(Settings::getFloat("Setting_CAMERA_SIZE"), 350);
}

}
