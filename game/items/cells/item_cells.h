#pragma once

#include "items/cells/pub_item_init_data.h"
#include "ui/kit/any_node.h"

namespace CommonSpace {
struct AwardItemNode;
struct ItemNode;
}
struct CommonAwardInfo;
struct DBReward;

// These functions show items on panels by the common item icon. An icon is 68 wide; scale its
// holder for another size.

// Sets what else an icon needs: `[](ItemParam& icon) { icon.ShowItemName = true; }`.
using IconLook = std::function<void(ItemParam&)>;

// Shows an item in its holder, which has one icon at most. Type 0 shows an empty frame.
Ref<PubItemInitData> showItem(const AnyNode& holder, int32_t typeId, int64_t count = 0,
                              const IconLook& look = {});
Ref<PubItemInitData> showItem(const Ref<ItemParam>& param);  // the holder is the mParent of `param`
void hideItem(const AnyNode& holder);

// Shows an item with "held/needed" in green or red. The numbers follow the bag.
Ref<PubItemInitData> showCost(const AnyNode& holder, int32_t typeId, int64_t needed,
                              const IconLook& look = {});
Text heldAgainstNeeded(int64_t held, int64_t needed);  // the text "held/needed", for a label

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

    // In calls, scripts have them as a list of CommonAwardInfo.
    static Rewards fromValue(const Value& value);
    Value toValue() const;
};

// Shows an icon for each reward, in place of those that the grid had before.
List<Ref<PubItemInitData>> showRewards(const AnyNode& grid, const Rewards& rewards,
                                       const IconLook& look = {});
