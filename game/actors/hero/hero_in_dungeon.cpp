/*
 * Chooses where the hero walks next and keeps the journey in HookController::fubenNavigate: the
 * index of the stop, the destination and whether he is on his way. FubenNavigateWithSpan sends him
 * on to the present destination until he is there, and then has FunbenNavigate choose another. The
 * new destinations go through headFor, which tests the cell and starts the walk. On a route the
 * index is advanced by FubenNavigateIndexCheck, while tourMap advances it by itself.
 */
#include "actors/hero/hero_in_dungeon.h"

#include "actors/actor/player3d_move_util.h"
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "core/diagnostics/log.h"
#include "core/time/timers.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

void Player3DFBNavigate::Init(const Ref<Player3DMain>& hero)
{
    self = hero;
}

// Marks the points of the route that the hero has come near as passed, but never the last one.
void Player3DFBNavigate::FubenNavigateIndexCheck()
{
    constexpr int32_t nearCells = 10;
    FubenNavigate& nav = *HookController::fubenNavigate;
    const List<Vec2> route = DisplayGround::GetMapMonsterList(world::mapId());
    // Goes on after a hit, so coming near a later point also skips those before it. On a route of
    // 4 points, a hero at index 0 who is near point 2 gets index 3, which is the highest possible.
    for (int32_t i = nav.navigateIndex; i < route.size() - 1; ++i)
        if (IsInRange(self->mLogicPositionX, self->mLogicPositionY, toInt(route[i].x),
                      toInt(route[i].y), nearCells)) {
            nav.navigateIndex = i + 1;
            nav.desPos = route[i];
        }
}

void Player3DFBNavigate::FubenNavigateWithSpan()
{
    constexpr uint32_t pause = 1000;
    constexpr float arrivedCells = 3;
    const uint32_t now = TimerManager::getTime();
    // The unsigned difference stays right when the clock wraps: from 4294967000 to 200 it is 496.
    if (now - navigateTime < pause || !self)
        return;
    navigateTime = now;
    FubenNavigate& nav = *HookController::fubenNavigate;
    const Vec2 here{float(self->mLogicPositionX), float(self->mLogicPositionY)};
    if (length(nav.desPos - here) < arrivedCells)
        nav.movingToDes = false;
    // Heads for the same place again, so that an interrupted walk goes on. If he can't stand
    // there, another destination is chosen.
    if (!nav.movingToDes || !headFor(nav, toInt(nav.desPos.x), toInt(nav.desPos.y)))
        FunbenNavigate();
}

void Player3DFBNavigate::FunbenNavigate()
{
    if (DisplayGround::ContainsMapMonsterMap(world::mapId()))
        JsonFightMonster(HookController::fubenNavigate, self->mLogicPositionX,
                         self->mLogicPositionY, DisplayGround::GetMapMonsterList(world::mapId()));
    else
        tourMap(*HookController::fubenNavigate);
}

void Player3DFBNavigate::JsonFightMonster(const Ref<FubenNavigate>& nav, int32_t, int32_t,
                                          const List<Vec2>& route)
{
    if (!nav || route.empty())
        return;
    // The index may come from a longer route: 7 on a route of 5 becomes 2. The check for an empty
    // route has to come first, or this would divide by zero.
    nav->navigateIndex %= route.size();
    const Vec2 point = route[nav->navigateIndex];
    headFor(*nav, toInt(point.x), toInt(point.y));
}

// Sends the hero to the next stop. Stop 0 is the middle of the map, the others are its corners. Of
// a corner he takes the first cell on its diagonal where he can stand.
void Player3DFBNavigate::tourMap(FubenNavigate& nav)
{
    constexpr int32_t farthestFromCorner = 16;
    const int32_t width = DisplayMap::mLogicWidth, height = DisplayMap::mLogicHeight;
    // The new index is stored before the walk is tried, so a stop that can't be reached is passed
    // over next time.
    const int32_t stop = nav.navigateIndex = (nav.navigateIndex + 1) % FubenNavigate::tourStops;
    if (stop == 0) {
        headFor(nav, width / 2, height / 2);
        return;
    }
    // On a map of 100 by 80, stop 4 tries 99,79, then 98,78 and so on towards the middle.
    const bool isRight = stop == 2 || stop == 4, isLow = stop >= 3;
    for (int32_t inset = 1; inset <= farthestFromCorner + 1; ++inset)
        if (headFor(nav, isRight ? width - inset : inset, isLow ? height - inset : inset))
            return;
    LoggerHelper::Debug("navigate wrong");
}

bool Player3DFBNavigate::headFor(FubenNavigate& nav, int32_t x, int32_t y)
{
    // A refused cell leaves `nav` as it was.
    if (!Player3DMoveUtil::CanGoto(x, y, self->mWalkThrow))
        return false;
    nav.desPos = {float(x), float(y)};
    self->AutoGotoLogic(x, y, 2);
    // Read after AutoGotoLogic. If it is false, the next FubenNavigateWithSpan chooses a new
    // destination.
    nav.movingToDes = self->mFinding;
    return true;
}

bool Player3DFBNavigate::IsInRange(int32_t srcX, int32_t srcY, int32_t desX, int32_t desY,
                                   int32_t range)
{
    // Computed in double because the square of a difference of 50000 doesn't fit into int32_t. The
    // border counts as inside: 6 across and 8 down is within 10.
    const double across = double(desX) - srcX, down = double(desY) - srcY;
    return across * across + down * down <= double(range) * range;
}
