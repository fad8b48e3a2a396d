/*
 * Plays two kinds of motion as routines: sine swings along x and y, and a pulse that changes the
 * distance to the hero and returns. The Init methods read a table row and start a routine, which
 * advances once a frame and cleans up through endSwing or EndScale. The swings share
 * cameraBasePos, isShaking and movesCamera, and the pulse holds them up through playingScale while
 * it moves the camera. A swing moves the camera itself or leaves its value for takeChange.
 */
#include "world/camera/camera_shake.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "tables/camera_shake_eff_configDB.h"
#include "world/camera/camera_controller.h"

// Gives the movement since the last call, so a caller who adds up the results follows the swing.
// Values of 3 and then 5 give 3 and 2.
float CameraShakeEffect::Swing::takeChange()
{
    return value - std::exchange(lastValue, value);
}

void CameraShakeEffect::onCreate()
{
    if (!cameraTrans)
        cameraTrans = node();
    cameraBasePos = cameraTrans->localPosition();
}

void CameraShakeEffect::InitHorizontalShake(int32_t shakeId, bool isGame)
{
    if (const auto row = JsonDB::camera_shake_eff_configDBDict.get(shakeId))
        beginSwing(horizontal, &Vec3::x,
                   {row->_horizontal_delay, row->_horizontal_speed, row->_horizontal_count,
                    row->_horizontal_strength, row->_horizontal_decay},
                   isGame);
}

void CameraShakeEffect::InitVerticalShake(int32_t shakeId, bool isGame)
{
    if (const auto row = JsonDB::camera_shake_eff_configDBDict.get(shakeId))
        beginSwing(vertical, &Vec3::y,
                   {row->_vertical_delay, row->_vertical_speed, row->_vertical_count,
                    row->_vertical_strength, row->_vertical_decay},
                   isGame);
}

// A pulse without speed isn't begun, since it would hold the camera for good.
void CameraShakeEffect::InitScale(int32_t shakeId)
{
    const auto row = JsonDB::camera_shake_eff_configDBDict.get(shakeId);
    if (!row || row->_scale_speed <= 0 || scaleCor.running())
        return;
    isScaling = true;
    scaleCor = startRoutine(BeginScale(row));
}

void CameraShakeEffect::EndHorizontalShake()
{
    endSwing(horizontal);
}

void CameraShakeEffect::EndVerticalShake()
{
    endSwing(vertical);
}

void CameraShakeEffect::EndScale()
{
    stopRoutine(scaleCor);
    isScaling = playingScale = false;
}

bool CameraShakeEffect::CheckIsShaking() const
{
    return isShaking;
}

bool CameraShakeEffect::CheckIsScaling() const
{
    return isScaling;
}

// A swing that still waits for its delay counts once another one runs: a vertical swing under way
// and a horizontal one waiting give 2 | 4 = 6.
int32_t CameraShakeEffect::CheckShakingType() const
{
    if (!isShaking)
        return 0;
    return (vertical.wanted ? verticalKind : 0) | (horizontal.wanted ? horizontalKind : 0);
}

void CameraShakeEffect::ScaleCamera(bool isUp)
{
    curCameraDistance += float(isUp ? -scaleSpeed : scaleSpeed);
    const Ref<CameraController> controller = CameraController::_instance();
    cameraTrans->setPosition(controller->cameraTarget->position() -
                             controller->node()->forward() * curCameraDistance);
}

float CameraShakeEffect::GetLimitedDistanceValue(float curDistance) const
{
    const Ref<CameraController> controller = CameraController::_instance();
    return std::max(controller->minScaleDistance,
                    std::min(curDistance, controller->maxScaleDistance));
}

// A swing without speed isn't begun, since it would never end.
void CameraShakeEffect::beginSwing(Swing& swing, float Vec3::* axis, SwingRow row, bool isGame)
{
    if (row.speed <= 0 || swing.routine.running())
        return;
    // While a swing runs, the camera is off its place, and taking the position then would make
    // that offset permanent.
    if (!isShaking)
        cameraBasePos = cameraTrans->localPosition();
    movesCamera = !isGame;
    swing.wanted = true;
    swing.routine = startRoutine(runSwing(&swing, axis, row));
}

Routine CameraShakeEffect::runSwing(Swing* swing, float Vec3::* axis, SwingRow row)
{
    if (row.delay > 0)
        co_await seconds(row.delay);
    isShaking = true;
    for (double cycleStart = Clock::gameTime(); row.count > 0;) {
        const auto phase = float((Clock::gameTime() - cycleStart) * row.speed);
        // While the pulse moves the camera, the swing stands still and its centre travels along,
        // so it goes on from the new place.
        if (playingScale)
            cameraBasePos = cameraTrans->localPosition();
        else
            displace(*swing, axis, row.strength * std::sin(phase) * row.decay);
        // One cycle is 2 pi radians, so at speed 20 it takes about 0.31 seconds. The decay is
        // multiplied by itself: with a strength of 10 and a decay of 0.5, the cycles reach 5, 2.5
        // and 0.625. A decay of 1 or more stays as it is.
        if (!playingScale && phase >= cycle) {
            cycleStart = Clock::gameTime();
            --row.count;
            row.decay *= std::clamp(row.decay, 0.f, 1.f);
        }
        co_await nextFrame();
    }
    endSwing(*swing);
}

void CameraShakeEffect::displace(Swing& swing, float Vec3::* axis, float by)
{
    swing.value = by;
    if (!movesCamera)
        return;
    // The place is read afresh and one axis replaced, so the other swing's offset is kept.
    Vec3 place = cameraTrans->localPosition();
    place.*axis = cameraBasePos.*axis + by;
    cameraTrans->setLocalPosition(place);
}

// Puts the camera back where it was before the shake. The scene camera has followed the hero
// meanwhile, so its controller does that.
void CameraShakeEffect::endSwing(Swing& swing)
{
    // The reset clears wanted before the next line reads it. The camera goes back when neither
    // swing is left, since both share one base position.
    stopRoutine(std::exchange(swing, {}).routine);
    isShaking = horizontal.wanted || vertical.wanted;
    if (!isShaking && movesCamera)
        cameraTrans->setLocalPosition(cameraBasePos);
}

Routine CameraShakeEffect::BeginScale(Ref<camera_shake_eff_configDB> row)
{
    scaleSpeed = row->_scale_speed;
    if (row->_scale_delay > 0)
        co_await seconds(row->_scale_delay);
    if (const auto controller = CameraController::_instance();
        controller && row->_scale_value != 1) {
        const bool isNearerFirst = row->_scale_value < 1;
        curCameraDistance = controller->CurrentCameraDistance();
        // From a distance of 800, a value of 0.5 asks for 400, which a nearest distance of 450
        // replaces. At 2 units a frame, the way there takes 175 frames.
        const float end = GetLimitedDistanceValue(curCameraDistance * row->_scale_value);
        while (stepToward(end, isNearerFirst))
            co_await nextFrame();
        if (row->_scale_wait_time > 0 && controller->cameraTarget)
            co_await seconds(row->_scale_wait_time);
        // The distance is asked for again at each step, so the way back ends where the player's
        // zoom is by then.
        while (stepToward(controller->CurrentCameraDistance(), !isNearerFirst))
            co_await nextFrame();
    }
    EndScale();
}

// Moves the camera a step toward `distance`. Returns false when the distance is reached or passed,
// or if there is nothing to look at.
bool CameraShakeEffect::stepToward(float distance, bool isUp)
{
    playingScale = CameraController::_instance()->cameraTarget &&
                   (isUp ? curCameraDistance > distance : curCameraDistance < distance);
    if (playingScale)
        ScaleCamera(isUp);
    return playingScale;
}
