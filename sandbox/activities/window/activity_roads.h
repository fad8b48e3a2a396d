#pragma once

#include "sandbox/tour/road.h"

// Through the window for activities: a page of each layout, with a claim, what refuses one, and
// what changes while he looks at it.
struct ActivityWindowRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine open(Text function);
    Routine fulfilGoals();
    Routine climbRanks();
    Routine takeSingleRewards();
    Routine exchange();
    Routine takeGifts();
};
