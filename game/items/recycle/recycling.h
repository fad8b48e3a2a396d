#pragma once

#include "engine/names.h"

// Recycling (道具回收) gives diamonds for surplus items. Its panels share what stands here, and
// others open it from here.
namespace recycling {

inline constexpr int32_t functionId = 1008603;  // also the id of its red point
inline constexpr int32_t window = 1011, rankingType = 127;
inline constexpr char serverSystem[] = "ItemRecycle";

// Returns whether a setting puts recycling in the place of decomposing, in the bag and on tips.
bool replacesDecomposing();
bool isOpen();
void openAlone(const Text& tab);  // closes all other panels
void openTargets();
bool hasTargetToClaim();

}
