#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "tasks/business/business_task.h"
#include "tasks/business/run_business_task_panel_logic.h"

class RunBusinessTaskRewardPanelData;

// A task of the business run, shown as a chest or a scroll.
class RunBusinessTaskItemData : public Component {
public:
    void SetInfo(const BusinessTask::Record& task);
    BusinessTask GetInfo() const;
    bool GetRedPointState() const;
    void ShowSelectEffect(bool isShown);
    void ClickItem();

    Ref<Node> boxTaskMsg_go, boxTaskItemParent_tf, reelTaskMsg_go;
    Ref<Sprite> box_spr, reed_spr, selectEffect_spr;
    Ref<Node> taskOver_go, redPoint_go;

private:
    BusinessTask::Record mInfo;
};

// The page that shows the business run as a shelf of tasks, with the chosen task beside it.
class RunBusinessTaskPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the id of the task to choose, if any

    void GoToClick();
    void FlyShoseClick();
    void LoadItemClick();
    void SeekHelpClick();
    void FinishClick();
    void GetRewardClick();
    void HelpClick();

    Ref<Node> leftUpMsg_go, taskMsg_go, finishTaskTip_go;
    Ref<Label> title_lbl, tip_lbl, rewardTip_lbl, finishTaskTip_lbl;
    Ref<Grid> taskItemsParent_grid;
    Ref<RunBusinessTaskItemData> RunBusinessTaskItem_pref;

    Ref<Label> curTaskMsg_lbl;
    Ref<Node> boxTaskMsg_go, boxTaskItemParent_tf, reelTaskMsg_go;
    Ref<Sprite> taskIcon_spr;
    Ref<Grid> curRewardParent_grid;
    Ref<Sprite> goTo_btn, flyShose_btn, loadItem_btn, seekHelp_btn, finish_btn;
    Ref<Node> loadItemBtnRedPoint_go;

    Ref<Grid> addRewardParent_grid;
    Ref<Node> getRewardBtnRedPoint_go;
    Ref<RunBusinessTaskRewardPanelData> RunBusinessTaskRewardPanel_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void FreshItems();
    void ClickNextTask();
    void OnClickItem(const Ref<RunBusinessTaskItemData>& row);
    void FreshCurSelectTaskInfo();
    void showButtons(const BusinessTask& task);
    Ref<RunBusinessTaskItemData> rowOf(int32_t taskId) const;
    BusinessTask selected() const;

    void FreshPanel(const Ref<TaskRunBusiness::S_C_OpenPanel>& state);
    void MakeAddReward();
    void GetNoticeFreshPanel(const Ref<TaskRunBusiness::S_C_RefreshWholePanel>& lock);
    void FreshSeekHelpInfo(const Ref<TaskRunBusiness::S_C_RefreshReqAidData>& calls);
    void Process_TaskChange(const BusinessTask::Record& task);
    void OnItemChange();
    void recountGoods();

    Ref<TaskRunBusiness::S_C_OpenPanel> S_C_OpenPanel;
    Ref<RunBusinessTaskRewardPanelData> mRewardPanel;
    int32_t selectedTaskID = 0, locateTaskID = 0;
    // While the server sends the tasks of a new run one by one, the page ignores them.
    bool serverLockPanel = false;
    RefreshSlot goodsChanged{this, &RunBusinessTaskPanelData::recountGoods};
};
