#pragma once

#include "sandbox/tour/road.h"

// The day's singles, a manifesto of one's own, and flowers for somebody new.
struct SinglesRoad : sandbox::Road {
    Routine travel() override;
};
