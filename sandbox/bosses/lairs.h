#pragma once

#include "sandbox/world/land.h"

namespace sandbox {

// A kind of field bosses: the name of its system, the window of its replies, and the type by which
// players follow its bosses.
struct BossKind {
    const char* system;  // empty for bosses whom several servers share
    int32_t window, followType;
    bool entersByMonster;  // the request to enter names the monster, and not the boss's row
    int32_t remedy = 0;  // the item that restores the strength lost to them, or 0 if they cost none
};

// Where a boss lives.
struct Lair {
    const BossKind* kind;
    int32_t id;       // the boss's row in the table of his kind
    int32_t monster;  // his row of mondefDB
    Text map;
    int32_t x, y;
};

std::span<const BossKind> bossKinds();
std::vector<Lair> lairs();
// None if the monster has no lair there.
std::optional<Lair> lairOf(int32_t monster, const Text& map);
// Whether the monster has a lair, but not on this map. Such bosses are also fought in trials and
// team dungeons.
bool isAwayFromLair(int32_t monster, const Text& map);
// Returns the bosses who live on a map, and the ordinary monsters around them, which stand in
// handbook_seedeDB.
std::vector<Thing> inhabitantsOfLairs(const Text& map);

}
