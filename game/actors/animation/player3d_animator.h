#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Animator;
class Material;
class Renderer;
}

class BQStateMachine;
class ParticleEffectControl;
class Player3D;
class StateMachineAttack;
class StateMachineAttack2;
class StateMachineAttack3;
class StateMachineJump;
class StateMachineLeap1;
class StateMachineLeap2;
class StateMachineSkill1;
class StateMachineSkill2;
class StateMachineSkill3;
class StateMachineSkill4;
struct UseSkillParam;
struct jumpmapdataDB;

// Drives the animations and the renderers of a model, and stands on the model's root. For each
// action, one word names its state, the state's tag and the parameter that leads to the state. A
// model that lacks the state doesn't play the action.
class Player3DAnimator : public Component {
public:
    // Called when the state of an action begins, which is later than its request.
    using EnterCallBack = Callback<Ref<UseSkillParam>>;

    // The tags of the states.
    static const int32_t STATE_IDLE, STATE_WALK, STATE_RUN, STATE_FIGHT_IDLE, STATE_INJURE;
    static const int32_t STATE_ATTACK, STATE_ATTACK2, STATE_ATTACK3, STATE_ATTACKOVER;
    static const int32_t STATE_SKILL1, STATE_SKILL2, STATE_SKILL3, STATE_SKILL4, STATE_JUMP;
    static const int32_t STATE_COLLECT, STATE_DIE, STATE_SITTING, STATE_SITDOWN, STATE_SITDOWN2;
    static const int32_t STATE_MOUNT_IDLE, STATE_MOUNT_IDLE1, STATE_MOUNT_IDLE2, STATE_MOUNT_IDLE3;
    static const int32_t STATE_MOUNT_RUN, STATE_MOUNT_RUN1, STATE_MOUNT_RUN2, STATE_MOUNT_RUN3;
    static const int32_t STATE_LEAP1, STATE_LEAP2, STATE_SWIM_IDLE, STATE_SWIM_RUN;
    static const int32_t STATE_SIT_FLYING1, STATE_SIT_LANDING1;
    static const int32_t STATE_SIT_FLYING2, STATE_SIT_LANDING2;

    // The parameters of the animator.
    static const int32_t RUN_HASH, FIGHT_HASH, INJURE_HASH, DIE_HASH, QUICK_DIE_HASH;
    static const int32_t ATTACK_HASH, ATTACK_HASH2, ATTACK_HASH3, JUMP_HASH, LEAP_HASH;
    static const int32_t SKILL_1_HASH, SKILL_2_HASH, SKILL_3_HASH, SKILL_4_HASH;
    static const int32_t COLLECT_HASH, SWIM_HASH, SITTING_HASH, SITDOWN_HASH, SITDOWN2_HASH;
    static const int32_t MOUNT_HASH, MOUNT_INDEX_HASH, MOUNT_FLY_INDEX_HASH;
    static const int32_t SHOW_HASH, SHOW_IDLE_HASH, SHOW_ATTACk_HASH, GREET_HASH;
    static constexpr const char* LEAP_HASH_STRING = "leap";  // this number chooses the landing
    static constexpr int32_t LEAP_Landing_HASH1 = 3, LEAP_Landing_HASH2 = 23;

    // animation/player3d_animator.cpp
    void Init(const Ref<Player3D>& owner);
    void ResetToIdle();

    void Attack(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack = {});
    void Attack2(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack = {});
    void Attack3(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack = {});
    void Skill1(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack = {});
    void Skill2(const Ref<UseSkillParam>& usp);
    void Skill3(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack = {});
    void Skill4(const Ref<UseSkillParam>& usp);
    void Jump(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack = {});
    bool Leap(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack,
              const Ref<jumpmapdataDB>& jumpaniData);  // false if the leap can't be played
    void Landing(int32_t leapAni);
    // Casts a skill that has no animation. The callback gets the skill's effect and the request.
    void OtherSkill(const Ref<UseSkillParam>& usp, const Callback<Value, Value>& callBack);
    void PetUseSkill();
    void SetLeap1FeijianState(bool show);
    void ClearAction();
    void EnterFight();
    void OutFight();

    // The last action that was requested. A player can't walk until it has ended, or half a second
    // has passed.
    int32_t nextHASH() const;
    void setNextHASH(int32_t action);

    int32_t GetStateTag() const;  // -1 while no animation plays
    bool IsStateTag(int32_t stateTag) const;
    bool CanUseSkill() const;
    bool IsComboSkill() const;
    bool CanMove() const;
    bool IsHero() const;  // whether the model is the body of a player or a monster
    bool IsInFightAni() const;
    bool IsInSwimAni() const;

    Ref<StateMachineAttack> stateMachineAttack() const;
    Ref<StateMachineAttack2> stateMachineAttack2() const;
    Ref<StateMachineAttack3> stateMachineAttack3() const;
    Ref<StateMachineSkill1> stateMachineSkill1() const;
    Ref<StateMachineSkill2> stateMachineSkill2() const;
    Ref<StateMachineSkill3> stateMachineSkill3() const;
    Ref<StateMachineSkill4> stateMachineSkill4() const;
    Ref<StateMachineJump> stateMachineJump() const;
    Ref<StateMachineLeap1> stateMachineLeap() const;
    Ref<StateMachineLeap2> stateMachineLeap2() const;

    // animation/animator_poses.cpp
    void Run();
    void Stop();
    void Injure();
    void Die();
    void QuickDie();
    void Relive();
    void BeginCollect();
    void EndCollect();
    void SitDown();
    void BeginSitting();
    void EndSitting();
    void SetMountAniIndex(int32_t mount_index, int32_t mount_fly_index);
    void UpMount();
    void DownMount();
    void BeginSwim();
    void EndSwim();

    // For panels, and for figures that are in a pose already when they come into sight.
    void Attack();
    void AniShow();
    void PlaySitting(bool loop);
    void Sitting();
    void Greet();
    void ShowIdle();
    void ShowAttack(float wait);

    // animation/animator_rendering.cpp
    void ForeachRenderer(const Callback<Ref<Renderer>>& action);
    // `action` gets the materials that belong to this model alone.
    void ForeachAutoMaterial(const Callback<Ref<Material>>& action);
    void ForeachSharedMaterial(const Callback<Ref<Material>>& action);
    void ToLight(int32_t bright_scale);  // makes the model flash; 100 is the usual brightness
    void SetLight(float value);
    void SetLightNew(float value);
    void ToAlpha();
    void ToSolid();
    void SetRendererAlpha(float alpha);
    void ToHide();
    void ToShow();
    void setShown(bool shown);
    void OnSettingEffectActive(bool ishow);
    void SetMainShader(bool ismain);  // the hero can be seen through walls
    void SetMainGhostShader(bool ismain);
    void SetBodyShadow(bool isUseShadow);
    void OneKeySetAllPoint();
    void CollectRender();

    // These are set in the model's file.
    Ref<Node> headBone, weaponLPoint, weaponRPoint, wingPoint, waistPoint, petPolt1;
    Ref<Node> mountPoint;                // a mount's seat for one rider
    Ref<Node> mountPoint1, mountPoint2;  // a mount's seats for two
    Ref<Animator> animator;
    List<Ref<Renderer>> renders;
    Ref<ParticleEffectControl> particleEffectControl;

    Ref<Player3D> player;  // none in a panel

protected:
    void onCreate() override;
    void onFrame() override;

private:
    bool isLive() const;
    bool has(int32_t state) const;
    void request(int32_t action, const Ref<BQStateMachine>& behaviour,
                 const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack);
    void CheckIfPetSkill(int32_t skillId);
    void leaveFightPose();
    void ShowBoxAnimator();
    Routine unlockLater();
    Routine leaveFightLater();
    Routine showAttackLater(float wait);

    int32_t _nextHASH = 0;
    RoutineHandle unlocking, leavingFight;

    // The flash that ToLight begins. In each frame its brightness changes by the interval: up to
    // the pivot, and down again.
    float _lightValue = -1, LIGHT_RANGE = 4, HALF_LIGHT_PIVOT = 0, INTERVAL = 0.2f;
    // The renderers' own layer while they cast a shadow, else -1.
    int32_t mCacheLayer = -1;
    bool mIsUseShadow = false;
};
