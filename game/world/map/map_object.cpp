/*
 * Keeps the position of a map object in three forms: its cell, the pixels derived from the cell,
 * and the place of its node in the scene. SetPositionLogic sets the first two together and moves
 * the node only on request, so the getters that read the node can differ from the cell while a
 * caller moves it. The rest looks after effect flags and the boss ring.
 */
#include "world/map/map_object.h"

#include "actors/actor/player3d.h"
#include "assets/pools/pool_manager.h"
#include "core/diagnostics/log.h"
#include "protocol/records/ghost.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

void DisplayPixesObject::TheUpdate() {}

void DisplayPixesObject::render() {}

void DisplayPixesObject::forceUpdateTf() {}

void DisplayPixesObject::SetPositionLogic(int32_t x, int32_t y, bool isSetPos)
{
    const bool isOtherCell = x != mLogicPositionX || y != mLogicPositionY;
    mLogicPositionX = x;
    mLogicPositionY = y;
    setMPixelPositionX(x * DisplayMap::cellSize);
    setMPixelPositionY(y * DisplayMap::cellSize);
    // A call with the same cell leaves the node alone, so a node that stands between cells does
    // not jump back.
    if (isOtherCell && isSetPos)
        SetPositionForce(MathCastHelper::ParsePixelPositionToLogic(x, y));
}

void DisplayPixesObject::SetPositionForce(Vec3 pos)
{
    node()->setLocalPosition(pos);
}

int32_t DisplayPixesObject::GetLogicPositionX() const
{
    return mLogicPositionX;
}

int32_t DisplayPixesObject::GetLogicPositionY() const
{
    return mLogicPositionY;
}

bool DisplayPixesObject::isWithin(int32_t cells, int32_t x, int32_t y) const
{
    // Widened to 64 bits because the difference of two 32-bit values can overflow. From cell (5,
    // 5) with cells = 1, (6, 4) is within, but (7, 5) is not, as 7 - 5 = 2.
    return std::abs(int64_t(x) - mLogicPositionX) <= cells &&
           std::abs(int64_t(y) - mLogicPositionY) <= cells;
}

int32_t DisplayPixesObject::mPixelPositionX() const
{
    return _mPixelPositionX;
}

void DisplayPixesObject::setMPixelPositionX(int32_t x)
{
    _mPixelPositionX = x;
}

int32_t DisplayPixesObject::mPixelPositionY() const
{
    return _mPixelPositionY;
}

void DisplayPixesObject::setMPixelPositionY(int32_t y)
{
    // A negative y is only reported; it is stored all the same.
    if (y < 0)
        LoggerHelper::Warning("z0----------------------");
    _mPixelPositionY = y;
}

float DisplayPixesObject::GetRealX() const
{
    return GetTransformXYZ().x;
}

float DisplayPixesObject::GetRealY() const
{
    return GetTransformXYZ().z;
}

float DisplayPixesObject::GetTransformY() const
{
    return GetTransformXYZ().y;
}

float DisplayPixesObject::GetTransformZ() const
{
    return GetTransformXYZ().z;
}

Vec3 DisplayPixesObject::GetTransformXYZ() const
{
    return node()->localPosition();
}

int32_t DisplayPixesObject::mTeXiao() const
{
    return _mTeXiao;
}

void DisplayPixesObject::setMTeXiao(int32_t flags)
{
    _mTeXiao = flags;
    if (mObjectType == InterMsg::InterGhost::GHOST_TYPE_MONSTER && (flags & 1))
        placeBossRing();
}

void DisplayPixesObject::PlayerDebugLog(const Text& msg) const
{
    if (IsPlayerDebugLog)
        LoggerHelper::Debug(msg);
}

void DisplayPixesObject::showNameOnly()
{
    ShowRoleTitle = ShowGuildName = ShowRealmTitle = ShowCoupleName = false;
}

void DisplayPixesObject::placeBossRing()
{
    constexpr char pool[] = "BossFootCirclePool";
    // The old ring goes back to the pool first, so setting the flag again does not leave two
    // rings.
    if (bossEffect)
        PoolManager::Instance()->Recycle(pool, bossEffect);
    const auto figure = Ref(this).as<Player3D>();
    bossEffect =
        PoolManager::Instance()->Spawn(pool, figure ? figure->playerModelTransform : node());
    if (bossEffect)
        bossEffect->setLocalPosition({});
}
