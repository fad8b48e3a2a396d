#pragma once

#include "sandbox/growth/growth_roads.h"

// A locked elixir tells its condition; another takes souls and pills until the bag has none.
struct AlchemyRoad : GrowthRoad {
    Routine travel() override;
};
