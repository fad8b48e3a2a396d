/*
 * Shows what it costs to revive one supreme boss and sends the wish to the server. Init finds the
 * boss's row from the monster it is given, and the text, the price and the request all use that
 * row.
 */
#include "bosses/pages/resurgence_boss_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "messages/SupremeBoss.h"
#include "protocol/records/item_def.h"
#include "tables/supreme_bossDB.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItemDef;

void ResurgenceBossPanelData::Init(const Value& param)
{
    const int32_t monster = numberIn(param);
    // The monster isn't the key of the table, so each row is compared.
    for (const auto& boss : JsonDB::supreme_bossDBDict)
        if (boss.value->_boss_def_id == monster)
            db = boss.value;
    SetText();
}

void ResurgenceBossPanelData::SetText()
{
    if (!db)
        return;
    text_lbl->setText(Global::GetTip("P&R_B_P&2", db->_name));
    const List<DBVector2> costs = TableText::pairs(db->_relive_item);
    if (costs.empty())
        return;
    // Just the first pair counts as the price.
    const auto [item, needed] = costs[0];
    // The price for a player who has too few of the item.
    constexpr int32_t diamonds = InterItemDef::ITEM_DIAMOND_ID;
    // With 3 of 5 needed items in the bag, the diamonds are reckoned for all 5, not for the
    // missing 2.
    if (InterItemDef::GetItemNumInBag(item) < needed)
        showItem(icon_tf, diamonds, CheckFuncHelper::GetShopPrice(diamonds, item, needed));
    else
        showCost(icon_tf, item, needed);
}

// Doesn't check whether the player can pay, because the server does.
void ResurgenceBossPanelData::ResurgenceClick()
{
    if (db) {
        const auto request = make<SupremeBoss::c_s_supremeBoss_relive>();
        request->bossDefId = db->_boss_def_id;
        Global::SendLuaMsg("SupremeBoss", 103, request);
    }
    // The panel closes even if no boss was found and nothing was sent.
    OnClickBtn();
}

void ResurgenceBossPanelData::OnClickBtn()
{
    UIManager::Close("resurgencebosspanel");
}
