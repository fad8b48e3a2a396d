/*
 * Runs a page whose list of activities decides which of three panels is shown: tasks, boss or war.
 * A click on a row sends CLICK_INFO_ITEM, on which OnItemSelect marks the row, switches the
 * panels, blanks the old values and asks the server. The answers return as messages to the Update
 * methods. currentActivityID holds the choice and keeps war answers and task changes from acting
 * while another panel is open. currentTask is what the two task buttons act on, and it is null
 * while there is nothing to do.
 */
#include "guild/activities/union_activity.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "guild/boss/guild_boss_stand.h"
#include "guild/hall/union_system_logic.h"
#include "guild/tasks/task_rings.h"
#include "guild/war/war_owner.h"
#include "messages/GuildHunt.h"
#include "messages/GuildWar.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/Guild_activityDB.h"
#include "tables/taskringrewardDB.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::UnionSystemLogic;
using CommonDeeds = UnionActivityData;

void UnionActivityItemData::SetData(const Ref<Guild_activityDB>& activity)
{
    if (!activity)
        return LoggerHelper::Debug("UnionActivityItemData.SetData，activityDB为空");
    activityID = activity->_id;
    name_lbl->setText(activity->_name);
    time_lbl->setText(activity->_openTime);
    icon_spr->setSpriteName(activity->_iconID);
    choose(false);
}

void UnionActivityItemData::choose(bool isChosen)
{
    bg_spr->setSpriteName(isChosen ? "btn_bkdi1" : "btn_bkdi2");
}

int32_t UnionActivityItemData::GetActivityID() const
{
    return activityID;
}

void UnionActivityItemData::BgClick()
{
    MsgDispatch::SendMsg(UnionSystemLogic::CLICK_INFO_ITEM, Ref(this), true);
}

void CommonDeeds::onCreate()
{
    listen(UnionSystemLogic::CLICK_INFO_ITEM, &CommonDeeds::OnItemSelect);
    listen(UnionSystemLogic::UPDATE_TASK_DATA, &CommonDeeds::UpdateTaskData);
    listen(UnionSystemLogic::UPDATE_BOSS_DATA, &CommonDeeds::UpdateBossData);
    listen(UnionSystemLogic::UPDATE_WAR_INFO_DATA, &CommonDeeds::UpdateWarInfoData);
    listen(InterMsg::InterProtocol::cNotifyTaskChange, &CommonDeeds::noteTask);
    // Init picks its row from this grid, so the rows have to be made before it runs.
    showRows(activityItemGrid_grid, row_pref, JsonDB::Guild_activityDBDict.values(),
             &UnionActivityItemData::SetData);
}

void CommonDeeds::Init(const Value& param)
{
    const auto rows = shownRows<UnionActivityItemData>(activityItemGrid_grid);
    const int32_t asked = numberIn(param);
    // A place outside the list falls back to the first row: with three rows, 2 opens the third and
    // 3 opens the first. With no rows nothing is selected, and no request goes out.
    if (!rows.empty())
        OnItemSelect(rows[isWithin(asked, 0, rows.size() - 1) ? asked : 0]);
}

void CommonDeeds::OnItemSelect(const Ref<UnionActivityItemData>& chosen)
{
    // A further click on the open activity would only blank its values and ask again. The starting
    // value 0 is none of the three known activities, so the first choice of one of them gets
    // through.
    if (chosen->GetActivityID() == currentActivityID)
        return;
    currentActivityID = chosen->GetActivityID();
    for (const auto& row : shownRows<UnionActivityItemData>(activityItemGrid_grid))
        row->choose(row == chosen);
    taskPanel_go->setActive(currentActivityID == Tasks);
    monsterPanel_go->setActive(currentActivityID == Boss);
    fightPanel_go->setActive(currentActivityID == War);

    if (currentActivityID == Tasks) {
        // Until the answer comes, the panel must not show or act on old data, so the texts are
        // emptied, the buttons hidden and the task forgotten.
        currentTask = nullptr;
        restTaskNum_lbl->setText("");
        nullTask_lbl->setText("");
        oneKeyFinish_btn->setActive(false);
        gotoTask_btn->setActive(false);
        TaskRing::guildTasks.askServer();
    } else if (currentActivityID == Boss) {
        killBossNum_lbl->setText("");
        Global::SendLuaMsg("guildboss", 100);
    } else if (currentActivityID == War) {
        owner->clear();
        Global::SendLuaMsg("guild_war", 100);
    }
}

void CommonDeeds::UpdateTaskData(const Ref<TaskInfoSpace::TaskInfo>& state)
{
    // The label shows the rings still to do out of all: with 20 rings and 3 finished it reads
    // 17/20. Any iTaskState but 0 counts as over, which hides the buttons and the ring's reward
    // and shows the closing text.
    const int32_t all = state->iTaskMaxNum;
    const bool isOver = state->iTaskState != 0;
    restTaskNum_lbl->setText(Global::GetTip("U_A_D_11731") +
                             std::to_string(all - finishedRings(*state)) + "/" +
                             std::to_string(all));
    nullTask_lbl->setText(isOver ? Global::GetTip("TIP_UNION_ALL_TASK_FINISH") : "");
    oneKeyFinish_btn->setActive(!isOver);
    gotoTask_btn->setActive(!isOver);
    ring_go->setActive(!isOver);
    const auto tasks = UnionSystemLogic::CollectTasks();
    currentTask = isOver || tasks.empty() ? nullptr : tasks[0];
    // mParam_4 of the task serves as the number of the ring; with no task at hand the reward of
    // ring 1 is shown. Once all is over, only the grid for all rings is filled, from the state
    // itself.
    if (!isOver)
        return showRing(currentTask ? currentTask->mParam_4 : 1);
    showRewards(reward20Item_grid, finalRewards(*state));
}

void CommonDeeds::showRing(int32_t ring)
{
    const Ref<taskringrewardDB> reward = TaskRing::guildTasks.row(ring);
    // A missing row is logged but doesn't end the method: both grids are still set, from 0, so
    // they don't keep the reward of an earlier ring.
    if (!reward)
        LoggerHelper::Error(
            "UnionActivityData.ShowTaskRewardData，任务奖励读取不到，combinedNumber:" +
            std::to_string(TaskRing::guildTasks.key(ring)));
    showRewards(rewardItem_grid, Global::ParseAwardMsg(reward ? reward->_t_reward_front : 0));
    showRewards(reward20Item_grid, Global::ParseAwardMsg(reward ? reward->_t_exreward_show : 0));
}

// Only the server knows how many rings are done.
void CommonDeeds::noteTask(const Ref<InterMsg::InterTask>& task)
{
    // A change needs no request while another activity is open, because choosing the tasks again
    // asks the server anyway.
    if (currentActivityID == Tasks && InterMsg::InterTask::IsGuildTask(task->mTaskID))
        TaskRing::guildTasks.askServer();
}

void CommonDeeds::UpdateBossData(const Ref<GuildHunt::Guildboss>& boss)
{
    constexpr int32_t killed = 2;
    // The count is the third entry, so a shorter list leaves the label as it was.
    if (boss->windowparam.size() > killed)
        killBossNum_lbl->setText(std::to_string(boss->windowparam[killed]));
}

void CommonDeeds::UpdateWarInfoData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>& war)
{
    // An answer may come after the player has moved on to another activity; it is dropped, and
    // choosing the war again asks anew.
    if (currentActivityID == War)
        owner->show(*war);
}

static bool mayDoTasksElseTold()
{
    // Tests and tells in one step: if the function is closed the player gets the notice here, and
    // the callers need only stop.
    const bool isOpen = SystemOpenUtil::CheckUIDOpen("1013");
    if (!isOpen)
        Global::Alert("ALERT_UNION_TASK_NOT_OPEN", true);
    return isOpen;
}

void CommonDeeds::OneKeyFinishClick()
{
    // The order matters: the test comes first, so a player without access gets the notice even
    // when there is no current task.
    if (mayDoTasksElseTold() && currentTask)
        UIManager::Open("uniontaskrewardpanel", currentTask);
}

void CommonDeeds::GotoTaskClick()
{
    if (!mayDoTasksElseTold() || !currentTask)
        return;
    // CloseAll closes this panel too, so the id is copied beforehand and nothing after that call
    // reads a member.
    const int32_t task = currentTask->mTaskID;
    UIManager::CloseAll();
    if (const Ref<TaskData> entry = XmlDataParse::mInstance->mTaskMap.get(task))
        XmlDataParse::mInstance->StartToGetTask(entry->GetDespFromSecondLine(), task);
}

void CommonDeeds::HelpClick()
{
    // Indexed by the activity's id, which starts at 1, so place 0 is only a filler. The boss has
    // id 2 and gets help 63; an unknown id gets 0 without reading the array.
    constexpr int32_t helps[] = {0, 123, 63, 124};
    const bool isKnown = isWithin(currentActivityID, int32_t(Tasks), int32_t(War));
    Global::ShowHelp(isKnown ? helps[currentActivityID] : 0);
}

// clang-format off
void CommonDeeds::ShopClick() { SystemOpenUtil::OpenPanel(FunctionId::guildShop); }
void CommonDeeds::GotoBoss() { GotoBossClick(); }
void CommonDeeds::OpenFightAwardClick() { UIManager::Open("unionwarrewardpanel"); }
void CommonDeeds::OpenFightRuleClick() { UIManager::Open("unionwarcapablepanel"); }
void CommonDeeds::GotoFight() { GotoFightClick(); }
// clang-format on
