/*
 * Steps, measures and turns directions by arithmetic on their numbers, modulo eight.
 */
#include "world/map/tools_dir_helper.h"

static bool isDirection(int32_t dir)
{
    return dir >= 0 && dir < ToolsDirHelper::DIR_NUMBER;
}

int32_t ToolsDirHelper::NextX(int32_t x, int32_t dir)
{
    return isDirection(dir) ? x + DIR_WALK_X[dir] : x;
}

int32_t ToolsDirHelper::NextY(int32_t y, int32_t dir)
{
    return isDirection(dir) ? y + DIR_WALK_Y[dir] : y;
}

int32_t ToolsDirHelper::Diff2Dir(int32_t diffx, int32_t diffy)
{
    // Since y grows downwards, angles run clockwise like the numbers. (0, -1) gives -90 degrees,
    // so -2 eighths, and 2 - 2 = 0 is up. (0, 0) gives right.
    const auto eighths = int32_t(std::lround(std::atan2(diffy, diffx) / (45 * degrees)));
    return (DIR_RIGHT + eighths + DIR_NUMBER) % DIR_NUMBER;
}

int32_t ToolsDirHelper::NextDir(int32_t dir, int32_t shift)
{
    // Adding DIR_NUMBER keeps the sum positive: up turned by -1 is 7.
    return isDirection(dir) ? (dir + shift % 4 + DIR_NUMBER) % DIR_NUMBER : DIR_UP;
}
