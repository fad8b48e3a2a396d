#pragma once

#include "sandbox/growth/growth_roads.h"

// Fragments lack at first; then an artifact is made, seen, worn, raised to its top, and recast.
struct ArtifactsRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine build();
    Routine wearAndRaise();
    Routine recast();
};

// A worn god soldier is strengthened until a slot opens, and takes inscriptions.
struct GodSoldiersRoad : GrowthRoad {
    Routine travel() override;
};

// A box is activated, and takes a piece of god equipment; its other holes are still locked.
struct TreasureBoxesRoad : GrowthRoad {
    Routine travel() override;
};
