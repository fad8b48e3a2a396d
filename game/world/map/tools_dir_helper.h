#pragma once

#include "engine/names.h"

// The eight directions of the map, clockwise from up.
class ToolsDirHelper {
public:
    static constexpr int32_t DIR_UP = 0, DIR_UP_RIGHT = 1, DIR_RIGHT = 2, DIR_DOWN_RIGHT = 3;
    static constexpr int32_t DIR_DOWN = 4, DIR_DOWN_LEFT = 5, DIR_LEFT = 6, DIR_UP_LEFT = 7;
    static constexpr int32_t DIR_NUMBER = 8;

    static constexpr int32_t DIR_WALK_X[DIR_NUMBER] = {0, 1, 1, 1, 0, -1, -1, -1};
    static constexpr int32_t DIR_WALK_Y[DIR_NUMBER] = {-1, -1, 0, 1, 1, 1, 0, -1};
    static constexpr const char* DIR_NAME[DIR_NUMBER] = {"u", "ur", "r", "dr",
                                                         "d", "dl", "l", "ul"};

    // Returns the coordinate after a step. It stays the same if `dir` is no direction.
    static int32_t NextX(int32_t x, int32_t dir);
    static int32_t NextY(int32_t y, int32_t dir);
    static int32_t Diff2Dir(int32_t diffx, int32_t diffy);  // the direction that comes nearest
    static int32_t NextDir(int32_t dir, int32_t shift);     // `dir`, turned by up to three steps
};
