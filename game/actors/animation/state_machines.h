#pragma once

#include "engine/animation/animator.h"
#include "engine/base/callback.h"
#include "engine/names.h"

struct UseSkillParam;

// On a state of a controller: holds the request for the state's action until the state begins. Then
// the requester is called back, the effect plays and the server is asked.
class BQStateMachine : public StateBehaviour {
public:
    using StateMachineEnterCallBack = Callback<Ref<UseSkillParam>>;

    static constexpr int32_t leapSkill = 99999999;  // the skill type of a leap's request

    virtual void SetSkillEffect(const Ref<UseSkillParam>& request,
                                const StateMachineEnterCallBack& onEnter);
    bool CheckCanPlaySkillEffect(const Ref<UseSkillParam>& request) const;
    void UseSkill();

    float _AniSpeed = 1;  // of the whole machine, from a leap to the end of its landing

protected:
    void keep(const Ref<UseSkillParam>& request, const StateMachineEnterCallBack& onEnter);
    void callBack();

private:
    void OnLoadSkillDone(const Value& ret);
    void dropEffect();

    StateMachineEnterCallBack enterCallBack;
    Ref<Node> effectObj;  // loaded, and not played yet
    Ref<UseSkillParam> usp;
};

// A blow, a skill or a jump. The actor may move again when it ends.
class StateMachineAction : public BQStateMachine {
public:
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

// The blows clear one another's triggers: one that was left over would strike again later.
class StateMachineAttack : public StateMachineAction {
public:
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

class StateMachineAttack2 : public StateMachineAction {
public:
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

class StateMachineAttack3 : public StateMachineAction {};

class StateMachineAttackOver : public BQStateMachine {
public:
    void onExit(Animator& animator) override;
};

class StateMachineSkill1 : public StateMachineAction {};
class StateMachineSkill2 : public StateMachineAction {};
class StateMachineSkill3 : public StateMachineAction {};
class StateMachineSkill4 : public StateMachineAction {};

// It loads no effect.
class StateMachineJump : public StateMachineAction {
public:
    void SetSkillEffect(const Ref<UseSkillParam>& request,
                        const StateMachineEnterCallBack& onEnter) override;
};

// A take-off. The weapons are put away until the landing has ended.
class StateMachineLeap : public BQStateMachine {
public:
    void SetSkillEffect(const Ref<UseSkillParam>& request,
                        const StateMachineEnterCallBack& onEnter) override;
    void SendSkill();
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

class StateMachineLeap1 : public StateMachineLeap {};
class StateMachineLeap2 : public StateMachineLeap {};

// The flight on the sword.
class StateMachineFlying1 : public BQStateMachine {
public:
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

class StateMachineFlying2 : public BQStateMachine {
public:
    void onExit(Animator& animator) override;
};

class StateMachineLanding1 : public BQStateMachine {
public:
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

class StateMachineLanding2 : public StateMachineLanding1 {};

class StateMachineFightIdle : public StateBehaviour {};
class StateMachineFightRun : public StateBehaviour {};
