#pragma once

#include "sandbox/tour/road.h"

// A road with an eye and a finger for the cells of held items.
struct CellRoad : sandbox::Road {
protected:
    Routine enterWithEmptyBag();  // as the veteran
    void give(int32_t type, int32_t count);
    int64_t held(int32_t type) const;  // in the purse or the bag, as the server counts
    Routine tapCell(int32_t type, int32_t times = 1);  // the first one of that type in reach
    Routine expectHeld(int32_t type, int64_t count);
};

// Items arrive; the tabs, sorting, a tip, using, wearing, three kinds of boxes, the depot,
// destroying.
struct BagRoad : CellRoad {
    Routine travel() override;

private:
    Routine lookAround();
    Routine useItems();
    Routine openBoxes();
    Routine visitDepot();
};

// The veteran's hundreds of things move on under his finger, and by the wheel.
struct FullBagRoad : CellRoad {
    Routine travel() override;
};

// Thresholds and taps choose, the totals follow, the sale, the ranking, a target's reward.
struct RecycleRoad : CellRoad {
    Routine travel() override;
};

// Thresholds and taps choose, the yield shows and comes into the bag, a valuable piece asks first,
// and the thresholds stay with the server.
struct DecomposeRoad : CellRoad {
    Routine travel() override;
};
