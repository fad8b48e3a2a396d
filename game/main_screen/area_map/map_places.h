#pragma once

#include "engine/base/math.h"
#include "engine/base/value.h"
#include "engine/names.h"

struct handbook_seedeDB;

// What the picture and the list of the area map share.
namespace areaMap {

enum PlaceType { monster, npc, exit };  // also the order of the list's tabs

struct Haunt {
    Ref<handbook_seedeDB> kind;
    Vec2 cell;
};

// Where the handbook has monsters on the current map, in its order.
std::vector<Haunt> haunts();

bool isElite(int32_t monsterType);

// Of a point's or a row's values; scripts give numbers as texts too. 0 without one.
int32_t numberIn(const ValueMap& place, const char* key);

}
