#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}
class Player3D;

// Puts on what its record says it wears, rides and has around it, but for the two guards.
void dressFromRecord(Player3D& figure, const InterMsg::InterGhost& record, int32_t wing);
