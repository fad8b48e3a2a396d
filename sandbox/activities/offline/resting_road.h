#pragma once

#include "sandbox/tour/road.h"

// The hero sits down, gains, walks off, and claims the experience of his absence.
struct RestingRoad : sandbox::Road {
    Routine travel() override;
};
