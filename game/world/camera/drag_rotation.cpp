/*
 * Works in one of two modes, chosen by ScreenTouch: a held drag turns mTran, or the wheel and a
 * pinch resize the main camera's view. Resizing goes through useCameraSize, which keeps
 * DisplayMap::GameCameraSize and the camera in step. Choosing the next preset only prepares a
 * glide, and onFrame then carries it out step by step. The preset index is static and so shared
 * between instances, while the state of a glide belongs to one instance.
 */
#include "world/camera/drag_rotation.h"

#include "actors/hero/player3d_main.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/widgets/events.h"
#include "world/camera/camera_manager.h"
#include "world/camera/camera_shake.h"
#include "world/map/display_map.h"

static constexpr auto presetCount = int32_t(std::size(BQDragRota::mSize));

static void useCameraSize(float size)
{
    // Kept even without a main camera, since the next relative change starts from this value.
    DisplayMap::GameCameraSize = size;
    if (const Ref<Camera> camera = CameraManager::MainCamera())
        camera->orthographicSize = size;
}

void BQDragRota::onCreate()
{
    if (!mTran)
        mTran = node();
    if (!respondCollider)
        respondCollider = node()->below<BoxCollider>(true);
    if (ScreenTouch)
        restoreSize();
}

void BQDragRota::onFrame()
{
    if (mIsStartChangeSize)
        glideToPreset();
    if (!ScreenTouch)
        turnByDrag();
    else if (DisplayMap::mTarget)
        zoomByInput();
}

void BQDragRota::SetGameCameraSize()
{
    constexpr int32_t frames = 20;
    // A call during a glide is ignored, so the index can't move on before its preset is reached.
    if (std::exchange(mIsStartChangeSize, true))
        return;
    mCurSize = GetCurSize();
    mCurSizeIndex = mCurSizeIndex + 1 < presetCount ? mCurSizeIndex + 1 : 0;
    mEndSize = GetCurSize();
    Settings::set(sizeSetting, float(mEndSize));
    mIsChangeSmall = mEndSize < mCurSize;
    // Whole-number division: 300 to 350 takes 25 steps of 2, while 450 to 300 takes 22 steps of 7
    // and ends at 296.
    mSpeed = std::abs(mCurSize - mEndSize) / frames;
}

void BQDragRota::SetGameCameraSize(float factor)
{
    useCameraSize(std::clamp(DisplayMap::GameCameraSize + factor, MinFactor, MaxFactor));
}

void BQDragRota::SetCurSize(int32_t param, int32_t param1)
{
    mCurSize = param;
    mCurSizeIndex = param1;
}

int32_t BQDragRota::GetCurSize()
{
    // SetCurSize stores an index unchecked, so one outside the table falls back to the first
    // preset here.
    return mSize[mCurSizeIndex >= 0 && mCurSizeIndex < presetCount ? mCurSizeIndex : 0];
}

bool BQDragRota::HitQuill(Vec2 point) const
{
    const Ref<Node> hit = BQRay(point);
    return hit && hit->layer() == layerNumber("Quill");
}

bool BQDragRota::isRightHit(Vec2 point) const
{
    return ScreenTouch || (respondCollider && BQRay(point) == respondCollider->node());
}

Ref<Node> BQDragRota::BQRay(Vec2 point) const
{
    const Ref<Camera> camera = Ui::currentCamera();
    const auto hit = camera ? raycast(camera->screenRay(point)) : std::nullopt;
    return hit ? hit->node : nullptr;
}

Text BQDragRota::BuildPath(const Ref<Node>& node)
{
    if (!node)
        return {};
    return node->parent() ? BuildPath(node->parent()) + "/" + node->name() : node->name();
}

void BQDragRota::restoreSize()
{
    const float size = Settings::getFloat(sizeSetting, mSize[0]);
    // A saved size that equals no preset is still applied, but leaves the index as it was.
    if (const auto* const preset = std::ranges::find(mSize, toInt(size)); preset != std::end(mSize))
        mCurSizeIndex = int32_t(preset - mSize);
    useCameraSize(size);
}

// Changes the size of the view a little toward the chosen preset. The last step may go beyond it.
void BQDragRota::glideToPreset()
{
    // The glide pauses while the shake manager scales the same camera. The flag stays set, so it
    // resumes later.
    if (CameraShakeEffectManager::Instance().CheckIsScaling(CameraShakeEffectManager::mainCamera))
        return;
    mCurSize += mIsChangeSmall ? -mSpeed : mSpeed;
    mIsStartChangeSize = mIsChangeSmall ? mCurSize > mEndSize : mCurSize < mEndSize;
    useCameraSize(float(mCurSize));
}

void BQDragRota::zoomByInput()
{
    if (const float wheel = Input::axis("wheel"); wheel != 0 && !Ui::nodeAt(Input::pointer()))
        return SetGameCameraSize(wheel * ScrollWheelFactor * 100);
    const List<Touch> touches = Input::touches();
    if (touches.size() < 2)
        return;
    const Vec2 first = touches[0].position, second = touches[1].position;
    // A second finger that has just landed has no earlier position to compare with, so that frame
    // only records. Fingers moving from 200 to 230 apart give -30, which shrinks the view's size
    // and brings the map closer.
    if (touches[1].phase != Phase::Began && !HitQuill(first) && !HitQuill(second))
        SetGameCameraSize(length(oldTouch1 - oldTouch2) - length(first - second));
    oldTouch1 = first;
    oldTouch2 = second;
}

void BQDragRota::turnByDrag()
{
    constexpr float degreesPerAxis = -25;
    if (mTran && !useModeCamera && Input::buttonHeld(0) && isRightHit(Input::pointer()))
        mTran->rotate({0, degreesPerAxis * Input::axis("pointer x"), 0});
}
