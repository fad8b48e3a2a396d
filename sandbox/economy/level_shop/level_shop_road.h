#pragma once

#include "sandbox/items/item_roads.h"

// The player buys one good, then all that is left on the page. A higher shop refuses him, because
// his premium level is too low.
struct PremiumLevelShopRoad : CellRoad {
    Routine travel() override;
};
