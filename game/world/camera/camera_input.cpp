/*
 * Turns the fingers, or the mouse when nothing touches the screen, into changes of the angles and
 * the distance that the camera glides to. HandleInput picks a handler by the number of touches,
 * and both kinds of input end in SetRotateAngle and SetScaleDistance. The permissions, the first
 * finger and canClickPoint last from frame to frame until releaseFingers resets them.
 */
#include "engine/platform/input.h"
#include "engine/widgets/events.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_controller.h"

void CameraController::SetRotateAngle(float deltaX, float deltaY)
{
    turnBy(rotateSpeed * deltaX);
    // A pitch out of bounds is refused whole, not cut to the bound. At 0.25 degrees a pixel and a
    // pitch of 21, a drag of 40 gives 11, but one of 80 would give 1, below the bound of 5, and
    // leaves the pitch at 21.
    if (const float pitch = targetAngleX - rotateSpeed * deltaY;
        !isLockYAxis && pitch >= minDistanceAngle && pitch <= maxDistanceAngle)
        targetAngleX = pitch;
    currentScaleDamping = scaleDamping;
    currentRotateDamping = rotateDamping;
}

void CameraController::SetScaleDistance(float deltaDist)
{
    currentScaleDistance =
        std::max(minScaleDistance,
                 std::min(currentScaleDistance + scaleSpeed * deltaDist, maxScaleDistance));
}

void CameraController::SetRotatePermission(int32_t fingerID, bool permission)
{
    rotatePermissionDict.set(fingerID, permission);
}

bool CameraController::CheckRotatePermission(int32_t fingerID) const
{
    return rotatePermissionDict.get(fingerID);
}

void CameraController::ResetRotatePermission()
{
    rotatePermissionDict.clear();
}

void CameraController::HandleInput()
{
    const List<Touch> touches = Input::touches();
    // After two fingers lift together, the next frame without touches reaches handleMouse, which
    // resets the finger state if the left button is up. Three or more touches are ignored.
    if (touches.empty())
        handleMouse();
    else if (touches.size() == 1)
        handleOneTouch(touches[0]);
    else if (touches.size() == 2)
        handleTwoTouches(touches[0], touches[1]);
}

void CameraController::handleOneTouch(const Touch& touch)
{
    if (firstFingerID == -1)
        firstFingerID = touch.finger;
    if (Ui::nodeAt(touch.position))
        canClickPoint = false;
    rotateWith(touch);
    if (touch.phase == Phase::Ended || touch.phase == Phase::Canceled)
        releaseFingers();
}

// With one finger on the joystick, the other turns the camera. Otherwise the two fingers zoom.
void CameraController::handleTwoTouches(const Touch& first, const Touch& second)
{
    canClickPoint = false;
    const Touch& other = first.finger == firstFingerID ? second : first;
    // A new finger goes to rotateWith even without the joystick, to have its permission recorded
    // for a later drag. For a pinch, the old gap less the new one counts: from 100 to 140 pixels
    // gives -40, which brings the camera nearer.
    if (XmlDataParse::JoystickDown || other.phase == Phase::Began)
        rotateWith(other);
    else
        SetScaleDistance(length((first.position - first.delta) - (second.position - second.delta)) -
                         length(first.position - second.position));
}

// A click that begins on a widget doesn't reach the world. The right button turns the camera like a
// finger that drags, and the wheel zooms like two that pinch.
void CameraController::handleMouse()
{
    constexpr int left = 0;
    constexpr float pixelsPerAxis = 20, pinchPerWheel = -60000;
    if (!Input::buttonHeld(left))
        releaseFingers();
    else if (Ui::nodeAt(Input::pointer()))
        canClickPoint = false;
    // Decided at the press, so a drag that enters or leaves a widget afterwards keeps its meaning.
    if (Input::buttonDown(turningButton))
        turnsWithMouse = !Ui::nodeAt(Input::pointer());
    if (Input::buttonHeld(turningButton) && turnsWithMouse)
        SetRotateAngle(Input::axis("pointer x") * pixelsPerAxis,
                       Input::axis("pointer y") * pixelsPerAxis);
    if (const float wheel = Input::axis("wheel"); wheel != 0 && !Ui::nodeAt(Input::pointer()))
        SetScaleDistance(wheel * pinchPerWheel);
}

// A finger that began on a widget never turns the camera.
void CameraController::rotateWith(const Touch& touch)
{
    if (touch.phase == Phase::Began)
        SetRotatePermission(touch.finger, !Ui::nodeAt(touch.position));
    else if (touch.phase == Phase::Moved && CheckRotatePermission(touch.finger)) {
        canClickPoint = false;
        SetRotateAngle(touch.delta.x, touch.delta.y);
    }
}

void CameraController::releaseFingers()
{
    canClickPoint = true;
    firstFingerID = -1;
    ResetRotatePermission();
}
