#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}
class Player3D;

// Dresses a figure in what its record says it wears, rides and has around it. Only the two guards
// are left out.
void dressFromRecord(Player3D& figure, const InterMsg::InterGhost& record, int32_t wing);
