#pragma once

#include "engine/names.h"
#include "engine/scene/collider.h"

// Has two uses. On a model in a panel, a drag turns the model. On the scene camera, with
// ScreenTouch, the wheel and a pinch change the size of the view on flat maps.
class BQDragRota : public Component {
public:
    static constexpr float MinFactor = 157, MaxFactor = 549.5f;
    static constexpr int32_t mSize[] = {300, 350, 450};  // the presets
    static constexpr char sizeSetting[] = "Setting_CAMERA_SIZE";

    void SetGameCameraSize();                     // glides to the next preset
    static void SetGameCameraSize(float factor);  // changes the size by `factor`, within the bounds
    void SetCurSize(int32_t param, int32_t param1);  // a size and the index of its preset
    static int32_t GetCurSize();

    // What lies at a point of the screen.
    bool HitQuill(Vec2 point) const;  // whether a widget is there
    bool isRightHit(Vec2 point) const;
    Ref<Node> BQRay(Vec2 point) const;
    static Text BuildPath(const Ref<Node>& node);

    Ref<Node> mTran;                   // what a drag turns
    Ref<BoxCollider> respondCollider;  // what the pointer must be on for that
    bool ScreenTouch = false;
    bool useModeCamera = false;  // drags turn nothing
    float ScrollWheelFactor = -150;
    static inline int32_t mCurSizeIndex = 0;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void restoreSize();
    void glideToPreset();
    void zoomByInput();
    void turnByDrag();

    Vec2 oldTouch1, oldTouch2;  // where the two fingers of a pinch were
    int32_t mCurSize = 0, mEndSize = 0, mSpeed = 5;
    bool mIsChangeSmall = false, mIsStartChangeSize = false;
};
