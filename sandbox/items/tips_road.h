#pragma once

#include "sandbox/items/item_roads.h"

// In his bag, the player opens the tips of a material, of a box, and of a weapon beside the worn
// one.
struct TipsRoad : CellRoad {
    Routine travel() override;

private:
    void handOutExhibits();
    Routine lookAtMaterials();
    Routine compareWeapons();
};
