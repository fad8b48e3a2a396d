#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

// The player buys strengthening stones from an item's tip. He chooses how many, pays, and at last
// can't afford them.
struct PurchaseRoad : CellRoad {
    Routine travel() override;

private:
    Routine openOffer();
};

// A beginner buys diamonds for money, and becomes a VIP. He loses his connection while he pays, and
// finds what he has paid for when he is back.
struct RechargeRoad : CellRoad {
    Routine travel() override;
};

// The veteran pays once with cash points and once with money.
struct CashPointsRoad : CellRoad {
    Routine travel() override;
};

// Both players buy the same diamonds. The second player's program has only joined the world of the
// first.
struct TwoBuyersRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine buyDiamonds();
};
