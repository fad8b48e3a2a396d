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

// On the root of every model: drives its animations and its renderers. An action has one word that
// names its state, the state's tag and the parameter that leads there; a model that lacks the state
// just doesn't play it.
class Player3DAnimator : public Component {
public:
    // Called when the state of an action begins, which is later than its request.
    using EnterCallBack = Callback<Ref<UseSkillParam>>;

    // Tags of states.
    static const int32_t STATE_IDLE, STATE_WALK, STATE_RUN, STATE_FIGHT_IDLE, STATE_INJURE;
    static const int32_t STATE_ATTACK, STATE_ATTACK2, STATE_ATTACK3, STATE_ATTACKOVER;
    static const int32_t STATE_SKILL1, STATE_SKILL2, STATE_SKILL3, STATE_SKILL4, STATE_JUMP;
    static const int32_t STATE_COLLECT, STATE_DIE, STATE_SITTING, STATE_SITDOWN, STATE_SITDOWN2;
    static const int32_t STATE_MOUNT_IDLE, STATE_MOUNT_IDLE1, STATE_MOUNT_IDLE2, STATE_MOUNT_IDLE3;
    static const int32_t STATE_MOUNT_RUN, STATE_MOUNT_RUN1, STATE_MOUNT_RUN2, STATE_MOUNT_RUN3;
    static const int32_t STATE_LEAP1, STATE_LEAP2, STATE_SWIM_IDLE, STATE_SWIM_RUN;
    static const int32_t STATE_SIT_FLYING1, STATE_SIT_LANDING1;
    static const int32_t STATE_SIT_FLYING2, STATE_SIT_LANDING2;

    // Parameters.
    static const int32_t RUN_HASH, FIGHT_HASH, INJURE_HASH, DIE_HASH, QUICK_DIE_HASH;
    static const int32_t ATTACK_HASH, ATTACK_HASH2, ATTACK_HASH3, JUMP_HASH, LEAP_HASH;
    static const int32_t SKILL_1_HASH, SKILL_2_HASH, SKILL_3_HASH, SKILL_4_HASH;
    static const int32_t COLLECT_HASH, SWIM_HASH, SITTING_HASH, SITDOWN_HASH, SITDOWN2_HASH;
    static const int32_t MOUNT_HASH, MOUNT_INDEX_HASH, MOUNT_FLY_INDEX_HASH;
    static const int32_t SHOW_HASH, SHOW_IDLE_HASH, SHOW_ATTACk_HASH, GREET_HASH;
    static constexpr const char* LEAP_HASH_STRING = "leap";  // a number that chooses the landing:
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
              const Ref<jumpmapdataDB>& jumpaniData);  // false when it is refused
    void Landing(int32_t leapAni);
    // A skill without an animation. The callback gets its effect and the request.
    void OtherSkill(const Ref<UseSkillParam>& usp, const Callback<Value, Value>& callBack);
    void PetUseSkill();
    void SetLeap1FeijianState(bool show);
    void ClearAction();
    void EnterFight();
    void OutFight();

    // The action that was asked for and hasn't ended; it keeps the actor from walking off.
    int32_t nextHASH() const;
    void setNextHASH(int32_t action);

    int32_t GetStateTag() const;  // -1 while nothing plays
    bool IsStateTag(int32_t stateTag) const;
    bool CanUseSkill() const;
    bool IsComboSkill() const;
    bool CanMove() const;
    bool IsHero() const;  // of a player or a monster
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

    // For panels, and for figures that come into sight in a pose.
    void Attack();
    void AniShow();
    void PlaySitting(bool loop);
    void Sitting();
    void Greet();
    void ShowIdle();
    void ShowAttack(float wait);

    // animation/animator_rendering.cpp
    void ForeachRenderer(const Callback<Ref<Renderer>>& action);
    void ForeachAutoMaterial(const Callback<Ref<Material>>& action);  // this model's own copies
    void ForeachSharedMaterial(const Callback<Ref<Material>>& action);
    void ToLight(int32_t bright_scale);  // a flash; 100 is the usual height
    void SetLight(float value);
    void SetLightNew(float value);
    void ToAlpha();
    void ToSolid();
    void SetRendererAlpha(float alpha);
    void ToHide();
    void ToShow();
    void setShown(bool shown);
    void OnSettingEffectActive(bool ishow);
    void SetMainShader(bool ismain);  // the hero shows through walls
    void SetMainGhostShader(bool ismain);
    void SetBodyShadow(bool isUseShadow);
    void OneKeySetAllPoint();
    void CollectRender();

    // Set in the model's file.
    Ref<Node> headBone, weaponLPoint, weaponRPoint, wingPoint, waistPoint, petPolt1;
    Ref<Node> mountPoint;                // a mount's seat
    Ref<Node> mountPoint1, mountPoint2;  // its seats for two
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

    // The flash: it rises to the pivot and falls again, an interval each frame.
    float _lightValue = -1, LIGHT_RANGE = 4, HALF_LIGHT_PIVOT = 0, INTERVAL = 0.2f;
    int32_t mCacheLayer = -1;  // of the renderers, while they cast a shadow
    bool mIsUseShadow = false;
};
