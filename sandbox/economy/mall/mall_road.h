#pragma once

#include "sandbox/items/item_roads.h"

// Something is bought for each kind of money; a limited good is sold out, and comes back for a fee.
struct MallRoad : CellRoad {
    Routine travel() override;

private:
    Routine buy(Text shop, int32_t goods);
    Routine refreshGoods();
};
