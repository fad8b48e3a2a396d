#pragma once

#include "engine/names.h"

// A cell that the search for a path has looked at.
class Check : public Object {
public:
    int32_t G = 0;  // cost from the start
    int32_t H = 0;  // estimated cost to the end
    int32_t F = 0;  // G + H
    int32_t x = 0, y = 0;
    const Check* Father = nullptr;  // the cell before this one; it belongs to the same search
};

// The order of the open list: the lowest F comes first.
struct FCompare {
    bool operator()(const Check* a, const Check* b) const { return a->F < b->F; }
};
