#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/sitting/sitting.h"
#include "combat/targets/attack_target_finder.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "protocol/records/map.h"
#include "tables/jumpmapDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"

#include <algorithm>

namespace {

constexpr int32_t anyNeighbour = 2;  // a range that any neighbouring cell fulfils

Vec2 cellAt(int32_t x, int32_t y)
{
    return {float(x), float(y)};
}

// Returns the leaps on a path. The path meets the route of each leap twice, at the take-off and at
// the landing.
List<Ref<jumpmapDB>> leapsAlong(const List<Vec2>& path)
{
    List<Ref<jumpmapDB>> leaps;
    int met = 0;
    for (const Vec2 cell : path) {
        const int32_t x = toInt(cell.x), y = toInt(cell.y);
        if (!DisplayMap::IsLeapRoutePoint(x, y) || met++ % 2 != 0)
            continue;
        const auto leap = JsonDB::Get_jumpmapDB(DisplayMap::GetJumpIdByLeapRoutePos(x, y));
        if (leap && !leap->_jumpplot.empty())
            leaps.add(leap);
    }
    return leaps;
}

// Returns whether a cell leads to another map while a window is open. The change of map would close
// what the player reads or writes. The chat stays open, and on the area map he may have sent the
// hero to the other map himself.
bool leadsAwayFromWindow(Vec2 cell)
{
    return UIManager::HasWindow() && !UIManager::IsPanelDisplay("chatpanel") &&
           !UIManager::IsPanelDisplay("npcmappanel") &&
           std::ranges::any_of(world::map()->mConn.view(), [&](const auto& gate) {
               return std::abs(toInt(cell.x) - gate->mFromX) <= gate->mSize &&
                      std::abs(toInt(cell.y) - gate->mFromY) <= gate->mSize;
           });
}

}

void Player3DMain::AutoGotoLogic(int32_t x, int32_t y, int32_t range)
{
    if (IsWeddingPartyMode(true) || IsDoubleMountFollow(true))
        return;
    CancelFly();
    if (!leapNext || x != moveFinalLeapX || y != moveFinalLeapY)
        StopFindingMouse();
    mFindingTargetX = x;
    mFindingTargetY = y;
    mFindingRange = range;
    mFinding = true;
    using Tags = Player3DAnimator;
    if (NoAnimator() || IsState(Tags::STATE_IDLE) || IsState(Tags::STATE_MOUNT_IDLE) ||
        IsState(Tags::STATE_MOUNT_IDLE1) || IsState(Tags::STATE_MOUNT_IDLE2) ||
        IsState(Tags::STATE_MOUNT_IDLE3))
        DoFindRoad();
}

void Player3DMain::StopAutoGotoLogic()
{
    StopAStarFindRoad();
    mFindingTargetX = mFindingTargetY = -1;
    mFindingRange = anyNeighbour;
    mFinding = false;
    // Only a leap interrupts a path; any other stop ends it, with the legs that were to come.
    if (!IsLeap) {
        leapNext = false;
        moveFinalLeapX = moveFinalLeapY = -1;
        DisplayMap::mNpcMapLinePosList.clear();
    }
}

void Player3DMain::StopFindingMouse()
{
    StopAutoGotoLogic();
}

void Player3DMain::StopAutoMove()
{
    StopAutoGotoLogic();
    DisplayMap::mAutoFightState =
        Global::NeedRotationMap() ? DisplayMap::fightingTarget : DisplayMap::notFighting;
    DisplayMap::mStartAutoFight = false;
    if (DisplayMap::mPlantLoading && DisplayMap::mPlantLoading->mShowLoading)
        DisplayMap::mPlantLoading->StopLoading();
    DisplayMap::mIsCollecting = false;
    standUp();
    DisplayMap::mIsSitting = false;
    DisplayMap::mOneAttack = false;
    DisplayMap::mOneSkill = 0;
}

void Player3DMain::dropOrders()
{
    dropWay();
    setAttackTarget(nullptr);
}

void Player3DMain::standUp()
{
    if (DisplayMap::mIsSitting)
        SittingData::CanelSitting();
}

void Player3DMain::dropWay()
{
    StopAutoMove();
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    DisplayMap::mIsPickUpItem = false;
    DisplayMap::DigDic = nullptr;
    DisplayMap::forgetDestination();
    DisplayMap::mNpcMapLinePosList.clear();
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
}

void Player3DMain::MoveByDirection(int32_t dir)
{
    if (IsLeap)
        return;
    CancelFly();
    const Vec2 next = Player3DMoveUtil::NextPosition(dir, 1, false, this);
    MoveLogic(toInt(next.x), toInt(next.y));
}

void Player3DMain::MovePixelAdd(Vec3 add)
{
    if (IsLeap)
        return;
    CancelFly();
    MovePixel(GetRealX() + add.x, GetRealY() + add.y);
}

void Player3DMain::Walk(int32_t dir)
{
    if (!IsState(Player3DAnimator::STATE_IDLE))
        return;
    const Vec2 next = Player3DMoveUtil::NextPosition(dir, 1, true, this);
    Walk(dir, toInt(next.x), toInt(next.y));
}

// Leads the hero along his path. If a path is asked for while he is in the air, it is planned when
// he has landed.
void Player3DMain::DoFindRoad()
{
    if (IsLeap)
        return;
    if (hasArrived())
        return StopAndGotoEnd();
    if (mAStarFinding && AStarFindRoad())
        return;
    if (!mFinding)
        return;
    StopAStarFindRoad();
    StartAStarFindRoad();
}

bool Player3DMain::hasArrived() const
{
    const double across = double(mFindingTargetX) - mLogicPositionX;
    const double down = double(mFindingTargetY) - mLogicPositionY;
    return across * across + down * down <= mFindingRange &&
           (mFindingRange != 0 || IsExactPos(mFindingTargetX, mFindingTargetY));
}

// Returns whether the hero stands right on a cell: on its corner, where the server puts him, or as
// near its centre as a walk gets.
bool Player3DMain::IsExactPos(int32_t x, int32_t y) const
{
    const Vec2 here{GetRealX(), GetRealY()};
    return length(here - Vec2{float(x), -float(y)} * DisplayMap::cellSize) <= 5 ||
           length(here - Player3DMoveUtil::centreOf(x, y)) <= 15;
}

void Player3DMain::StopAndGotoEnd()
{
    if (mFinding)
        MsgDispatch::SendMsg(LocalMsgType::GOTOEND, FindRoadAttack);
    StopAutoGotoLogic();
}

// Takes the next step of the path. Returns false if the path has ended or is closed.
bool Player3DMain::AStarFindRoad()
{
    if (mAStarArray.empty())
        return false;
    const int32_t x = toInt(mAStarArray[0].x), y = toInt(mAStarArray[0].y);
    // The hero walks through a cell where another figure stands, but it doesn't become his own
    // cell.
    const bool isThere =
        (x == mLogicPositionX && y == mLogicPositionY) ||
        (x == Player3DMoveUtil::cellX(GetRealX()) && y == Player3DMoveUtil::cellY(GetRealY()));
    if (!isThere || (mAStarArray.size() == 1 && !IsExactPos(x, y))) {
        if (moveTargetPixelX == 0 && moveTargetPixelY == 0)  // something has stopped the hero
            MoveLogic(x, y);
        return true;
    }
    if (mAStarArray.size() > 1 && leadsAwayFromWindow(mAStarArray[1]))
        return true;  // the hero waits until the window is closed
    mAStarArray.removeAt(0);
    if (mAStarArray.empty())
        return false;
    const int32_t nextX = toInt(mAStarArray[0].x), nextY = toInt(mAStarArray[0].y);
    if (CheckIfBlockArea(nextX, nextY)) {
        giveUpWay();
        return false;
    }
    MoveLogic(nextX, nextY);
    return true;
}

void Player3DMain::StartAStarFindRoad()
{
    const bool goesOn = std::exchange(leapNext, false) && !mAStarStacks.empty();
    if (!goesOn && !planLegs()) {
        if (mayTellOfWay())
            Global::Alert("P_DM_10541", true, mFindingTargetX, mFindingTargetY,
                          DisplayMap::GetBlockLogic(mFindingTargetX, mFindingTargetY));
        return giveUpWay();
    }
    mAStarArray = mAStarStacks.front();
    mAStarStacks.removeAt(0);
    mAStarFinding = true;
    // A leap begins when the hero steps onto its point. If he stands there already, it must begin
    // here.
    if (mAStarArray.size() == 1 && !mAStarStacks.empty() && playerAnimator)
        CheckIsTriggerLeap();
    else
        AStarFindRoad();
}

// Ends a path that is closed. In auto-combat the hero tries again later, since the way may open. He
// also looks for another foe, but not each time, since a search for a path follows.
void Player3DMain::giveUpWay()
{
    constexpr double secondsBetweenLooks = 2;
    const bool fightsOn = DisplayMap::mAutoFightState != DisplayMap::notFighting &&
                          !DisplayMap::mIsCrossAuto && !DisplayMap::mIsOutHookPoint;
    if (!fightsOn)
        return dropWay();
    StopAutoGotoLogic();
    if (Clock::realTime() - lookedAround < secondsBetweenLooks)
        return;
    lookedAround = Clock::realTime();
    using Finder = AttackTargetFinder;
    const Vec2 here = cellAt(mLogicPositionX, mLogicPositionY);
    if (std::exchange(Finder::cellOfHero, here) != here)
        Finder::beyondReach.clear();
    const Ref<DisplayPixesObject> unreached = AttackTarget();
    Finder::beyondReach.add(unreached);
    setAttackTarget(nullptr);
    Finder::looksForAnother = true;
    bool attacks = autoAttack(true);
    Finder::looksForAnother = false;
    if (!attacks) {  // there is no other foe
        Finder::beyondReach.clear();
        setAttackTarget(unreached);
        attacks = autoAttack(true);
    }
    DisplayMap::mStartFindTarget = !attacks;
}

// Plans the way to the target, and cuts it into legs at its leaps. Each leg begins with the cell on
// which the hero then stands. Returns false if there is no way.
bool Player3DMain::planLegs()
{
    mAStarArray = {};
    mAStarStacks = {};
    moveFinalLeapX = moveFinalLeapY = -1;
    Vec2 from = cellAt(mLogicPositionX, mLogicPositionY);
    const Vec2 end = cellAt(mFindingTargetX, mFindingTargetY);
    const List<Vec2> whole = DisplayMap::FindRoad(from, end);
    const List<Ref<jumpmapDB>> leaps = leapsAlong(whole);
    for (const Ref<jumpmapDB>& leap : leaps) {
        mAStarStacks.add(
            DisplayMap::FindRoad(from, cellAt(leap->_jumpplot[0]._key, leap->_jumpplot[0]._value)));
        from = cellAt(toInt(leap->_donwplot.x), toInt(leap->_donwplot.y));
        moveFinalLeapX = mFindingTargetX;
        moveFinalLeapY = mFindingTargetY;
    }
    mAStarStacks.add(leaps.empty() ? whole : DisplayMap::FindRoad(from, end));
    return std::ranges::none_of(mAStarStacks.view(), &List<Vec2>::empty);
}

void Player3DMain::StopAStarFindRoad()
{
    mAStarFinding = false;
    mAStarArray = {};
}

bool Player3DMain::standsStill() const
{
    return IsState(Player3DAnimator::STATE_IDLE) || IsState(Player3DAnimator::STATE_MOUNT_IDLE);
}
