#pragma once

#include "engine/names.h"

// Whether auto-combat follows a route through the present dungeon, and where it is on it.
class FubenNavigate : public Object {
public:
    static constexpr int32_t tourStops = 5;

    void NeedNavigate();  // from one of the first points, by chance
    void NoNavigate();

    int32_t navigateIndex = 0;
    bool isInFuben = false, movingToDes = false;
    Vec2 desPos;  // a cell
};
