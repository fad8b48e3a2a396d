#pragma once

#include "sandbox/tour/road.h"

// A notice of one's own, a call for flowers, and the way from a stranger's notice to a proposal.
struct MarriageHallRoad : sandbox::Road {
    Routine travel() override;
};

// Who isn't old enough yet is told of marriage, and later led to it.
struct MarriagePreviewRoad : sandbox::Road {
    Routine travel() override;
};
