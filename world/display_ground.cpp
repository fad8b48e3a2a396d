/*
 * Packs two numbers into one key: 12 and 34 give 12034. Keys stay distinct only while the second
 * is within 0 to 999.
 */
#include "world/display_ground.h"

int32_t DisplayGround::bufftriggerKey(int32_t type, int32_t level)
{
    return int32_t(int64_t(type) * 1000 + level);
}

int32_t DisplayGround::GetMapFindMonsterKey(int32_t x, int32_t y)
{
    return x * 1000 + y;
}
