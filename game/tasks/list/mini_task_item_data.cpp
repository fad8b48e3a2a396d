/*
 * Runs one row of the task list and its press animation. MiniTaskItemData is the view and forwards
 * taps to MiniTaskItemLogic, which shows either a task, set by Init, or a goal, set by
 * InitTargetData. For tasks the texts live in the shared TaskData: the describe functions rewrite
 * name and description there, and RefreshShow then draws them. A tap on an ordinary task only
 * sends a request, and CheckTaskState carries on when the server's answer arrives.
 */
#include "tasks/list/mini_task_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/base/clock.h"
#include "guides/guide_manager_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/AchieveSystem.h"
#include "messages/TaskRunBusiness.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/achievementDB.h"
#include "tables/achievement_attrDB.h"
#include "tasks/business/business_task.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "tasks/control/link.h"
#include "tasks/list/goal_text.h"
#include "tasks/list/mini_task_panel_data.h"
#include "tasks/list/task_fly_shoes_logic.h"
#include "tasks/model/task_data.h"
#include "tasks/model/task_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/color_format_helper.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;
using LogicLibrary::GuideManagerLogic;
using LogicLibrary::MiniTaskItemLogic;
using Business = LogicLibrary::RunBusinessTaskPanelLogic;

namespace {

// Covers both the entry that stands for the business run as a whole and the single tasks of a run.
bool isBusinessEntry(int32_t id)
{
    return id == Business::MiniTaskItemSpecialID || InterTask::IsRunBusinessTask(id);
}

bool isRingTask(int32_t id)
{
    return InterTask::IsRewardTask(id) || InterTask::IsGuildTask(id);
}

bool anyBusinessTaskIsReady()
{
    // Both conditions must hold for the same task, mState being Done and mParam_2 being Ready. The
    // first such task settles it.
    for (const auto& entry : XmlDataParse::mInstance->mTaskMap)
        if (InterTask::IsRunBusinessTask(entry.key) && entry.value->mState == BusinessTask::Done &&
            entry.value->mParam_2 == BusinessTask::Ready)
            return true;
    return false;
}

}

void MiniTaskItemData::onCreate()
{
    objEffect->setActive(false);
    if (!selectEffectName.empty())
        selectEffect.show(selectEffectName, objEffect->component<Sprite>());
    // Called for its side effect: it pairs the view with its logic if nobody has asked for the
    // logic yet.
    logic();
}

Ref<MiniTaskItemLogic> MiniTaskItemData::logic()
{
    // Pairing on first use lets callers such as ResetTask reach the logic even before onCreate has
    // run.
    if (!typeObj)
        pairWith("MiniTaskItemLogic", "MiniTaskItemData_Awake");
    return GetLogic<MiniTaskItemLogic>();
}

void MiniTaskItemData::ResetTask(bool active)
{
    logic()->LogicOnReset(active);
}

void MiniTaskItemData::OnItemClick()
{
    logic()->LogicOnItemClick();
}

void MiniTaskItemData::OnItemClickEndGuide()
{
    if (const auto guides = ModelManager::Get<GuideManagerLogic>(); guides->isGuiding)
        guides->EndGuide(GuideManagerLogic::BrokenOff);
}

void MiniTaskItemData::FlyShoesClick()
{
    logic()->LogicFlyShoesClick();
}

void MiniTaskItemData::OneKeyClick()
{
    logic()->LogicOneKeyClick();
}

void MiniTaskItemData::OnHelpCLick()
{
    logic()->LogicOnHelpClick();
}

MiniTaskItemLogic::MiniTaskItemLogic() : ViewLogic("MiniTaskItemData_Awake") {}

void MiniTaskItemLogic::bind()
{
    // Each bound row hears these messages, so the handlers must first check whether the message
    // concerns their own task.
    listen(InterMsg::InterProtocol::cRes_Task_Forbit_Staus, &MiniTaskItemLogic::CheckTaskState);
    listen(Business::UPDATE_FINISH_TASK_COUNT, &MiniTaskItemLogic::UpdateFinishTaskCount);
}

void MiniTaskItemLogic::Init(const Ref<TaskData>& entry, const Ref<MiniTaskPanelLogic>& list)
{
    taskData = entry;
    panelLogic = list;
    // A row that is used for another task doesn't inherit the waiting time of the last one.
    nextFlightTime = 0;
    RefreshShow();
}

void MiniTaskItemLogic::InitTargetData(const Ref<AchieveSystem::TaskDisplayAchInfo>& info)
{
    targetInfo = info;
    Data->flyShoes_btn->node()->setActive(false);
    const Ref<achievementDB> goal = JsonDB::Get_achievementDB(info->achieveID);
    // A missing goal also gives a null page, so the one test below covers both. In that case the
    // row keeps its old texts.
    const Ref<achievement_attrDB> page =
        goal ? JsonDB::Get_achievement_attrDB(goal->_t_page) : nullptr;
    if (!page)
        return;
    // With 3 points out of 10 this reads "3/10" between the colour tags. goalText judges each side
    // by itself, so one may be a plain number and the other a level with rebirths.
    const Text progress = "[FFFFFFFF]" + goalText(*goal, info->exp) + "/" +
                          goalText(*goal, goal->_t_task_param1) + "[-]";
    Data->taskName->setText("[e137e8]" + Global::GetTip("M_T_I_6") + "[-][E5E303FF]" + page->_name);
    Data->labelContent->setText("[E6D9BE]" +
                                StringHelper::BuildStringFormat(goal->_t_name, progress) + "[-]");
}

void MiniTaskItemLogic::LogicOnReset(bool active)
{
    // Forgets the task even if the row stays active. Without a task isShown is false, so messages
    // and refreshes have no effect until Init gives it a new one.
    taskData = nullptr;
    Data->node()->setActive(active);
}

void MiniTaskItemLogic::RefreshShow()
{
    // Returns before any widget is touched, so an inactive row or one without a description keeps
    // what it showed.
    if (!isShown() || taskData->mDesp.empty())
        return;
    const TaskData& task = *taskData;
    Data->OneKeyObj->setActive(Data->ShowOnKeyBtn && isRingTask(task.mTaskID));
    Data->flyShoes_btn->node()->setActive(IsShowFlyShoes());
    Data->help_btn->node()->setActive(NeedShowBorderTip());
    Data->taskName->setText(InterTask::GetTaskColor(task.mTaskID) +
                            InterTask::GetTaskTypeDesc(task.mTaskID) + "[-][E5E303FF]" +
                            task.mName + stepSuffix());
    // Drops the first line of the description, since the name has its own label: "Mill\nFind the
    // miller" becomes "Find the miller". Without a line break, find returns npos, npos + 1 wraps
    // round to 0, and the whole text stays.
    if (!task.waitsForLevel())
        return Data->labelContent->setText(task.mDesp.substr(task.mDesp.find('\n') + 1));
    Data->labelContent->setText(Global::GetTip(InterTask::IsMainTask(task.mTaskID)
                                                   ? "TIP_MINITASK_MAINUPLEVELTIP"
                                                   : "TIP_MINITASK_UPLEVELTIP"));
    // A task that waits for a higher level can't be going on, so the mark is taken back if it was
    // set for this one.
    if (DisplayMap::mIsDoingTaskID == task.mTaskID)
        DisplayMap::setMIsDoingTask(false);
}

void MiniTaskItemLogic::SetSelect(bool on)
{
    // A row without an effect of its own leaves the node as it is.
    if (!Data->selectEffectName.empty())
        Data->objEffect->setActive(on);
}

Ref<TaskData> MiniTaskItemLogic::GetTaskData() const
{
    return taskData;
}

Ref<MiniTaskItemData> MiniTaskItemLogic::view() const
{
    return Data;
}

// Opens what the row stands for. Most tasks start only when the server has agreed, so they are
// first asked for.
void MiniTaskItemLogic::LogicOnItemClick()
{
    // Comes first because a row for a goal needs no taskData, which the lines below read
    // unchecked.
    if (targetInfo)
        return openTarget();
    MiniTaskPanelData::FunctionOpen = false;
    const int32_t id = taskData->mTaskID;
    const Text& words = Data->labelContent->text();
    // The panel gets the id if the row is a single business task, and an empty value if it stands
    // for the whole run.
    if (isBusinessEntry(id))
        SystemOpenUtil::OpenPanel(Business::function,
                                  InterTask::IsRunBusinessTask(id) ? Value(id) : Value());
    else if (InterTask::IsLoopTask(id))
        XmlDataParse::mInstance->ParseLinkText(holds(words, "[url=") ? lastLinkIn(words) : words);
    else
        Global::mInterClient->TaskClick(id, "");
}

void MiniTaskItemLogic::LogicFlyShoesClick()
{
    if (!isShown() || Clock::gameTime() < nextFlightTime)
        return;
    // Allows one flight a second: after a tap at 20.0, taps before 21.0 are ignored.
    nextFlightTime = Clock::gameTime() + 1;
    ModelManager::Get<TaskFlyShoesLogic>()->RequestqUseFlyingShoes(taskData->step()->t_flyShoes,
                                                                   taskData->mTaskID);
}

void MiniTaskItemLogic::LogicOneKeyClick()
{
    if (taskData && isRingTask(taskData->mTaskID))
        SystemOpenUtil::OpenPanel(InterTask::IsRewardTask(taskData->mTaskID)
                                      ? FunctionId::rewardTasks
                                      : FunctionId::guildTasks);
}

void MiniTaskItemLogic::LogicOnHelpClick()
{
    panelLogic->OnHelpClick(this);
}

// Only writes into the entry, and the caller has to refresh the row. The description gets a
// heading as its first line, which RefreshShow cuts off again. With 3 of 10 tasks done the tip
// receives 3 and 10; with 10 done the closing text is used, and readyMark is left out even if a
// task is ready.
void MiniTaskItemLogic::describeBusinessRun(TaskData& entry, int32_t done, const Text& readyMark)
{
    const int32_t limit = BusinessTask::tasksInRun();
    const Text highlight =
        done < limit && anyBusinessTaskIsReady()
            ? ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::green_lihgt_6, true) + readyMark
            : "";
    entry.mName = Global::GetTip("D_C_L_10785");
    entry.mDesp =
        InterTask::GetTaskColor(entry.mTaskID) + entry.mName + highlight + "[-]\n" +
        (done < limit ? Global::GetTip("TIP_RUNBUSINESSTASKMINITASKITEM_TEXT", done, limit)
                      : Global::GetTip("TIP_RUNBUSINESSTASKMINITASKITEM_FINISHTEXT"));
}

// Returns whether this row is the one to stand out. Without the player's own character or a task,
// the effect is switched off as well.
bool MiniTaskItemLogic::RefreshTaskEffect()
{
    if (!world::self() || !taskData) {
        HideTaskEffect();
        return false;
    }
    // Once a task has been clicked, only the answer counts, and the effect itself isn't touched
    // here.
    if (const int32_t chosen = XmlDataParse::mInstance->lastClickTaskID; chosen > 0)
        return chosen == taskData->mTaskID;
    // Every task glows except a main task that waits for a higher level.
    const bool glows = !InterTask::IsMainTask(taskData->mTaskID) || !taskData->waitsForLevel();
    Data->objEffect->setActive(glows);
    return glows;
}

void MiniTaskItemLogic::HideTaskEffect()
{
    Data->objEffect->setActive(false);
}

void MiniTaskItemLogic::SetFirstAward(const Text& awards)
{
    // Awards are separated by "|" and their parts by ";". From "1200;5|1300;1" the first award is
    // "1200;5", and showItem gets 1200 and 5. Without a "|" the whole text is the first award.
    const Text first = awards.substr(0, awards.find('|'));
    const List<Text> parts = StringHelper::SplitString(first, ';');
    if (!TaskUtil::IsMyJobReward(first) || BQUtil::ParseInt(parts[0]) < 1)
        return;
    // RefreshShow sets this button anew, so for a ring task the award must be set after the
    // refresh if the button is to stay hidden.
    Data->OneKeyObj->setActive(false);
    showItem(Data->awardTrans, BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1]));
}

bool MiniTaskItemLogic::NeedShowBorderTip() const
{
    return taskData && InterTask::IsBorderTask(taskData->mTaskID) &&
           !taskData->step()->t_introduction.empty();
}

Text MiniTaskItemLogic::ReplaceCLRF(Text text)
{
    // Replaces only the second line break, with ten spaces: in "a\nb\nc" the break at 3 goes and
    // the one at 1 stays. With one break or none the text is unchanged, as the inner npos + 1
    // wraps to 0 and the search simply runs from the start.
    if (const size_t second = text.find('\n', text.find('\n') + 1); second != Text::npos)
        text.replace(second, 1, 10, ' ');
    return text;
}

bool MiniTaskItemLogic::isShown() const
{
    return Data && taskData && Data->node()->active();
}

void MiniTaskItemLogic::CheckTaskState(const ValueMap& answer)
{
    constexpr int32_t refused = 1;
    const auto number = [&](const char* key) { return BQUtil::ParseInt(textOf(answer.get(key))); };
    // The answer reaches all listening rows, and only the one with the same task goes on. Any
    // state other than 1 counts as consent.
    if (!isShown() || number("TaskId") != taskData->mTaskID || number("State") == refused)
        return;
    panelLogic->OnItemClick(this);
    // Hands over a copy of the words, which stays the same even if the label is rewritten while
    // the task starts.
    XmlDataParse::mInstance->StartToGetTask(Text(Data->labelContent->text()), taskData->mTaskID);
}

void MiniTaskItemLogic::UpdateFinishTaskCount(const Ref<TaskRunBusiness::S_C_FinishRing>& notice)
{
    if (!isShown() || !isBusinessEntry(taskData->mTaskID) || !JsonDB::Get_taskpublicdefDB(1))
        return;
    if (InterTask::IsRunBusinessTask(taskData->mTaskID))
        describeBusinessTask(notice->nFinishRing);
    else
        describeBusinessRun(*taskData, notice->nFinishRing,
                            Global::GetTip("M_T_I_L_10805") + "[-]");
    // The describe functions change only the TaskData, so the labels have to be drawn again.
    RefreshShow();
}

void MiniTaskItemLogic::describeBusinessTask(int32_t done)
{
    TaskData& task = *taskData;
    const Ref<TaskXDef> step = task.step();
    // One particular status text is left out; any other is put in brackets.
    const Text status =
        step->t_status_desp == Global::GetTip("B_F_I_1") ? "" : "(" + step->t_status_desp + ")";
    task.mName = Global::GetTip("I_T_10281", done, BusinessTask::tasksInRun());
    task.mDesp = InterTask::GetTaskColor(task.mTaskID) + InterTask::GetTaskPre(task.mTaskID) +
                 task.mName + status + "[-]\n" +
                 replaceAll(step->t_shortdesp, Global::GetTip("F_M_H_L_P_2"),
                            Global::uiMsgReceive->GetCrossServerTaskName(task.mParam_2));
    // Comes last, when the name and the description are complete.
    XmlDataParse::HtmlPaser(taskData);
}

void MiniTaskItemLogic::openTarget()
{
    const Ref<achievementDB> goal = JsonDB::Get_achievementDB(targetInfo->achieveID);
    // A position takes precedence over a panel. A goal that has neither does nothing when tapped.
    if (goal && !goal->_pos.empty())
        XmlDataParse::mInstance->ParseLinkText(goal->_pos);
    else if (goal && goal->_panel_id != 0)
        SystemOpenUtil::OpenPanel(goal->_panel_id);
}

bool MiniTaskItemLogic::IsShowFlyShoes() const
{
    // Reads taskData unchecked, so callers must make sure of it first, as RefreshShow does through
    // isShown.
    return (InterTask::IsMainTask(taskData->mTaskID) || isRingTask(taskData->mTaskID)) &&
           TaskFlyShoesLogic::isDestination(taskData->step()->t_flyShoes) &&
           !taskData->waitsForLevel();
}

Text MiniTaskItemLogic::stepSuffix() const
{
    // Business entries get no status behind their name. For other tasks a status of "2/5" becomes
    // "(2/5)", and an empty one adds no brackets.
    const Text status = isBusinessEntry(taskData->mTaskID) ? "" : taskData->step()->t_status_desp;
    return status.empty() ? "" : "(" + status + ")";
}

void MiniTaskItemScale::onPress(bool down)
{
    // Letting go leads back to 1. The size reached so far stays in now, so a release halfway turns
    // round from there without a jump.
    if (node()->activeInTree())
        glide.start(glideTo(down ? scale : 1));
}

Routine MiniTaskItemScale::glideTo(float wanted)
{
    constexpr float perFrame = 0.01f;
    while (now != wanted) {
        // Moves by at most 0.01 a frame and lands exactly on the goal, which is why the comparison
        // of floats above can end the loop. From 1 to 0.975 the steps are 0.99, 0.98 and 0.975.
        // The time taken depends on the frame rate.
        now = std::clamp(wanted, now - perFrame, now + perFrame);
        tran->setLocalScale({now, now, now});
        co_await nextFrame();
    }
}
