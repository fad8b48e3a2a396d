#pragma once

#include "sandbox/items/item_roads.h"

// A married player raises his ring until the stones run out, feeds it a soul, and changes it for a
// finer one.
struct CoupleRoad : CellRoad {
    Routine travel() override;
};
