#pragma once

#include "sandbox/growth/growth_roads.h"

// The player has too little essence for the next level. He buys back some that he has missed, and
// rises up to the next realm.
struct CultivationRoad : GrowthRoad {
    Routine travel() override;
};
