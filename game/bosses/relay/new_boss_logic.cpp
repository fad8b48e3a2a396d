/*
 * Sends the boss requests that several pages share, and supplies names and the tip about followed
 * bosses. The three requests to enter share one slot, `entering`: leadToChosenBoss asks it, and a
 * request leaves only if the slot agrees. The map-leave event then answers the slot through
 * noteArrival. Callers must set bossId before they send, because that member, not the argument, is
 * what guides the hero after his arrival. Names come from two fixed tables, and ids not found
 * there go to the Lua methods.
 */
#include "bosses/relay/new_boss_logic.h"

#include "actors/events/game_msg_receive.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/BossAttention.h"
#include "messages/MountBoss.h"
#include "messages/SecretBoss.h"
#include "messages/SupremeBoss.h"
#include "protocol/inter_protocol.h"
#include "tables/mondefDB.h"
#include "tables/mongenDB.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

namespace LogicLibrary {

namespace {

// Holds the key of a text and not the text itself, so the tables can be constexpr and GetTip is
// asked at each lookup.
struct Name {
    int32_t id;
    const char* key;
};

// clang-format off
constexpr Name kindNames[] = {
    {NewBossLogic::TYPE_WorldBoss, "N_B_L_10949"}, {NewBossLogic::TYPE_CrossServerBoss, "N_B_L_10943"},
    {NewBossLogic::TYPE_SecretBoss, "N_B_L_10944"}, {NewBossLogic::TYPE_MountBoss, "N_B_L_10945"},
};
// Several pages may share a text, as 1016 and 1105 do. The order is free, but if an id stood here
// twice, the first row would win.
constexpr Name pageNames[] = {
    {1016, "N_B_L_10943"}, {1103, "N_B_L_10949"}, {1104, "N_B_L_10944"}, {1105, "N_B_L_10943"},
    {1107, "N_B_L_10947"}, {1179, "N_B_L_10946"}, {1238, "N_B_L_10945"}, {1302, "N_B_L_10948"},
    {123602, "N_B_L_10957"},
    {123800, "N_B_L_10950"}, {123801, "N_B_L_10951"}, {123802, "N_B_L_10952"}, {123803, "N_B_L_10953"},
    {123804, "N_B_L_10954"}, {123805, "N_B_L_10955"}, {123806, "N_B_L_10956"}, {123807, "N_B_L_10958"},
};
// clang-format on

const Name* find(std::span<const Name> names, int32_t id)
{
    // Null means an unknown id and sends the callers to their Lua method. The pointer stays valid,
    // as the tables last as long as the program.
    const auto name = std::ranges::find(names, id, &Name::id);
    return name == names.end() ? nullptr : &*name;
}

// Returns how long before his return a followed boss is announced. The setting has two times: for
// monsters that return within a minute, and for all others.
std::optional<int32_t> secondsOfWarning(int32_t monster)
{
    constexpr int32_t minute = 60;
    const List<Text> times =
        TableText::entries(Global::GetGlobalConfig("BOSS_ATTENTION_REFRESH_TIME"), ';');
    // The first spawn row of the monster decides. A _time of 60 still takes the first entry, 61
    // the second. With no row, or fewer than two times in the setting, the result is empty and the
    // tip is left out.
    for (const auto& spawn : JsonDB::mongenDBDict)
        if (spawn.value->_mon_def_id == monster && times.size() >= 2)
            return BQUtil::ParseInt(times[spawn.value->_time <= minute ? 0 : 1]);
    return {};
}

// Minutes are whole and rounded down: 59 stays 59 seconds, 60 becomes 1 minute, and so does 90.
Text inWords(int32_t seconds)
{
    constexpr int32_t minute = 60;
    return seconds < minute ? std::to_string(seconds) + Global::GetTip("P_S_10285")
                            : std::to_string(seconds / minute) + Global::GetTip("N_B_L_10941");
}

}

void NewBossLogic::Init()
{
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &NewBossLogic::noteArrival);
}

void NewBossLogic::noteArrival()
{
    // Nothing else in this class answers the slot.
    entering.answered();
}

void NewBossLogic::Send_SecretBoss_Notify_EnterScene(int32_t bossid)
{
    // Asked before anything is built, so that a repeated click sends nothing.
    if (!leadToChosenBoss())
        return;
    const auto request = make<SecretBoss::Msg_C2S_SecretBoss_Notify_EnterScene>();
    request->nSecretBossID = bossid;
    Global::SendLuaMsg("SecretBoss", 101, request);
}

void NewBossLogic::Send_SurpremeBoss_Notify_EnterScene(int32_t bossid)
{
    // The slot is the same for all three kinds, so a pending entry to a secret boss holds this one
    // back too.
    if (!leadToChosenBoss())
        return;
    const auto request = make<SupremeBoss::c_s_supremeBoss_enter>();
    request->key = bossid;
    Global::SendLuaMsg("SupremeBoss", 101, request);
}

void NewBossLogic::Send_MountBoss_Notify_EnterScene(int32_t bossid)
{
    if (!leadToChosenBoss())
        return;
    const auto request = make<MountBoss::Msg_C2S_MountBoss_Notify_EnterScene>();
    request->nMountBossID = bossid;
    Global::SendLuaMsg("MountBoss", 101, request);
}

// Asks the slot and, only on a yes, hands bossId to the message receiver. A refused click thus
// can't change the goal of the entry that is under way.
bool NewBossLogic::leadToChosenBoss()
{
    const bool isFirst = entering.ask();
    if (isFirst)
        Global::mGameMsgReceive->flyBossId = bossId;
    return isFirst;
}

void NewBossLogic::Send_Msg_C_S_Boss_Attention_State_Req(int32_t type)
{
    const auto request = make<BossAttention::Msg_C_S_Boss_Attention_State_Req>();
    request->nType = type;
    Global::SendLuaMsg("bossAttention", 1, request);
}

// The parameter bossId hides the member of that name, so following a boss doesn't change which one
// the player has chosen. `operate` takes a value of Attention and is sent unchecked.
void NewBossLogic::Send_Msg_C_S_Boss_Attention_Action_Req(int32_t type, int32_t bossId,
                                                          int32_t operate)
{
    const auto request = make<BossAttention::Msg_C_S_Boss_Attention_Action_Req>();
    request->nType = type;
    request->nBossID = bossId;
    request->nOperate = operate;
    Global::SendLuaMsg("bossAttention", 2, request);
}

void NewBossLogic::ShowAttentionSuccessTip(const Ref<BossAttention::BossAttentionState>& msg)
{
    constexpr int32_t followed = 1, heightWithBox = 360;
    const Ref<mondefDB> monster = JsonDB::mondefDBDict.get(msg->nBossID);
    const std::optional<int32_t> warning = secondsOfWarning(msg->nBossID);
    // The monster's row and the warning are both read below, so the tip is dropped if either is
    // missing. An unfollow shows nothing.
    if (!isPopAttentionSuccessTip || msg->nState != followed || !monster || !warning)
        return;
    const Ref<TipParam> tip = inform(Global::GetTip("TIP_BOSSATTENTIONSUCCESSS_TEXT",
                                                    Global::GetTotalLevelString(monster->_lvl),
                                                    monster->_name, inWords(*warning)));
    tip->Height = heightWithBox;
    tip->TextFontSize = 22;
    tip->MButtonFont = Global::GetTip("N_B_L_10942");
    tip->GouFont = Global::GetTip("TIP_COMMON_NOT_LOGIN_SHOW");
    // The tick is turned round: ticked stores false, and the check above then stops later tips.
    tip->GCallBack = {this, [this](bool isTicked) { isPopAttentionSuccessTip = !isTicked; }};
}

Text NewBossLogic::GetBossHeadIconSpriteName(int32_t id, int32_t) const
{
    // The icon for -1 has no underscore before its number, while an id such as 7 gives
    // "head_Boss_7".
    return id == -1 ? "head_Boss01" : fmt::format("head_Boss_{}", id);
}

Text NewBossLogic::GetBossTypeName(int32_t type) const
{
    // TYPE_PowerBoss and TYPE_SupremeBoss aren't in kindNames, so they take the Lua way.
    const Name* name = find(kindNames, type);
    return name ? Global::GetTip(name->key) : LuaGetBossTypeName(type);
}

Text NewBossLogic::GetPageName(int32_t key) const
{
    const Name* name = find(pageNames, key);
    return name ? Global::GetTip(name->key) : LuaGetPageName(key);
}

Text NewBossLogic::LuaGetBossTypeName(int32_t) const
{
    return {};
}

Text NewBossLogic::LuaGetPageName(int32_t) const
{
    return {};
}

}
