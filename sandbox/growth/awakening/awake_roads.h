#pragma once

#include "sandbox/dungeons/dungeon_roads.h"

// At first the level is too low. Then the guardian is challenged and falls, and with the gains of
// the new awakening the hero comes home.
struct AwakeningRoad : sandbox::DungeonRoad {
    Routine travel() override;
};
