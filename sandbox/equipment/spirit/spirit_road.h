#pragma once

#include "sandbox/items/item_roads.h"

// The player wears a piece of spirit equipment. He can't purify it without material, and then does
// so up to the highest level. He decomposes pieces that are of no more use, and wears a better one.
struct SpiritEquipmentRoad : CellRoad {
    Routine travel() override;

private:
    Routine wear();
    Routine purify();
    Routine decompose();
};
