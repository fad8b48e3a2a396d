#pragma once

#include "engine/names.h"

#include <map>
#include <set>

namespace sandbox {

class MapGrid;

// Whatever stands on a map and isn't a player: an NPC, a monster, a plant, or an item.
struct Thing {
    uint32_t id = 0;
    int32_t type = 0;  // a GHOST_TYPE_ of InterGhost
    int32_t kind = 0;  // its row of npcdefDB or mondefDB
    Text name;
    int32_t cloth = 0;  // the id of its model, or the item type of an item
    int32_t nameHeight = 0, level = 0;
    int32_t effects = 0;  // bit 0 marks a boss
    int32_t x = 0, y = 0, dir = 0;
    int32_t homeX = 0, homeY = 0;
    int64_t health = 0, fullHealth = 0;
    int32_t stepMilliseconds = 500;
    bool isBusy = false;     // another part moves it, so it doesn't stroll
    bool staysDead = false;  // it doesn't come back, as in a dungeon
    int32_t camp = 0;        // players of this camp can't hurt it; 0 if it belongs to none
    // The looks of a thing that stands in for a player.
    int32_t job = 0, gender = 0, weapon = 0, wing = 0;
    Bytes details = {};  // further messages for clients that meet it
};

// One line of one map.
struct Land {
    Text map;
    int32_t line = 1;
    const MapGrid* grid = nullptr;
    std::map<uint32_t, Thing> things = {};
    std::set<int32_t> openBarriers = {};

    // Whether a thing can stand there: on dry ground where no other stands.
    bool isFree(int32_t x, int32_t y) const;
};

// Where a role is, beside its cell, which Role keeps.
struct Whereabouts {
    Text map = "village";
    int32_t line = 1;
    std::set<uint32_t> inSight;  // the objects that its client knows
};

int32_t cellsBetween(int32_t x1, int32_t y1, int32_t x2, int32_t y2);  // the number of steps

}
