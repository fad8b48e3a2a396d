#pragma once

#include "engine/names.h"

class Player3D;
struct Eff;

// The cloud of dust that is shown when the hero mounts.
class SkillEffect3DMount : public Component {
public:
    static constexpr const char* pool = "UpMountEffectPool";

    void Init(const Ref<Eff>& eff);
    void Play();
    void RecycleSelf();

    Ref<Node> objEffect;
    float playTime = 3;  // seconds

private:
    Ref<Player3D> player;
};
