#pragma once

#include "sandbox/equipment/forge_road.h"

// The base of roads through the window of growth systems.
struct GrowthRoad : ForgeRoad {
protected:
    Routine openSystem(Text tab);
};

// The player advances his mount once, then automatically until the food is gone. With money instead
// of food, it goes on until the next star.
struct MountAdvanceRoad : GrowthRoad {
    Routine travel() override;
};

// Without star items, the player is only told that he has none. With some, his mount wins one star
// after another, up to the next grade.
struct MountStarItemRoad : GrowthRoad {
    Routine travel() override;
};

// The player learns a passive skill of the magic array and raises it, once he has the scrolls.
struct ArraySkillRoad : GrowthRoad {
    Routine travel() override;
};

// The last star of the magic array is full. First the player has won too few layers of the trial,
// then he breaks through to the next grade.
struct ArrayBreakRoad : GrowthRoad {
    Routine travel() override;
};

// The step begins with a break-through. A player with many items for it is asked whether to use
// them all.
struct StepBeginRoad : GrowthRoad {
    Routine travel() override;
};

// The player looks at other grades of the jade. It takes elixirs from its second grade on.
struct JadeLookRoad : GrowthRoad {
    Routine travel() override;
};

// The player puts pieces on the magic array by a tap on their slot, where a better piece is marked.
struct GrowthDressRoad : GrowthRoad {
    Routine travel() override;
};
