#pragma once

#include "sandbox/items/item_roads.h"

// The player buys something with each kind of money. He buys up a limited good, and a fee brings it
// back.
struct MallRoad : CellRoad {
    Routine travel() override;

private:
    Routine buy(Text shop, int32_t goods);
    Routine refreshGoods();
};
