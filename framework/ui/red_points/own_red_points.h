#pragma once

#include <cstdint>

// A red point that the client works out by itself, from the bag, the equipment or the main screen.
// The list of them stands in game/main_screen/red_points.
struct OwnRedPoint {
    int32_t id;
    bool (*isRed)();
    bool heedsServer = false;  // the point is also red when the server says so

    static const OwnRedPoint* find(int32_t id);
};
