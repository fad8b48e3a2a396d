#pragma once

#include "engine/names.h"

class ParticleEffectControl;
struct Eff;

// The effect of a skill, on the root of its template. The loader hands it out, Init tells it the
// cast, and Play shows it. Then it goes back to the loader by itself.
class SkillEffect3D : public Component {
public:
    virtual void Init(const Ref<Eff>& cast);
    virtual void Play();
    virtual void RecycleSelf();
    Ref<Eff> EFF() const;

    // The parts at the caster and at the target, and a third one.
    Ref<Node> objEffect, objEffect2, objEffect3;
    float playTime = 3;  // seconds
    int32_t skillID = 0;
    int32_t cacheKey = 0;  // the loader keeps the effect under this key
    Ref<ParticleEffectControl> particleEffectControl;

    static inline int32_t sceneSkillEffectCount = 0;  // how many effects are active
    static inline bool recycleSkill = true;

protected:
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

    Ref<Eff> eff;
};
