/*
 * Keeps the state of the beginner guides and decides what comes next. The server's states fill
 * guideStateDic, ids wait in guideQueue, and GuidePanelData takes one when no guide runs and the
 * map allows it. DoNextGuideStep then moves the running guide along guideStepQueue and sends the
 * step's row to GuidePanelData, which performs it. Buttons are registered in allBtnDic, and their
 * callbacks mark the step as done through useTarget. EndGuide reports the result, clears the
 * running guide and closes the tip.
 */
#include "guides/guide_manager_logic.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "guides/guide_panel_data.h"
#include "messages/TaskGuideDone.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "tables/guide_configDB.h"
#include "tables/guide_step_configDB.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

namespace LogicLibrary {

void GuideManagerLogic::ReqGuideState()
{
    Global::SendLuaMsg("task", 108);
}

// Queues the guides of the player's level and tasks that had no chance to begin, or were cut short.
static void queueMissed(const GuideManagerLogic& guides)
{
    const auto queue = [&guides](int32_t id) {
        if (guides.CheckNeedAddGuide(id) && !guides.guideQueue.contains(id))
            guides.guideQueue.add(id);
    };
    queue(guides.GetLevelGuideId());
    for (const auto& task : Global::mInterClient->mMainCharacter->mTasks)
        if (task.value->mState != 0)  // the player still has this task
            queue(guides.GetTaskGuideId(task.key, task.value->mState));
}

void GuideManagerLogic::UpdateGuideStateDic(const Ref<TaskGuideDone::S_C_GuideStateList>& states)
{
    guideStateDic.clear();
    // Guides that the server leaves out of its list start at 0 and so count as open. Without these
    // entries CheckGuideIsDone would take them for done.
    for (const auto& guide : JsonDB::guide_configDBDict)
        guideStateDic.set(guide.key, 0);
    if (!states)
        return;
    for (const Ref<TaskGuideDone::GuideState>& state : states->nList)
        guideStateDic.set(state->nID, state->nState);
    // The running guide has left guideQueue and its state may still be 0, so queueing now could
    // add it a second time.
    if (!isGuiding)
        queueMissed(*this);
}

bool GuideManagerLogic::CheckGuideIsDone(int32_t identify) const
{
    // An unknown id falls back to Finished. BrokenOff (1) is above 0 as well, so a guide reported
    // as broken off counts as done too.
    return guideStateDic.get(identify, Finished) > 0;
}

bool GuideManagerLogic::CheckNeedAddGuide(int32_t identify) const
{
    if (CheckGuideIsDone(identify))
        return false;
    const Ref<guide_configDB> guide = JsonDB::Get_guide_configDB(identify);
    return guide && Global::mInterClient->nVersion >= guide->_version;
}

bool GuideManagerLogic::CheckAllGuideEnd() const
{
    for (const auto& state : guideStateDic)
        if (state.value < 1)
            return false;
    return true;
}

int32_t GuideManagerLogic::GetTaskGuideId(int32_t taskId, int32_t state) const
{
    // A main task picks its guide by state: state 1200 gives guide 1200 whatever the task's id.
    // Another task 5001 gives 5001 in any state.
    return InterMsg::InterTask::IsMainTask(taskId) ? state : taskId;
}

int32_t GuideManagerLogic::GetLevelGuideId() const
{
    return Global::mInterClient->mMainCharacter->mLevel * guidesPerLevel;
}

bool GuideManagerLogic::CheckMapCanGuide() const
{
    const Ref<InterClient>& client = Global::mInterClient;
    return client && client->mMap && guideMapList.contains(client->mMap->mMap_ID);
}

bool GuideManagerLogic::CheckNextGuide() const
{
    return !guideQueue.empty() && !isGuiding && CheckMapCanGuide();
}

static void dequeue(const List<int32_t>& queue, int32_t& head)
{
    if (queue.empty())
        return;
    head = queue.front();
    queue.removeAt(0);
}

void GuideManagerLogic::DequeueGuide()
{
    dequeue(guideQueue, guideId);
}

void GuideManagerLogic::StartGuide()
{
    const auto begin = make<TaskGuideDone::C_S_BeginGuide>();
    begin->nID = guideId;
    Global::SendLuaMsg("task", 107, begin);
}

bool GuideManagerLogic::CheckNextGuideStep() const
{
    return !guideStepQueue.empty() && isGuiding && CheckMapCanGuide();
}

void GuideManagerLogic::DequeueGuideStep()
{
    dequeue(guideStepQueue, guideStep);
}

void GuideManagerLogic::DoNextGuideStep()
{
    // Having no step left and standing on a map without guides both end a running guide as
    // Finished. If none runs, a late call does nothing.
    if (!CheckNextGuideStep()) {
        if (isGuiding)
            EndGuide(Finished);
        return;
    }
    DequeueGuideStep();
    if (const Ref<guide_step_configDB> step = JsonDB::Get_guide_step_configDB(guideStep))
        return MsgDispatch::SendMsg(GuidePanelData_DoGuideStep, step);
    LoggerHelper::Error(fmt::format("guide {} has no step {}", guideId, guideStep));
    EndGuide(BrokenOff);
}

static void reportEnd(int32_t id, int32_t state)
{
    const auto done = make<TaskGuideDone::GuideDone>();
    done->nID = id;
    done->nDoneState = state;
    Global::SendLuaMsg("task", 106, done);
}

void GuideManagerLogic::GiveUpWaiting(int32_t id)
{
    // Locally the guide becomes Finished although the server hears BrokenOff: here a value above 0
    // is enough to keep it from being queued again.
    guideQueue.remove(id);
    guideStateDic.set(id, Finished);
    reportEnd(id, BrokenOff);
}

void GuideManagerLogic::EndGuide(int32_t state, int32_t id, bool disconnected)
{
    // Read before ClearEndGuide sets guideId to 0, as the table lookup below needs it too.
    const int32_t ended = id > 0 ? id : guideId;
    if (!disconnected)
        reportEnd(ended, state == Finished ? Finished : BrokenOff);
    ClearEndGuide();
    CloseGuideTipPanel(true);
    // This must follow ClearEndGuide, since CheckNextGuide is false while isGuiding is set. The
    // main task goes on by itself only if no other guide can start now.
    if (CheckNextGuide())
        return;
    const Ref<guide_configDB> guide = JsonDB::guide_configDBDict.get(ended);
    if (guide && guide->_auto_do_task > 0)
        XmlDataParse::mInstance->StartToDoTask(InterMsg::InterTask::mainTask);
}

void GuideManagerLogic::ClearEndGuide()
{
    // Even a broken-off guide is marked, so it isn't queued again before the server sends new
    // states.
    guideStateDic.set(guideId, Finished);
    isGuiding = false;
    guideStepQueue.clear();
    guideId = guideStep = 0;
    guideType = GuideType::None;
    guideStepEnd = false;
}

void GuideManagerLogic::ClearGuideCache()
{
    // Sends nothing to the server and leaves the tip open, so a running guide has to go through
    // EndGuide first.
    ClearEndGuide();
    guideQueue.clear();
    allBtnDic.clear();
    isInit = false;
}

bool GuideManagerLogic::CheckIsGuideInPanel(GuideIdentify identify) const
{
    return isGuiding && guideStep == int32_t(identify) && CheckGuideIsDone(guideStep);
}

bool GuideManagerLogic::CheckLastStepIsOpenPanel(int32_t panelId) const
{
    const Ref<guide_step_configDB> step = runningStep();
    if (!step || GuideType(step->_guide_type) != GuideType::OpenPanel ||
        step->_guide_open_panel != panelId)
        return false;
    LoggerHelper::Info(fmt::format("guideStep --> {}panelId --> {}", guideStep, panelId));
    return true;
}

void GuideManagerLogic::AddGuideAllBtnDic(int32_t step, const Ref<Node>& target,
                                          const Callback<>& clickFunc, bool needNext)
{
    const auto param = make<GuideTipParam>();
    param->step = step;
    param->target = target;
    // Captures no reference to this logic: the callback is stored in a table of the same logic,
    // which it would keep alive.
    param->clickFunc = [clickFunc, needNext] {
        ModelManager::Get<GuideManagerLogic>()->useTarget(clickFunc, needNext);
    };
    allBtnDic.set(step, param);
}

void GuideManagerLogic::useTarget(const Callback<>& clickFunc, bool needNext)
{
    // Set before clickFunc, because the tap may close the button's window, and CheckNeedEndGuide
    // would then break the guide off.
    guideStepEnd = true;
    // After the last step the guide ends before the tap takes effect, and clickFunc still runs.
    // Otherwise the tip is just hidden, for the next step to reuse.
    if (!CheckNextGuideStep())
        EndGuide(Finished);
    else if (guideType == GuideType::Tip)
        CloseGuideTipPanel(false);
    clickFunc();
    if (needNext)
        DoNextGuideStep();
}

Ref<GuideTipParam> GuideManagerLogic::CheckAllBtnDicParam(int32_t step)
{
    const Ref<GuideTipParam> param = allBtnDic.get(step);
    if (param && param->target)
        return param;
    // Asking has a side effect: callers must stop on null, since the guide has already ended.
    EndGuide(BrokenOff);
    return nullptr;
}

bool GuideManagerLogic::hasButton(int32_t step) const
{
    const Ref<GuideTipParam> param = allBtnDic.get(step);
    // A node that is being destroyed may still exist for a moment, so dying() is checked too.
    return param && param->target && !param->target->dying();
}

void GuideManagerLogic::StepBack()
{
    const Ref<guide_configDB> guide = JsonDB::guide_configDBDict.get(guideId);
    if (!guide || guideStepEnd)
        return;
    // With steps 11, 12, 13, 14, the guide at 13 and the button of 12 gone, index goes from 1 to
    // 0. The queue becomes 11 to 14 again and the guide resumes at 11. At the first step index
    // starts at -1 and the guide breaks off.
    const List<int32_t> steps = TableText::numbers(guide->_step);
    int32_t index = steps.indexOf(guideStep) - 1;
    while (index >= 0 && !hasButton(steps[index]))
        --index;
    const auto before = index < 0 ? nullptr : JsonDB::Get_guide_step_configDB(steps[index]);
    if (!before || GuideType(before->_guide_type) != GuideType::Tip)
        return EndGuide(BrokenOff);
    guideStepQueue.clear();
    for (; index < steps.size(); ++index)
        guideStepQueue.add(steps[index]);
    DoNextGuideStep();
}

bool GuideManagerLogic::CheckNeedEndGuide()
{
    // Once the step is done, losing its button is expected and the guide goes on.
    if (!isGuiding || guideStepEnd || hasButton(guideStep))
        return false;
    EndGuide(BrokenOff);
    return true;
}

void GuideManagerLogic::CloseGuideTipPanel(bool needDestroy)
{
    MsgDispatch::SendMsg(GuidePanelData_CloseGuideTip, needDestroy);
}

void GuideManagerLogic::GuideUnlockFinish()
{
    GuidePanelData& view = *GuidePanelData::GetInstance();
    // Two countdowns would call DoNextGuideStep twice and skip a step, so an earlier one is
    // stopped.
    view.stopRoutine(view.unlockCountDownEffect);
    view.unlockCountDownEffect = view.startRoutine(UnlockCountDownEffect());
}

Routine GuideManagerLogic::UnlockCountDownEffect()
{
    const Ref self(this);  // the return to the login may drop this logic meanwhile
    co_await seconds(0.5);
    guideStepEnd = true;
    UIManager::Close("unlockpanel");
    DoNextGuideStep();
}

int32_t GuideManagerLogic::CheckIsUnlockSkill(int32_t targetId) const
{
    switch (GuideIdentify(targetId)) {
    case GuideIdentify::GuideUnlockSkill_1: return 0;
    case GuideIdentify::GuideUnlockSkill_2: return 1;
    case GuideIdentify::GuideUnlockSkill_3: return 2;
    case GuideIdentify::GuideUnlockSkill_4: return 3;
    case GuideIdentify::GuideUnlockSkillGod: return 6;
    default: return -1;
    }
}

bool GuideManagerLogic::NeedLockRightDownSwitch() const
{
    const Ref<guide_step_configDB> step = runningStep();
    // A step that leads to a skill needs the combat pad in sight, so it doesn't hold the pad back.
    return step && CheckIsUnlockSkill(step->_guide_move_target_id) < 0;
}

bool GuideManagerLogic::CheckGuideNeedStopAutoDoTask(int32_t taskId, int32_t state) const
{
    // A guide that is still open for the task or the level blocks too, even before it is queued.
    return isGuiding || CheckNeedAddGuide(GetTaskGuideId(taskId, state)) ||
           CheckNeedAddGuide(GetLevelGuideId());
}

Ref<guide_step_configDB> GuideManagerLogic::runningStep() const
{
    return isGuiding ? JsonDB::Get_guide_step_configDB(guideStep) : nullptr;
}

}
