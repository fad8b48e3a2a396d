/*
 * Writes an activity's opening time, words a span of ranks and opens the panel of rank rewards.
 */
#include "pvp/match/event_rules.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "settings/functions/open_feature.h"
#include "tables/bigdealDB.h"

void showOpeningTime(const Ref<Label>& label, int32_t activity)
{
    // Cleared first, so that an activity without a row leaves no old time behind.
    label->setText("");
    for (const Ref<bigdealDB>& row : JsonDB::bigdealDBDict.values())
        if (row->_activityID == activity)
            return label->setText(Global::GetTip("F_C_D_11379") + row->_time);
}

Text rankBand(int32_t first, int32_t last)
{
    constexpr int32_t open = 9999;
    // 4 and 10 name both ends, 11 and 9999 just the start, 4 and 4 give "4".
    if (first >= last)
        return std::to_string(first);
    return last < open ? Global::GetTip("F_C_D_11381", first, last)
                       : Global::GetTip("F_C_D_11382", first);
}

void openRankAwards(const List<RankAward>& awards)
{
    // The two lists run in parallel: a name and its award share an index.
    const List<Text> names;
    const List<int32_t> rows;
    for (const auto& [ranks, award] : awards) {
        names.add(ranks);
        rows.add(award);
    }
    openFeaturePanel("rankawardpanel", ValueMap{{"rankNameList", names}, {"rankAwardList", rows}});
}
