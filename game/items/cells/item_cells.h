#pragma once

#include "items/cells/pub_item_init_data.h"
#include "ui/kit/any_node.h"

namespace CommonSpace {
struct AwardItemNode;
struct ItemNode;
}
struct CommonAwardInfo;
struct DBReward;

// The common item icon as panels want it. An icon is 68 wide; scale its holder for another size.

// Sets what else an icon needs: `[](ItemParam& icon) { icon.ShowItemName = true; }`.
using IconLook = std::function<void(ItemParam&)>;

// The one icon of a holder, made once and then refilled. Type 0 is an empty frame.
Ref<PubItemInitData> showItem(const AnyNode& holder, int32_t typeId, int64_t count = 0,
                              const IconLook& look = {});
Ref<PubItemInitData> showItem(const Ref<ItemParam>& param);  // in its mParent
void hideItem(const AnyNode& holder);

// The same with "held/needed" in green or red, which follows the bag.
Ref<PubItemInitData> showCost(const AnyNode& holder, int32_t typeId, int64_t needed,
                              const IconLook& look = {});
Text heldAgainstNeeded(int64_t held, int64_t needed);  // that text, for a label

// Items with their counts, from any form that tables and messages have for them.
struct Rewards {
    struct Entry {
        int32_t typeId = 0;
        int64_t count = 0;
    };
    std::vector<Entry> entries;

    Rewards() = default;
    Rewards(std::initializer_list<Entry> entries);
    Rewards(const Text& pairs);  // "1001;5|1002;3"; more fields may follow a count
    Rewards(const List<Vec2>& pairs);
    Rewards(const List<Ref<CommonAwardInfo>>& awards);
    Rewards(const List<Ref<DBReward>>& awards);
    Rewards(const List<Ref<CommonSpace::AwardItemNode>>& awards);
    Rewards(const List<Ref<CommonSpace::ItemNode>>& awards);

    Rewards times(int64_t factor) const;
};

// An icon for each, in the place of the grid's earlier ones.
List<Ref<PubItemInitData>> showRewards(const AnyNode& grid, const Rewards& rewards,
                                       const IconLook& look = {});
