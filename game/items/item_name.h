#pragma once

#include "engine/names.h"

// Returns the item's name in the colour of its quality, or nothing for an unknown type.
Text itemName(int32_t typeId);
