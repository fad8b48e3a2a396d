#pragma once

#include "sandbox/items/item_roads.h"

// A piece is worn, and purified: in vain without material, once, and then up to the highest level.
// What is of no more use is decomposed, and a better piece worn.
struct SpiritEquipmentRoad : CellRoad {
    Routine travel() override;

private:
    Routine wear();
    Routine purify();
    Routine decompose();
};
