/*
 * Shows the tasks of the business run and the rewards for its rings. The panel starts with an
 * empty state, paints the tasks already known and asks the server for the rest. FreshPanel then
 * stores the answer in S_C_OpenPanel, and all rows get a reference to that same object. Smaller
 * messages change it in place or paint again from it. The buttons of a row check through
 * BusinessTask and send their requests through RunBusinessTaskPanelLogic.
 */
#include "tasks/business/commercial_task_panel.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/time/new_day.h"
#include "messages/TaskRunBusiness.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/taskRunBusinessDB.h"
#include "tasks/control/link.h"
#include "ui/kit/award_button.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::RunBusinessTaskPanelLogic;

namespace {

// The order of the values is the order on the page, since FreshItems sorts by them.
enum class Shelf { AtOnce, UnderWay, Rest, Nowhere };

// Needs a record from BusinessTask::active, which guarantees the player and the table row that are
// read here.
Shelf shelfOf(const BusinessTask::Record& record)
{
    const BusinessTask task = record;
    // The target of a box is the type of item to load, so a box whose target isn't a number can't
    // be offered.
    if (world::self()->mLevel < task.row()->_t_needlevel ||
        (task.isBox() && !isInteger(task.row()->_t_target)))
        return Shelf::Nowhere;
    if (task.isReady())
        return Shelf::AtOnce;
    if (task.isUnderWay())
        return task.isBox() && task.goodsHeld() > 0 ? Shelf::AtOnce : Shelf::UnderWay;
    // Handed-in tasks go last, as do boxes in any other state. Other tasks that are neither done
    // nor under way are left out.
    return task.isBox() || record->mState == BusinessTask::Done ? Shelf::Rest : Shelf::Nowhere;
}

void buyGoodsAtAuction()
{
    constexpr int32_t auction = 1274;
    SystemOpenUtil::OpenPanel(auction);
    // This page closes only if the auction is open to the player, so that he isn't left with
    // neither panel.
    if (isFunctionOpen(auction))
        SystemOpenUtil::ClosePanel(RunBusinessTaskPanelLogic::function);
}

}

void CommercialTaskItem::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &CommercialTaskItem::CheckHasGoods);
}

void CommercialTaskItem::SetInfo(const BusinessTask::Record& record,
                                 const Ref<TaskRunBusiness::S_C_OpenPanel>& state)
{
    mInfo = record;
    // Kept as a reference to the panel's own state, so that later counts of calls reach this row
    // without a new SetInfo.
    openPanel = state;
    const BusinessTask task = record;
    // A ready task shows only the finish button and one that is over only its mark. Of the open
    // tasks, a box gets the buttons for loading and for help, any other the one for travel.
    const bool isOpen = !task.isReady() && !task.isOver();
    btn_goTask->setActive(isOpen && !task.isBox());
    btn_loading->setActive(isOpen && task.isBox());
    btn_getHelp->setActive(isOpen && task.isBox());
    btn_finish->setActive(task.isReady());
    overTask_spr->setActive(task.isOver());
    CheckHasGoods();
    showRewards(taskItem_gird, task.rewards());
    taskContent_label->setText(
        replaceAll(replaceAll(task.text(), "[381414]", "[633a14]"), "[078707]", "[43ba27]"));
}

void CommercialTaskItem::GoToClick()
{
    BusinessTask(mInfo).goThere();
}

void CommercialTaskItem::LoadItemOnClick()
{
    const BusinessTask task = mInfo;
    if (!task.mayAct())
        return;
    // Counts the goods again at the click. If there are too few, the player sees the tip for the
    // item instead of sending a shipment that falls short.
    if (CheckHasGoods())
        ModelManager::Get<RunBusinessTaskPanelLogic>()->Send_C_S_Shipment(task.id());
    else
        task.showGoodsTip();
}

void CommercialTaskItem::OnClickGetTipBtn()
{
    if (const BusinessTask task = mInfo; task.mayAct() && task.isBox())
        task.showGoodsTip();
}

void CommercialTaskItem::SeekHelpClick()
{
    const BusinessTask task = mInfo;
    if (!task.mayAct() || !BusinessTask::mayCallForAid(openPanel->nHelpCnt))
        return;
    const Ref<TipParam> choice = ask(Global::GetTip("TIP_TASKRUNBUSINESS_HELPPANELTEXT1"),
                                     buyGoodsAtAuction, [task, state = openPanel] {
                                         if (BusinessTask::hasWaitedSince(state->nLastHelpTm))
                                             task.callForAid();
                                     });
    choice->LButtonFont = Global::GetTip("R_B_T_P_7");
    choice->RButtonFont = Global::GetTip("R_B_T_P_8");
}

void CommercialTaskItem::FinishOnClick()
{
    if (BusinessTask(mInfo).mayAct())
        ModelManager::Get<RunBusinessTaskPanelLogic>()->Send_C_S_FinishTask(mInfo->mTaskID);
}

bool CommercialTaskItem::CheckHasGoods()
{
    const BusinessTask task = mInfo;
    // An item change can arrive before SetInfo has run, so the record may still be empty. Tasks
    // that aren't boxes leave the caption and the red point alone.
    if (!mInfo || !task.isBox())
        return false;
    // With a target of 5, holding 4 offers to acquire the goods, and holding 5 offers to load
    // them.
    const bool hasGoods = task.goodsHeld() >= task.row()->_t_target_num;
    loadingRedPoint->setActive(hasGoods);
    loading_label->setText(Global::GetTip(hasGoods ? "R_B_T_P_4" : "R_acquire"));
    return hasGoods;
}

void CommercialTaskTotalItem::SetInfo(const RingAward& info)
{
    constexpr const char* captionKeys[] = {"CommercialTaskTotalItem_btn_state_notDone",
                                           "C_get_take", "B_X_I_1"};
    extraAwardInfo = info;
    roundName_label->setText(RingAwards::titleOf(info));
    // The clamp keeps an unexpected state within the three captions: 5 takes the last one, -1 the
    // first.
    getRewards_label->setText(Global::GetTip(captionKeys[std::clamp<int32_t>(info->nState, 0, 2)]));
    showAward({btn_getRewards, redPoint_spr}, awardOf(info->nState));
    showRewards(reward_grid, RingAwards::itemsOf(info));
}

void CommercialTaskTotalItem::GetRewardOnClick()
{
    Global::PlayTabSound();
    RingAwards::claim(extraAwardInfo);
}

void CommercialTaskPanel::onStart()
{
    // An empty state stands in until the server answers, because the rows and FreshSeekHelpInfo
    // use it without testing for null.
    S_C_OpenPanel = make<TaskRunBusiness::S_C_OpenPanel>();
    tips_label->setText(
        Global::GetTip(Global::GetGlobalConfig("TASK_RUNBUSINESS_REFRESH_TYPE") == "1"
                           ? "TIP_TASKRUNBUSINESS_PANELDOWN1"
                           : "TIP_TASKRUNBUSINESS_PANELDOWN"));
    finishTaskTip_label->setText(Global::GetTip("TIP_TASKRUNBUSINESS_FINISHTASKTIP"));
    listen(RunBusinessTaskPanelLogic::UPDATE_RUNBUSINESS_DATA, &CommercialTaskPanel::FreshPanel);
    listen(RunBusinessTaskPanelLogic::UPDATE_WHOLE_DATA, &CommercialTaskPanel::GetNoticeFreshPanel);
    listen(RunBusinessTaskPanelLogic::UPDATE_HELP_DATA, &CommercialTaskPanel::FreshSeekHelpInfo);
    listen(InterMsg::InterProtocol::cNotifyTaskChange, &CommercialTaskPanel::noteTaskChange);
    FreshItems();
    // Comes after the listeners, so that the answer finds them in place.
    requestEachDay(this, &RunBusinessTaskPanelLogic::requestPanel);
}

void CommercialTaskPanel::HelpClick()
{
    Global::ShowHelp(RunBusinessTaskPanelLogic::help);
}

void CommercialTaskPanel::FreshPanel(const Ref<TaskRunBusiness::S_C_OpenPanel>& state)
{
    // This replaces the object that the rows refer to, so FreshItems must follow, or they would go
    // on reading the old counts.
    S_C_OpenPanel = state;
    taskProgress_label->setText(fmt::format("[633a14FF]{}[-][43ba27ff]{}/{}[-]",
                                            Global::GetTip("CommercialTaskPanel_tips"),
                                            state->nFinishCnt, BusinessTask::tasksInRun()));
    FreshItems();
    MakeTotalRewardItem();
}

void CommercialTaskPanel::GetNoticeFreshPanel(
    const Ref<TaskRunBusiness::S_C_RefreshWholePanel>& lock)
{
    // Other flags change nothing here. The message carries no new state, so both lists are built
    // again from what is stored.
    if (lock->nFlag != RunBusinessTaskPanelLogic::LockAndRebuild)
        return;
    FreshItems();
    MakeTotalRewardItem();
}

void CommercialTaskPanel::FreshSeekHelpInfo(
    const Ref<TaskRunBusiness::S_C_RefreshReqAidData>& calls)
{
    // Written into the shared object, not a new one, so that the rows see the new count and time
    // at their next click.
    S_C_OpenPanel->nHelpCnt = calls->nHelpCnt;
    S_C_OpenPanel->nLastHelpTm = calls->nLastHelpTm;
}

void CommercialTaskPanel::noteTaskChange(const BusinessTask::Record& task)
{
    if (InterMsg::InterTask::IsRunBusinessTask(task->mTaskID))
        tasksChanged.request();
}

void CommercialTaskPanel::FreshItems()
{
    using Record = BusinessTask::Record;
    const List<Record> tasks = BusinessTask::active();
    // Set before the filter below, so the text appears only if there are no active tasks at all,
    // not if the remaining ones are merely hidden.
    finishTaskTip_go->setActive(tasks.empty());
    tasks.removeIf([](const Record& task) { return shelfOf(task) == Shelf::Nowhere; });
    tasks.sort([](const Record& a, const Record& b) { return shelfOf(a) < shelfOf(b); });
    showRows(
        commercialTask_grid, commercialTaskItem, tasks,
        [this](CommercialTaskItem& row, const Record& task) { row.SetInfo(task, S_C_OpenPanel); });
}

void CommercialTaskPanel::MakeTotalRewardItem()
{
    const List<RingAward> shown;
    // One pass for each state puts rewards that can be claimed first and claimed ones last, and
    // keeps the order of byRing within each group. If byRing gives claimed, claimable and not
    // reached, the page shows the second, the third and then the first.
    for (const int32_t state : {RingAwards::Claimable, RingAwards::NotReached, RingAwards::Claimed})
        for (const RingAward& award : RingAwards::byRing(S_C_OpenPanel->ExtraAward))
            if (award->nState == state)
                shown.add(award);
    showRows(totalReward_grid, commercialTaskTotalItem, shown, &CommercialTaskTotalItem::SetInfo);
}
