#pragma once

#include "sandbox/tour/road.h"

// The base of roads that count the player's items and tap the cells that show them.
struct CellRoad : sandbox::Road {
protected:
    Routine enterWithEmptyBag();  // as the veteran
    void give(int32_t type, int32_t count);
    int64_t held(int32_t type) const;  // in the purse or the bag, as the server counts
    // Taps the first cell in reach that shows such an item.
    Routine tapCell(int32_t type, int32_t times = 1);
    Routine expectHeld(int32_t type, int64_t count);
};

// The player gets items, and looks through the tabs of his bag. He uses and wears some, opens three
// kinds of boxes, visits the depot, and destroys an item.
struct BagRoad : CellRoad {
    Routine travel() override;

private:
    Routine lookAround();
    Routine useItems();
    Routine openBoxes();
    Routine visitDepot();
};

// The veteran moves through his hundreds of items with a finger, and with the wheel.
struct FullBagRoad : CellRoad {
    Routine travel() override;
};

// The player chooses items by thresholds and taps, and sells them to the server. Then he looks at
// the ranking, and claims the reward of a target.
struct RecycleRoad : CellRoad {
    Routine travel() override;
};

// The player chooses items by thresholds and taps, and decomposes them. A question protects a
// valuable piece. The server keeps the thresholds.
struct DecomposeRoad : CellRoad {
    Routine travel() override;
};
