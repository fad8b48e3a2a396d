#pragma once

#include "engine/names.h"

// The parameter of the event cNotifyItemChange: an item that has come, changed or gone.
struct ChangedItem {
    int32_t position = 0;
    // The type of the item that lies there now, or 0 or less if there is none. For a removed item
    // it may still be that item's type.
    int32_t typeId = 0;
    int32_t showFlags = 0;   // how many were gained; 0 for a silent change, -1 for a removal
    int32_t bagType = 0;     // 1 the player's items, 2 those in the guild's depot, 0 if not told
    bool fromServer = true;  // false if the client sends the event, though no item has changed

    static ChangedItem fromValue(const Value& value);
    ValueMap toMap() const;  // in the form of the event, which scripts read too
    Value toValue() const { return toMap(); }
};
