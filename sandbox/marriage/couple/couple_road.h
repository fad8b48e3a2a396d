#pragma once

#include "sandbox/items/item_roads.h"

// A married player's ring rises until the stones run out, one of its souls is fed, and a finer ring
// takes its place; flowers raise the love.
struct CoupleRoad : CellRoad {
    Routine travel() override;
};
