/*
 * Turns one award message into the result screen: ranked rows, the player's own row, the reward
 * for his rank and a countdown. The ranked rows and the own row share one prefab and one Init,
 * which tells them apart by the index. The countdown ends in ExitClick, which acts only once,
 * however often it is called.
 */
#include "pvp/battlegrounds/pangu_account_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "messages/lxmk.h"
#include "protocol/records/character.h"
#include "tables/lieximoku_award_configDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void PanguAccountItemData::Init(int32_t rank, const Text& name, int32_t score, int32_t index)
{
    constexpr int32_t lastMedal = 3;
    const bool hasMedal = isWithin(rank, 1, lastMedal);
    // The own row needs its own test, for -1 % 2 is -1 in C++, not 0.
    bg_spr->setAlpha(index == ownRow || index % 2 == 0 ? 1 : 0.01f);
    honor_spr->node()->setActive(hasMedal);
    if (hasMedal)
        honor_spr->setSpriteName("img_ph" + std::to_string(rank));
    name_lbl->setText(StringHelper::GetShortName(name));
    // Rank 2 shows the sprite img_ph2 and no number, rank 7 the number 7, and a rank below 1 the
    // tip and a score of 0.
    rank_lbl->setText(rank < 1   ? Global::GetTip("P_A_I_D_11543")
                      : hasMedal ? ""
                                 : std::to_string(rank));
    score_lbl->setText(std::to_string(rank < 1 ? 0 : score));
}

void PanguAccountPanelData::Init(const Value& param)
{
    const auto result = param.to<Ref<lxmk::AwardPanel>>();
    // The list is copied, so that cutting it leaves the message alone. With 10 names and 8 scores
    // there are 8 rows, and nScore[place] stays in range.
    const List<Text> names = result->strName.clone();
    names.resize(std::min(names.size(), result->nScore.size()));
    showRows(rank_grid, rankItem_pref, names,
             [&](PanguAccountItemData& row, const Text& name, int32_t place) {
                 row.Init(place + 1, name, result->nScore[place], place);
             });
    showRows(ownRank_tf, rankItem_pref, 1)[0]->Init(
        result->nSelfRank, world::self()->mName, result->nSelfScore, PanguAccountItemData::ownRow);
    showAward(result->nSelfRank);
    countDown(result->nCountDown, exitTime_lbl, "U_L_P_D_11774",
              {this, &PanguAccountPanelData::ExitClick}, true);
}

void PanguAccountPanelData::onStart()
{
    shine.play("tongyong_effect", effect_spr);
}

void PanguAccountPanelData::showAward(int32_t rank)
{
    // The first band that holds the rank wins; if none does, the grid stays as it is.
    for (const auto& band : JsonDB::lieximoku_award_configDBDict.values())
        if (isWithin(rank, band->_min_rank, band->_max_rank))
            return void(showRewards(award_grid, Global::ParseAwardMsg(band->_awards_front)));
}

void PanguAccountPanelData::ExitClick()
{
    if (std::exchange(hasLeft, true))
        return;
    UIManager::Close("panguaccountpanel");
    leaveDungeon();
}
