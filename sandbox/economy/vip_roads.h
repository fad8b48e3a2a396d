#pragma once

#include "sandbox/items/item_roads.h"

// The player buys a membership for diamonds, claims its daily award, and is asked to renew it at
// its end. He can't claim the award of a VIP grade that he hasn't reached, but buys the gift of one
// that he has.
struct VipRoad : CellRoad {
    Routine travel() override;
};

// The player buys one privilege card for diamonds and claims its two awards. He buys another card
// for money.
struct PrivilegeCardsRoad : CellRoad {
    Routine travel() override;
};

// The player buys a month card for money, and claims its diamonds on two days.
struct MonthCardsRoad : CellRoad {
    Routine travel() override;
};
