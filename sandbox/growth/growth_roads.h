#pragma once

#include "sandbox/equipment/forge_road.h"

// A road into the window of growth systems.
struct GrowthRoad : ForgeRoad {
protected:
    Routine openSystem(Text tab);
};

// The mount advances once, then by itself; it stops when the food is gone, or with money at a star.
struct MountAdvanceRoad : GrowthRoad {
    Routine travel() override;
};

// Without a star item there is only a word; with some, a star after another, up to the next grade.
struct MountStarItemRoad : GrowthRoad {
    Routine travel() override;
};

// A passive skill is learned and raised, as far as the array's grade lets it.
struct ArraySkillRoad : GrowthRoad {
    Routine travel() override;
};

// The last star is full: first the trial lacks layers, then the break-through leads on.
struct ArrayBreakRoad : GrowthRoad {
    Routine travel() override;
};

// The step begins with a break-through, and asks before it takes fifty items and more.
struct StepBeginRoad : GrowthRoad {
    Routine travel() override;
};

// Jade shows its other grades, and takes elixirs.
struct JadeLookRoad : GrowthRoad {
    Routine travel() override;
};

// The pieces of a system are worn where they hang, and a better one is marked.
struct GrowthDressRoad : GrowthRoad {
    Routine travel() override;
};
