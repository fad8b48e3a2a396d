#pragma once

#include "sandbox/tour/road.h"

// A notice of one's own, a call for flowers, and the way from a stranger's notice to a proposal.
struct MarriageHallRoad : sandbox::Road {
    Routine travel() override;
};
