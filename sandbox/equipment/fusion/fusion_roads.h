#pragma once

#include "sandbox/equipment/forge_road.h"

// Shards become stones, several at once; then too few are left, and their tip tells the sources.
// Others become a weapon of the gods, which the prompt offers to wear.
struct FusionRoad : ForgeRoad {
    Routine travel() override;

private:
    Routine makeWeapon();
};

// The mount's suits are told; it wears its best pieces, one is fed the lesser ones, and is forged
// to both grades.
struct GrowthEquipmentRoad : ForgeRoad {
    Routine travel() override;

private:
    Routine lookAtSuit(Text button, Text panel);
    Routine wear();
    Routine feed();
    Routine forge();
};

// Red pieces and shards become a god weapon, once there are enough shards, and the hero wears it.
struct GodEquipmentRoad : ForgeRoad {
    Routine travel() override;
};
