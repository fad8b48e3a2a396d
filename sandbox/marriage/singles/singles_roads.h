#pragma once

#include "sandbox/tour/road.h"

// The player looks through the day's singles, publishes a manifesto, makes a new friend, and opens
// the pages to propose and to send flowers.
struct SinglesRoad : sandbox::Road {
    Routine travel() override;
};
