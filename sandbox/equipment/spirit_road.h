#pragma once

#include "sandbox/items/item_roads.h"

// A piece is worn, purified once and then until the material is gone, tried without any; one is
// replaced by a better one, and the rest is decomposed.
struct SpiritEquipmentRoad : CellRoad {
    Routine travel() override;

private:
    Routine wear();
    Routine purify();
    Routine decompose();
};
