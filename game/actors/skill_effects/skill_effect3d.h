#pragma once

#include "engine/names.h"

class ParticleEffectControl;
struct Eff;

// On the root of a skill's effect. The loader hands it out; it is told its cast, played, and goes
// back by itself.
class SkillEffect3D : public Component {
public:
    virtual void Init(const Ref<Eff>& cast);
    virtual void Play();
    virtual void RecycleSelf();
    Ref<Eff> EFF() const;

    Ref<Node> objEffect, objEffect2, objEffect3;  // at the caster, at the target, a third
    float playTime = 3;                           // seconds
    int32_t skillID = 0;
    int32_t cacheKey = 0;  // under which the loader keeps it
    Ref<ParticleEffectControl> particleEffectControl;

    static inline int32_t sceneSkillEffectCount = 0;  // the active ones
    static inline bool recycleSkill = true;

protected:
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

    Ref<Eff> eff;
};
