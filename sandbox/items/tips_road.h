#pragma once

#include "sandbox/items/item_roads.h"

// From the bag: the tips of a material, a box, and a weapon beside the worn one.
struct TipsRoad : CellRoad {
    Routine travel() override;

private:
    void handOutExhibits();
    Routine lookAtMaterials();
    Routine compareWeapons();
};
