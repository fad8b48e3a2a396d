/*
 * Holds the current map's grids and answers questions about single cells: whether one is blocked,
 * covered, for swimming or part of a jump. TheInit takes the grids over from the decoded map;
 * while there are none, lookups fall back to defaults. Blocking joins the fixed terrain with
 * whoever stands in the layer at that moment, whereas the road search sees the terrain alone.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"
#include "world/map/path_finding/tools_a_star.h"

#include <fmt/format.h>

using InterMsg::InterGhost;

DisplayMap::Grid<bool> DisplayMap::mBlockData;
DisplayMap::Grid<int32_t> DisplayMap::mWeightData, DisplayMap::mCoverData, DisplayMap::mSwimData;
DisplayMap::Grid<int32_t> DisplayMap::mLeapData, DisplayMap::mLeapRouteData;

// A missing grid and a cell outside the map both read as 0, so callers need no test of their own.
static int32_t valueAt(const DisplayMap::Grid<int32_t>& grid, int32_t x, int32_t y)
{
    return grid && DisplayMap::IsValidLogic(x, y) ? grid(x, y) : 0;
}

static bool isInTheWay(const DisplayPixesObject& object)
{
    // Players and monsters can be walked through if the map's run flags, copied in entermap, allow
    // it. Types not listed here do not block.
    switch (object.mObjectType) {
    case InterGhost::GHOST_TYPE_NPC: return Global::mInterClient->mIfSceenModelBlock != 0;
    case InterGhost::GHOST_TYPE_PLAYER: return !DisplayMap::mRunPlayer;
    case InterGhost::GHOST_TYPE_MONSTER: return !DisplayMap::mRunMonster;
    default: return false;
    }
}

void DisplayMap::TheInit(const Ref<InterSource::DisplayMapData>& mapdata)
{
    if (mapdata) {
        mLogicWidth = mapdata->mLogicWidth;
        mLogicHeight = mapdata->mLogicHeight;
        mBlockData = mapdata->mBlockData;
        mWeightData = mapdata->mBkAreaData;
        mDefaultBlock = mapdata->mDefaultBlock;
        mCoverData = mapdata->mCoverData;
        mSwimData = mapdata->mSwimData;
        // The decoded map brings no jump cells, so new grids of its size replace those of the last
        // map.
        mLeapData = {mLogicWidth, mLogicHeight};
        mLeapRouteData = {mLogicWidth, mLogicHeight};
    }
    if (UIManager::IsPanelDisplay("npcmappanel"))
        UIManager::Close("npcmappanel");
    const LocalTime now = Clock::local();
    LoggerHelper::Debug(fmt::format("TheInit----------------------------->{:02}:{:02}:{:02}",
                                    now.hour, now.minute, now.second));
}

bool DisplayMap::IsValidLogic(int32_t x, int32_t y)
{
    return x >= 0 && x < mLogicWidth && y >= 0 && y < mLogicHeight;
}

bool DisplayMap::mayBeCell(int32_t x, int32_t y)
{
    // Until the grids are loaded the size is unknown, and the general limit stands in for it.
    return mBlockData ? IsValidLogic(x, y) : x >= 0 && x < mostCells && y >= 0 && y < mostCells;
}

int32_t DisplayMap::GetBlockLogic(int32_t x, int32_t y, bool checkobj)
{
    if (!mBlockData || !IsValidLogic(x, y))
        return mDefaultBlock;
    // Terrain comes first and wins over figures. Without a map record or a hero, each cell inside
    // the map counts as terrain, which also keeps the layer lookup below from running too early.
    if (mBlockData(x, y) || !world::map() || !mTarget)
        return terrainBlock;
    // In safe cells figures do not block one another, so only terrain counts there.
    if (!checkobj || world::isSafe(x, y))
        return 0;
    const Ref<DisplayPixesObject> there = mLayerMid->find_object_position(x, y);
    return there && isInTheWay(*there) ? 1 : 0;
}

void DisplayMap::SetBlockLogic(int32_t x, int32_t y)
{
    if (mBlockData && IsValidLogic(x, y))
        mBlockData(x, y) = true;
}

int32_t DisplayMap::GetAlphaLogic(int32_t x, int32_t y)
{
    return valueAt(mCoverData, x, y);
}

bool DisplayMap::IsSwimArea(int32_t x, int32_t y)
{
    // Only the value 1 means swimming; other values in the grid do not count.
    return valueAt(mSwimData, x, y) == 1;
}

bool DisplayMap::IsLeapPoint(int32_t x, int32_t y)
{
    return GetJumpIdByLeapPos(x, y) > 0;
}

int32_t DisplayMap::GetJumpIdByLeapPos(int32_t x, int32_t y)
{
    return valueAt(mLeapData, x, y);
}

bool DisplayMap::IsLeapRoutePoint(int32_t x, int32_t y)
{
    return GetJumpIdByLeapRoutePos(x, y) > 0;
}

int32_t DisplayMap::GetJumpIdByLeapRoutePos(int32_t x, int32_t y)
{
    return valueAt(mLeapRouteData, x, y);
}

List<bool> DisplayMap::cellsOf(const Grid<bool>& grid)
{
    return grid.list();
}

List<int32_t> DisplayMap::cellsOf(const Grid<int32_t>& grid)
{
    return grid.list();
}

List<Vec2> DisplayMap::FindRoad(Vec2 start, Vec2 end)
{
    const auto search = make<ToolsAStar>();
    // The search gets the raw terrain grid instead of GetBlockLogic, so the road may lead through
    // cells where figures stand. Cells marked by SetBlockLogic are avoided.
    search->TheInit(mBlockData, mWeightData, mLogicWidth, mLogicHeight, start, end);
    List<Vec2> path = search->findPath();
    search->DestroyTheEnd();
    return path;
}
