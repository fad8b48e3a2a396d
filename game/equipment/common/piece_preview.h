#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

// Returns a copy of the piece as it will be when it has become another type. The server works out
// anew what strengthening adds to it, so the copy has none of that.
Ref<InterMsg::InterItem> previewAs(const InterMsg::InterItem& piece, int32_t typeId);
