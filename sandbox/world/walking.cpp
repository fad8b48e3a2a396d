#include "sandbox/world/walking.h"

#include "sandbox/world/map_server.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

double walkToward(MapServer& maps, Land& land, Thing& walker, int32_t x, int32_t y, int32_t reach)
{
    constexpr int32_t directions = ToolsDirHelper::DIR_NUMBER;
    if (cellsBetween(walker.x, walker.y, x, y) <= reach)
        return 0;
    const int32_t straight = ToolsDirHelper::Diff2Dir(x - walker.x, y - walker.y);
    for (const int32_t turn : {0, 1, -1, 2, -2}) {
        const int32_t dir = (straight + turn + directions) % directions;
        const int32_t nextX = ToolsDirHelper::NextX(walker.x, dir),
                      nextY = ToolsDirHelper::NextY(walker.y, dir);
        if (!land.isFree(nextX, nextY))
            continue;
        const float cells = length(Vec2{float(nextX - walker.x), float(nextY - walker.y)});
        maps.step(walker, nextX, nextY);
        return cells * float(walker.stepMilliseconds) / 1000;
    }
    return 0;
}

}
