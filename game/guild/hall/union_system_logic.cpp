/*
 * Turns replies of the server about the guild into local events, and answers questions about
 * titles and guild tasks. Most messages go straight on through MsgDispatch and are not kept. The
 * depot's points are the exception: three replies meet in keepDepotPoints, which stores the number
 * before it sends it. HasPermission and CollectTasks read the player's record anew at each call,
 * so they keep no state here.
 */
#include "guild/hall/union_system_logic.h"

#include "core/global.h"
#include "messages/GuildHunt.h"
#include "messages/GuildWar.h"
#include "messages/TaskInfoSpace.h"
#include "messages/guildpack.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

using Hub = UnionSystemLogic;

bool Hub::HasPermission(int32_t needTitle)
{
    // The titles count upwards from 201 in order of rank, so one comparison is enough: if Elder
    // (202) is needed, Sec_Leader (203) passes and Member (201) does not. A new title has to fit
    // into that order. Without a record of the player the answer is no.
    const Ref<InterMsg::InterCharacter> self = world::self();
    return self && self->mGuildTitle >= needTitle;
}

Text Hub::GetTitleName(int32_t titleID)
{
    switch (titleID) {
    case Member: return Global::GetTip("u_36");
    case Elder: return Global::GetTip("F_M_T_L_11074");
    case Sec_Leader: return Global::GetTip("F_M_T_L_11075");
    case Leader: return Global::GetTip("u_20");
    default: return {};
    }
}

List<Ref<InterMsg::InterTask>> Hub::CollectTasks()
{
    const List<Ref<InterMsg::InterTask>> tasks;
    // A task counts if its id is that of a guild task and its state is not 0.
    for (const auto& [id, task, removed] : world::self()->mTasks)
        if (InterMsg::InterTask::IsGuildTask(id) && task->mState != 0)
            tasks.add(task);
    return tasks;
}

// clang-format off
void Hub::UpdateBossData(const Ref<GuildHunt::Guildboss>& boss) { MsgDispatch::SendMsg(UPDATE_BOSS_DATA, boss); }
void Hub::UpdateWarInfoData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>& war) { MsgDispatch::SendMsg(UPDATE_WAR_INFO_DATA, war); }
void Hub::UpdateWarCapableData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Join_Info>& fighters) { MsgDispatch::SendMsg(UPDATE_WAR_CAPABLE_DATA, fighters); }
void Hub::SetTurntableData(const Ref<guildpack::S_C_Get_Dial_Attribute_Res>& table) { MsgDispatch::SendMsg(SET_TURNTABLE_DATA, table); }
void Hub::UpdateTurntableData(const Ref<guildpack::S_C_Dial_Attribute_Res>& draw) { MsgDispatch::SendMsg(UPDATE_TURNTABLE_DATA, draw); }
void Hub::UpdateDepotSettingData(const Ref<guildpack::S_C_Depot_Auto_Destroy_Set_Res>& settings) { MsgDispatch::SendMsg(UPDATE_DEPOT_SETTING_DATA, settings); }
void Hub::UpdateTaskData(const Ref<TaskInfoSpace::TaskInfo>& tasks) { MsgDispatch::SendMsg(UPDATE_TASK_DATA, tasks); }
// clang-format on

void Hub::OnDepositItemResult(const Ref<guildpack::S_C_Depot_Deposit_Item_Res>& result)
{
    // A reply may leave the points out. Then the stored number stays and no event is sent.
    if (result->nIntegral.specified())
        keepDepotPoints(result->nIntegral);
}

void Hub::OnExtractItemResult(const Ref<guildpack::S_C_Depot_Extract_Item_Res>& result)
{
    if (result->nIntegral.specified())
        keepDepotPoints(result->nIntegral);
}

void Hub::UpdateDepotMoneyData(const Ref<guildpack::S_C_Depot_Integral_Res>& points)
{
    keepDepotPoints(points->nIntegral);
}

void Hub::keepDepotPoints(int32_t points)
{
    // Stored before the event goes out, so that a listener that reads depotMoneyNum already finds
    // the new number.
    depotMoneyNum = points;
    MsgDispatch::SendMsg(UPDATE_DEPOT_MONEY_DATA, points);
}

}
