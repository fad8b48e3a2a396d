#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

// Quality grades of items.
struct Quality {
    static constexpr int32_t NONE = 0, GREEN = 1, BLUE = 2, PURPLE = 3, ORANGE = 4, RED = 5;
};

// What panels ask about the hero's items.
class ItemUtil {
public:
    static int32_t CountItemNumber(int32_t typeId);
    static Ref<InterMsg::InterItem> GetItemInBag(int32_t typeID);  // the first item of that type

    // Items at positions from `leftValue` to before `rightValue` no longer count as new.
    static void ClearAllNewTip(int32_t leftValue, int32_t rightValue);
    static void ClearAllNewTipBag();
    static void ClearAllNewTipStorage();
};
