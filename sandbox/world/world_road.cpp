/*
 * Plays through the world with simulated touches, keys and wheel turns, and checks after each
 * stage that the client shows what it should. The stages depend on their order, since each starts
 * where the one before has left the hero. Waiting is done by expect(), mostly on the state of the
 * hero or the map, and pictures are taken at the places worth looking at.
 */
#include "sandbox/world/world_road.h"

#include "actors/hero/player3d_main.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/map_server.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

#include <fmt/format.h>

using InterMsg::InterGhost;

namespace sandbox {

// Needs a hero on the map, so it is used only after enterAsVeteran().
static Player3DMain& theHero()
{
    return *DisplayMap::mTarget;
}

static int32_t figuresOfType(int32_t type)
{
    return int32_t(
        std::ranges::count_if(DisplayMap::mLayerMid->mObjs.view(), [&](const auto& object) {
            // Objects that aren't figures, and figures that have no animator yet, don't count.
            const Ref<Player3D> figure = object.template as<Player3D>();
            return figure && figure->mObjectType == type && figure->playerAnimator;
        }));
}

Routine WorldRoad::travel()
{
    co_await enterAsVeteran();
    co_await meetVillagers();
    co_await walkBehindHouse();
    co_await useOtherControls();
    co_await crossStream();
    co_await goThroughPortals();
    co_await expect("answers to the pings",
                    [] { return Global::mInterClient->mPingWatchDog == 0; });
}

Routine WorldRoad::meetVillagers()
{
    // The fire and the wine are of the NPC type too, which makes six.
    co_await expect("four villagers, their fire and their wine",
                    [] { return figuresOfType(InterGhost::GHOST_TYPE_NPC) == 6; });
    // The guest is a local object and lasts until the end of this routine, so the picture has to
    // be taken here.
    Guest guest(*world().game, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    co_await expect("another player",
                    [] { return figuresOfType(InterGhost::GHOST_TYPE_PLAYER) == 1; });
    // She takes one cell every 0.2 seconds and must end exactly at 33, 29, as the check allows no
    // distance.
    for (int32_t x = 29; x <= 33; ++x) {
        guest.step(x, 29);
        co_await seconds(0.2);
    }
    co_await expect("her steps", [&] { return world::model(guest.object())->isWithin(0, 33, 29); });
    co_await picture("village");
}

Routine WorldRoad::walkBehindHouse()
{
    co_await walkTo(19, 25);
    co_await tapGround(18, 15);
    co_await reach(18, 15);
    co_await picture("behind-the-house");
    co_await walkTo(30, 33);
}

Routine WorldRoad::useOtherControls()
{
    // Both values are taken before the first key, because the checks below compare with this
    // start. North means a smaller y, and the hero has to get at least two cells away.
    const int32_t x = theHero().mLogicPositionX, y = theHero().mLogicPositionY;
    co_await press(Key::W, 0.6);
    co_await expect("steps to the north", [&] { return theHero().mLogicPositionY < y - 1; }, 1);
    CameraController& camera = *CameraController::_instance();
    // Only the second value changes; the other two are passed back as they are. The pull to the
    // right that follows is expected to lead east.
    camera.QuickMoveCamera(camera.targetAngleX, 0, camera.currentScaleDistance);
    co_await drag("Joystick", {80, 0}, 0.5);
    co_await expect("steps to the east", [&] { return theHero().mLogicPositionX > x + 1; }, 1);

    const Vec2 middle{640, 420};
    // Each phase of the touch gets a frame of its own, so that the client sees a drag that begins,
    // moves and ends.
    Input::feed(Touch{0, Phase::Began, middle});
    co_await nextFrame();
    Input::feed(Touch{0, Phase::Moved, middle + Vec2{300, 30}});
    co_await nextFrame();
    Input::feed(Touch{0, Phase::Ended, middle + Vec2{300, 30}});
    co_await nextFrame();
    // The wheel turn carries no position, so the pointer is put over the middle first.
    Input::feed(PointerMove{middle});
    Input::feed(WheelTurn{5});
    co_await expect("a turned and nearer camera", [&] {
        return camera.node()->euler().y > 70 && camera.CurrentCameraDistance() < 750;
    });
    co_await picture("turned");
    // Takes back the zoom but not the turn. Later taps still hit their cells, because tapGround()
    // asks the camera for the pixel.
    Input::feed(WheelTurn{-5});
}

Routine WorldRoad::crossStream()
{
    co_await tapGround(40, 30);
    co_await expect("the leap", [] { return theHero().IsLeap; });
    // The picture is to show the hero in the air, so it is taken half a second into the leap,
    // before the wait for the other bank.
    co_await seconds(0.5);
    co_await endOfFrame();
    savePicture("leap");
    co_await expect("the other bank",
                    [] { return !theHero().IsLeap && theHero().isWithin(1, 52, 36); });
    co_await walkTo(59, 26);
    co_await expect("the height of the hill", [] { return theHero().GetTransformY() > 50; }, 1);
    co_await picture("hill");
}

Routine WorldRoad::goThroughPortals()
{
    co_await walkTo(61, 44);
    co_await picture("portal");
    co_await tapGround(66, 44);
    // The cover must be up and also keep the finger from the button beneath it.
    co_await expect("the cover", [] {
        return Global::uiMsgReceive->isLoading() && !Finger::reachable("objHookButton");
    });
    co_await seconds(0.3);
    savePicture("cover");
    co_await enter("field");
    co_await walkTo(22, 24);
    co_await expect("monsters", [] { return figuresOfType(InterGhost::GHOST_TYPE_MONSTER) >= 5; });
    co_await picture("field");
    // The hero first walks close to the entrance, and the tap then takes him into it.
    co_await walkTo(72, 18);
    co_await tapGround(74, 14);
    co_await enter("cave");
    co_await walkTo(17, 41);
    co_await picture("cave");
    co_await walkTo(29, 45);
}

Routine WorldRoad::tapGround(int32_t x, int32_t y)
{
    co_await seconds(1);  // the camera comes to rest
    // Averages the points of two diagonal neighbours to hit the middle of the cell: for 40, 30
    // those of 40, 30 and 41, 31. A tap on the edge could fall on the next cell.
    const Vec3 middle = (MathCastHelper::ParsePixelPositionToLogic(x, y) +
                         MathCastHelper::ParsePixelPositionToLogic(x + 1, y + 1)) /
                        2;
    const Vec2 pixel(CameraManager::MainCamera()->worldToScreen(middle));
    // Began and Ended on the same pixel, one frame apart, make a tap and not a drag.
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, pixel});
        co_await nextFrame();
    }
}

Routine WorldRoad::walkTo(int32_t x, int32_t y)
{
    DisplayMap::CrossAutoFindRoad(world::mapId(), x, y, "", 1, false);
    co_await reach(x, y);
    // The flag is cleared only after the arrival, so that the next stage starts without it.
    DisplayMap::mIsCrossAuto = false;
}

Routine WorldRoad::reach(int32_t x, int32_t y)
{
    // Being one cell away is near enough, but the hero must also have stopped finding his way;
    // otherwise the next stage could begin while he is still walking.
    co_await expect(fmt::format("the hero at {}, {}", x, y),
                    [&] { return theHero().isWithin(1, x, y) && !theHero().mFinding; });
}

}
