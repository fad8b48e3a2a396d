#pragma once

#include "equipment/decompose/threshold_selector.h"

struct itemdefDB;

inline constexpr int32_t indestructibleQuality = 6;

// Returns whether the player's thresholds choose an item to be decomposed. `most` returns the
// threshold of a category, or noThreshold.
bool isToDecompose(int32_t type, const itemdefDB& row, int32_t stars,
                   const std::function<int32_t(EquipShopCategory)>& most);
