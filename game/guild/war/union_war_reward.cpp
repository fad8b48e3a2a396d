/*
 * Fills the panel of war rewards from the award table. The winners' record goes to the fixed row,
 * and the remaining records become rows made from a prefab. SetData fills both kinds of row, and
 * the record's id decides title and background.
 */
#include "guild/war/union_war_reward.h"

#include "config/json_db.h"
#include "core/global.h"
#include "guild/hall/union_system_logic.h"
#include "items/cells/item_cells.h"
#include "tables/guild_war_awardDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::UnionSystemLogic;

enum Award : int32_t { OfWinners = 1, OfOthers };  // any other id is a title in the guild

void UnionWarRewardItemData::SetData(const Ref<guild_war_awardDB>& award)
{
    const int32_t id = award->_id;
    titleName_lbl->setText(id == OfWinners  ? Global::GetTip("U_W_R_I_D_11759")
                           : id == OfOthers ? Global::GetTip("U_W_R_I_D_11760")
                                            : UnionSystemLogic::GetTitleName(id));
    const bool isGreat = id == OfWinners || id == UnionSystemLogic::Leader;
    nameBg_spr->setSpriteName(isGreat ? "img_xmpmjldb" : "img_xmpmjlxb");
    showRewards(item_grid, Global::ParseAwardMsg(award->_award_show));
}

void UnionWarRewardPanelData::onCreate()
{
    using Row = Ref<guild_war_awardDB>;
    const List<Row> awards = JsonDB::guild_war_awardDBDict.values();
    // The highest id comes first: ids 1, 2, 5 and 7 give the rows 7, 5 and 2, since 1 is taken out
    // below.
    awards.sort([](const Row& a, const Row& b) { return a->_id > b->_id; });
    // Without a record for the winners the fixed row is hidden and stays unfilled, so at() is not
    // asked for a missing key.
    special->node()->setActive(JsonDB::guild_war_awardDBDict.has(OfWinners));
    if (special->node()->active())
        special->SetData(JsonDB::guild_war_awardDBDict.at(OfWinners));
    awards.removeIf([](const Row& award) { return award->_id == OfWinners; });
    showRows(item_grid, unionWarRewardItem_pref, awards, &UnionWarRewardItemData::SetData);
}

void UnionWarRewardPanelData::Close()
{
    UIManager::Close("unionwarrewardpanel");
}
