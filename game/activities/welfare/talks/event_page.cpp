/*
 * Fills a page with the time and rewards of one row of bigdealDB, and opens a panel or a help text
 * on a press. The row is read once, at the start; without it both fields stay as they are.
 */
#include "activities/welfare/talks/event_page.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "settings/functions/system_open_util.h"
#include "tables/bigdealDB.h"

// Reads "item;count|item;count". Entries with more fields aren't shown.
static Rewards pairsOf(const Text& rewards)
{
    Rewards pairs;
    // From "101;2|102;1;9" only item 101 with a count of 2 is kept. Counts are read as 64-bit
    // numbers, so they may exceed the range of item ids.
    for (const Text& entry : TableText::entries(rewards))
        if (const List<Text> fields = TableText::entries(entry, ';'); fields.size() == 2)
            pairs.entries.push_back({BQUtil::ParseInt(fields[0]), BQUtil::ParseInt64(fields[1])});
    return pairs;
}

void StakingClaimPanelData::onStart()
{
    constexpr int32_t itsEvent = 8;
    if (const Ref<bigdealDB> event = JsonDB::Get_bigdealDB(itsEvent)) {
        activityTime_lbl->setText(event->_time);
        showRewards(reward_grid, pairsOf(event->_reward));
    }
}

void StakingClaimPanelData::GotoClick()
{
    constexpr int32_t activity = 1018;
    SystemOpenUtil::OpenPanel(activity);
}

void StakingClaimPanelData::HelpClick()
{
    constexpr int32_t rules = 55;
    Global::ShowHelp(rules);
}
