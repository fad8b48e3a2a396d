#pragma once

#include "sandbox/growth/growth_roads.h"

// The player lacks fragments at first. Then he makes an artifact, wears and raises a god soldier,
// and recasts a holy device.
struct ArtifactsRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine build();
    Routine wearAndRaise();
    Routine recast();
};

// The player strengthens a worn god soldier until a slot opens. He puts an inscription into it, and
// raises that too.
struct GodSoldiersRoad : GrowthRoad {
    Routine travel() override;
};

// All holes of a treasure box are locked until the player activates it. Then he puts a piece of god
// equipment into one.
struct TreasureBoxesRoad : GrowthRoad {
    Routine travel() override;
};
