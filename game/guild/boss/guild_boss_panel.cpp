/*
 * Feeds two views of the guild's boss. The page takes its opening time from a table, asks the
 * server when it is created, and fills in the kill count when UPDATE_BOSS_DATA arrives. The side
 * panel gets its data through InitMain, which renews the texts on each call but builds the rewards
 * only once.
 */
#include "guild/boss/guild_boss_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "guild/boss/guild_boss_stand.h"
#include "guild/hall/union_system_logic.h"
#include "items/cells/item_cells.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GuildHunt.h"
#include "settings/functions/system_open_util.h"
#include "tables/bigdealDB.h"
#include "world/map/own_guild.h"

void GuildBossPanelData::onCreate()
{
    constexpr int32_t guildBoss = 19;
    listen(LogicLibrary::UnionSystemLogic::UPDATE_BOSS_DATA, &GuildBossPanelData::UpdateBossData);
    if (const Ref<bigdealDB> event = JsonDB::Get_bigdealDB(guildBoss))
        activityTime_lbl->setText(event->_time);
    // In a guild the label stays blank until the server answers; a player without one reads the
    // reason instead.
    killNum_lbl->setText(OwnGuild::name().empty() ? Global::GetTip("NONE_GUILD") : "");
    Global::SendLuaMsg("guildboss", 100);
}

void GuildBossPanelData::UpdateBossData(const Ref<GuildHunt::Guildboss>& state)
{
    constexpr int32_t killed = 2;
    if (state->windowparam.size() > killed)
        killNum_lbl->setText(Global::GetTip("U_A_2") + std::to_string(state->windowparam[killed]));
}

// clang-format off
void GuildBossPanelData::HelpClick() { Global::ShowHelp(63); }
void GuildBossPanelData::ShopClick() { SystemOpenUtil::OpenPanel(FunctionId::guildShop); }
void GuildBossPanelData::GotoBoss() { GotoBossClick(); }
void GuildBossLeftPanelData::RankShopClick() { SystemOpenUtil::OpenPanel(1200); }
// clang-format on

void GuildBossLeftPanelData::InitMain(const Ref<FuBenDisplayInfo::RankInfos>& progress)
{
    const auto& info = progress->mRankInfo;
    const List<Text> lines = TableText::entries(info ? Text(info->stringDesp) : "", '\n');
    // The three labels change together or not at all. Without info the text is empty, and the
    // labels keep what they showed.
    if (lines.size() >= 3) {
        hurtNum_lbl->setText("[E6D9BE]" + lines[0]);
        target_lbl->setText("[E6D9BE]" + lines[1]);
        tip_lbl->setText("[2EFD06FF]" + lines[2]);
    }
    if (isCreateReward || progress->mRewardInfo.empty())
        return;
    // Set only once a reward group has come, so an early call without rewards doesn't keep a later
    // one from filling the grid.
    isCreateReward = true;
    CreateRewards(progress->mRewardInfo[0]);
}

void GuildBossLeftPanelData::CreateRewards(const Ref<FuBenDisplayInfo::otherReward>& group)
{
    showRewards(reward_grid, Rewards(group->itemList));
}
