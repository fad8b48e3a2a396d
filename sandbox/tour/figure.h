#pragma once

#include "engine/names.h"

namespace sandbox {

// A finger on somebody who stands on the map: an NPC of that kind, or any object by its id.
Routine tapNpc(int32_t kind);
Routine tapFigure(uint32_t object);

}
