#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

// Stones are bought from an item's tip: counted, paid, and at last more of them than he can pay.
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

// The veteran pays with cash points, and once declines to.
struct CashPointsRoad : CellRoad {
    Routine travel() override;
};

// Both buy the same grade; one of them from a program that has only joined the world.
struct TwoBuyersRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine buyDiamonds();
};
