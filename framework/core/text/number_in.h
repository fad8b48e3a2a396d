#pragma once

#include "engine/names.h"

// Returns the number in the parameter that a panel is opened with. Links, and the lists of where to
// get an item, pass it as a text.
int32_t numberIn(const Value& param, int32_t otherwise = 0);
