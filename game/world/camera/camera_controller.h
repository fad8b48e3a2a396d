#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace engine {
struct Touch;
}

class Player3D;
class Player3DAnimator;

// Keeps the scene camera on the hero, at a distance, pitch and yaw that the player's fingers and
// the game change. Angles are degrees; a damping is the rate, per second, of a glide.
class CameraController : public Component, public Listener {
public:
    enum class CameraOpMode { Camera2DMode, Camera3DMode };

    static Ref<CameraController> _instance();
    float CurrentCameraDistance() const;
    Ref<Player3DAnimator> GetPlayerAnimator() const;

    // camera_controller.cpp: changes of the view.
    void LockCameraYAxis(bool isLockYAxis);
    void ResetCamera(CameraOpMode mode);  // glides behind the hero
    void DefaultyMoveCamera(float angleX, float angleY);
    void QuickMoveCamera(float angleX, float angleY, float scaleDistance);
    void GoToChosenDistance();  // called after a change of the settings
    void SetAutoCameraTrack(bool isAuto);
    void AutoCamera();

    // camera_input.cpp
    void SetRotateAngle(float deltaX, float deltaY);  // a drag, in pixels
    void SetScaleDistance(float deltaDist);           // a pinch, in pixels
    void SetRotatePermission(int32_t fingerID, bool permission);
    bool CheckRotatePermission(int32_t fingerID) const;
    void ResetRotatePermission();

    Ref<Node> cameraTarget;                     // what the camera looks at
    float targetAngleX = 21, targetAngleY = 0;  // the pitch, which looks down, and the yaw
    float currentScaleDistance = 0;             // the distance that the camera glides to
    float minScaleDistance = 450, maxScaleDistance = 1200;
    bool isLockYAxis = false;   // the flat view, whose pitch is fixed
    bool canClickPoint = true;  // false while a finger turns the camera or is on a widget

protected:
    void onCreate() override;
    void onFrame() override;
    void onLateFrame() override;

private:
    static constexpr int turningButton = 1;  // the right mouse button

    void UpdateCheckComplete();
    void ReadCameraConfig();
    void cNotifyMapEnter();
    float asChosen(float distance) const;
    void circleWhileFighting();
    void turnBy(float yaw);
    Vec3 glide();
    void addShake(Vec3 lastPosition, Vec3 lastAngles);

    void HandleInput();
    void handleOneTouch(const Touch& touch);
    void handleTwoTouches(const Touch& first, const Touch& second);
    void handleMouse();
    void rotateWith(const Touch& touch);
    void releaseFingers();

    static Ref<CameraController> instance;

    // These come from the table camera_config.
    float initScaleDistance = 780;
    float minDistanceAngle = 5, maxDistanceAngle = 80;  // the bounds of the pitch
    float scaleSpeed = 0.5f, scaleDamping = 10;
    float rotateSpeed = 0.25f, rotateDamping = 10;
    float autoTrackAngleThreshold = 100, autoTrackTriggerTime = 5;
    float autoTrackScaleDamping = 1, autoTrackRotateDamping = 1;
    float autoRotTime = 30, autoRotSpeed = 5, rotateAutoDamping = 1;
    float angleX2D = 36, scaleDistance2D = 830, angleX3D = 21, scaleDistance3D = 780;
    float scalePingPongDamping = 1, rotatePingPongDamping = 1;

    float cameraTargetHeight = 0;
    float currentCameraDistance = 0, currentScaleDamping = 0, currentRotateDamping = 0;
    float originalScaleDistance = 0;  // the distance before a story map set the farthest one
    bool isAutoTrack = false;
    float currentAutoRotTime = 0, autoRotFrequency = 0.5f;
    int32_t firstFingerID = -1;
    bool turnsWithMouse = false;              // the button went down on no widget
    Map<int32_t, bool> rotatePermissionDict;  // whether each finger may turn the camera
};
