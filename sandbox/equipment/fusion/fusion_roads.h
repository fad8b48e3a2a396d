#pragma once

#include "sandbox/equipment/forge_road.h"

// The player merges shards into several stones at once. Then he has too few, and their tip names
// the sources. He merges others into a god weapon, which the prompt offers to wear.
struct FusionRoad : ForgeRoad {
    Routine travel() override;

private:
    Routine makeWeapon();
};

// The player looks at the suits of the mount's equipment, and puts the best pieces on the mount. He
// feeds the other pieces to one of them, and forges it to both grades of a suit.
struct GrowthEquipmentRoad : ForgeRoad {
    Routine travel() override;

private:
    Routine lookAtSuit(Text button, Text panel);
    Routine wear();
    Routine feed();
    Routine forge();
};

// The player fuses red pieces and shards into a god weapon, once he has enough shards, and wears
// it.
struct GodEquipmentRoad : ForgeRoad {
    Routine travel() override;
};
