#pragma once

#include "sandbox/items/item_roads.h"

// One thing is bought, then all that is left; a higher shop asks for a higher premium level.
struct PremiumLevelShopRoad : CellRoad {
    Routine travel() override;
};
