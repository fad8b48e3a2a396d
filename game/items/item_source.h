#pragma once

#include "engine/names.h"

// A place where an item can be had. The item's row names it as "function;item_shop#param", where
// the parts after ";" and "#" may be missing.
struct ItemSource {
    int32_t function = 0;
    std::optional<Text> buyData, param;

    static ItemSource parse(const Text& entry);
    // Returns how many can be bought at once, or 99 if no shop has the item.
    static int32_t buyLimit(const Text& buyData);
    // Returns the name of the chapter for a source in the storyline, else `functionName`.
    Text caption(const Text& functionName) const;
};
