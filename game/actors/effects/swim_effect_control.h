#pragma once

#include "engine/names.h"

class Player3DAnimator;
class Player3DHandPointBase;

// The ripples around a figure that swims.
class SwimEffectControl : public Component {
public:
    static constexpr const char* pool = "SwimEffectPool";

    void BindBone(const Ref<Player3DAnimator>& body);
    void ToShow(int32_t aniIndex);  // 0 for a resting swimmer, 1 for a moving one
    void ToHide();
    void Relycle();

    Ref<Node> _idleEffect, _runEffect;

private:
    void show(bool still, bool moving);

    Ref<Player3DHandPointBase> Player3DHandPointRunl;
};
