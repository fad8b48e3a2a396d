#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "tasks/model/task_data.h"

// A sprite that glides in, stays a moment, and goes.
class TaskAnimation : public Component {
public:
    void CloseTips();

    Ref<Sprite> mAnimSprite;

protected:
    void onStart() override;
};

// A hand that points sideways, back and forth.
class TaskTipsHand : public Component {
public:
    Ref<Node> mHandPoint;

protected:
    void onStart() override;
};

// An arrow that bobs up and down.
class TaskTraceController : public Component {
public:
    Ref<Node> mIndicate;

protected:
    void onStart() override;
};

// A row of a list in which the player chooses a task.
class Task : public Component {
public:
    void SetTaskData(const Text& desp, const Text& name, int32_t id, int32_t state, int32_t param_1,
                     int32_t param_2, int32_t param_3, int32_t param_4);
    void TaskClick();  // the row's toggle has changed
    void SelectThis();

    Ref<Label> mNameLabel;
    Ref<Sprite> bg;
    Ref<Toggle> toggle;
    Ref<TaskData> entry = make<TaskData>();
};
