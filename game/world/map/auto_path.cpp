/*
 * Sends the hero to a cell, on foot if it is on his own map and otherwise through a flight
 * request. A go-to link is split into map, cell and target, which are stored as the last
 * destination before CrossAutoFindRoad() picks the way. The point finders replace a cell that he
 * can't enter with one nearby. They share the static state of DisplayMap, so the order in which it
 * is written matters.
 */
#include "actors/hero/player3d_main.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "guides/guide_manager_logic.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "world/interact/fly_param.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

static constexpr int32_t nearCells = 5;

static Vec2 cellAt(int32_t x, int32_t y)
{
    return {float(x), float(y)};
}

static bool isFreeCell(int32_t x, int32_t y)
{
    return DisplayMap::IsValidLogic(x, y) && DisplayMap::GetBlockLogic(x, y) < 1;
}

// Values from 1 to 100 mean that somebody stands there, which stops only a hero who can't walk
// through others. Terrain at 1000 stops him in either case. Callers must have checked mTarget.
static bool heroMayEnter(int32_t x, int32_t y)
{
    const int32_t block = DisplayMap::GetBlockLogic(x, y);
    return block < 1 || (block <= DisplayMap::mostObjectBlock && DisplayMap::mTarget->mWalkThrow);
}

static Vec2 stayForLackOfWay()
{
    Global::FindRoadTip(Global::FindRoadTips3);
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    return hero ? cellAt(hero->mLogicPositionX, hero->mLogicPositionY) : Vec2();
}

static Text withoutInstance(const Text& mapId)
{
    // "abc#2" gives "abc". Without a "#", find() returns npos and the whole id is kept.
    return mapId.substr(0, mapId.find('#'));
}

// If no object on the map bears the name, the last target id stays as it was.
static void aimAtObjectNamed(const Text& uniqueId)
{
    if (uniqueId.empty() || !world::map())
        return;
    for (const auto& ghost : world::map()->mGhosts)
        if (ghost.value->mUniqueID() == uniqueId) {
            DisplayMap::mLastFindTargetID = ghost.value->mID;
            return;
        }
}

static void walkOnThisMap(int32_t x, int32_t y, bool offersFlyShoes)
{
    constexpr int32_t anyNeighbour = 2;
    if (!DisplayMap::mTarget->isWithin(nearCells, x, y)) {
        DisplayMap::mIsCrossAuto = true;
        if (offersFlyShoes)
            MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 1);
    }
    if (!heroMayEnter(x, y)) {
        // The remembered destination moves along with the walk. If no neighbour is free, this is
        // the hero's own cell.
        const Vec2 beside = DisplayMap::FindPointToGo(x, y);
        DisplayMap::mLastFindMapX = x = int32_t(beside.x);
        DisplayMap::mLastFindMapY = y = int32_t(beside.y);
    }
    DisplayMap::mTarget->AutoGotoLogic(x, y, anyNeighbour);
}

// Follows a go-to link. "local_gotopos_X_Y_TARGET" leads to a place on this map, and
// "local_goto_MAP_X_Y_TARGET" to one on any map. The latter has one more part before the target if
// the hero is to fight there.
void DisplayMap::DoGotoCommand(const List<Text>& param)
{
    if (mAutoFightState == hooking)
        mAutoFightState = notFighting;
    mIsDoTask = true;
    // Splitting the link leaves "local" in part 0. The short form thus has its cell in parts 2 and
    // 3, the long one its map in part 2 and its cell in parts 3 and 4.
    const bool isHere = param.size() == 5 && param[1] == "gotopos";
    if (!isHere && param.size() != 6 && param.size() != 7)
        return;
    const Text target = param.back();
    mLastFindMap = isHere ? world::mapId() : param[2];
    mLastFindMapX = BQUtil::ParseInt(param[isHere ? 2 : 3]);
    mLastFindMapY = BQUtil::ParseInt(param[isHere ? 3 : 4]);
    if (!isHere) {
        mFlyToFight = param.size() == 7;
        // Collecting goes on only if the link leads to the same target again. This has to be read
        // before the new name is stored below.
        mIsCollecting = mIsCollecting && target == mLastFindTargetName();
        aimAtObjectNamed(target);
    }
    setMLastFindTargetName(target);
    CrossAutoFindRoad(mLastFindMap, mLastFindMapX, mLastFindMapY, target, 1,
                      !isHere && mFlyToFight);
}

void DisplayMap::CrossAutoFindRoad(Text map_name, int32_t x, int32_t y, Text target_npc,
                                   int32_t walk, bool flytofight)
{
    LoggerHelper::Debug(
        fmt::format("测试idCrossAutoFindRoad----------------->>map_name:{} x:{} y:{} "
                    "target_npc:{} walk:{} flytofight:{}",
                    map_name, x, y, target_npc, walk, flytofight ? "True" : "False"));
    if (!mTarget || map_name.empty())
        return;
    // A new trip drops the treasure, so a DigDic set before this call is lost.
    DigDic = nullptr;
    map_name = LinesMapNameReset(map_name);
    if (!target_npc.empty())
        setMLastFindTargetName(target_npc);
    mOneAttack = false;
    mOneSkill = 0;
    mFlyToFight = flytofight;
    // Withdraws the offer of fly shoes first; walkOnThisMap() may renew it with a 1.
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
    // A way continued from another map is kept only if it describes this very trip, with the map
    // id as it is after the line was settled. While it is kept, no fly shoes are offered.
    if (mContinuFindRoud != fmt::format("{}_{}_{}_{}_{}", map_name, x, y, mWalk, target_npc))
        mContinuFindRoud.clear();

    // Instances of one map count as the same map, so "abc#1" to "abc#2" is a walk. On another map
    // the hero flies, unless he is doing a task while a guide is running.
    if (withoutInstance(world::mapId()) == withoutInstance(map_name))
        walkOnThisMap(
            x, y, CouldUseFeiXie && mIsDoingTask() && map_name != "sc" && mContinuFindRoud.empty());
    else if (!mIsDoingTask() || !ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding)
        LuaTargetFly(map_name, x, y, target_npc);
}

// The lines of a border map are maps of their own, told apart by a number. If the hero is already
// on another line, this returns that line's id.
Text DisplayMap::LinesMapNameReset(const Text& map_name)
{
    if (map_name.find("bjxc") == Text::npos && map_name.find("bianjingxd") == Text::npos)
        return map_name;
    const Text here = world::mapId();
    // With the hero on "bjxc2" and "bjxc1" as the last destination, both shorten to "bjxc", and
    // "bjxc2" is returned. The trip then counts as one on this map.
    const bool isOtherLine =
        here != mLastFindMap &&
        StringHelper::EraseNumStr(here).find(StringHelper::EraseNumStr(mLastFindMap)) != Text::npos;
    return isOtherLine ? here : map_name;
}

void DisplayMap::LuaTargetFly(const Text& map_name, int32_t x, int32_t y, const Text& target_npc)
{
    if (mTarget)
        mTarget->Fly(make<FlyParam>(map_name, x, y, 1, target_npc, FlyParam::toTarget));
}

Vec2 DisplayMap::FindPointToGo(int32_t x, int32_t y)
{
    // Widened to 64 bits because the absolute value of the smallest int32_t does not fit into 32.
    // The limit also keeps x - 1 and x + 1 from overflowing.
    if (std::abs(int64_t(x)) > mostCells || std::abs(int64_t(y)) > mostCells)
        return stayForLackOfWay();
    // Goes column by column from the upper left: around (10, 10) it tries (9, 9), (9, 10), (9,
    // 11), then (10, 9).
    for (const int32_t nx : {x - 1, x, x + 1})
        for (const int32_t ny : {y - 1, y, y + 1})
            if ((nx != x || ny != y) && isFreeCell(nx, ny))
                return cellAt(nx, ny);
    return stayForLackOfWay();
}

Vec2 DisplayMap::FindNpcPointHandle(int32_t x, int32_t y)
{
    // Moves a coordinate one cell toward the hero if he is more than one away. For target 10, a
    // hero at 15 gives 11, one at 5 gives 9 and one at 11 gives 10.
    const auto toward = [](int32_t target, int64_t hero) {
        return std::abs(target - hero) <= 1 ? target : hero < target ? target - 1 : target + 1;
    };
    if (!mTarget)
        return {};
    const int32_t nx = toward(x, mTarget->mLogicPositionX),
                  ny = toward(y, mTarget->mLogicPositionY);
    return isFreeCell(nx, ny) ? cellAt(nx, ny) : FindPointToGo(x, y);
}

Vec2 DisplayMap::AutoCrossFindPoint(int32_t x, int32_t y)
{
    if (!mTarget || x < 1)
        return stayForLackOfWay();
    // Starts beside x and runs toward the hero, but stops only at a cell he may enter or at the
    // map's edge, so it can pass him. With a width of 256, x = 300 and the hero at 100, the first
    // column is 255.
    const int32_t step = x < mTarget->mLogicPositionX ? 1 : -1;
    for (int32_t column = std::min(x, mLogicWidth) + step; IsValidLogic(column, y); column += step)
        if (heroMayEnter(column, y))
            return cellAt(column, y);
    return stayForLackOfWay();
}

bool DisplayMap::IsTooFar(uint32_t npcid)
{
    const Ref<Player3D> npc = world::model(npcid);
    // A missing figure or hero counts as too far.
    return !npc || !mTarget ||
           !mTarget->isWithin(nearCells, npc->mLogicPositionX, npc->mLogicPositionY);
}
