#pragma once

#include "sandbox/tour/road.h"

// Flowers for a friend and for a stranger, thanks for some, and their language.
struct FlowersRoad : sandbox::Road {
    Routine travel() override;
};
