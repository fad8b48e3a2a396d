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

// What the server says about activities, as their window and other panels read it.
Rewards activityItems(const List<Ref<GameActivity::NotifyItemInfo>>& items);

Text activityTimeLeft(int32_t seconds);  // a second at least, so that the last one stays

// A goal without a state is number 0, and can't be claimed yet.
int32_t numberOf(const Ref<GameActivity::NotifyRewardInfo>& goal);
int32_t stateOf(const Ref<GameActivity::NotifyRewardInfo>& goal);

// What can be claimed comes first. Then follow the claimed goals, or in some activities the others,
// by their numbers.
void sortGoals(const List<Ref<GameActivity::NotifyRewardInfo>>& goals, bool claimedLast);
bool IsNeedSort(int32_t activity);  // the claimed ones lie last there

// The gifts of a young server come in messages of their own; their texts stand in tables.
Ref<GameActivity::NotifyActivitybt>
activitiesOf(const Ref<SServerGiftSpace::ActivitybtList>& gifts);
Ref<GameActivity::NotifyPanelInfo> pageOf(const Ref<SServerGiftSpace::ActivityTotalInfo>& gift);
