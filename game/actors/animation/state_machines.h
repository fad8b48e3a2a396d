#pragma once

#include "engine/animation/animator.h"
#include "engine/base/callback.h"
#include "engine/names.h"

struct UseSkillParam;

// Keeps the request for an action until the animator enters the action's state. Then it calls the
// requester back, plays the effect and tells the server. Only a leap is told to the server at once.
class BQStateMachine : public StateBehaviour {
public:
    using StateMachineEnterCallBack = Callback<Ref<UseSkillParam>>;

    static constexpr int32_t leapSkill = 99999999;  // the skill type of a leap's request

    virtual void SetSkillEffect(const Ref<UseSkillParam>& request,
                                const StateMachineEnterCallBack& onEnter);
    bool CheckCanPlaySkillEffect(const Ref<UseSkillParam>& request) const;
    void UseSkill();

    // The speed of the whole animator, from the take-off of a leap to the end of the landing.
    float _AniSpeed = 1;

protected:
    void keep(const Ref<UseSkillParam>& request, const StateMachineEnterCallBack& onEnter);
    void callBack();

private:
    void OnLoadSkillDone(const Value& ret);
    void dropEffect();

    StateMachineEnterCallBack enterCallBack;
    Ref<Node> effectObj;  // loaded, but not played yet
    Ref<UseSkillParam> usp;
};

// A blow, a skill or a jump. When it ends, the figure may move again.
class StateMachineAction : public BQStateMachine {
public:
    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

// The first blow of the combo. The blows clear each other's triggers, since a trigger that is left
// over would cause another blow later.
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

// A jump, which loads no effect.
class StateMachineJump : public StateMachineAction {
public:
    void SetSkillEffect(const Ref<UseSkillParam>& request,
                        const StateMachineEnterCallBack& onEnter) override;
};

// The take-off of a leap. The weapons are hidden until the landing has ended.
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

// The part of a leap in which the figure flies on its sword.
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
