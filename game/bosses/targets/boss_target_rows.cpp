/*
 * Fills the tabs and rows of the target list and turns taps on them into actions. A tab passes its
 * tap on to the callback that the list has set. A row keeps the node it was filled with, and that
 * node's state decides whether the button leads to the boss or calls back to claim the award.
 */
#include "bosses/targets/boss_target_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/recycle/row_rewards.h"
#include "messages/BossTarget.h"
#include "settings/functions/system_open_util.h"
#include "tables/BossTargetTaskDB.h"
#include "tables/BossTargetTaskPanelDB.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void BossTargetLayerItemData::InitData(int32_t layer)
{
    // Kept even if the table has no row for the layer, because the list finds its tabs again by
    // this number.
    layer_ = layer;
    if (const Ref<BossTargetTaskPanelDB> row = JsonDB::Get_BossTargetTaskPanelDB(layer))
        name_lbl->setText(row->_name);
}

void BossTargetLayerItemData::SetRedPointState(bool isOn)
{
    redPoint_go->setActive(isOn);
}

void BossTargetLayerItemData::Select(bool isOn)
{
    markTab(ground_btn, isOn, name_lbl);
}

void BossTargetLayerItemData::ItemClick()
{
    clicked();
}

void BossTargetTaskItemData::InitTaskData(const Ref<BossTarget::BossTargetNode>& node)
{
    const Ref<BossTargetTaskDB> row = JsonDB::Get_BossTargetTaskDB(node->nTaskId);
    curNode = node;
    icon_spr->setSpriteName(row->_task_icon);
    desc_lbl->setText(row->_task_desc);
    // The lower bound of 1 avoids a division by zero. With 3 of 10 the bar is filled to 0.3 and
    // the text is "3/10".
    progress_spr->setFillAmount(float(node->nSchedule) / float(std::max(row->_targetNum, 1)));
    progress_lbl->setText(fmt::format("{}/{}", node->nSchedule, row->_targetNum));
    ShowAward(row->_awards);
    const bool isComplete = node->nState == Complete;
    get_lbl->setText(Global::GetTip(isComplete ? "P&B_T_T_I&3" : "P&B_T_T_I&2"));
    redPoint_go->setActive(isComplete);
}

// Experience for the privilege isn't listed among the items, but has a place of its own.
void BossTargetTaskItemData::ShowAward(const Text& awards)
{
    constexpr int32_t experience = 19031;
    Rewards items(awards);
    int64_t gained = 0;
    // The predicate adds up the experience while it removes it. Two entries of 50 and 30 leave the
    // list and show as 80.
    std::erase_if(items.entries, [&](const Rewards::Entry& award) {
        if (award.typeId == experience)
            gained += award.count;
        return award.typeId == experience;
    });
    // The parent is switched, not the label alone, so what stands around the number vanishes with
    // it when nothing is gained.
    exp_lbl->node()->parent()->setActive(gained > 0);
    exp_lbl->setText(std::to_string(gained));
    showRewardsInRow(item_grid, items);
}

void BossTargetTaskItemData::GetClick()
{
    // A row that was never filled does nothing, and neither does one whose award is claimed.
    if (curNode && curNode->nState == Running)
        GoThere();
    else if (curNode && curNode->nState == Complete)
        claimed();
}

// Opens the page where the boss is. The table has "1103;2", a function and its parameter. The
// windows that lie above that page close.
void BossTargetTaskItemData::GoThere() const
{
    const List<int32_t> way =
        TableText::numbers(JsonDB::Get_BossTargetTaskDB(curNode->nTaskId)->_open_panel_uid, ';');
    // Without both numbers there is nowhere to go, so this returns before a window has been
    // closed.
    if (way.size() < 2)
        return;
    UIManager::Close("thisserverbosspanel");
    UIManager::Close("crossserverpagebosspanel");
    SystemOpenUtil::OpenPanel(way[0], way[1]);
    UIManager::Close("bosstargetpanel");
    UIManager::Close("bossprivilegetargetpanel");
}
