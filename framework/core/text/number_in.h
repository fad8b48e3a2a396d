#pragma once

#include "engine/names.h"

// The number that a panel is opened with. Sources of items and links pass it as a text.
int32_t numberIn(const Value& param, int32_t otherwise = 0);
