#pragma once

#include "engine/names.h"

// Marks a floating text of a fight, so that all of them can be cleared away.
class RisingText : public Component {};
