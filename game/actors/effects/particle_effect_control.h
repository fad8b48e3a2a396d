#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace engine {
class ParticleSystem;
}

struct Eff;

// A particle system that turns or grows with its owner.
struct MyParticleEffectParameter {
    Ref<ParticleSystem> _particleSystem;
    bool _controlRotate = false;
    Vec3 _startRotationAngle;  // degrees
    bool _controlScale = false;
};

// Controls the particles of a model or an effect. It shows as many of them as the settings allow,
// and moves the others to a layer that no camera sees. It also plays the flashes of a monster's
// attacks.
class ParticleEffectControl : public Component, public Listener {
public:
    enum class ParticleEffectType { Default, SelfEffect, Skill };

    void InitSet(bool isMainEffect, int32_t objlayer, bool callUpdate);
    void SetRelateEffect(bool shown);
    void EffectLayerControl(const Value& param);  // a bool says whether the owner is shown
    void SetEffectShowAndHide(int32_t layerIndex);
    static void SetEffectShowAndHide(const Ref<ParticleEffectControl>& control, int32_t layerIndex);
    void LuaExtendEffectShowAndHide();

    void PlayIdleEffect(bool shown);
    void PlayExhibitionEffect(bool shown);
    void PlayAttack();
    void PlaySkill(const Ref<Eff>& eff);
    void CopyEffect(const Ref<Node>& blueprint, bool needBind, bool atTarget,
                    const Ref<Node>& target, float continueTime);
    void TryRemoveList();

    void SetRotate(Vec3 angle);
    void SetScale(float scale);
    static void Scale(const Ref<ParticleSystem>& system, float scale, bool includeChildren);
    static void ScaleSystem(const Ref<ParticleSystem>& system, float scale, bool scalePosition);

    ParticleEffectType _EffectType = ParticleEffectType::Default;
    List<MyParticleEffectParameter> MyParticleEffects;
    // Each group is shown from the quality with its number on.
    List<Ref<Node>> EffectsLayer0, EffectsLayer1, EffectsLayer2, EffectsLayer3;
    List<Ref<Node>> IdleEffects, ExhibitionEffects;
    // Templates of flashes. Those of the first two lists stay where they began, the others follow
    // the monster.
    List<Ref<Node>> objAttackSelf, objSkillSelf, objAttackSelfBind, objSkillSelfBind;
    float attackContinueTime = 3, skillContinueTime = 3;  // seconds
    bool isTarget = false;                                // a skill flashes at its target
    bool isTurnEffect = true;

    int32_t EffectLayerIndex = 3;  // the highest quality shown, -1 for none
    bool IsShowEffect0 = true, IsShowEffect1 = true, IsShowEffect2 = true, IsShowEffect3 = true;
    int32_t DefaultLayer = 0;
    bool IsMainEffect = true;  // the hero's effects are all shown

protected:
    void onEnable() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;

private:
    bool isFirstStart = true;  // no owner has called InitSet yet
    bool isShow = true;
    List<Ref<Node>> list;  // the flashes that are playing
    float lastScale = 1;
};

// Lists of effects for scripts.
class ParticleEffectBase : public Component {
public:
    List<Ref<Node>> effects1, effects2, effects3;
    int32_t layer = 0;
};
