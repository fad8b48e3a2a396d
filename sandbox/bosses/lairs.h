#pragma once

#include "sandbox/world/land.h"

namespace sandbox {

// A kind of field bosses: its system's name, the window of its replies, and how followers know it.
struct BossKind {
    const char* system;  // none for those of several servers
    int32_t window, followType;
    bool entersByMonster;  // or else by the boss's row
    int32_t remedy = 0;    // the item against the fatigue that they cause; 0: they cause none
};

// Where a boss lives.
struct Lair {
    const BossKind* kind;
    int32_t id;       // of his row
    int32_t monster;  // his row of mondefDB
    Text map;
    int32_t x, y;
};

std::span<const BossKind> bossKinds();
std::vector<Lair> lairs();
std::optional<Lair> lairOf(int32_t monster, const Text& map);  // on that map
// Bosses with a lair are also fought in trials and team dungeons.
bool isAwayFromLair(int32_t monster, const Text& map);
// The bosses of a map, and the ordinary monsters around them, of handbook_seedeDB.
std::vector<Thing> inhabitantsOfLairs(const Text& map);

}
