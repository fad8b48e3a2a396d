/*
 * Fills one ranking panel in two modes, chosen by the "Type" its opener passes: 1 ranks the
 * guilds, and any other value shows the members' rebates of one day. Init stores the mode and sets
 * the headings, while the rows come later with the "GuildRetbateRank_Change" message. ChangInfo
 * reads that message according to the stored mode and hands its list to CreatItem. For the guilds
 * Init itself asks the server; for a day it sends nothing.
 */
#include "guild/activities/guild_rebate_rank.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/GameActivity2.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using RebateRanks = guildRebateRankPanelData;

static constexpr int32_t ofGuilds = 1;

void RebateRanks::onCreate()
{
    listen("GuildRetbateRank_Change", &RebateRanks::ChangInfo);
}

void RebateRanks::Init(const Value& param)
{
    const auto wanted = param.to<ValueMap>();
    type = wanted.at("Type").to<int32_t>();
    const bool isOfGuilds = type == ofGuilds;
    title->setText(
        isOfGuilds ? Global::GetTip("GUILD_RANKTIP")
                   : Global::GetTip("H_B_L_10688",
                                    Global::NumberToCharacter(wanted.get("Day", 0).to<int32_t>())));
    rankHead_lbl->setText(isOfGuilds ? Global::GetTip("Ranking") : "");
    nameHead_lbl->setText(Global::GetTip(isOfGuilds ? "u_29" : "P&G_R_R_P&4"));
    valueHead_lbl->setText(Global::GetTip(isOfGuilds ? "GUILD_TIP1" : "P&G_R_R_P&3"));
    myTitle_lbl->setText(Global::GetTip(isOfGuilds ? "P&G_R_R_P&1" : "P&G_R_R_P&2"));
    if (isOfGuilds)
        Global::SendLuaMsg("GameActivity", 987);
}

void RebateRanks::ChangInfo(const ValueMap& news)
{
    // Both rankings arrive under the same message, so one of the other kind is dropped here. The
    // branch below relies on this when it picks the type to cast "Info" to.
    if (news.at("Type").to<int32_t>() != type)
        return;
    if (type == ofGuilds) {
        const auto guilds = news.at("Info").to<Ref<GameActivity2::S_C_GetGuildRebateGuildRank>>();
        myNum_lbl->setText(Global::GetTip("A_P_L_10563", int32_t(guilds->nMyRank)));
        CreatItem(guilds->list);
    } else {
        const auto day = news.at("Info").to<Ref<GameActivity2::S_C_GetDailyRebate>>();
        myNum_lbl->setText(std::to_string(day->nTotalRebate));
        CreatItem(day->list);
    }
}

void RebateRanks::CreatItem(const List<Row>& rows)
{
    constexpr int32_t medals = 3;
    none_go->setActive(rows.empty());
    showRows(rank_grid, item_go, rows,
             [this](guildRebateRankItemData& row, const Row& entry, int32_t index) {
                 // The rank is just the place in the list, so the entries have to arrive sorted.
                 // In the guild ranking, index 2 gives rank 3 and the sprite img_ph3, while index
                 // 3 gives the text "4". The rows of a day show neither.
                 const int32_t rank = index + 1;
                 const bool hasMedal = type == ofGuilds && rank <= medals;
                 row.name_lbl->setText(StringHelper::GetShortName(entry->sName));
                 row.value_lbl->setText(entry->sValue);
                 row.rank_lbl->setText(type == ofGuilds && !hasMedal ? std::to_string(rank) : "");
                 row.rank_spr->node()->setActive(hasMedal);
                 if (hasMedal)
                     row.rank_spr->setSpriteName("img_ph" + std::to_string(rank));
             });
}

void RebateRanks::OnClickCloseBtn()
{
    UIManager::Close("guildrebaterankpanel");
}
