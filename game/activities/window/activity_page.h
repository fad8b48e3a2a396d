#pragma once

#include "items/cells/item_cells.h"

namespace GameActivity {
struct NotifyActivitybt;
struct NotifyItemInfo;
struct NotifyPanelInfo;
struct NotifyRewardInfo;
}
namespace SServerGiftSpace {
struct ActivityTotalInfo;
struct ActivitybtList;
}

// These functions read what the server says about activities, for their window and for other
// panels.
Rewards activityItems(const List<Ref<GameActivity::NotifyItemInfo>>& items);

// Returns the time that is left as a text. It is at least a second, so that the last one stays in
// sight.
Text activityTimeLeft(int32_t seconds);

// A goal without a state is number 0, and can't be claimed yet.
int32_t numberOf(const Ref<GameActivity::NotifyRewardInfo>& goal);
int32_t stateOf(const Ref<GameActivity::NotifyRewardInfo>& goal);

// Sorts the goals: first those to claim, then the claimed ones, then the others. With `claimedLast`
// the claimed ones come last, and each group is in the order of its numbers.
void sortGoals(const List<Ref<GameActivity::NotifyRewardInfo>>& goals, bool claimedLast);
bool IsNeedSort(int32_t activity);  // whether its claimed goals stand last

// These turn the gifts of a young server into activities and pages. The gifts come in messages of
// their own, and their texts stand in tables.
Ref<GameActivity::NotifyActivitybt>
activitiesOf(const Ref<SServerGiftSpace::ActivitybtList>& gifts);
Ref<GameActivity::NotifyPanelInfo> pageOf(const Ref<SServerGiftSpace::ActivityTotalInfo>& gift);
