#pragma once

#include "sandbox/tour/road.h"

// In the window for activities, the player looks at a page of each layout and claims rewards. One
// is refused, and one page changes while he looks at it.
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
