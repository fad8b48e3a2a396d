/*
 * Puts the ring awards of the business run in order, looks up their items and titles, claims them,
 * and shows them in a dialog. The dialog sorts the list it is given and fills one row per award. A
 * row keeps the award from its last SetInfo, and its button claims that award.
 */
#include "tasks/business/ring_awards.h"

#include "config/json_db.h"
#include "core/global.h"
#include "messages/TaskRunBusiness.h"
#include "tables/taskRunBusinessExtraAwardDB.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

List<RingAward> RingAwards::byRing(const List<RingAward>& awards)
{
    // The sort runs on a clone, so the caller's list, which may belong to the server's message,
    // keeps its order.
    const List<RingAward> sorted = awards.clone();
    sorted.sort([](const RingAward& a, const RingAward& b) { return a->nRing < b->nRing; });
    return sorted;
}

Rewards RingAwards::itemsOf(const RingAward& award)
{
    // A ring without a row in the table yields empty rewards.
    const auto row = JsonDB::Get_taskRunBusinessExtraAwardDB(award->nRing);
    return row ? Global::ParseAwardMsg(row->_awards_front) : Rewards();
}

Text RingAwards::titleOf(const RingAward& award)
{
    return Global::GetTip("TIP_TASKRUNBUSINESS_AWARDITEM_TITLE", award->nRing);
}

void RingAwards::claim(const RingAward& award)
{
    // The award is null in a row whose SetInfo hasn't run yet; then nothing is sent.
    if (award)
        ModelManager::Get<LogicLibrary::RunBusinessTaskPanelLogic>()->Send_C_S_GetExtraAward(
            award->nRing);
}

void RunBusinessTaskRewardItemData::SetInfo(const RingAward& info)
{
    mInfo = info;
    numTitle_lbl->setText(RingAwards::titleOf(info));
    btnLabel_lbl->setText(
        Global::GetTip(info->nState == RingAwards::Claimed ? "B_X_I_1" : "B_P_Get"));
    showAward({receive_btn, receiveBtnRedPoint_go}, awardOf(info->nState));
    showRewards(itemsParent_grid, RingAwards::itemsOf(info));
}

void RunBusinessTaskRewardItemData::ReceiveClick()
{
    RingAwards::claim(mInfo);
}

void RunBusinessTaskRewardPanelData::ShowPanel()
{
    node()->setActive(true);
}

void RunBusinessTaskRewardPanelData::SetInfo(const List<RingAward>& infoList, bool needScroll)
{
    const List<RingAward> awards = RingAwards::byRing(infoList);
    showRows(itemsParent_grid, RunBusinessTaskRewardItem_pref, awards,
             &RunBusinessTaskRewardItemData::SetInfo);
    // The search runs from the highest ring down, so it stops at the last claimed award. With the
    // states Claimed, Claimed, Claimable it passes index 2 and scrolls to index 1. Index 0 is left
    // out, so a list with only its first award claimed isn't scrolled.
    for (int32_t i = awards.size() - 1; needScroll && i > 0; --i)
        if (awards[i]->nState == RingAwards::Claimed)
            return scrollView_sv->setOffset(
                {0, Global::GetScrollBarValue(itemsParent_grid, scrollView_sv,
                                              shownRows(itemsParent_grid)[i])});
}

void RunBusinessTaskRewardPanelData::ClickClose()
{
    node()->setActive(false);
}

void RunBusinessTaskRewardPanelData::onEnable()
{
    UIManager::AddInternalPanelLayer(node(), false, 1000);
}

void RunBusinessTaskRewardPanelData::onDisable()
{
    UIManager::RemoveInternalPanelLayer(node());
}
