/*
 * Moves the small signs around tasks and keeps the data of a row in a list. TaskAnimation glides
 * in for half a second, turns back after 1.5 seconds and is gone after about two; the hand and the
 * arrow sway from their start until they are destroyed.
 */
#include "tasks/notices/task_widgets.h"

#include "engine/animation/tween.h"

static void glideAndFade(const Ref<Sprite>& sprite, float x, float alpha)
{
    constexpr float duration = 0.5f;
    Tweens::moveLocal(sprite->node(), {x, 0}, duration)->ease(Ease::Linear);
    Tweens::fade(sprite, alpha, duration)->ease(Ease::Linear);
}

static void swayForEver(const Ref<Node>& node, Vec3 to, float seconds)
{
    // A count of -1 repeats without end, and going back the same way avoids a jump at each turn.
    Tweens::moveLocal(node, to, seconds)->ease(Ease::Linear)->loops(-1, Loop::BackAndForth);
}

void TaskAnimation::onStart()
{
    mAnimSprite->setAlpha(0);
    mAnimSprite->node()->setLocalPosition({25, 0});
    glideAndFade(mAnimSprite, 50, 1);
    callLater("CloseTips", 1.5f);
}

void TaskAnimation::CloseTips()
{
    glideAndFade(mAnimSprite, 30, 0);
    // The delay equals the duration in glideAndFade. A shorter one would cut the fade off.
    destroy(node(), 0.5f);
}

void TaskTipsHand::onStart()
{
    swayForEver(mHandPoint, {-140, 0}, 0.7f);
}

void TaskTraceController::onStart()
{
    swayForEver(mIndicate, {0, 78}, 0.5f);
}

void Task::SetTaskData(const Text& desp, const Text& name, int32_t id, int32_t state,
                       int32_t param_1, int32_t param_2, int32_t param_3, int32_t param_4)
{
    entry->SetTaskData(desp, name, id, state, param_1, param_2, param_3, param_4);
}

void Task::TaskClick()
{
    bg->setSpriteName(toggle->value() ? "zuoan_hong" : "zuoan_hei");
}

void Task::SelectThis()
{
    toggle->setValue(true);
}
