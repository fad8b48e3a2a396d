#pragma once

#include "engine/names.h"

// The parameter of the event cNotifyItemChange.
struct ChangedItem {
    int32_t position = 0;
    int32_t typeId = 0;  // of what lies there now, 0 or less for nothing; of a removed item its own
    int32_t showFlags = 0;   // how many were gained; 0 for a silent change, -1 for a removal
    int32_t bagType = 0;     // 1 an own item, 2 one of the guild's depot; 0 where it isn't told
    bool fromServer = true;  // false: the client only acts as if, and nothing has changed

    static ChangedItem fromValue(const Value& value);
    ValueMap toMap() const;  // as the event carries it, for scripts too
};
