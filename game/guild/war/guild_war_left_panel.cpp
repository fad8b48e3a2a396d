/*
 * Fills the side panel of the guild war from three messages: the state of the columns, the scores,
 * and the places where the columns stand. onCreate ties the jump callback of the three rows to
 * Walk2Pos. A click on a row then passes the column's id there, and Walk2Pos looks it up in the
 * places kept by SetMonsterData and runs a link to that position.
 */
#include "guild/war/guild_war_left_panel.h"

#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/GuildWar.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"
#include "world/map/own_guild.h"

#include <fmt/format.h>

using Left = GuildWarLeftPanelData;

void GuildWarColumn::show(const Ref<GuildWar::sGuildWarColumnInfo>& column)
{
    id = column->nID;
    const bool isFree = column->strOwner.empty();
    // A free column doesn't count as hostile, so it gets the same sprites as one held by the camp
    // in mGuildWarMainCTeam.
    const bool isHostile = !isFree && column->nOwnerCamp != DisplayMap::mGuildWarMainCTeam;
    nameBG_spr->setSpriteName(isHostile ? "img_dqxfhongj" : "img_dqxflvj");
    hp_spr->setSpriteName(isHostile ? "img_jindutiaohong" : "img_jindutiaolv");
    // Matters only for a free column, which has one text at full health and another once it is
    // damaged.
    const bool isUntouched = column->nCurHp == column->nMaxHp;
    campName_lbl->setText(isFree
                              ? Global::GetTip(isUntouched ? "G_W_L_P_D_11460" : "G_W_L_P_D_11461")
                              : (isHostile ? "[FF0600]" : "[38FB14]") +
                                    StringHelper::GetShortName(column->strOwner) + "[-]");
    // Guards the division. With a maximum of 0 the bar keeps its last length; 300 of 1200 fills it
    // to 0.25.
    if (column->nMaxHp != 0)
        hp_spr->setFillAmount(float(column->nCurHp) / float(column->nMaxHp));
    hpNum_lbl->setText(fmt::format("{}/{}", int64_t(column->nCurHp), int64_t(column->nMaxHp)));
}

void GuildWarColumn::JumpClick()
{
    if (id != 0)
        jump(id);
}

void Left::onCreate()
{
    for (const Ref<GuildWarColumn>& column : {first, second, third})
        column->jump = {this, &Left::Walk2Pos};
}

void Left::SetStatusData(const Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>& state)
{
    using Column = Ref<GuildWar::sGuildWarColumnInfo>;
    // The message is shared by reference, so a clone is sorted and the message's own list keeps
    // its order. Sorting by id keeps a column in the same row, whatever order the list arrives in.
    const List<Column> columns = state->columnlist.clone();
    columns.sort([](const Column& a, const Column& b) { return a->nID < b->nID; });
    int32_t place = 0;
    for (const Ref<GuildWarColumn>& row : {first, second, third})
        if (place < columns.size())
            row->show(columns[place++]);
}

void Left::SetScoreData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Score>& scores)
{
    for (int32_t rank = 0; rank < rankNameList.size(); ++rank) {
        // A score of 0 counts as an empty rank, just like a rank past the end of the list. With
        // scores of 500, 200 and 0 and five labels, two show guilds and three show the text for an
        // empty rank.
        const bool isTaken =
            rank < scores->scoreList.size() && scores->scoreList[rank]->nScore != 0;
        if (!isTaken) {
            rankNameList[rank]->setText(Global::GetTip("G_W_L_P_D_11462"));
            continue;
        }
        const GuildWar::sGuildWarScoreInfo& row = *scores->scoreList[rank];
        const bool isOwn = row.strGuildName == OwnGuild::name();
        rankNameList[rank]->setText(ColorFormatHelper::GetEnoughColorHex(isOwn, true) +
                                    fmt::format("{}（{}）[-]",
                                                StringHelper::GetShortName(row.strGuildName),
                                                int32_t(row.nScore)));
    }
}

void Left::SetMonsterData(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Init>& start)
{
    places = start;
    Global::SendLuaMsg("guild_war", 104);
}

void Left::Walk2Pos(int32_t monsterID)
{
    // Nothing happens before the places have arrived, or when none of them has this id.
    if (places)
        for (const Ref<GuildWar::sGuildWarColumnPosInfo>& place : places->posList)
            if (place->nID == monsterID)
                return Game::runLink(fmt::format("event:local_goto_ghz_{}_{}_anymonster",
                                                 int32_t(place->nPosX), int32_t(place->nPosY)));
}

void Left::RankClick()
{
    // The ranking opens without waiting for an answer, so the labels keep their old texts until
    // SetScoreData runs.
    Global::SendLuaMsg("guild_war", 103);
    integralPanel_go->setActive(true);
}

// clang-format off
void Left::CloseClick() { integralPanel_go->setActive(false); }
void Left::PreviewClick() { UIManager::Open("unionwarrewardpanel"); }
// clang-format on
