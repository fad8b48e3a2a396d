/*
 * Shows the terms on which the player may load goods for another player, and sends his consent.
 * Init copies the terms out of the server's message, and Fresh turns them into text and rewards.
 * UseClick later sends the role and task from these same terms back with the Confirm step.
 */
#include "tasks/business/run_business_task_help_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "messages/TaskRunBusiness.h"
#include "tables/itemdefDB.h"
#include "tables/taskRunBusinessDB.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::RunBusinessTaskPanelLogic;

void RunBusinessTaskHelpPanelData::Init(const Value& param)
{
    title->setText(Global::GetTip("R_B_T_H_P_D_11726"));
    const auto terms = param.to<Ref<TaskRunBusiness::S_C_AidConfirmPanel>>();
    // Without terms only the title is set. On a new panel the task id is then still 0, so UseClick
    // sends nothing and just closes.
    if (!terms)
        return;
    mTaskId = terms->nTaskId;
    mAidCnt = terms->nAidCnt;
    helpRoleId = terms->strRoleId;
    Fresh();
}

void RunBusinessTaskHelpPanelData::UseClick()
{
    if (mTaskId > 0 && !helpRoleId.empty())
        RunBusinessTaskPanelLogic::helpOther(helpRoleId, mTaskId,
                                             RunBusinessTaskPanelLogic::Confirm);
    ClickClose();
}

void RunBusinessTaskHelpPanelData::ClickClose()
{
    UIManager::Close("runbusinesstaskhelppanel");
}

void RunBusinessTaskHelpPanelData::Fresh()
{
    const Ref<taskRunBusinessDB> task = JsonDB::Get_taskRunBusinessDB(mTaskId);
    if (!task || mAidCnt < 1 || helpRoleId.empty())
        return;
    // The target column holds the item's id as text.
    if (const Ref<itemdefDB> goods = JsonDB::Get_itemdefDB(BQUtil::ParseInt(task->_t_target)))
        content_lbl->setText(
            Global::GetTip("TIP_TASKRUNBUSINESS_HELPITEMTIP", goods->_name, mAidCnt));
    // The row gives the reward for a single piece of aid, so it is multiplied by the count.
    showRewards(itemsParent_grid,
                Rewards(Global::ParseAwardMsg(task->_t_single_award_front)).times(mAidCnt));
}
