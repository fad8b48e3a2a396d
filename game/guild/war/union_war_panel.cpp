/*
 * Drives two panels of the guild war, the main one and the one that tells who may fight. Both work
 * the same way: onCreate starts to listen and then sends a request with its own number, and the
 * handler fills the panel when the data arrives. Listening comes first so that an answer can't
 * come too early to be heard.
 */
#include "guild/war/union_war_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "guild/hall/union_system_logic.h"
#include "guild/paper_colors.h"
#include "guild/war/war_owner.h"
#include "messages/GuildWar.h"
#include "tables/bigdealDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/own_guild.h"

using LogicLibrary::UnionSystemLogic;

void UnionWarPanelData::onCreate()
{
    constexpr int32_t guildWar = 14;
    listen(UnionSystemLogic::UPDATE_WAR_INFO_DATA, &UnionWarPanelData::UpdateWarInfoData);
    // Without this row the label keeps the text it had.
    if (const Ref<bigdealDB> event = JsonDB::Get_bigdealDB(guildWar))
        activityTime_lbl->setText(event->_time);
    Global::SendLuaMsg("guild_war", 100);
}

void UnionWarPanelData::UpdateWarInfoData(
    const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>& war)
{
    owner->show(*war);
}

// clang-format off
void UnionWarPanelData::OpenFightRuleClick() { UIManager::Open("unionwarcapablepanel"); }
void UnionWarPanelData::OpenFightAwardClick() { UIManager::Open("unionwarrewardpanel"); }
void UnionWarPanelData::GotoFight() { GotoFightClick(); }
void UnionWarPanelData::HelpClick() { Global::ShowHelp(124); }
void UnionWarPanelData::Close() { UIManager::Close("guildwarpanel"); }
void UnionWarCapablePanelData::Close() { UIManager::Close("unionwarcapablepanel"); }
// clang-format on

void UnionWarCapablePanelData::onCreate()
{
    listen(UnionSystemLogic::UPDATE_WAR_CAPABLE_DATA,
           &UnionWarCapablePanelData::UpdateWarCapableData);
    Global::SendLuaMsg("guild_war", 102);
}

void UnionWarCapablePanelData::UpdateWarCapableData(
    const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Join_Info>& fighters)
{
    constexpr int32_t defends = 1;
    // The text for no defender goes in first and is replaced only if a guild of camp 1 is listed
    // and bHaveOwner is set. A guild in that camp is not named as defender without the flag.
    defenderName_lbl->setText(Global::GetTip("U_W_C_P_D_11754"));
    for (const Ref<GuildWar::sGuildWarJoinInfo>& guild : fighters->joinList)
        if (guild->nCamp == defends && fighters->bHaveOwner)
            defenderName_lbl->setText(StringHelper::GetShortName(guild->strGuildName));
    // There are three cases: no guild, a guild that may join, and one that may not. The last also
    // shows how much it differs, without the sign, so -300 reads 300. The first text brings its
    // own ink, which inInk leaves as it is.
    capable_lbl->setText(
        inInk(OwnGuild::name().empty() ? "[633a14]" + Global::GetTip("U_W_C_P_D_11755")
              : fighters->bCanJoin     ? Global::GetTip("U_W_C_P_D_11756", int32_t(fighters->nRank))
                                       : Global::GetTip("U_W_C_P_D_11757", int32_t(fighters->nRank),
                                                        std::abs(int64_t(fighters->nAllceDiff)))));
    tip_lbl->setText(Global::GetTip("U_W_C_P_D_11758", Text(fighters->strWarTime)));
}
