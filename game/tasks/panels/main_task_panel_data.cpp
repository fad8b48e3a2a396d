/*
 * Fills the page once, when it starts, from the hero's main task. Show writes the texts and leaves
 * the rewards, the progress and the model to a helper each. isLevelEnough decides which text the
 * player sees, and later whether ClickGoTo sets out for the task.
 */
#include "tasks/panels/main_task_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tasks/model/task_data.h"
#include "tasks/model/task_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using InterMsg::InterItemDef;
using InterMsg::InterTask;
using LogicLibrary::TaskUtil;

void MainTaskPanelData::onStart()
{
    // Reading the flag also clears it, so the effect's time is set only for the first opening
    // after the flag was raised.
    if (std::exchange(
            ModelManager::Get<LogicLibrary::MainTaskPanelLogic>()->mainTaskPanelShowEffect, false))
        mainTaskEffectTime = 0.3f;
    // Must come before Show, which fills only one of the content and level labels and can leave
    // the progress out.
    InitDefault();
    if (!world::self() || !world::self()->mTasks.has(InterTask::mainTask))
        Global::Alert("TIP_MAIN_TASK_NOTASKTIP", true);
    else if (const Ref<TaskData> task = XmlDataParse::mInstance->mTaskMap.get(InterTask::mainTask))
        Show(*task);
    else
        Global::Alert("TIP_MAIN_TASK_NONEWTIP", true);
}

void MainTaskPanelData::ClickGoTo()
{
    UIManager::Close("bqmenu");
    // The label's text is passed on as the task's description, so it must stay as Show wrote it.
    // Without a task isLevelEnough is still false, and only the menu closes.
    if (isLevelEnough)
        XmlDataParse::mInstance->StartToGetTask(label_taskContent_lbl->text(), InterTask::mainTask);
}

void MainTaskPanelData::InitDefault()
{
    for (const Ref<Label>& label : {label_taskName_lbl, label_taskContent_lbl, label_levelTip_lbl,
                                    label_UpSectionSchedule_lbl, label_schedule_lbl})
        label->setText("");
    sprite_schedule_spr->setFillAmount(0);
}

void MainTaskPanelData::Show(const TaskData& task)
{
    const Ref<TaskXDef> step = task.step();
    label_taskName_lbl->setText(step->t_name);
    isLevelEnough = !task.waitsForLevel();
    if (isLevelEnough)
        label_taskContent_lbl->setText(task.GetDespFromSecondLine());
    else
        label_levelTip_lbl->setText(Global::GetTip("TIP_MAIN_TASK_NEEDLEVELTIP",
                                                   Global::GetTotalLevelString(step->t_needlevel)));
    ShowReward(step->t_award, step->dynamic_show);
    showProgress(step->t_huax);
    ShowModel(step->t_kjia);
}

// Shows the progress in a chapter, which is written "LABEL|ALL_STEPS|DONE_STEPS".
void MainTaskPanelData::showProgress(const Text& chapter)
{
    const List<Text> parts = TableText::entries(chapter);
    // "Chapter|12|3" shows "3/12" and fills 3 / 12 = 0.25 of the bar. With any other number of
    // parts the labels stay empty.
    if (parts.size() != 3)
        return;
    const float all = BQUtil::ParseFloat(parts[1]), done = BQUtil::ParseFloat(parts[2]);
    label_UpSectionSchedule_lbl->setText("[FFFFFFFF]" + parts[0]);
    label_schedule_lbl->setText(parts[2] + "/" + parts[1]);
    sprite_schedule_spr->setFillAmount(all > 0 ? done / all : 0);
}

void MainTaskPanelData::ShowReward(const Text& rewardItem, const Text& dynamicReward)
{
    if (rewardItem.empty())
        return;
    Rewards rewards;
    for (const Text& entry : StringHelper::SplitString(rewardItem, '|'))
        if (TaskUtil::IsMyJobReward(entry))
            std::ranges::copy(Rewards(entry).entries, std::back_inserter(rewards.entries));
    int32_t exp = 0, gold = 0;
    TaskUtil::GetRynamicReward(dynamicReward, exp, gold);
    // Experience and gold join the list as items with ids of their own, so the grid shows them
    // like the rest. With 500 and 0, only one entry is added.
    if (exp != 0)
        rewards.entries.push_back({InterItemDef::ITEM_EXP_ID, exp});
    if (gold != 0)
        rewards.entries.push_back({InterItemDef::ITEM_GOLD_ID, gold});
    showRewards(grid_ItemGrid_grid, rewards);
}

void MainTaskPanelData::ShowModel(int32_t modelID)
{
    modelSlot(modelParent_tf->node(), true)
        ->LoadOtherModel(modelOn(modelParent_tf, UI3DModelMgr::MainTaskPanel, modelID));
}
