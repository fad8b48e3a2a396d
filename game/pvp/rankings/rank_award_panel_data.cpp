/*
 * Fills a panel with a row for each place of a ranking and the reward for it. Init reads two
 * parallel lists and hands each pair to a row, which shows the place as a picture or as text and
 * turns the award key into a row of items.
 */
#include "pvp/rankings/rank_award_panel_data.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/recycle/row_rewards.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void RankAwardPanelData::Init(const Value& param)
{
    const auto ranking = param.to<ValueMap>();
    const auto places = ranking.get("rankNameList").to<List<Text>>();
    const auto awards = ranking.get("rankAwardList").to<List<int32_t>>();
    showRows(rankGrid_grid, rankAwardItem_pref, places,
             [&](RankAwardItemData& row, const Text& place, int32_t index) {
                 // The lists are paired by index. With five places and three awards, rows 3 and 4
                 // get key 0 instead of a read past the end.
                 row.Init(place, index < awards.size() ? awards[index] : 0, awardScrollView_sv);
             });
}

void RankAwardPanelData::Close()
{
    UIManager::Close("rankawardpanel");
}

void RankAwardItemData::Init(const Text& rankName, int32_t awardId, const Ref<ScrollView>&)
{
    // The whole text has to match: "2" gives the picture img_ph2 and an empty label, while a range
    // such as "4-10" stays text.
    const bool hasFlag = rankName == "1" || rankName == "2" || rankName == "3";
    rank_spr->node()->setActive(hasFlag);
    if (hasFlag)
        rank_spr->setSpriteName("img_ph" + rankName);
    rank_lbl->setText(hasFlag ? "" : rankName);
    showRewardsInRow(itemGrid_grid, Global::ParseAwardMsg(awardId));
}
