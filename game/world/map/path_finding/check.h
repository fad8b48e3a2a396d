#pragma once

#include "engine/names.h"

// A cell that the search for a path has looked at.
class Check : public Object {
public:
    int32_t G = 0;  // cost from the start
    int32_t H = 0;  // estimated cost to the end
    int32_t F = 0;  // both
    int32_t x = 0, y = 0;
    const Check* Father = nullptr;  // of the same search
};

// The order of the open list.
struct FCompare {
    bool operator()(const Check* a, const Check* b) const { return a->F < b->F; }
};
