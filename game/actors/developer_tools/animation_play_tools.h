#pragma once

#include "engine/names.h"

namespace engine {
class Animator;
class Label;
}

// Two buttons for developers. They let a model attack over and over, to see whether the blow and
// the text over it come at the same time.
class AnimationPlayTools : public Component {
public:
    void PlayAttackAnim();
    void StopAttackAnim();

    Ref<Animator> animator;
    float attackSpeed = 1;  // seconds from one attack to the next
    Ref<Label> hurtText;

protected:
    void onTools() override;

private:
    Routine keepAttacking();

    RoutineHandle animTasklet;
};
