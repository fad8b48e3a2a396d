/*
 * Runs the shelf page of the business run: a row for each active task, the details and buttons of
 * the chosen one, and the next ring award. FreshItems builds the rows from the client's own task
 * list, while the server's panel message brings the finished count, the awards and the limits on
 * calls for help. Only the id of the chosen task is stored; its record is read from its row, so a
 * row must be updated before the details are. The red point of a row also decides which task is
 * chosen next and whether goods can be loaded.
 */
#include "tasks/business/run_business_task_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/new_day.h"
#include "engine/base/clock.h"
#include "engine/widgets/tweener.h"
#include "messages/TaskRunBusiness.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/taskRunBusinessDB.h"
#include "tasks/business/ring_awards.h"
#include "tasks/list/task_fly_shoes_logic.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::RunBusinessTaskPanelLogic;

namespace {

// The sprites of a task that isn't a box: the scroll for its row on the shelf, and the icon for
// the details when it is chosen.
struct ErrandLook {
    const char *scroll, *icon;
};

ErrandLook lookOf(TaskTypeEnum kind)
{
    switch (kind) {
    case TaskTypeEnum::MonsterKilling: return {"img_ps03", "img_jisha"};
    case TaskTypeEnum::TalkWithNPC: return {"img_ps02", "img_NPC4"};
    default: return {"img_ps01", "img_caiji"};
    }
}

void showAtOwnSize(const Ref<Sprite>& sprite, const char* name)
{
    // The name is set first, because the size is taken from the new sprite.
    sprite->setSpriteName(name);
    sprite->fitToPixels();
}

// Starts or ends the bobbing of a chest or scroll. Each begins after a random delay, so that they
// don't move in step.
void letBob(const Ref<Node>& node, bool bobs)
{
    const auto bobbing = node->component<PositionTween>();
    bobbing->delay = Random::between(0.1f, 1.f);
    // This also happens when the bobbing ends, so that a finished task rests at the start position
    // and not wherever the movement stopped.
    bobbing->toBeginning();
    bobbing->setEnabled(bobs);
}

}

void RunBusinessTaskItemData::SetInfo(const BusinessTask::Record& record)
{
    mInfo = record;
    const BusinessTask task = record;
    node()->setName(fmt::format("{}_state|{}", record->mTaskID, record->mState));
    boxTaskMsg_go->setActive(task.isBox());
    reelTaskMsg_go->setActive(!task.isBox());
    taskOver_go->setActive(task.isOver());
    // The point is lit for a task that can be handed in, and for a box under way as soon as the
    // player holds any of its goods. LoadItemClick and ClickNextTask rely on this meaning.
    redPoint_go->setActive(task.isReady() ||
                           (task.isBox() && task.isUnderWay() && task.goodsHeld() > 0));
    letBob(task.isBox() ? boxTaskItemParent_tf : reelTaskMsg_go, !task.isOver());
    // A scroll is done here; what follows concerns the chest alone.
    if (!task.isBox())
        return showAtOwnSize(reed_spr, task.isOver() ? "img_juanxhou" : lookOf(task.kind()).scroll);
    showAtOwnSize(box_spr, task.isOver() ? "baoxiangkai" : "baoxiang");
    // An opened chest no longer shows the goods that it asked for.
    boxTaskItemParent_tf->setActive(!task.isOver());
    showItem(boxTaskItemParent_tf, task.goods(), 0, [](ItemParam& icon) { icon.CanClick = false; });
}

BusinessTask RunBusinessTaskItemData::GetInfo() const
{
    return mInfo;
}

bool RunBusinessTaskItemData::GetRedPointState() const
{
    return redPoint_go->active();
}

void RunBusinessTaskItemData::ShowSelectEffect(bool isShown)
{
    selectEffect_spr->node()->setActive(isShown);
}

void RunBusinessTaskItemData::ClickItem()
{
    // The row sends itself as the argument, and the page receives it in OnClickItem.
    MsgDispatch::SendMsg("RunBusinessTaskItemLua_ClickItem", Ref(this));
}

void RunBusinessTaskPanelData::onCreate()
{
    // An empty state stands in until the server replies, so that a click on the rewards or on the
    // call for help doesn't meet a null reference.
    S_C_OpenPanel = make<TaskRunBusiness::S_C_OpenPanel>();
    tip_lbl->setText(Global::GetTip("TIP_TASKRUNBUSINESS_PANELDOWN"));
    rewardTip_lbl->setText(Global::GetTip("TIP_TASKRUNBUSINESS_PANELREWARDTIP"));
    finishTaskTip_lbl->setText(Global::GetTip("TIP_TASKRUNBUSINESS_FINISHTASKTIP"));
    listen(RunBusinessTaskPanelLogic::UPDATE_RUNBUSINESS_DATA,
           &RunBusinessTaskPanelData::FreshPanel);
    listen(RunBusinessTaskPanelLogic::UPDATE_WHOLE_DATA,
           &RunBusinessTaskPanelData::GetNoticeFreshPanel);
    listen(RunBusinessTaskPanelLogic::UPDATE_HELP_DATA,
           &RunBusinessTaskPanelData::FreshSeekHelpInfo);
    listen(InterMsg::InterProtocol::cNotifyTaskChange,
           &RunBusinessTaskPanelData::Process_TaskChange);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &RunBusinessTaskPanelData::OnItemChange);
    listen("RunBusinessTaskItemLua_ClickItem", &RunBusinessTaskPanelData::OnClickItem);
}

void RunBusinessTaskPanelData::Init(const Value& param)
{
    // The id is only noted here. FreshItems looks for its row once the rows exist.
    locateTaskID = numberIn(param, locateTaskID);
}

void RunBusinessTaskPanelData::onStart()
{
    // The rows don't depend on the server's reply, so they are built before it is requested. The
    // reply comes later through FreshPanel.
    FreshItems();
    requestEachDay(this, &RunBusinessTaskPanelLogic::requestPanel);
}

void RunBusinessTaskPanelData::GoToClick()
{
    selected().goThere();
}

void RunBusinessTaskPanelData::FlyShoseClick()
{
    if (const BusinessTask task = selected(); task.mayTravel())
        ModelManager::Get<LogicLibrary::TaskFlyShoesLogic>()->RequestqUseFlyingShoes(
            task.row()->_t_flyShoes, task.id(), [] { UIManager::Close("bqmenu"); });
}

void RunBusinessTaskPanelData::LoadItemClick()
{
    const BusinessTask task = selected();
    if (!task.mayAct())
        return;
    // The button's red point is a copy of the one on the chosen row, so here it means that goods
    // are at hand. Without it no request is sent, and the player gets a tip and an alert instead.
    if (loadItemBtnRedPoint_go->active())
        return ModelManager::Get<RunBusinessTaskPanelLogic>()->Send_C_S_Shipment(task.id());
    task.showGoodsTip();
    Global::Alert("TIP_TASKRUNBUSINESS_LOADITEMFAILED", true);
}

void RunBusinessTaskPanelData::SeekHelpClick()
{
    const BusinessTask task = selected();
    // The count and time of earlier calls come from the stored panel state, which
    // FreshSeekHelpInfo keeps up to date. The question captures the task by value, so the answer
    // still concerns this task if another one is chosen in the meantime.
    if (task.mayAct() && BusinessTask::mayCallForAid(S_C_OpenPanel->nHelpCnt) &&
        BusinessTask::hasWaitedSince(S_C_OpenPanel->nLastHelpTm))
        ask(Global::GetTip("TIP_TASKRUNBUSINESS_HELPPANELTEXT"), [task] { task.callForAid(); });
}

void RunBusinessTaskPanelData::FinishClick()
{
    if (selected().mayAct())
        ModelManager::Get<RunBusinessTaskPanelLogic>()->Send_C_S_FinishTask(selectedTaskID);
}

void RunBusinessTaskPanelData::GetRewardClick()
{
    // The dialog is created on the first click and then kept. From then on FreshPanel updates it
    // too, but without scrolling, so the list doesn't jump while the player reads it.
    if (!mRewardPanel)
        mRewardPanel = Global::AddWidget<RunBusinessTaskRewardPanelData>(
            node(), RunBusinessTaskRewardPanel_pref->node());
    mRewardPanel->ShowPanel();
    mRewardPanel->SetInfo(S_C_OpenPanel->ExtraAward, true);
}

void RunBusinessTaskPanelData::HelpClick()
{
    Global::ShowHelp(RunBusinessTaskPanelLogic::help);
}

void RunBusinessTaskPanelData::FreshItems()
{
    const List<BusinessTask::Record> tasks = BusinessTask::active();
    // Without active tasks the shelf and the details give way to the tip that all is finished.
    leftUpMsg_go->setActive(!tasks.empty());
    taskMsg_go->setActive(!tasks.empty());
    finishTaskTip_go->setActive(tasks.empty());
    showRows(taskItemsParent_grid, RunBusinessTaskItem_pref, tasks,
             &RunBusinessTaskItemData::SetInfo);
    // The requested id isn't cleared, so a rebuild returns to that task as long as it has a row.
    if (const auto located = rowOf(locateTaskID))
        OnClickItem(located);
    else
        ClickNextTask();
}

// Chooses the first task with a red point. Without a red point it is the first task that isn't
// over, or else the first of all.
void RunBusinessTaskPanelData::ClickNextTask()
{
    const auto rows = shownRows<RunBusinessTaskItemData>(taskItemsParent_grid);
    // The two conditions add up to a rank: 2 for a red point on a task that isn't over, 1 for a
    // task that is merely not over, and 0 for a finished one without a red point. max returns the
    // first of equals, so ranks of 0, 1, 2, 2 choose the third row.
    const auto urgency = [](const Ref<RunBusinessTaskItemData>& row) {
        return row->GetRedPointState() + !row->GetInfo().isOver();
    };
    // max must not be called on an empty range.
    if (!rows.empty())
        OnClickItem(std::ranges::max(rows.view(), {}, urgency));
}

void RunBusinessTaskPanelData::OnClickItem(const Ref<RunBusinessTaskItemData>& chosen)
{
    // The id has to be set before the details are refreshed, since they find their task through
    // selected().
    selectedTaskID = chosen->GetInfo().id();
    for (const auto& row : shownRows<RunBusinessTaskItemData>(taskItemsParent_grid))
        row->ShowSelectEffect(row == chosen);
    FreshCurSelectTaskInfo();
}

void RunBusinessTaskPanelData::FreshCurSelectTaskInfo()
{
    const BusinessTask task = selected();
    curTaskMsg_lbl->setText(task.text());
    boxTaskMsg_go->setActive(task.isBox());
    reelTaskMsg_go->setActive(!task.isBox());
    // There are three cases: a scroll shows the icon of its kind, a box under way shows its goods
    // against the number required, and any other box shows just the goods.
    if (!task.isBox())
        showAtOwnSize(taskIcon_spr, lookOf(task.kind()).icon);
    else if (task.isUnderWay())
        showCost(boxTaskItemParent_tf, task.goods(), task.row()->_t_target_num);
    else
        showItem(boxTaskItemParent_tf, task.goods());
    showRewards(curRewardParent_grid, task.rewards());
    showButtons(task);
}

void RunBusinessTaskPanelData::showButtons(const BusinessTask& task)
{
    // A task that is ready offers only the finish button. Otherwise the other three are shown, in
    // grey once the task is over.
    finish_btn->node()->setActive(task.isReady());
    for (const Ref<Sprite>& button : {goTo_btn, loadItem_btn, seekHelp_btn}) {
        button->node()->setActive(!task.isReady());
        Global::SetGrey(button, task.isOver());
    }
    // The task must have a row on the shelf. Both ways to get here ensure it: OnClickItem is given
    // a row, and Process_TaskChange has looked one up.
    loadItemBtnRedPoint_go->setActive(rowOf(task.id())->GetRedPointState());
    flyShose_btn->node()->setActive(
        !task.isReady() && !task.isOver() &&
        LogicLibrary::TaskFlyShoesLogic::isDestination(task.row()->_t_flyShoes));
}

Ref<RunBusinessTaskItemData> RunBusinessTaskPanelData::rowOf(int32_t taskId) const
{
    for (const auto& row : shownRows<RunBusinessTaskItemData>(taskItemsParent_grid))
        if (row->GetInfo().id() == taskId)
            return row;
    return nullptr;
}

BusinessTask RunBusinessTaskPanelData::selected() const
{
    // The row is looked up on each call, so the caller gets the latest record that the row was
    // given. If no row has the id, the result wraps a null record.
    const auto row = rowOf(selectedTaskID);
    return row ? row->GetInfo() : BusinessTask(nullptr);
}

void RunBusinessTaskPanelData::FreshPanel(const Ref<TaskRunBusiness::S_C_OpenPanel>& state)
{
    // The message is kept, not just displayed: MakeAddReward and the click handlers read it, and
    // FreshSeekHelpInfo writes to it.
    S_C_OpenPanel = state;
    // With 3 of 10 tasks finished the title ends in "(3/10)"; the closing "[-]" ends the colour
    // begun before the bracket.
    title_lbl->setText(
        fmt::format("{}{}({}/{})[-]", Global::GetTip("D_C_L_10785"),
                    ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::green_lihgt_6, true),
                    state->nFinishCnt, BusinessTask::tasksInRun()));
    if (mRewardPanel)
        mRewardPanel->SetInfo(state->ExtraAward, false);
    getRewardBtnRedPoint_go->setActive(
        std::ranges::any_of(state->ExtraAward.view(), [](const RingAward& award) {
            return award->nState == RingAwards::Claimable;
        }));
    MakeAddReward();
}

// Shows the first ring award that isn't claimed yet, or the last one if all are claimed.
void RunBusinessTaskPanelData::MakeAddReward()
{
    RingAward shown;
    // An award is replaced by the next one only while it is a claimed one, which is why the list
    // must be in ring order. With ring 5 claimed, ring 10 claimable and ring 15 not reached, 5
    // gives way to 10, and 10 stays.
    for (const RingAward& award : RingAwards::byRing(S_C_OpenPanel->ExtraAward))
        if (!shown || shown->nState == RingAwards::Claimed)
            shown = award;
    if (shown)
        showRewards(addRewardParent_grid, RingAwards::itemsOf(shown));
}

void RunBusinessTaskPanelData::GetNoticeFreshPanel(
    const Ref<TaskRunBusiness::S_C_RefreshWholePanel>& lock)
{
    const bool isLocked = lock->nFlag == RunBusinessTaskPanelLogic::LockAndRebuild;
    if (!isLocked && lock->nFlag != RunBusinessTaskPanelLogic::Unlock)
        return;
    // Both flags rebuild the shelf. The rebuild on unlocking picks up the task changes that were
    // ignored during the lock.
    serverLockPanel = isLocked;
    FreshItems();
}

void RunBusinessTaskPanelData::FreshSeekHelpInfo(
    const Ref<TaskRunBusiness::S_C_RefreshReqAidData>& calls)
{
    // Only the stored state changes; SeekHelpClick checks it at the next click.
    S_C_OpenPanel->nHelpCnt = calls->nHelpCnt;
    S_C_OpenPanel->nLastHelpTm = calls->nLastHelpTm;
}

void RunBusinessTaskPanelData::Process_TaskChange(const BusinessTask::Record& record)
{
    const BusinessTask task = record;
    const auto row = rowOf(task.id());
    // Changes are dropped for tasks that have no row on the shelf, during the lock, for inactive
    // tasks, and for tasks without a row in the table.
    if (!row || serverLockPanel || record->mState == BusinessTask::Inactive || !task.row())
        return;
    // The row comes first, because the details below take the record and the red point from it.
    row->SetInfo(record);
    // A finished task moves the choice on, even if another task was selected.
    if (task.isOver())
        ClickNextTask();
    else if (task.id() == selectedTaskID)
        FreshCurSelectTaskInfo();
}

void RunBusinessTaskPanelData::OnItemChange()
{
    goodsChanged.request();
}

void RunBusinessTaskPanelData::recountGoods()
{
    // The player's stock affects only boxes under way. Each is passed on as if its task had
    // changed, which renews its red point and, if it is the chosen one, the details; the lock
    // holds here too.
    for (const BusinessTask::Record& task : BusinessTask::active())
        if (BusinessTask(task).isBox() && BusinessTask(task).isUnderWay())
            Process_TaskChange(task);
}
