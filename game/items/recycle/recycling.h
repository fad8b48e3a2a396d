#pragma once

#include "engine/names.h"

// Surplus items for diamonds: what its panels share, and what leads there.
namespace recycling {

inline constexpr int32_t functionId = 1008603;  // also its red point
inline constexpr int32_t window = 1011, rankingType = 127;
inline constexpr char serverSystem[] = "ItemRecycle";

bool replacesDecomposing();  // by a setting, on the buttons of the bag and of its tips
bool isOpen();
void openAlone(const Text& tab);  // all else closes
void openTargets();
bool hasTargetToClaim();

}
