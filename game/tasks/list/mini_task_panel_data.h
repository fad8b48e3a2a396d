#pragma once

#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "tasks/list/mini_task_item_data.h"

namespace AchieveSystem {
struct S_C_TaskDisplayAch;
}
namespace TaskInfoSpace {
struct TaskStateEffect;
struct Taskfunclist;
}
class TaskHelp;

// The list of tasks at the left of the main screen, with the goals of achievements below them.
class MiniTaskPanelData : public BQBaseData {
public:
    enum class ClickTaskType { Main, Branch, Reward, Border, Guild };

    void Refresh();
    void ClickFirstTask(ClickTaskType type);  // clicks the first row of that kind for the player
    void CheckZhiYinActive();
    void OnPressTip();

    static inline Ref<MiniTaskPanelData> Intance;
    static inline bool FunctionOpen = false;  // the hand stays as it is until a row is clicked

    Ref<MiniTaskItemData> itemBlueprint;
    Ref<ScrollView> scrollView;
    Ref<Table> itemTotalTable;
    Ref<Grid> itemGrid, targetItemGrid;
    Ref<Node> selectEffect;  // the frame on the chosen row
    Ref<Sprite> selectEffectParent;
    Ref<Node> ZhiYinObj;  // the hand that invites a click
    Ref<Node> flyshoesGuideTf;
    Ref<TaskHelp> taskHelpBlueprint;
    Ref<Node> taskHelpParent;
    Ref<Node> objTipContent;
    Ref<Label> labelTip;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class MiniTaskPanelLogic : public ViewLogic<MiniTaskPanelData> {
public:
    using Row = Ref<MiniTaskItemLogic>;

    MiniTaskPanelLogic();

    void LogicStart();
    void LogicOnDestroy();
    void LogicRefresh();
    void LogicClickFirstTask(MiniTaskPanelData::ClickTaskType type);
    void LogicCheckZhiYinActive();
    void LogicOnPressTip();
    void OnItemClick(const Row& row);  // marks the row as chosen; nullptr marks none
    void OnHelpClick(const Row& row);

private:
    void bind() override;
    bool isFirstRowInSight() const;
    static List<Ref<TaskData>> listedTasks();
    static void AddRunBusinessTaskItem(const List<Ref<TaskData>>& tasks);
    void PrepareItem(int32_t needCount);
    void markLastClicked();
    void scrollToTopSoon();
    void layOut();
    void ClipParticle();
    void InitGuide();
    void offerFlyShoesGuide(const Row& row);
    void endFlyShoesGuide();
    void aimRewardGuide(const Row& row);

    void UpdateTargetTask(const Ref<AchieveSystem::S_C_TaskDisplayAch>& notice);
    void ShowTaskHelp(const Ref<TaskInfoSpace::Taskfunclist>& buttons);
    void OnTaskEffect(const Ref<TaskInfoSpace::TaskStateEffect>& effect);
    void OnMouseEvent(int32_t code);
    void OnResetGameData();

    List<Row> itemLogicList;               // the rows that are shown
    Map<int32_t, Row> targetTaskLogicDic;  // the rows of goals, by achievement
    bool isShowFairylandBtn = false;
    bool clickOnce = false;  // the click that opened the tip has ended
    Ref<Node> helpBox;
    EffectSlot frameEffect{this};
    RoutineSlot scrollReset{this};
};

}
