/*
 * Moves the main camera around the hero, or around the rider who carries him. Map changes, mode
 * changes, automatic tracking and circling in fights don't move the camera themselves: they set
 * target angles, a target distance and two dampings. After that, onLateFrame lets glide cover a
 * share of the remaining way, keeps the camera above the feet, turns it to the hero and adds a
 * shake. The distances and speeds come from a table that is read when UPDATE_CHECK_COMPLETE
 * arrives.
 */
#include "world/camera/camera_controller.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tables/PetPassBarrieMiscConfigDB.h"
#include "tables/camera_configDB.h"
#include "world/camera/camera_shake.h"
#include "world/camera/drag_rotation.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

Ref<CameraController> CameraController::instance;

static constexpr float fullTurn = 360;

// Returns whom the camera follows: the hero, or the rider on whose mount he is a passenger.
static Ref<Player3D> followed()
{
    const Ref<Player3D> hero = DisplayMap::mTarget;
    return hero && hero->mDoubleMountMain ? hero->mDoubleMountMain : hero;
}

static float yawOf(const Ref<Player3DAnimator>& body)
{
    return MathCastHelper::SignedAngle({}, body->node()->rotation());
}

// Returns how much of the way a glide covers in this frame.
static float shareOfFrame(float damping)
{
    return std::clamp(damping * Clock::frameTime(), 0.f, 1.f);
}

// The remainder lies between -180 and 180, so the turn takes the shorter way round. From 350 to 10
// it is 20, not -340, and half a share ends at 360.
static float turnToward(float angle, float target, float share)
{
    return angle + std::remainder(target - angle, fullTurn) * share;
}

Ref<CameraController> CameraController::_instance()
{
    return instance;
}

float CameraController::CurrentCameraDistance() const
{
    // This is the distance the glide has reached, which may still differ from the one it is
    // heading for.
    return currentCameraDistance;
}

Ref<Player3DAnimator> CameraController::GetPlayerAnimator() const
{
    return followed() ? followed()->playerAnimator : nullptr;
}

void CameraController::onCreate()
{
    instance = this;
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &CameraController::UpdateCheckComplete);
    listen(InterMsg::InterProtocol::cNotifyMapEnter, &CameraController::cNotifyMapEnter);
}

void CameraController::UpdateCheckComplete()
{
    // The table must be read first, since the values below are derived from its fields.
    ReadCameraConfig();
    // Both distances start out equal, so the view doesn't open with a zoom.
    currentCameraDistance = currentScaleDistance = asChosen(initScaleDistance);
    currentScaleDamping = scaleDamping;
    currentRotateDamping = rotateDamping;
    // This is how far the camera sinks below its target at the nearest distance and lowest angle.
    // With 4 and -30 degrees it is 2, and as the target is raised by the same 2, the camera then
    // stands level with the feet.
    cameraTargetHeight = std::abs(minScaleDistance * std::sin(minDistanceAngle * degrees));
}

void CameraController::ReadCameraConfig()
{
    const std::pair<const char*, float&> settings[] = {
        // clang-format off
        {"CAMERA_INIT_SCALE_DISTANCE",         initScaleDistance},
        {"CAMERA_MIN_SCALE_DISTANCE",          minScaleDistance},
        {"CAMERA_MAX_SCALE_DISTANCE",          maxScaleDistance},
        {"CAMERA_MIN_ANGLE_DISTANCE",          minDistanceAngle},
        {"CAMERA_MAX_ANGLE_DISTANCE",          maxDistanceAngle},
        {"CAMERA_SCALE_SPEED_MOBILE",          scaleSpeed},
        {"CAMERA_SCALE_DAMPING_MOBILE",        scaleDamping},
        {"CAMERA_ANGLE_X",                     targetAngleX},
        {"CAMERA_ANGLE_Y",                     targetAngleY},
        {"CAMERA_ROTATE_SPEED_MOBILE",         rotateSpeed},
        {"CAMERA_ROTATE_DAMPING_MOBILE",       rotateDamping},
        {"CAMERA_AUTO_TRACK_OFFSET_THRESHOLD", autoTrackAngleThreshold},
        {"CAMERA_AUTO_TRACK_TRIGGER_TIME",     autoTrackTriggerTime},
        {"CAMERA_AUTO_TRACK_SCALE_DAMPING",    autoTrackScaleDamping},
        {"CAMERA_AUTO_TRACK_ROTATE_DAMPING",   autoTrackRotateDamping},
        {"CAMERA_AUTO_ROT_TIME",               autoRotTime},
        {"CAMERA_AUTO_ROT_SPEED",              autoRotSpeed},
        {"CAMERA_AUTO_ROT_DAMPING",            rotateAutoDamping},
        {"CAMERA_2D_ANGLE_X",                  angleX2D},
        {"CAMERA_2D_SCALE_DISTANCE",           scaleDistance2D},
        {"CAMERA_3D_ANGLE_X",                  angleX3D},
        {"CAMERA_3D_SCALE_DISTANCE",           scaleDistance3D},
        {"CAMERA_SCALE_PINGPONG_DAMPING_PC",   scalePingPongDamping},
        {"CAMERA_ROTATE_PINGPONG_DAMPING_PC",  rotatePingPongDamping},
        // clang-format on
    };
    // The pairs hold references, so the assignment writes the member itself. A key without a row
    // leaves its field as it was.
    for (const auto& [key, field] : settings)
        if (const Ref<camera_configDB> row = JsonDB::Get_camera_configDB(key))
            field = StringExpand::BQToFloat(row->_var);
}

void CameraController::cNotifyMapEnter()
{
    if (world::self() && world::map())
        DefaultyMoveCamera(isLockYAxis ? angleX2D : angleX3D,
                           std::remainder(float(world::self()->mDir) * 45, fullTurn));
}

// Sets the view when the player enters a map. One story map is seen from afar, and the pets' arena
// from a side of its own.
void CameraController::DefaultyMoveCamera(float angleX, float angleY)
{
    constexpr char wideMap[] = "storyhuajie2";
    float distance = currentScaleDistance;
    if (world::mapId().find(wideMap) != Text::npos)
        originalScaleDistance = std::exchange(distance, maxScaleDistance);
    else if (world::map() && world::map()->mLastMap_ID == wideMap)
        distance = originalScaleDistance;
    else if (world::mapId() == "wjjjc")
        if (const auto arena = JsonDB::Get_PetPassBarrieMiscConfigDB(1))
            angleY = float(arena->_slaveArenaFightCameraRot);
    QuickMoveCamera(angleX, angleY, distance);
}

// Only the distance and its damping change, so the angles stay as the player has turned them.
void CameraController::GoToChosenDistance()
{
    currentScaleDistance = asChosen(isLockYAxis ? scaleDistance2D : scaleDistance3D);
    currentScaleDamping = scaleDamping;
}

// The table's distances are meant for the middle preset of the settings. This fits a distance to
// the preset that the player has chosen.
float CameraController::asChosen(float distance) const
{
    constexpr float middle = BQDragRota::mSize[1];
    // If the setting is missing, the middle preset is its own default, and the zoom is exactly 1.
    const float zoom = Settings::getFloat(BQDragRota::sizeSetting, middle) / middle;
    // The middle preset returns the table's distance without applying the limits. Otherwise 10 at
    // a zoom of 1.5 becomes 15, or 12 if that is the maximum. Should the limits ever cross, the
    // minimum wins, whereas std::clamp would have undefined behaviour.
    return zoom == 1 ? distance
                     : std::max(minScaleDistance, std::min(distance * zoom, maxScaleDistance));
}

void CameraController::QuickMoveCamera(float angleX, float angleY, float scaleDistance)
{
    targetAngleX = angleX;
    targetAngleY = angleY;
    currentScaleDistance = scaleDistance;
    // With these dampings shareOfFrame reaches 1, so the next glide jumps to the target instead of
    // easing there. They stay in force until another move sets its own.
    currentScaleDamping = currentRotateDamping = std::numeric_limits<float>::max();
}

void CameraController::LockCameraYAxis(bool isLockYAxis)
{
    // The mode is stored even if ResetCamera finds no hero and returns early, and cNotifyMapEnter
    // then picks its angle by it.
    this->isLockYAxis = isLockYAxis;
    ResetCamera(isLockYAxis ? CameraOpMode::Camera2DMode : CameraOpMode::Camera3DMode);
}

void CameraController::ResetCamera(CameraOpMode mode)
{
    const Ref<Player3DAnimator> body = GetPlayerAnimator();
    if (!body)
        return;
    const bool isFlat = mode == CameraOpMode::Camera2DMode;
    // Facing the same way as the body puts the camera behind the hero's back, because glide places
    // it against the viewing direction.
    targetAngleY = yawOf(body);
    targetAngleX = isFlat ? angleX2D : angleX3D;
    currentScaleDistance = asChosen(isFlat ? scaleDistance2D : scaleDistance3D);
    currentScaleDamping = scalePingPongDamping;
    currentRotateDamping = rotatePingPongDamping;
}

void CameraController::onFrame()
{
    const bool isTouched = !Input::touches().empty() || Input::buttonHeld(turningButton);
    // A touch or a held turning button suspends the tracking, so that it doesn't work against the
    // player's own turning.
    SetAutoCameraTrack(DisplayMap::mIsCrossAuto && DisplayMap::mTarget &&
                       !DisplayMap::mTarget->IsLeap && !isTouched &&
                       DisplayMap::mAutoFightState == DisplayMap::notFighting);
    circleWhileFighting();
}

void CameraController::SetAutoCameraTrack(bool isAuto)
{
    // This is called each frame, so only a change may go on. Otherwise the timer would be started
    // anew each frame and its first call would keep being put off.
    if (std::exchange(isAutoTrack, isAuto) == isAuto)
        return;
    cancelCalls("AutoCamera");
    if (isAuto)
        callEvery("AutoCamera", autoTrackTriggerTime, autoTrackTriggerTime);
}

// Swings the camera behind the hero if he walks toward it.
void CameraController::AutoCamera()
{
    const Ref<Player3DAnimator> body = GetPlayerAnimator();
    // The angle is zero when the camera looks the way the hero faces. Up to the threshold the view
    // is left alone, so small turns of the hero don't move it.
    if (!body || std::abs(MathCastHelper::SignedAngle(
                     node()->rotation(), body->node()->rotation())) <= autoTrackAngleThreshold)
        return;
    targetAngleY = yawOf(body);
    // Tracking uses the 2D angle and distance in both modes.
    targetAngleX = angleX2D;
    currentScaleDistance = asChosen(scaleDistance2D);
    currentRotateDamping = autoTrackRotateDamping;
    currentScaleDamping = autoTrackScaleDamping;
}

void CameraController::circleWhileFighting()
{
    constexpr float tick = 0.5f;
    autoRotFrequency -= Clock::frameTime();
    if (autoRotFrequency > 0)
        return;
    // The work below runs about twice a second, whatever the frame rate. A frame longer than a
    // tick still counts as one.
    autoRotFrequency = tick;
    const bool circles =
        DisplayMap::mAutoFightState != DisplayMap::notFighting && Global::NeedRotationMap();
    // The time grows in steps of 0.5 s, so with an autoRotTime of 3 the first turn comes at the
    // sixth tick. The first tick without circling sets it back to 0.
    currentAutoRotTime = circles ? currentAutoRotTime + tick : 0;
    if (circles && currentAutoRotTime >= autoRotTime) {
        // autoRotSpeed is thus the angle for one tick, not for a second.
        turnBy(autoRotSpeed);
        currentRotateDamping = rotateAutoDamping;
    }
}

void CameraController::turnBy(float yaw)
{
    // The angle stays within one turn: 350 plus 30 becomes 20. turnToward still goes the short way
    // across that jump.
    targetAngleY = std::fmod(targetAngleY + yaw, fullTurn);
}

void CameraController::onLateFrame()
{
    // followed() is dereferenced below, which is only allowed once mTarget is known to exist.
    if (!DisplayMap::mLayerMid || !DisplayMap::mTarget || !Global::mInterClient)
        return;
    cameraTarget = followed()->CameraTarget;
    cameraTarget->setLocalPosition({0, cameraTargetHeight, 0});
    // The old place and angles are saved before anything moves, because addShake holds one axis at
    // them.
    const Vec3 lastPosition = node()->position(), lastAngles = node()->euler();
    Vec3 place = lastPosition;
    // While a scaling effect runs, input and glide are both left out, and the camera keeps its
    // place but still turns to the hero.
    if (!CameraShakeEffectManager::Instance().CheckIsScaling(
            CameraShakeEffectManager::mainCamera)) {
        // Input comes first, so that the glide of this frame already heads for the new targets.
        HandleInput();
        place = glide();
    }
    // The camera never goes below the hero's feet.
    place.y = std::max(place.y, cameraTarget->position().y - cameraTargetHeight);
    node()->setPosition(place);
    // The camera must turn after it has moved, since the direction to the hero depends on its
    // final place.
    node()->lookAt(cameraTarget->position());
    node()->component<Camera>()->followed = distance(place, cameraTarget->position());
    addShake(lastPosition, lastAngles);
}

// Returns the camera's place for this frame. If the camera may look up from below, it comes nearer
// to the hero there.
Vec3 CameraController::glide()
{
    const Vec3 angles = node()->euler();
    const float turn = shareOfFrame(currentRotateDamping);
    const Quat view = Quat::fromEuler(
        {turnToward(angles.x, targetAngleX, turn), turnToward(angles.y, targetAngleY, turn), 0});
    float distance = currentScaleDistance;
    // A negative lowest angle means that the camera may look up. With a lowest angle of -20 and a
    // target of -10 the share is a half, so a distance of 10 with a minimum of 4 becomes 7. Angles
    // above zero give a negative share, which is cut to 0. The test also rules out a division by
    // zero.
    if (minDistanceAngle < 0)
        distance =
            lerp(distance, minScaleDistance, std::clamp(targetAngleX / minDistanceAngle, 0.f, 1.f));
    currentCameraDistance =
        lerp(currentCameraDistance, distance, shareOfFrame(currentScaleDamping));
    // The view's forward axis points at the hero, so going back along it by the distance gives the
    // camera's place.
    return cameraTarget->position() - view * Vec3{0, 0, currentCameraDistance};
}

// Adds a shake that runs along one axis. Along that axis the camera doesn't follow the hero
// meanwhile. If both axes shake at once, nothing is added.
void CameraController::addShake(Vec3 lastPosition, Vec3 lastAngles)
{
    const auto shake = CameraShakeEffectManager::Instance().GetCameraShakeEffect(
        CameraShakeEffectManager::mainCamera);
    // The branches below dereference shake, which relies on 0 being neither of the two kinds.
    const int32_t kind = shake ? shake->CheckShakingType() : 0;
    const Vec3 place = node()->position(), angles = node()->euler();
    if (kind == CameraShakeEffect::verticalKind) {
        // The height starts from that of the last frame, so the changes add up from frame to
        // frame, while x and z go on following the hero.
        node()->setPosition({place.x, lastPosition.y + shake->vertical.takeChange(), place.z});
        // Pitch is held as well. Otherwise looking at the hero from the shaken height would tilt
        // the view and partly hide the shake.
        node()->setEuler({lastAngles.x, angles.y, lastAngles.z});
    } else if (kind == CameraShakeEffect::horizontalKind) {
        node()->setPosition(
            {lastPosition.x + shake->horizontal.takeChange(), place.y, lastPosition.z});
        node()->setEuler({angles.x, lastAngles.y, angles.z});
    }
}
