#pragma once

#include "sandbox/items/item_roads.h"

// Stones are bought from an item's tip: counted, paid, and at last more of them than he can pay.
struct PurchaseRoad : CellRoad {
    Routine travel() override;

private:
    Routine openOffer();
};

// Diamonds are bought for money by a beginner, who becomes a VIP, and with cash points by the
// veteran.
struct RechargeRoad : CellRoad {
    Routine travel() override;
};

struct CashPointsRoad : CellRoad {
    Routine travel() override;
};
