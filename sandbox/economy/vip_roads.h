#pragma once

#include "sandbox/items/item_roads.h"

// A membership for diamonds and what it gives each day; grades that aren't reached; a gift of one
// that is.
struct VipRoad : CellRoad {
    Routine travel() override;
};

// A privilege card for diamonds with its two awards, and one for money.
struct PrivilegeCardsRoad : CellRoad {
    Routine travel() override;
};
