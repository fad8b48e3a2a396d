#pragma once

#include "sandbox/items/item_roads.h"

// One thing is bought with tokens, then all limited ones in one go; then they don't suffice.
struct TokenShopRoad : CellRoad {
    Routine travel() override;
};

// A privilege is paid, its award taken, and the partner's too.
struct PremiumPacksRoad : CellRoad {
    Routine travel() override;
};

// Diamonds and a first recharge for tokens; the next pack is more than may be spent today.
struct PremiumRechargeRoad : CellRoad {
    Routine travel() override;
};
