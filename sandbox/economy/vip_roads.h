#pragma once

#include "sandbox/items/item_roads.h"

// A membership for diamonds, what it gives each day, and its end; grades that aren't reached; a
// gift of one that is.
struct VipRoad : CellRoad {
    Routine travel() override;
};

// A privilege card for diamonds with its two awards, and one for money.
struct PrivilegeCardsRoad : CellRoad {
    Routine travel() override;
};

// A month card for money, and its diamonds of two days.
struct MonthCardsRoad : CellRoad {
    Routine travel() override;
};
