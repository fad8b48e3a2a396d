/*
 * Checks costs against the bag's contents and shows them as icons.
 */
#include "items/cells/costs.h"

#include "items/cells/item_cells.h"
#include "protocol/records/item_def.h"

bool holdsAll(const List<DBVector2>& costs)
{
    // With no costs at all this is true, so something free counts as affordable.
    return std::ranges::all_of(costs.view(), [](const DBVector2& cost) {
        return InterMsg::InterItemDef::GetItemNumInBag(cost._key) >= cost._value;
    });
}

void showCosts(const AnyNode& grid, const List<DBVector2>& costs)
{
    Rewards shown;
    for (const DBVector2& cost : costs)
        shown.entries.push_back({cost._key, cost._value});
    showRewards(grid, shown, [](ItemParam& icon) { icon.ShowNumInBag = icon.freshNum = true; });
}
