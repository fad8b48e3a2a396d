#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}
struct itemdefDB;

// Returns the row of an item type, or of an item, in the table of items. There is none for an
// unknown type or a missing item.
Ref<itemdefDB> itemRow(int32_t typeId);
Ref<itemdefDB> itemRow(const Ref<InterMsg::InterItem>& item);
