#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

namespace AchieveSystem {
struct TaskDisplayAchInfo;
}
namespace TaskRunBusiness {
struct S_C_FinishRing;
}
namespace LogicLibrary {
class MiniTaskItemLogic;
}
struct TaskData;

// A row of the list of tasks: a task, the business run, or the goal of an achievement.
class MiniTaskItemData : public BQBaseData {
public:
    Ref<LogicLibrary::MiniTaskItemLogic> logic();  // also works before the row is first shown
    void ResetTask(bool active);

    void OnItemClick();
    void OnItemClickEndGuide();
    void FlyShoesClick();
    void OneKeyClick();
    void OnHelpCLick();

    Ref<Label> taskName, labelContent;
    Ref<Sprite> flyShoes_btn, help_btn;
    Ref<Node> objEffect, OneKeyObj, awardTrans;
    bool ShowOnKeyBtn = false;
    Text selectEffectName;  // the effect on the chosen row; empty if the list's frame is enough

protected:
    void onCreate() override;

private:
    EffectSlot selectEffect{this};
};

namespace LogicLibrary {

class MiniTaskPanelLogic;

class MiniTaskItemLogic : public ViewLogic<MiniTaskItemData> {
public:
    MiniTaskItemLogic();

    void Init(const Ref<TaskData>& entry, const Ref<MiniTaskPanelLogic>& list);
    void InitTargetData(const Ref<AchieveSystem::TaskDisplayAchInfo>& info);
    void LogicOnReset(bool active);
    void RefreshShow();
    void SetSelect(bool on);
    Ref<TaskData> GetTaskData() const;  // none for the goal of an achievement
    Ref<MiniTaskItemData> view() const;

    void LogicOnItemClick();
    void LogicFlyShoesClick();
    void LogicOneKeyClick();
    void LogicOnHelpClick();

    // Writes the text of the row that stands for the whole business run.
    static void describeBusinessRun(TaskData& entry, int32_t done, const Text& readyMark);

    bool RefreshTaskEffect();
    void HideTaskEffect();
    void SetFirstAward(const Text& awards);
    bool NeedShowBorderTip() const;
    static Text ReplaceCLRF(Text text);  // joins the third line to the second

private:
    void bind() override;
    bool isShown() const;
    void CheckTaskState(const ValueMap& answer);
    void UpdateFinishTaskCount(const Ref<TaskRunBusiness::S_C_FinishRing>& notice);
    void describeBusinessTask(int32_t done);
    void openTarget();
    bool IsShowFlyShoes() const;
    Text stepSuffix() const;

    Ref<TaskData> taskData;
    Ref<AchieveSystem::TaskDisplayAchInfo> targetInfo;
    Ref<MiniTaskPanelLogic> panelLogic;
    double nextFlightTime = 0;  // in game time; until then the button for flying doesn't answer
};

}

// Makes a row a little smaller while the finger presses it.
class MiniTaskItemScale : public Component {
public:
    void onPress(bool down);

    Ref<Node> tran;
    float scale = 0.95f;
    float now = 1;

private:
    Routine glideTo(float wanted);

    RoutineSlot glide{this};
};

// A task, as scripts pass it to each other.
struct MiniTaskParam : Object {
    int32_t TaskID = 0, TaskState = 0;
    Text TaskDesp;
    Map<int32_t, Ref<TaskData>> mTaskMap;
    bool AutoDoTask = true;
};
