#pragma once

#include "sandbox/tour/road.h"

// The player gives flowers to a friend and to a stranger, and uses the language of flowers.
struct FlowersRoad : sandbox::Road {
    Routine travel() override;
};
