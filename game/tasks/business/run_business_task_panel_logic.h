#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

#include <map>

namespace InterMsg {
struct InterTask;
}
namespace TaskRunBusiness {
struct S_C_AidConfirmPanel;
struct S_C_FinishRing;
struct S_C_OpenPanel;
struct S_C_RefreshReqAidData;
struct S_C_RefreshWholePanel;
}

namespace LogicLibrary {

// Sends the requests of the business run, and passes the server's replies on as events. Requests
// for help name a task by the key of its row, all other requests by its id.
class RunBusinessTaskPanelLogic : public ModelBase {
public:
    static constexpr char UPDATE_RUNBUSINESS_DATA[] =
        "RunBusinessTaskPanelLogic_UPDATE_RUNBUSINESS_DATA";
    static constexpr char UPDATE_WHOLE_DATA[] = "RunBusinessTaskPanelLogic_UPDATE_WHOLE_DATA";
    static constexpr char UPDATE_HELP_DATA[] = "RunBusinessTaskPanelLogic_UPDATE_HELP_DATA";
    static constexpr char UPDATE_FINISH_TASK_COUNT[] =
        "RunBusinessTaskPanelLogic_UPDATE_FINISH_TASK_COUNT";

    // The id of the run's row in the list of tasks.
    static constexpr int32_t MiniTaskItemSpecialID = -9999999;
    static constexpr int32_t function = 1272, help = 1014;
    enum AidStep { Ask = 1, Confirm = 2 };
    enum PanelLock { Unlock = 1, LockAndRebuild = 2 };

    void Init() override;
    static void requestPanel();
    static void helpOther(const Text& roleId, int32_t rowKey, AidStep step);
    void Send_C_S_ReqAid(int32_t rowKey);
    void Send_C_S_Shipment(int32_t taskId);
    void Send_C_S_GetExtraAward(int32_t nRing);
    void Send_C_S_FinishTask(int32_t nTaskId);

    void FreshPanel(const Ref<TaskRunBusiness::S_C_OpenPanel>& state);
    void GetNoticeFreshPanel(const Ref<TaskRunBusiness::S_C_RefreshWholePanel>& lock);
    void HelpOther(const Ref<TaskRunBusiness::S_C_AidConfirmPanel>& terms);
    void FreshSeekHelpInfo(const Ref<TaskRunBusiness::S_C_RefreshReqAidData>& calls);
    void UpdateFinishTaskCount(const Ref<TaskRunBusiness::S_C_FinishRing>& ring);

    int32_t finishTaskCount = 0;

private:
    void noteTaskChange(const Ref<InterMsg::InterTask>& task);

    // The key is the request's number and the task or ring that it is about.
    std::map<std::pair<int32_t, int32_t>, DeedSlot> deeds;
};

}
