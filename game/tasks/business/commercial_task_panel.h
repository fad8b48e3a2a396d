#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "tasks/business/business_task.h"
#include "tasks/business/ring_awards.h"
#include "tasks/business/run_business_task_panel_logic.h"

// A row of the list: a task of the business run with its rewards and buttons.
class CommercialTaskItem : public Component, public Listener {
public:
    void SetInfo(const BusinessTask::Record& task,
                 const Ref<TaskRunBusiness::S_C_OpenPanel>& state);

    void GoToClick();
    void LoadItemOnClick();
    void OnClickGetTipBtn();
    void SeekHelpClick();
    void FinishOnClick();

    Ref<Label> taskContent_label, loading_label;
    Ref<Grid> taskItem_gird;
    Ref<Node> btn_goTask, btn_loading, btn_getHelp, btn_finish;
    Ref<Node> loadingRedPoint, overTask_spr;

protected:
    void onCreate() override;

private:
    bool CheckHasGoods();  // whether the player has the goods for a box; the button shows it too

    BusinessTask::Record mInfo;
    Ref<TaskRunBusiness::S_C_OpenPanel> openPanel;
};

class CommercialTaskTotalItem : public Component {
public:
    void SetInfo(const RingAward& info);
    void GetRewardOnClick();

    Ref<Label> roundName_label, getRewards_label;
    Ref<Grid> reward_grid;
    Ref<Sprite> btn_getRewards;
    Ref<Node> redPoint_spr;

private:
    RingAward extraAwardInfo;
};

// The page that lists the tasks of the business run. Those that the player can hand in or load at
// once come first.
class CommercialTaskPanel : public CustomBehavior {
public:
    void HelpClick();

    Ref<Label> taskProgress_label, tips_label, finishTaskTip_label;
    Ref<Node> finishTaskTip_go;
    Ref<Grid> commercialTask_grid, totalReward_grid;
    Ref<CommercialTaskItem> commercialTaskItem;
    Ref<CommercialTaskTotalItem> commercialTaskTotalItem;

protected:
    void onStart() override;

private:
    void FreshPanel(const Ref<TaskRunBusiness::S_C_OpenPanel>& state);
    void GetNoticeFreshPanel(const Ref<TaskRunBusiness::S_C_RefreshWholePanel>& lock);
    void FreshSeekHelpInfo(const Ref<TaskRunBusiness::S_C_RefreshReqAidData>& calls);
    void noteTaskChange(const BusinessTask::Record& task);
    void FreshItems();
    void MakeTotalRewardItem();

    Ref<TaskRunBusiness::S_C_OpenPanel> S_C_OpenPanel;
    RefreshSlot tasksChanged{this, &CommercialTaskPanel::FreshItems};
};
