#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}
struct itemdefDB;

// The row of a type or a piece in the table of items; none for no piece, or an unknown type.
Ref<itemdefDB> itemRow(int32_t typeId);
Ref<itemdefDB> itemRow(const Ref<InterMsg::InterItem>& item);
