#pragma once

#include "engine/names.h"

// One of the places where an item can be had, as its row names them: "uid;item_shop#param", where
// both additions may be missing.
struct ItemSource {
    int32_t function = 0;
    std::optional<Text> buyData, param;

    static ItemSource parse(const Text& entry);
    static int32_t buyLimit(const Text& buyData);  // at one time; 99 where no shop has the item
    Text caption(const Text& functionName) const;  // for the storyline that of the chapter
};
