#pragma once

#include "sandbox/dungeons/dungeon_roads.h"

// At first the player's level is too low. Then he fights the guardian, wins his third awakening,
// and comes home with its title.
struct AwakeningRoad : sandbox::DungeonRoad {
    Routine travel() override;
};
