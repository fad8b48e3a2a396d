/*
 * Builds the numbered requests of the business run and turns the server's replies into events for
 * the pages. Shipping, claiming and finishing each pass through a slot in deeds, which decides
 * whether the request goes out. A slot is dropped when news of its task or ring arrives, so the
 * next request starts with a new one. The reply about aid is handled here directly, with a
 * question or the help dialog.
 */
#include "tasks/business/run_business_task_panel_logic.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "messages/TaskRunBusiness.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

namespace LogicLibrary {

static constexpr const char* businessSystem = "TaskRunBusiness";

// For requests that carry nothing but a task. Whether the number is a task id or a row key depends
// on the message: the call for aid passes the key.
template<class Request>
static void sendAboutTask(int32_t number, int32_t taskId)
{
    const auto request = make<Request>();
    request->nTaskId = taskId;
    Global::SendLuaMsg(businessSystem, number, request);
}

void RunBusinessTaskPanelLogic::Init()
{
    listen(InterMsg::InterProtocol::cNotifyTaskChange, &RunBusinessTaskPanelLogic::noteTaskChange);
}

void RunBusinessTaskPanelLogic::requestPanel()
{
    Global::SendLuaMsg(businessSystem, 100, nullptr);
}

void RunBusinessTaskPanelLogic::helpOther(const Text& roleId, int32_t rowKey, AidStep step)
{
    const auto request = make<TaskRunBusiness::C_S_HelpingOthers>();
    request->strRoleId = roleId;
    request->nTaskId = rowKey;
    request->nFlag = step;
    Global::SendLuaMsg(businessSystem, 102, request);
}

void RunBusinessTaskPanelLogic::Send_C_S_ReqAid(int32_t rowKey)
{
    sendAboutTask<TaskRunBusiness::C_S_ReqAid>(101, rowKey);
}

void RunBusinessTaskPanelLogic::Send_C_S_Shipment(int32_t taskId)
{
    // Shipping task 7 uses the slot {103, 7}, so it doesn't hold up finishing the same task, which
    // uses {105, 7}.
    if (deeds[{103, taskId}].ask())
        sendAboutTask<TaskRunBusiness::C_S_Shipment>(103, taskId);
}

void RunBusinessTaskPanelLogic::Send_C_S_GetExtraAward(int32_t nRing)
{
    if (!deeds[{104, nRing}].ask())
        return;
    const auto request = make<TaskRunBusiness::C_S_GetExtraAward>();
    request->nRing = nRing;
    Global::SendLuaMsg(businessSystem, 104, request);
}

void RunBusinessTaskPanelLogic::Send_C_S_FinishTask(int32_t nTaskId)
{
    if (deeds[{105, nTaskId}].ask())
        sendAboutTask<TaskRunBusiness::C_S_FinishTask>(105, nTaskId);
}

void RunBusinessTaskPanelLogic::noteTaskChange(const Ref<InterMsg::InterTask>& task)
{
    // Request 104 is missing here because its slots are keyed by ring, not by task; FreshPanel
    // drops those.
    for (const int32_t request : {103, 105})
        deeds.erase({request, task->mTaskID});
}

void RunBusinessTaskPanelLogic::FreshPanel(const Ref<TaskRunBusiness::S_C_OpenPanel>& state)
{
    // The slots are dropped before the event goes out, so its listeners already find the awards
    // free to be claimed.
    for (const Ref<TaskRunBusiness::ExtraAwardInfo>& award : state->ExtraAward)
        deeds.erase({104, award->nRing});
    MsgDispatch::SendMsg(UPDATE_RUNBUSINESS_DATA, state);
}

void RunBusinessTaskPanelLogic::GetNoticeFreshPanel(
    const Ref<TaskRunBusiness::S_C_RefreshWholePanel>& lock)
{
    deeds.clear();  // the tasks of the next run have the same ids
    MsgDispatch::SendMsg(UPDATE_WHOLE_DATA, lock);
}

void RunBusinessTaskPanelLogic::HelpOther(const Ref<TaskRunBusiness::S_C_AidConfirmPanel>& terms)
{
    // A flag of 0 is a refusal: its reason is shown, and the answer has no effect. Otherwise only
    // a reply to the Ask step opens the dialog; a reply to Confirm needs nothing more.
    if (terms->nFlag == 0)
        ask(terms->strFailDes, {});
    else if (terms->nOperType == Ask)
        UIManager::Open("runbusinesstaskhelppanel", terms);
}

void RunBusinessTaskPanelLogic::FreshSeekHelpInfo(
    const Ref<TaskRunBusiness::S_C_RefreshReqAidData>& calls)
{
    MsgDispatch::SendMsg(UPDATE_HELP_DATA, calls);
}

void RunBusinessTaskPanelLogic::UpdateFinishTaskCount(
    const Ref<TaskRunBusiness::S_C_FinishRing>& ring)
{
    // The count is stored first, so that listeners can read the new value during the event.
    finishTaskCount = ring->nFinishRing;
    MsgDispatch::SendMsg(UPDATE_FINISH_TASK_COUNT, ring);
}

}
