#pragma once

#include "engine/names.h"

// Tells whether auto-combat follows a route through the present dungeon, and where the hero is on
// it.
class FubenNavigate : public Object {
public:
    static constexpr int32_t tourStops = 5;

    void NeedNavigate();  // begins at one of the first points, chosen by chance
    void NoNavigate();

    int32_t navigateIndex = 0;
    bool isInFuben = false, movingToDes = false;
    Vec2 desPos;  // a cell
};
