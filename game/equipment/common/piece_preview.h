#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

// What a piece will be as another type. The server works the gains of its strength out anew, so the
// preview has none.
Ref<InterMsg::InterItem> previewAs(const InterMsg::InterItem& piece, int32_t typeId);
