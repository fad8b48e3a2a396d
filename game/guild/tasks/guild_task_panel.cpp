/*
 * Runs the page of ring tasks for either the guild's tasks or the reward tasks. Requestor picks
 * the kind and asks the server; the reply comes back as a message from GuildTaskPanelLogic and
 * ends in show, which draws either the finished page or the task under way. The reply brings only
 * the counts and the final state, while the task itself is looked up in the character's own task
 * list. The buttons act on nowTask, which ShowTaskDetail keeps, and do nothing for rings that are
 * finished.
 */
#include "guild/tasks/guild_task_panel.h"

#include "core/global.h"
#include "guild/paper_colors.h"
#include "guild/tasks/guild_task_panel_logic.h"
#include "guild/tasks/task_rings.h"
#include "messages/TaskInfoSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/taskringrewardDB.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/award_button.h"
#include "ui/kit/finished.h"
#include "ui/kit/questions.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

#include <fmt/format.h>

using InterMsg::InterTask;
using LogicLibrary::GuildTaskPanelLogic;
using RingTasks = GuildTaskPanelData;

void RingTasks::onCreate()
{
    // Both kinds of state are listened to whatever the page shows, so each handler has to check
    // isOfGuild before it draws.
    listen(GuildTaskPanelLogic::UpdateRewardTask_Data, &RingTasks::OnUpdateRewardTaskData);
    listen(GuildTaskPanelLogic::UpdateGuildTask_Data, &RingTasks::OnUpdateGuildTaskData);
    listen(InterMsg::InterProtocol::cNotifyTaskChange, &RingTasks::OnTaskChange);
    // Hidden until there is something true to show: show and showNoGuild turn it on again.
    objContent->setActive(false);
    labelLeftTip->setText(inInk(Global::GetTip("TIP_GUILD_REWARD_LEFTTIP")));
    label_downTip_lbl->setText(inInk(Global::GetTip("TIP_GUILD_REWARD_DOWNTIP")));
    glow.show("effect_firstrechargebtn", effect_spr);
}

void RingTasks::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    // Menu entry "1110" means guild tasks; any other entry gives the reward tasks, with the
    // entry's own text as the title.
    isOfGuild = menu->menuUid == "1110";
    rings = isOfGuild ? &TaskRing::guildTasks : &TaskRing::rewardTasks;
    panelName = isOfGuild ? Global::GetTip("U_A_I_1") : menu->menu;
    isNoGuild = isOfGuild && !GuildUtil::IsInGuild();
    // Without a guild no state is requested, and the page is filled from the tables alone.
    if (isNoGuild)
        return showNoGuild();
    label_btnGoTo_lbl->setText(Global::GetTip("A_go_to"));
    label_btnOneKey_lbl->setText(Global::GetTip("G_T_P_6"));
    rings->askServer();
}

void RingTasks::showNoGuild()
{
    // The go button stays alive here because OnGoClick leads a player without a guild to the guild
    // hall.
    allowButtons(true, false);
    labelCount->setText(panelName);
    label_btnGoTo_lbl->setText(Global::GetTip("G_T_P_D_11723"));
    label_btnOneKey_lbl->setText(Global::GetTip("G_T_P_6"));
    labelTaskContent->setText(inInk(Global::GetTip("TIP_GUILD_TASK_NOGUILD_TIP")));
    label_finishNum_lbl->setText("");
    showFinished(over_go, false);
    // The rewards of ring 1 serve as a sample, since there is no task whose ring could be looked
    // up.
    if (const Ref<taskringrewardDB> first = rings->row(1)) {
        showRewards(rewardItemGrid, Global::ParseAwardMsg(first->_t_reward_front));
        showRewards(reward20ItemGrid, Global::ParseAwardMsg(first->_t_exreward_show));
    }
    objContent->setActive(true);
}

void RingTasks::allowButtons(bool mayGo, bool mayBuy)
{
    Global::SetGreyRecursively(sprite_btnGoTo_spr->node(), !mayGo);
    // isFinish outranks mayBuy, so it must be set before this is called, as ShowTaskDetail and
    // ShowAllFinish do.
    showAward({sprite_btnOneKey_spr}, isFinish ? Award::Claimed
                                      : mayBuy ? Award::ToClaim
                                               : Award::NotYet);
    Global::SetGreyRecursively(sprite_btnLook_spr->node(), !mayBuy);
    effect_spr->node()->setActive(mayBuy);
}

void RingTasks::OnUpdateRewardTaskData(const State& state)
{
    if (!isOfGuild)
        show(state);
}

void RingTasks::OnUpdateGuildTaskData(const State& state)
{
    // The second test keeps a state that arrives anyway from drawing over the page for players
    // without a guild.
    if (isOfGuild && !isNoGuild)
        show(state);
}

void RingTasks::show(const State& state)
{
    // Both counts must be stored before either branch, because showDoneCount reads them from the
    // fields.
    mTaskFinNum = finishedRings(*state);
    mTaskMaxNum = state->iTaskMaxNum;
    objContent->setActive(true);
    if (state->iTaskState != 0)
        ShowAllFinish(state);
    else
        RefreshPanel();
}

void RingTasks::OnTaskChange(const Task& task)
{
    const bool isOfRing =
        isOfGuild ? InterTask::IsGuildTask(task->mTaskID) : InterTask::IsRewardTask(task->mTaskID);
    if (!isOfRing || isNoGuild)
        return;
    const Task now = CollectTask();
    // mParam_4 is the ring. If the shown task and the present one are both on ring 5, a redraw is
    // enough; if they are on rings 5 and 6, or no task is left, a new state is requested.
    if (now && nowTask && now->mParam_4 == nowTask->mParam_4)
        ShowTaskDetail(now);
    else
        rings->askServer();  // the server knows how many rings are done
}

RingTasks::Task RingTasks::CollectTask() const
{
    // Takes the first task of the page's kind and skips those in state 0. The result is null when
    // there is none, so callers have to test it.
    for (const auto& [id, task, removed] : world::self()->mTasks)
        if ((isOfGuild ? InterTask::IsGuildTask(id) : InterTask::IsRewardTask(id)) &&
            task->mState != 0)
            return task;
    return nullptr;
}

void RingTasks::RefreshPanel()
{
    if (const Task task = CollectTask())
        ShowTaskDetail(task);
}

void RingTasks::showTitle(int32_t ring)
{
    labelCount->setText(
        Global::GetTip("G_T_P_D_11725", panelName, Global::NumberToCharacter(ring)));
}

void RingTasks::showDoneCount()
{
    label_finishNum_lbl->setText(inInk(Global::GetTip(
        "TIP_GUILD_REWARD_FINISHNUM", fmt::format("{}/{}", mTaskFinNum, mTaskMaxNum))));
}

void RingTasks::ShowTaskDetail(const Task& task)
{
    nowTask = task;
    // A ring without a row in the table leaves the labels and buttons as they were, though nowTask
    // has already moved on.
    const Ref<taskringrewardDB> reward = rings->row(task->mParam_4);
    if (!reward)
        return;
    isFinish = false;
    allowButtons(true, true);
    label_btnOneKey_lbl->setText(Global::GetTip("G_T_P_6"));
    showTitle(task->mParam_4);
    const Ref<TaskData> entry = XmlDataParse::mInstance->mTaskMap.get(task->mTaskID);
    // A task missing from the task map gets an empty description instead of the one from the task
    // before.
    labelTaskContent->setText(entry ? inInk(entry->GetDespFromSecondLine()) : "");
    showDoneCount();
    showFinished(over_go, false);
    showRewards(rewardItemGrid, Global::ParseAwardMsg(reward->_t_reward_front));
    showRewards(reward20ItemGrid, Global::ParseAwardMsg(reward->_t_exreward_show));
}

void RingTasks::ShowAllFinish(const State& state)
{
    isFinish = true;
    allowButtons(false, false);
    label_btnOneKey_lbl->setText(Global::GetTip("B_X_I_1"));
    // No ring is under way any more, so the title carries the number of the last one.
    showTitle(rings->count());
    labelTaskContent->setText(inInk(Global::GetTip("TIP_GUILD_REWARD_FINISHTIP")));
    showDoneCount();
    showFinished(over_go, true);
    // These rewards come from the server's state, cut down to the player's job, and not from the
    // ring table as in ShowTaskDetail.
    showRewards(reward20ItemGrid, finalRewards(*state));
}

void RingTasks::OnLook()
{
    if (isFinish || isNoGuild || !nowTask)
        return;
    Text lines;
    // Starts with the ring under way, so its own reward is in the list too. Types that
    // TryGetItemDesp doesn't find get no line.
    for (const auto& [type, count] : rings->CountRingReward(nowTask->mParam_4).entries)
        if (const auto item = ClientState::TryGetItemDesp(type))
            lines += fmt::format("[381414FF]{}[-][078707]  {}[-]\n", item->DB->_name, count);
    labelOneKeyRewardContent->setText(lines);
    objOneKeyRewardPanel->setActive(true);
}

void RingTasks::OnOneKeyRewardClose()
{
    objOneKeyRewardPanel->setActive(false);
}

void RingTasks::OnOneKeyFinish()
{
    if (isFinish || isNoGuild || !nowTask)
        return;
    // The task is looked up anew whenever this runs, so the price follows the ring reached by then
    // and not the one last drawn. Without a task there is no question.
    const auto question = [this]() -> std::optional<Question> {
        const Task task = CollectTask();
        if (!task)
            return {};
        const int32_t price = rings->priceFrom(task->mParam_4);
        return Question{Global::GetTip("TIP_GUILD_RWWARD_ONEKEYTIP", price), {price}};
    };
    ask(question, {this, [this] { rings->buyRest(CollectTask()->mTaskID); }});
}

void RingTasks::OnGoClick()
{
    // This test comes first because without a guild nowTask is of no use, yet the button still has
    // a job.
    if (isNoGuild)
        return SystemOpenUtil::OpenPanel(FunctionId::guildHall);
    if (isFinish || !nowTask)
        return;
    // The text on the label is itself the input for StartToGetTask, so a change to how
    // ShowTaskDetail fills the label also changes what is passed here. It is read before the
    // panels close.
    const Text way = labelTaskContent->text();
    UIManager::CloseAll();
    XmlDataParse::mInstance->StartToGetTask(way, nowTask->mTaskID);
}

void RingTasks::OnHelp()
{
    Global::ShowHelp(isOfGuild ? 1004 : 1003);
}
