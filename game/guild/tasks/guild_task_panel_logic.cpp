/*
 * Hands each task state on to the listening pages, after marking the request in buying as
 * answered, whichever of the two kinds arrived.
 */
#include "guild/tasks/guild_task_panel_logic.h"

#include "messages/TaskInfoSpace.h"

namespace LogicLibrary {

void GuildTaskPanelLogic::UpdateRewardTaskData(const Ref<TaskInfoSpace::TaskInfo>& state)
{
    buying.answered();
    MsgDispatch::SendMsg(UpdateRewardTask_Data, state, true);
}

void GuildTaskPanelLogic::UpdateGuildTaskData(const Ref<TaskInfoSpace::TaskInfo>& state)
{
    buying.answered();
    MsgDispatch::SendMsg(UpdateGuildTask_Data, state, true);
}

}
