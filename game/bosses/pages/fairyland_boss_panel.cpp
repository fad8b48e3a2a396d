/*
 * Fills the page once, at its start, from a single table row, and opens the mirages on a click.
 * Without the row the widgets stay untouched.
 */
#include "bosses/pages/fairyland_boss_panel.h"

#include "config/json_db.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/kufuconfigDB.h"

void FairylandBossPanelData::onStart()
{
    constexpr int32_t fairyland = 3;
    const Ref<kufuconfigDB> row = JsonDB::kufuconfigDBDict.get(fairyland);
    if (!row)
        return;
    desp_lbl->setText(replaceAll(row->_dialogue, "#", "\n"));
    Rewards awards(row->_awards);
    // Must run before showRewards, so that awards of a type without an entry in mItemDesp2 get no
    // cell.
    std::erase_if(awards.entries,
                  [](const auto& award) { return !InterClient::mItemDesp2.has(award.typeId); });
    showRewards(award_grid, awards);
}

void FairylandBossPanelData::EnterClick()
{
    constexpr int32_t firstMirage = 123800;
    SystemOpenUtil::OpenPanel(firstMirage);
}
