#pragma once

#include "engine/names.h"

// In the colour of its quality; nothing for an unknown type.
Text itemName(int32_t typeId);
