/*
 * Fills the list of tasks from the task map and keeps one row logic for each task shown. A refresh
 * filters and orders the tasks, rebuilds the rows, marks the one last clicked, announces whether a
 * fairyland task is there and gives the guides their targets. Rows for goals live in a map of
 * their own, which notices change and a refresh leaves alone. The view forwards its calls to the
 * logic that onCreate pairs with it. Layout runs from either grid to the table and from there to
 * the scroll view.
 */
#include "tasks/list/mini_task_panel_data.h"

#include "actors/effects/interface_particles.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/events/mouse_event_dispatch.h"
#include "core/global.h"
#include "engine/widgets/panel.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_panel_data.h"
#include "messages/AchieveSystem.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/guide_step_configDB.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "tasks/list/mini_task_controller_data.h"
#include "tasks/list/task_help.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;
using LogicLibrary::GuideManagerLogic;
using LogicLibrary::MiniTaskPanelLogic;

namespace {

// The kinds of tasks, in the order of ClickTaskType.
constexpr std::pair<const char*, bool (*)(int32_t)> clickableKinds[] = {
    {"Main", InterTask::IsMainTask},     {"Branch", InterTask::IsBranchTask},
    {"Reward", InterTask::IsRewardTask}, {"Border", InterTask::IsBorderTask},
    {"Guild", InterTask::IsGuildTask},
};

// A border task whose mParam_4 is 0 is kept out of the list and gives the hand nothing to point
// at.
bool isOnlyOffered(const TaskData& task)
{
    return InterTask::IsBorderTask(task.mTaskID) && task.mParam_4 == 0;
}

// Task 4001 doesn't count even when its mParam_4 is 1; the other border tasks do at that value.
bool leadsToFairyland(const Ref<TaskData>& task)
{
    constexpr int32_t firstBorderTask = 4001;
    return InterTask::IsBorderTask(task->mTaskID) && task->mParam_4 == 1 &&
           task->mTaskID != firstBorderTask;
}

// Returns whether the list has a task at which the hand may point. While the main task waits for a
// level, only a reward task will do.
bool hasTaskToHintAt()
{
    // The flags are gathered over the whole map, since the answer depends on tasks that may come
    // in any order. With a waiting main task and one branch task, hasAny is true, but mainWaits
    // selects hasRewardTask, which is false, so the hand stays away.
    bool hasAny = false, hasRewardTask = false, mainWaits = false;
    for (const auto& entry : XmlDataParse::mInstance->mTaskMap) {
        hasAny |= !isOnlyOffered(*entry.value);
        hasRewardTask |= InterTask::IsRewardTask(entry.key);
        mainWaits |= InterTask::IsMainTask(entry.key) && entry.value->waitsForLevel();
    }
    return mainWaits ? hasRewardTask : hasAny;
}

// Compares ids only, so a task whose state or text has changed still counts as the same one. A row
// without a task matches nothing.
bool shows(const MiniTaskPanelLogic::Row& row, const Ref<TaskData>& task)
{
    return row->GetTaskData() && row->GetTaskData()->mTaskID == task->mTaskID;
}

}

void MiniTaskPanelData::onCreate()
{
    Intance = this;
    pairWith("MiniTaskPanelLogic", "MiniTaskPanelData_Awake");
    // What the hand depends on, such as scrolling, a running guide or the hero's present task, is
    // polled here, so no event has to report those changes.
    callEvery("CheckZhiYinActive", 0, 0.1f);
}

void MiniTaskPanelData::onStart()
{
    GetLogic<MiniTaskPanelLogic>()->LogicStart();
}

void MiniTaskPanelData::onDestroy()
{
    GetLogic<MiniTaskPanelLogic>()->LogicOnDestroy();
}

void MiniTaskPanelData::Refresh()
{
    GetLogic<MiniTaskPanelLogic>()->LogicRefresh();
}

void MiniTaskPanelData::ClickFirstTask(ClickTaskType type)
{
    GetLogic<MiniTaskPanelLogic>()->LogicClickFirstTask(type);
}

void MiniTaskPanelData::CheckZhiYinActive()
{
    GetLogic<MiniTaskPanelLogic>()->LogicCheckZhiYinActive();
}

void MiniTaskPanelData::OnPressTip()
{
    GetLogic<MiniTaskPanelLogic>()->LogicOnPressTip();
}

MiniTaskPanelLogic::MiniTaskPanelLogic() : ViewLogic("MiniTaskPanelData_Awake") {}

void MiniTaskPanelLogic::bind()
{
    // A new level can release a task that waited for it, which changes both the order and the
    // marking. Hence a level-up rebuilds the list just as entering the game does.
    listen(LocalMsgType::ENTER_GAME_OVER, &MiniTaskPanelLogic::LogicRefresh);
    listen(LocalMsgType::LEVELUP, &MiniTaskPanelLogic::LogicRefresh);
    listen(LocalMsgType::Mouse_Click, &MiniTaskPanelLogic::OnMouseEvent);
    listen(LocalMsgType::ResetGameData, &MiniTaskPanelLogic::OnResetGameData);
    listen(InterMsg::InterProtocol::cNotifyMapEnter, &MiniTaskPanelLogic::endFlyShoesGuide);
    listen("TargetPanelLoigc_UpTargetTask", &MiniTaskPanelLogic::UpdateTargetTask);
    listen("MiniTaskPanelData_SetClip", &MiniTaskPanelLogic::ClipParticle);
    listen(1002, 10, &MiniTaskPanelLogic::OnTaskEffect);
    listen(1002, 11, &MiniTaskPanelLogic::ShowTaskHelp);
    // The table holds both grids, so a change in the height of either one must move the other.
    // Only when the table has settled does layOut adjust the surroundings.
    for (const Ref<Grid>& grid : {Data->itemGrid, Data->targetItemGrid})
        grid->repositioned.add({Data->itemTotalTable, &Table::repositionLater});
    Data->itemTotalTable->repositioned.add({Data, [this] { layOut(); }});
}

void MiniTaskPanelLogic::LogicStart()
{
    LogicRefresh();
    frameEffect.show("effect_taskfarme", Data->selectEffectParent);
}

// Drops the rows. They and the list hold each other, so neither would ever be freed.
void MiniTaskPanelLogic::LogicOnDestroy()
{
    itemLogicList.clear();
    targetTaskLogicDic.clear();
}

void MiniTaskPanelLogic::LogicRefresh()
{
    // Cleared before the early return, so the flag is also false when there are no tasks to read.
    isShowFairylandBtn = false;
    if (!Data || !XmlDataParse::mInstance || !XmlDataParse::mInstance->mTaskMap)
        return;
    const List<Ref<TaskData>> tasks = listedTasks();
    // Must run before PrepareItem, which replaces the rows compared here. Rows for tasks 7 and 9
    // match tasks 7 and 9, and the scroll position stays; 9 and 7, or 7 alone, don't match, and
    // the list jumps to its top.
    const bool listsOthers = !std::ranges::equal(itemLogicList.view(), tasks.view(), shows);
    // Gives exactly as many rows as tasks, which the index in the loop below relies on.
    PrepareItem(tasks.size());
    for (int32_t i = 0; i < tasks.size(); ++i)
        itemLogicList[i]->Init(tasks[i], this);
    // Needs the loop above to be done, since it finds the row by the task that Init gave it.
    markLastClicked();
    isShowFairylandBtn = std::ranges::any_of(tasks.view(), leadsToFairyland);
    MsgDispatch::SendMsg(LocalMsgType::IF_SHOW_FAIRYLAND_BTN, isShowFairylandBtn);
    if (listsOthers)
        scrollToTopSoon();
    InitGuide();
}

void MiniTaskPanelLogic::LogicClickFirstTask(MiniTaskPanelData::ClickTaskType type)
{
    // The cast turns a negative value into a huge one, so this single comparison rejects both
    // ends: -1 as well as 5, the size of the table.
    if (size_t(type) >= std::size(clickableKinds))
        return LoggerHelper::Debug("MiniTaskPanelLogic::谁传了个空的ClickTaskType参数进来");
    const auto& [name, isOfKind] = clickableKinds[size_t(type)];
    // The first match in list order wins. The click goes through the view, so it takes the same
    // path as one by the player.
    for (const Row& row : itemLogicList)
        if (isOfKind(row->GetTaskData()->mTaskID))
            return row->view()->OnItemClick();
    LoggerHelper::Debug(Text("找不到想点击的任务类型:") + name);
    Global::Alert("M_T_P_L_10807", true);
}

void MiniTaskPanelLogic::LogicCheckZhiYinActive()
{
    // Returning here leaves the hand as it last was, shown or hidden.
    if (!Data->node()->activeInTree() || MiniTaskPanelData::FunctionOpen ||
        !XmlDataParse::mInstance)
        return;
    Data->ZhiYinObj->setActive(hasTaskToHintAt() && isFirstRowInSight() &&
                               !DisplayMap::mIsDoingTask() &&
                               !ModelManager::Get<GuideManagerLogic>()->isGuiding);
}

// Returns whether the first row is in sight. The hand always points at the same place, and another
// row may stand there after the player has scrolled.
bool MiniTaskPanelLogic::isFirstRowInSight() const
{
    const Ref<Node> first = itemLogicList.empty() ? nullptr : itemLogicList[0]->view()->node();
    return first && first->activeInTree() &&
           Data->scrollView->node()->component<Panel>()->shows(first->position());
}

void MiniTaskPanelLogic::LogicOnPressTip()
{
    // The release that ends this press flips the flag to true, so the tip stays open until the
    // release after that.
    clickOnce = false;
}

void MiniTaskPanelLogic::OnItemClick(const Row& chosen)
{
    for (const Row& row : itemLogicList)
        row->SetSelect(row == chosen);
    // There is one frame for the whole list. It is hidden when no row is chosen, and otherwise
    // moved under the chosen row.
    Data->selectEffect->setActive(bool(chosen));
    if (!chosen)
        return;
    Data->selectEffect->setParent(chosen->view()->node());
    Data->selectEffect->setLocalPosition({});
    // The frame has just moved to another place in the scroll view, so its particles are clipped
    // anew.
    ClipParticle();
}

void MiniTaskPanelLogic::OnHelpClick(const Row& row)
{
    Data->labelTip->setText(row->GetTaskData()->step()->t_introduction);
    Data->objTipContent->setActive(true);
}

// Returns the tasks in the order of the list. If the main task waits for a level, the next task
// stands above it. Once the business run is open, its row sorts the list anew, and the main task is
// the first again.
List<Ref<TaskData>> MiniTaskPanelLogic::listedTasks()
{
    // The const covers only the handle: the calls below still remove, swap and add entries.
    const List<Ref<TaskData>> tasks = XmlDataParse::mInstance->mTaskMap.values();
    // The single tasks of the business run are dropped because one row, added below, stands for
    // the whole run.
    tasks.removeIf([](const Ref<TaskData>& task) {
        return isOnlyOffered(*task) || InterTask::IsRunBusinessTask(task->mTaskID);
    });
    // Main, branch, reward becomes branch, main, reward while the main task waits. A waiting main
    // task that is alone stays where it is, as there is nothing to swap it with.
    if (tasks.size() > 1 && InterTask::IsMainTask(tasks[0]->mTaskID) && tasks[0]->waitsForLevel())
        std::swap(tasks[0], tasks[1]);
    AddRunBusinessTaskItem(tasks);
    return tasks;
}

// Adds to the caller's list in spite of the const reference. If the run is closed or its table row
// is absent, the list keeps the order it came with.
void MiniTaskPanelLogic::AddRunBusinessTaskItem(const List<Ref<TaskData>>& tasks)
{
    if (!isFunctionOpen(RunBusinessTaskPanelLogic::function) || !JsonDB::Get_taskpublicdefDB(1))
        return;
    const auto run = make<TaskData>();
    // This entry is made afresh at each refresh and isn't taken from the task map, so it is
    // recognised by its special id alone.
    run->mTaskID = RunBusinessTaskPanelLogic::MiniTaskItemSpecialID;
    MiniTaskItemLogic::describeBusinessRun(
        *run, ModelManager::Get<RunBusinessTaskPanelLogic>()->finishTaskCount,
        Global::GetTip("M_T_P_L_10806"));
    tasks.add(run);
    tasks.sort([](const auto& left, const auto& right) { return compareTasks(*left, *right) < 0; });
}

void MiniTaskPanelLogic::PrepareItem(int32_t needCount)
{
    // Resets the surplus rows while the old list still leads to them. With five rows and a need of
    // three, these are rows 3 and 4, counted from 0.
    for (int32_t i = needCount; i < itemLogicList.size(); ++i)
        itemLogicList[i]->view()->ResetTask(false);
    itemLogicList.clear();
    for (const Ref<MiniTaskItemData>& row :
         showRows(Data->itemGrid, Data->itemBlueprint, needCount))
        itemLogicList.add(row->logic());
}

void MiniTaskPanelLogic::markLastClicked()
{
    // Stays null if the last clicked task is gone or waits for a level; OnItemClick then clears
    // the mark from every row and hides the frame.
    Row marked;
    for (const Row& row : itemLogicList)
        if (const Ref<TaskData> task = row->GetTaskData();
            task->mTaskID == XmlDataParse::mInstance->lastClickTaskID && !task->waitsForLevel())
            marked = row;
    OnItemClick(marked);
}

void MiniTaskPanelLogic::scrollToTopSoon()
{
    scrollReset.after(0, {Data->scrollView, &ScrollView::resetPosition});
}

void MiniTaskPanelLogic::layOut()
{
    // The list may stand outside such a frame; then only the scroll view is adjusted.
    if (const auto frame = Data->node()->above<MiniTaskControllerData>())
        frame->logic()->ChangeTaskMsgPos();
    Data->scrollView->confine(true);
}

void MiniTaskPanelLogic::ClipParticle()
{
    // Also called by an event, so the view may be absent, and so may the clipper.
    if (const auto clipper =
            Data ? Data->scrollView->node()->component<ParticleSystemClipper>() : nullptr)
        clipper->Clip();
}

// Tells the guides where the button for flying and the first reward task are. They look no further
// down the list than that task.
void MiniTaskPanelLogic::InitGuide()
{
    // The exchange runs only for a row whose button is active, so if rows 2 and 4 have one, only
    // row 2 is offered. A reward row may still offer its own button before the loop ends there.
    bool hasSeenShoes = false;
    for (const Row& row : itemLogicList) {
        if (row->view()->flyShoes_btn->node()->active() && !std::exchange(hasSeenShoes, true))
            offerFlyShoesGuide(row);
        if (InterTask::IsRewardTask(row->GetTaskData()->mTaskID))
            return aimRewardGuide(row);
    }
}

void MiniTaskPanelLogic::offerFlyShoesGuide(const Row& row)
{
    constexpr int32_t guide = GuideManagerLogic::flyShoesGuide;
    const auto guides = ModelManager::Get<GuideManagerLogic>();
    // Each refresh comes through here, so without this check the guide would be queued again and
    // again.
    if (guides->CheckGuideIsDone(guide) || guides->guideId == guide ||
        guides->guideQueue.contains(guide))
        return;
    LoggerHelper::Debug("flyEnqueue.........");
    GuidePanelData::GetInstance()->EnqueueFlyShoesGuide();
    // The guide gets this separate node as its target, so it must be moved onto the button first.
    Data->flyshoesGuideTf->setPosition(row->view()->flyShoes_btn->node()->position());
    guides->AddGuideAllBtnDic(guide, Data->flyshoesGuideTf,
                              {row->view(), &MiniTaskItemData::FlyShoesClick}, false);
}

// Ends the guide to the flying shoes if the hero has reached the task's map without them.
void MiniTaskPanelLogic::endFlyShoesGuide()
{
    const auto guides = ModelManager::Get<GuideManagerLogic>();
    if (guides->guideId != GuideManagerLogic::flyShoesGuide)
        return;
    const auto offered = std::ranges::find_if(itemLogicList.view(), [](const Row& row) {
        return row->view()->flyShoes_btn->node()->active();
    });
    // The underscore makes the map's id match as a whole: on map 1 the prefix is "1_", which fits
    // "1_30_40" but not "12_30_40".
    if (offered != itemLogicList.view().end() &&
        (*offered)->GetTaskData()->step()->t_flyShoes.starts_with(Global::GetMapID() + "_"))
        guides->EndGuide(GuideManagerLogic::BrokenOff);
}

void MiniTaskPanelLogic::aimRewardGuide(const Row& row)
{
    constexpr auto unlocking = int32_t(GuideIdentify::GuideUnlockRewardTask);
    const auto guides = ModelManager::Get<GuideManagerLogic>();
    const Ref<Node> target = row->view()->node();
    // Only the first unlocking step that aims at the reward task is given this row; the loop ends
    // there.
    for (const auto& step : JsonDB::guide_step_configDBDict)
        if (GuideType(step.value->_guide_type) == GuideType::Unlock &&
            step.value->_guide_move_target_id == unlocking) {
            guides->AddGuideAllBtnDic(step.value->_id, target, {}, false);
            break;
        }
    // The callback runs after this method has returned, so it holds its own references to the list
    // and the row.
    const Callback<> scrollThere = {
        target, [list = Data, target] {
            list->scrollView->setOffset(
                {0, Global::GetScrollBarValue(list->itemGrid, list->scrollView, target)});
        }};
    // Two guides share the row: this one scrolls to it, the next one clicks it.
    guides->AddGuideAllBtnDic(unlocking, target, scrollThere, false);
    guides->AddGuideAllBtnDic(int32_t(GuideIdentify::GuideRewardTask), target,
                              {row->view(), &MiniTaskItemData::OnItemClick}, false);
}

void MiniTaskPanelLogic::UpdateTargetTask(const Ref<AchieveSystem::S_C_TaskDisplayAch>& notice)
{
    enum { Add = 1, Remove = 2 };
    if (!notice || !Data)
        return;
    for (const auto& goal : notice->displayList) {
        // An Add for a goal that already has a row makes no second one and just updates it below.
        // A goal with another flag and no row is skipped.
        if (goal->flag == Add && !targetTaskLogicDic.has(goal->achieveID))
            targetTaskLogicDic.set(goal->achieveID,
                                   Global::AddWidget<MiniTaskItemData>(Data->targetItemGrid->node(),
                                                                       Data->itemBlueprint->node())
                                       ->logic());
        const Row row = targetTaskLogicDic.get(goal->achieveID);
        if (row && goal->flag == Remove) {
            destroy(row->view()->node());
            targetTaskLogicDic.remove(goal->achieveID);
        } else if (row)
            row->InitTargetData(goal);
    }
    // Once after the loop is enough, however many goals came or went.
    Data->targetItemGrid->repositionLater();
}

void MiniTaskPanelLogic::ShowTaskHelp(const Ref<TaskInfoSpace::Taskfunclist>& buttons)
{
    // An empty list of buttons leaves a box that is already open in place.
    if (!Data || buttons->funclist.empty())
        return;
    // The old box goes first, so no two are open at once.
    destroy(helpBox);
    const auto help =
        Global::AddWidget<TaskHelp>(Data->taskHelpParent, Data->taskHelpBlueprint->node());
    helpBox = help->node();
    help->node()->setLocalPosition({415, -250});
    help->Init(buttons);
}

void MiniTaskPanelLogic::OnTaskEffect(const Ref<TaskInfoSpace::TaskStateEffect>& effect)
{
    if (Data && TaskEffect(effect->nTaskEffect) == TaskEffect::Finished &&
        InterTask::IsMainTask(effect->nTaskID))
        scrollToTopSoon();
}

void MiniTaskPanelLogic::OnMouseEvent(int32_t code)
{
    if (!Data || code != MouseEventDispatch::TYPE_LEFT_UP || !Data->objTipContent->active())
        return;
    // With the tip open and the flag false, the first release sets it to true and the tip stays.
    // The second sets it back to false and closes the tip, which leaves the flag ready for the
    // next opening.
    clickOnce = !clickOnce;
    Data->objTipContent->setActive(clickOnce);
}

void MiniTaskPanelLogic::OnResetGameData()
{
    if (!Data)
        return;
    OnItemClick(nullptr);
    // Goals change only through notices, so a refresh wouldn't remove these rows, and a later Add
    // with the same id would find the old one.
    for (const auto& target : targetTaskLogicDic)
        destroy(target.value->view()->node());
    targetTaskLogicDic.clear();
    scrollToTopSoon();
}
