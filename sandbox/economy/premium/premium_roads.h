#pragma once

#include "sandbox/items/item_roads.h"

// The player buys one good with tokens, then all limited goods at once. At last he has too few
// tokens.
struct TokenShopRoad : CellRoad {
    Routine travel() override;
};

// The player pays for a privilege and for the partner, and claims the daily award of each.
struct PremiumPacksRoad : CellRoad {
    Routine travel() override;
};

// The player buys diamonds with tokens, but the next pack costs more than he may spend today. Then
// he buys an offer for the first recharge.
struct PremiumRechargeRoad : CellRoad {
    Routine travel() override;
};
