#pragma once

#include "engine/names.h"

namespace engine {
class ScaleTween;
}

// Makes a button smaller while it is pressed. Even a short tap shows the whole movement.
class BQButtonScale : public Component {
public:
    Ref<Node> tweenTarget;  // its own node, if none is given
    float minScale = 0.9f;
    float duration = 0.15f;  // seconds each way

    void onPress(bool down);

protected:
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

private:
    void scaleTo(Vec3 scale);
    void scaled();
    void reset();

    bool isPressed = false;
    bool ScaleUp = false, ScaleDwon = false;  // which way it moves
    Ref<ScaleTween> mScale;
    Vec3 selfScale;  // at rest
};
