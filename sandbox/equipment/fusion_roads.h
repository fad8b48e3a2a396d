#pragma once

#include "sandbox/items/item_roads.h"

// Shards become stones, several at once; then too few are left, and their tip tells the sources.
struct FusionRoad : CellRoad {
    Routine travel() override;
};

// The mount wears its best pieces, one is fed the lesser ones, and is forged to both grades.
struct GrowthEquipmentRoad : CellRoad {
    Routine travel() override;

private:
    Routine wear();
    Routine feed();
    Routine forge();
    Routine expectMorePower(int64_t before);
};

// Red pieces and shards become a god weapon, once there are enough shards, and the hero wears it.
struct GodEquipmentRoad : CellRoad {
    Routine travel() override;
};
