#pragma once

#include "sandbox/growth/growth_roads.h"

// The player sees the condition of a locked elixir. Another elixir takes medicine souls and inner
// pills from his bag.
struct AlchemyRoad : GrowthRoad {
    Routine travel() override;
};
