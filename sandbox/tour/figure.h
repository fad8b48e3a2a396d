#pragma once

#include "engine/names.h"

namespace sandbox {

// Tap a figure on the map: the first NPC of this kind, or the object with this id.
Routine tapNpc(int32_t kind);
Routine tapFigure(uint32_t object);

}
