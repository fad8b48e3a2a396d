/*
 * Finds out where bodies fit on a land, and moves them there. hasRoom() treats bodies as circles
 * and is the test behind the other two: roomFor() searches the cells around a newcomer with it,
 * and walkToward() tries out directions with it before MapServer makes the step known.
 */
#include "sandbox/world/walking.h"

#include "protocol/records/ghost.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

static float cellsFrom(const Thing& thing, int32_t x, int32_t y)
{
    return length(Vec2{float(x - thing.x), float(y - thing.y)});
}

// Things only mind others of their own kind, and what never moves, such as a column.
static bool isInTheWay(const Thing& other, const Thing& body)
{
    // The dead block nobody, and a body doesn't block itself.
    return other.id != body.id && other.health > 0 &&
           (other.type == body.type ||
            (other.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER && isRooted(other)));
}

// A thing that overlaps another one already may still move away from it.
bool hasRoom(const Land& land, const Thing& body, int32_t x, int32_t y, float spare)
{
    // Bodies aren't quite round, so their circles may overlap a little.
    constexpr float touching = 0.9f;
    const float radius = radiusOf(body);
    return land.isFree(x, y) && std::ranges::none_of(land.things, [&](const auto& entry) {
               const Thing& other = entry.second;
               if (!isInTheWay(other, body))
                   return false;
               // Two bodies of radius 1 need 1.8 cells between them. If they are only 1 cell
               // apart, a step to 1.5 is still allowed because it leads away, but one to 0.8
               // isn't.
               const float away = cellsFrom(other, x, y);
               return away < touching * (radius + radiusOf(other)) + spare &&
                      away < cellsFrom(other, body.x, body.y);
           });
}

std::pair<int32_t, int32_t> roomFor(const Land& land, const Thing& newcomer,
                                    const std::vector<Session*>& players)
{
    constexpr int32_t farthest = 6, outside = -1000;
    constexpr float spareCells = 1;
    Thing body = newcomer;
    // From so far away each cell is an approach, so hasRoom() can't excuse an overlap as moving
    // away.
    body.x = body.y = outside;
    const auto isClear = [&](int32_t x, int32_t y) {
        return std::ranges::none_of(players, [&](const Session* player) {
            return cellsBetween(x, y, player->role->x, player->role->y) < girthOf(newcomer);
        });
    };
    // A cell with a spare one around it wins even at 6 cells' distance; only if there is none does
    // the second pass accept a tight fit nearer by.
    for (const float spare : {spareCells, 0.f})
        for (int32_t away = 0; away <= farthest; ++away)
            for (int32_t y = newcomer.y - away; y <= newcomer.y + away; ++y)
                for (int32_t x = newcomer.x - away; x <= newcomer.x + away; ++x)
                    if (cellsBetween(x, y, newcomer.x, newcomer.y) == away && isClear(x, y) &&
                        hasRoom(land, body, x, y, spare))
                        return {x, y};
    // Nothing fits, so the newcomer keeps its cell, even if that is taken.
    return {newcomer.x, newcomer.y};
}

double walkToward(MapServer& maps, Land& land, Thing& walker, int32_t x, int32_t y, int32_t reach)
{
    constexpr int32_t directions = ToolsDirHelper::DIR_NUMBER;
    if (cellsBetween(walker.x, walker.y, x, y) <= reach)
        return 0;
    const int32_t straight = ToolsDirHelper::Diff2Dir(x - walker.x, y - walker.y);
    // Tries the straight way, then one and two directions to either side. Adding the number of
    // directions keeps the result from being negative: 0 with a turn of -1 becomes the last
    // direction.
    for (const int32_t turn : {0, 1, -1, 2, -2}) {
        const int32_t dir = (straight + turn + directions) % directions;
        const int32_t nextX = ToolsDirHelper::NextX(walker.x, dir),
                      nextY = ToolsDirHelper::NextY(walker.y, dir);
        if (!hasRoom(land, walker, nextX, nextY))
            continue;
        const float cells = length(Vec2{float(nextX - walker.x), float(nextY - walker.y)});
        maps.step(walker, nextX, nextY);
        return cells * float(walker.stepMilliseconds) / 1000;
    }
    // The result is the same as on arrival, so a caller can't tell from it that the way is
    // blocked.
    return 0;
}

}
