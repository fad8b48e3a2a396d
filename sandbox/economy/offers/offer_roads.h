#pragma once

#include "sandbox/items/item_roads.h"

// What the first recharge brings: nothing before it, then the first day's award, and something more
// while there is time.
struct FirstRechargeRoad : CellRoad {
    Routine travel() override;
};

// A sum that isn't reached leads to the recharge window; one that is gives its reward.
struct DailyRechargeRoad : CellRoad {
    Routine travel() override;
};

// Offers whose icons come and go: a bundle, a package that lifts the player, and a suit, one of
// whose pieces comes from a function that is closed. Then the cash points that tasks earn.
struct TimedOffersRoad : CellRoad {
    Routine travel() override;
};
