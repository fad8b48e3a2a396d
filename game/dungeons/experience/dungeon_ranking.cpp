/*
 * Shows the leading players of a dungeon and folds their list in and out. The replies fill the
 * list through show, while clicks flip showRank, which a new reply leaves as it is.
 */
#include "dungeons/experience/dungeon_ranking.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "messages/copy.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/show_rows.h"

void RankPlayerItemData::Init(const Ref<copy::RankRoleInfo>& info, const Text& unit)
{
    constexpr int32_t widest = 10, beforeDots = 6;
    const Text name = StringHelper::GetShortName(info->sRoleName);
    const bool fits = StringHelper::GetCharNum(name) <= widest;
    floorLabel_lbl->setText(std::to_string(info->nLayer) + unit);
    // A name that counts more than 10 characters is cut to 6 and gets dots.
    playerName_lbl->setText(fits ? name : StringHelper::SubCNstring(name, beforeDots) + "...");
    showPortrait(headIcon_spr, headIconBg_spr,
                 {info->nHeadID, info->nHeadBackgroundID, info->nSex, info->nCareer});
}

void DungeonRanking::show(const List<Ref<copy::RankRoleInfo>>& ranking, const Text& unit)
{
    constexpr int32_t showRankLength = 3, rowHeight = 100, margin = 16;
    // The copy is cut to three rows, so the caller's ranking keeps its full length.
    infoList = ranking.clone();
    infoList->resize(std::min(ranking.size(), showRankLength));
    showRows(rankGrid_grid, rankPlayerItem_pref, *infoList,
             [&](RankPlayerItemData& row, const Ref<copy::RankRoleInfo>& player) {
                 row.Init(player, unit);
             });
    // Three players need 3 * 100 + 16 = 316.
    rankBg->setHeight(rowHeight * infoList->size() + margin);
    rankBg->node()->setActive(showRank && !infoList->empty());
}

void DungeonRanking::OnRankClick()
{
    constexpr float unfolding = 0.2f;
    Global::OpenCloseSound();
    // Before the first reply a click only makes its sound; an empty ranking brings up a message
    // instead.
    if (!infoList)
        return;
    if (infoList->empty())
        return Global::Alert("r_2", true);
    showRank = !showRank;
    // The node must be active before it unfolds, or the growth wouldn't be seen.
    rankBg->node()->setActive(true);
    rankBg->node()->setLocalScale({1, showRank ? 0.f : 1.f, 1});
    // An earlier animation is stopped, so that two don't pull at the same scale after quick
    // clicks.
    Tweens::kill(rankBg->node());
    // The node is switched off only after it has folded up, so the folding stays visible.
    Tweens::scale(rankBg->node(), {1, showRank ? 1.f : 0.f, 1}, unfolding)
        ->onComplete({this, [this] { rankBg->node()->setActive(showRank); }});
}
