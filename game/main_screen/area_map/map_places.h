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

// Returns the monsters that the handbook places on the current map, in its order.
std::vector<Haunt> haunts();

bool isElite(int32_t monsterType);

// Returns a number from the values of a point or a row, or 0 without one. Scripts also give texts.
int32_t numberIn(const ValueMap& place, const char* key);

}
