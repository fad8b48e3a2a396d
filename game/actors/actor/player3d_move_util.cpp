/*
 * Does the arithmetic of places, speeds and directions for figures, and picks cells for them to
 * stand on. Places come as cells of the map or as points of the scene, whose second axis runs
 * against the cells' y; hence the minus signs in the conversions. It keeps no state of its own,
 * but whether a cell can be entered depends on the map at the moment of the call.
 */
#include "actors/actor/player3d_move_util.h"

#include "actors/hero/player3d_main.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/tools_dir_helper.h"
#include "world/math_cast_helper.h"

#include <algorithm>

namespace {

constexpr int32_t speedBase = 44000;

// Returns 1, 0 or -1: place 7 against centre 5 gives 1.
int32_t sideOf(int32_t place, int32_t centre)
{
    return (place > centre) - (place < centre);
}

bool isEnterable(int32_t block, bool walkThrow)
{
    // Blocks below 1 are open to all, those from 1 up to mostObjectBlock only to a figure that may
    // walk through others, and higher ones to nobody.
    return block <= DisplayMap::mostObjectBlock && (block < 1 || walkThrow);
}

Vec2 cellPoint(int32_t x, int32_t y)
{
    return {float(x), float(y)};
}

Vec2 cellOf(const DisplayPixesObject& object)
{
    return cellPoint(object.mLogicPositionX, object.mLogicPositionY);
}

}

int32_t Player3DMoveUtil::ConvertMoveSpeed(int32_t value)
{
    return value == 0 ? 0 : speedBase / value;
}

int32_t Player3DMoveUtil::ConvertMainMoveSpeed(int32_t value)
{
    if (value < 1)
        return 0;
    const int32_t setting = StringExpand::BQToInt(Global::GetGlobalConfig("WALK_SPEED"));
    // A setting of 400 gives 110 * 400 = 44000, the same as speedBase.
    return (setting > 0 ? toInt(110.0 * setting) : speedBase) / value;
}

int32_t Player3DMoveUtil::ConvertAttackSpeed(int32_t value)
{
    return value < 1 ? 0 : speedBase / value;
}

float Player3DMoveUtil::LogicXToPixelX(float x)
{
    // The half leads to the middle of the cell, not to its edge.
    return (x + 0.5f) * cellSize;
}

float Player3DMoveUtil::LogicYToPixelY(float y)
{
    return -(y + 0.5f) * cellSize;
}

Vec2 Player3DMoveUtil::centreOf(int32_t x, int32_t y)
{
    return {LogicXToPixelX(float(x)), LogicYToPixelY(float(y))};
}

int32_t Player3DMoveUtil::cellX(float sceneX)
{
    return toInt(sceneX / cellSize);
}

int32_t Player3DMoveUtil::cellY(float sceneZ)
{
    return toInt(-sceneZ / cellSize);
}

float Player3DMoveUtil::groundHeight(Vec2 scenePlace)
{
    return MathCastHelper::GetAreaHeight(cellX(scenePlace.x), cellY(scenePlace.y),
                                         toInt(scenePlace.x), toInt(-scenePlace.y));
}

Vec2 Player3DMoveUtil::NextPosition(int32_t dir, int32_t step, bool checkobj,
                                    const Ref<DisplayPixesObject>& mover)
{
    int32_t x = mover->mLogicPositionX, y = mover->mLogicPositionY;
    for (int32_t made = 0; made < step; ++made) {
        const int32_t nextX = ToolsDirHelper::NextX(x, dir), nextY = ToolsDirHelper::NextY(y, dir);
        // Stops before the first closed cell, even if those behind it are open. If the first step
        // is closed, the result is the mover's own cell.
        if (!isEnterable(DisplayMap::GetBlockLogic(nextX, nextY, checkobj), mover->mWalkThrow))
            break;
        x = nextX;
        y = nextY;
    }
    return cellPoint(x, y);
}

bool Player3DMoveUtil::CanGoto(int32_t x, int32_t y, bool walkThrow)
{
    return isEnterable(DisplayMap::GetBlockLogic(x, y), walkThrow);
}

// Brings an angle into 0 to 360 and cuts it to whole degrees: -90 becomes 270 and 725 becomes 5,
// while 360 stays 360.
float Player3DMoveUtil::FormatAngle(float angle)
{
    if (angle < 0)
        angle -= 360 * std::floor(angle / 360);
    else if (angle > 360)
        angle -= 360 * (std::ceil(angle / 360) - 1);
    return std::trunc(angle);
}

// If both places are the same there is no direction, and the result is not a number.
float Player3DMoveUtil::GetAngle(Vec3 target, Vec3 self)
{
    const Vec3 way = target - self;
    if (way.x == 0 && way.y == 0)
        return std::numeric_limits<float>::quiet_NaN();
    const float slope = std::atan2(way.x < 0 ? -way.y : way.y, std::abs(way.x)) / degrees;
    // A target straight to the right gives -90, one to the left 90, one toward greater y -180.
    // Turn8 gives the same facings, apart from whole turns.
    return way.x >= 0 ? -90 - slope : 90 - slope;
}

int32_t Player3DMoveUtil::GetDirection(int32_t nowX, int32_t nowY, int32_t nextX, int32_t nextY)
{
    // Rows go by y, columns by x. From (5, 5) to (6, 4) is row 0, column 2, so direction 1. The
    // same cell gives -1.
    constexpr int32_t directions[3][3] = {{7, 0, 1}, {6, -1, 2}, {5, 4, 3}};
    return directions[sideOf(nextY, nowY) + 1][sideOf(nextX, nowX) + 1];
}

int32_t Player3DMoveUtil::AttackDirHander(int32_t x, int32_t y, const Ref<Player3DMain>& hero)
{
    const int32_t dir = GetDirection(hero->mLogicPositionX, hero->mLogicPositionY, x, y);
    return dir == -1 ? hero->Direction() : dir;
}

float Player3DMoveUtil::CalLogicDistance(const Ref<DisplayPixesObject>& a,
                                         const Ref<DisplayPixesObject>& b)
{
    return length(cellOf(*a) - cellOf(*b));
}

float Player3DMoveUtil::CalDistance(const Ref<Player3D>& a, const Ref<Player3D>& b)
{
    const float across = float(a->mPixelPositionX()) - float(b->mPixelPositionX());
    const float down = float(a->mPixelPositionY()) - float(b->mPixelPositionY());
    // This is the square of the distance, so compare it with a squared range: 3 across and 4 down
    // give 25.
    return across * across + down * down;
}

int32_t Player3DMoveUtil::FindMinIndex(const List<float>& values)
{
    const std::span<float> all = values.view();
    // Of equal values the first wins. An empty list gives 0 too, so the caller has to know that
    // there are values.
    return int32_t(std::ranges::min_element(all) - all.begin());
}

Vec2 Player3DMoveUtil::NearDistanceAttackPointHandle(int32_t x, int32_t y,
                                                     const Ref<Player3DMain>& hero)
{
    // Takes the neighbouring cell on the hero's side, or the one opposite if that is closed.
    const int32_t sideX = sideOf(hero->mLogicPositionX, x),
                  sideY = sideOf(hero->mLogicPositionY, y);
    return CanGoto(x + sideX, y + sideY, hero->mWalkThrow) ? cellPoint(x + sideX, y + sideY)
                                                           : cellPoint(x - sideX, y - sideY);
}

// Returns whether another figure stands on a cell. If the hero went to such a cell, he would wait
// there until it is free.
static bool isTaken(int32_t x, int32_t y)
{
    const Ref<DisplayPixesObject> there =
        DisplayMap::mLayerMid ? DisplayMap::mLayerMid->find_object_position(x, y) : nullptr;
    // Neither the hero himself nor a dead figure keeps a cell occupied.
    return there.as<Player3D>() && there != DisplayMap::mTarget && !there->isDie;
}

Vec2 Player3DMoveUtil::LongDistanceAttackPointHandle(int32_t x, int32_t y,
                                                     const Ref<Player3DMain>& hero, int32_t dX,
                                                     int32_t dY)
{
    const Vec2 from = cellOf(*hero);
    Vec2 best = cellPoint(x, y);
    // The range leaves out its ends: a dX of 3 tries offsets from -2 to 2. The given cell remains
    // the answer if no open, free one is nearer to the hero.
    for (int32_t i = 1 - dX; i < dX; ++i)
        for (int32_t j = 1 - dY; j < dY; ++j)
            if (const Vec2 cell = cellPoint(x + i, y + j);
                length(cell - from) < length(best - from) &&
                CanGoto(x + i, y + j, hero->mWalkThrow) && !isTaken(x + i, y + j))
                best = cell;
    return best;
}

Vec2 Player3DMoveUtil::FindPointToGo(int32_t targetX, int32_t targetY,
                                     const Ref<DisplayPixesObject>& mover)
{
    const int32_t x = targetX + sideOf(mover->mLogicPositionX, targetX);
    const int32_t y = targetY + sideOf(mover->mLogicPositionY, targetY);
    // Prefers the cell beside the target on the mover's side, and falls back on the target's own
    // cell.
    return CanGoto(x, y, mover->mWalkThrow) ? cellPoint(x, y) : cellPoint(targetX, targetY);
}

Vec2 Player3DMoveUtil::GetHitOutPosition(Vec2 centre, float distance, float angle)
{
    // The angle is in degrees: from (10, 10), distance 5 at angle 90 leads to (10, 15).
    return centre + Vec2{std::cos(angle * degrees), std::sin(angle * degrees)} * distance;
}
