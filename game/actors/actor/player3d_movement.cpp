/*
 * Moves a figure in two separate ways: a walk toward moveTargetPixelX and Y, and a quick move
 * toward quickMoveX and Y. The commands only store a target; MoveImpl and QuickMoveImpl then take
 * one step toward it with each call, and a 0 in either coordinate means that there is none. A step
 * that crosses into a new cell goes through enterCell, and standAt then updates the pixel position
 * and the scene node together. On a walk, the main figure alone is tested against blocked cells
 * and reports its steps to the server.
 */
#include "actors/actor/player3d.h"
#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/events/game_msg_receive.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/timers.h"
#include "engine/base/clock.h"
#include "main_screen/bottom/ui_joystick.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "tables/dynamic_blocksDB.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;
using Cells = Player3DMoveUtil;

namespace {

constexpr float nearEnough = 15;  // a move ends so many pixels from its target

float stepAlong(float from, float to, float step)
{
    // An axis that would overshoot lands on the target: from 100 to 110, a step of 15 gives 110
    // and a step of 4.4 gives 104.
    return std::nearbyint(std::abs(step) > std::abs(to - from) ? to : from + step);
}

// Returns the next point on the way to the target: a whole pixel, and never beyond the target.
Vec2 stepToward(Vec2 from, Vec2 target, float pixels)
{
    // The two points must differ, or this divides by 0; both callers test the distance first. From
    // (0, 0) toward (30, 40) with 10 pixels, the length is 50 and the step is (6, 8).
    const Vec2 step = (target - from) * (pixels / length(target - from));
    return {stepAlong(from.x, target.x, step.x), stepAlong(from.y, target.y, step.y)};
}

void tellOfClosedWay(int32_t key)
{
    const Ref<dynamic_blocksDB> row = JsonDB::Get_dynamic_blocksDB(key);
    if (!row)
        return Global::Alert("P_D_10540", true);
    // With a value of 1 no text is shown here; the server gets the block's id instead.
    if (row->_ask_server != 1)
        return Global::Alert(row->_blks_text, false);
    const auto question = make<Misc::c_s_dynamicBlock>();
    question->blockId = row->_blks_id;
    Global::SendLuaMsg("misc", 112, question);
}

}

void Player3D::Walk(int32_t, int32_t newX, int32_t newY)
{
    HandleActionWalk(newX, newY);
}

void Player3D::Run(int32_t, int32_t nx, int32_t ny)
{
    HandleActionRun(nx, ny);
}

void Player3D::HandleActionWalk(int32_t x, int32_t y)
{
    MoveLogic(x, y);
}

void Player3D::HandleActionRun(int32_t x, int32_t y)
{
    MoveLogic(x, y);
    // The action is set even if a leap made MoveLogic return early. mDisableRun turns the run into
    // a walk, unless mSpecialMonster is set.
    setCurrentAction(mDisableRun && !mSpecialMonster ? PLAYER_ACTION_WALK : PLAYER_ACTION_RUN);
}

void Player3D::MoveLogic(int32_t x, int32_t y)
{
    // An order that comes during a leap is dropped, not kept for its end.
    if (IsLeap)
        return;
    const Vec2 centre = Cells::centreOf(x, y);
    MovePixel(centre.x, centre.y);
    MsgDispatch::SendMsg(LocalMsgType::WALK);
}

void Player3D::MovePixel(float x, float y)
{
    EndCollect();
    moveTargetPixelX = x;
    moveTargetPixelY = y;
}

void Player3D::StopMove()
{
    // Only the walk ends here. A quick move has a target of its own and goes on.
    moveTargetPixelX = moveTargetPixelY = 0;
    SetSwimEffect(true, 0);
    for (const Ref<Player3DAnimator>& model : {playerAnimator, playerMirrorAnimator, mountAnimator})
        if (model)
            model->Stop();
    DelayToHideYinJi();
}

// Puts the figure on a cell. Its new place is also its target, so the next frame ends its walk.
void Player3D::ForceIdle(int32_t dir, int32_t logicX, int32_t logicY, bool doubleMountNoRotate)
{
    // Cell (3, 5) gives (144, -240), because the scene's z falls as the cell's y grows.
    const Vec2 corner = Vec2{float(logicX), -float(logicY)} * Cells::cellSize;
    standAt(corner);
    moveTargetPixelX = corner.x;
    moveTargetPixelY = corner.y;
    if (isInFlight())
        abortLeap();
    quickMoveX = quickMoveY = 0;
    // The main figure keeps the direction that it has.
    if (!doubleMountNoRotate && !mIsMain)
        Turn8(dir);
}

void Player3D::QuickMoveToLogic(int32_t logicX, int32_t logicY, int32_t speed)
{
    const Vec2 centre = Cells::centreOf(logicX, logicY);
    QuickMoveToPixel(centre.x, centre.y, speed);
}

void Player3D::QuickMoveToPixel(float x, float y, int32_t speed)
{
    quickMoveX = x;
    quickMoveY = y;
    quickMoveSpeed = speed;
    if (mIsMain && Global::mGameMsgReceive)
        Global::mGameMsgReceive->noteLeap();
}

void Player3D::DelayQuickMoveToLogic(int32_t logicX, int32_t logicY, int32_t speed, float delayTime)
{
    // Neither StopMove nor ForceIdle cancels a quick move that is still waiting.
    startRoutine(DelayQuickMoveToLogicImpl(logicX, logicY, speed, delayTime));
}

Routine Player3D::DelayQuickMoveToLogicImpl(int32_t logicX, int32_t logicY, int32_t speed,
                                            float delay)
{
    co_await seconds(delay);
    // This is tested after the wait, because a leap may have begun in the meantime.
    if (isInFlight())
        abortLeap();
    quickMoveType = 0;
    QuickMoveToLogic(logicX, logicY, speed);
}

void Player3D::SetMoveSpeed(int32_t value)
{
    // A speed of 0 or less is ignored and the old one stays.
    if (value > 0)
        moveSpeed = Cells::ConvertMoveSpeed(value);
}

void Player3D::SetMainMoveSpeed(int32_t value)
{
    if (value > 0)
        moveSpeed = Cells::ConvertMainMoveSpeed(value);
}

// Keeps a monster's last reported cell for ConvertMoveSpeedByLastRec. For one report, call that
// method first: otherwise both cells would be the same, the step would be 0 and the speed would
// stay unchanged.
void Player3D::SetLastRecMoveInfo(int32_t nPosX, int32_t nPosY)
{
    if (mObjectType != InterGhost::GHOST_TYPE_MONSTER)
        return;
    m_nLastRecPosX = nPosX;
    m_nLastRecPosY = nPosY;
}

// Returns the figure's speed as the server's number. A monster that lags behind its reports walks
// faster, by 8 % for each step that it has to make up.
int32_t Player3D::ConvertMoveSpeedByLastRec(int32_t nPosX, int32_t nPosY, int32_t nWalkSpeedGap)
{
    // Two zeros mean that no report has been kept yet.
    if (mObjectType != InterGhost::GHOST_TYPE_MONSTER ||
        (m_nLastRecPosX == 0 && m_nLastRecPosY == 0))
        return nWalkSpeedGap;
    const Vec2 reported = Cells::centreOf(nPosX, nPosY);
    const double step = length(reported - Cells::centreOf(m_nLastRecPosX, m_nLastRecPosY));
    const double lag = length(reported - Vec2{GetRealX(), GetRealY()});
    // The first test also guards the division. A lag of less than two steps is left alone.
    if (step == 0 || lag / step < 2)
        return nWalkSpeedGap;
    // A smaller number is a faster walk. With a gap of 500, a step of 48 pixels and a lag of 144,
    // the lag is 3 steps, so 120 is taken off and 380 remains.
    return nWalkSpeedGap - toInt(nWalkSpeedGap * 0.08 * lag / step);
}

bool Player3D::CheckIfBlockArea(int32_t x, int32_t y)
{
    const Ref<InterMsg::InterMap> map = world::map();
    const auto block = map ? map->mMapStopBlockPos.get(InterMsg::InterMap::cellKey(x, y)) : nullptr;
    // A block whose key is in mBlockKeyList does not stop the figure.
    if (!block || DisplayGround::mBlockKeyList.contains(block->mKey))
        return false;
    // The quiet time holds back only the message; the cell counts as blocked either way.
    if (mayTellOfWay())
        tellOfClosedWay(block->mKey);
    return true;
}

// A true answer also starts a new quiet time, so ask only when a message will follow. After a
// message at second 100, second 101 is silent and 102 may speak again.
bool Player3D::mayTellOfWay()
{
    constexpr int32_t quietSeconds = 2;
    const int32_t now = Utils::GetUnixTimeStamp();
    if (now - m_blockAlertTime < quietSeconds)
        return false;
    m_blockAlertTime = now;
    return true;
}

void Player3D::TryTriggerGhostItem()
{
    const Ref<InterMsg::InterMap> map = world::map();
    if (!map)
        return;
    // Only the first item in reach is triggered. The radius mHair is in cells and includes its
    // edge: an item 3 cells across and 4 down is reached with a radius of 5.
    for (const Ref<InterGhost>& item : map->mGhosts.values())
        if (item->mType == InterGhost::GHOST_TYPE_GHOST_ITEM &&
            std::hypot(double(item->mX) - mLogicPositionX, double(item->mY) - mLogicPositionY) <=
                item->mHair)
            return Global::mInterClient->TriggerGhostItem(item->mID, item->mX, item->mY,
                                                          mLogicPositionX, mLogicPositionY);
}

void Player3D::MoveImpl()
{
    const double now = Clock::realTime();
    // The time is taken even when the figure stands still, else the first step of a walk would
    // cover the whole pause.
    const auto passed = float(now - std::exchange(time, now));
    // The walk's target is kept here, so the walk goes on once a leap or a forbidding action is
    // over.
    if (moveTargetPixelX == 0 || moveTargetPixelY == 0 || isDie || isInFlight() ||
        (mIsMain && !CanMove()))
        return;
    const Vec2 here{GetRealX(), GetRealY()}, target{moveTargetPixelX, moveTargetPixelY};
    const bool isSteered = mIsMain && UIJoystick::isDrag;
    // A figure steered by the joystick goes right up to its target. The negated comparison also
    // stops the walk if the distance is not a number.
    if (!(length(target - here) > (isSteered ? 0 : nearEnough)))
        return StopMove();

    turnToward(target, passed);
    const Vec2 next =
        stepToward(here, target, passed * float(moveSpeed) * CalAngleValue(GetAngleForServer()));
    const int32_t x = Cells::cellX(next.x), y = Cells::cellY(next.y);
    const int32_t dir = Cells::GetDirection(mLogicPositionX, mLogicPositionY, x, y);
    // The direction is -1 while the step stays in its cell, so the map is asked only at a border.
    // CheckIfBlockArea comes last because it may show a message.
    const bool isBlocked =
        dir != -1 && mIsMain && (!Cells::CanGoto(x, y, mWalkThrow) || CheckIfBlockArea(x, y));
    // A steered figure keeps its target and runs on the spot. With mFinding set, the figure moves
    // on in pixels, but its logical cell stays and the server hears nothing.
    if (isBlocked && !mFinding)
        return isSteered ? showRunning() : StopMove();

    const bool steps = dir != -1 && !isBlocked;
    // The server learns of the step before enterCell can trigger an item from the new cell.
    if (steps && mIsMain && Global::mInterClient)
        Global::mInterClient->SlowWalk(dir, x, y);
    if (steps)
        enterCell(x, y);
    standAt(next);
    showRunning();
    SetYinJiEffect(true);
    if (steps && mIsMain && playerAnimator)
        CheckIsTriggerLeap();
}

// Takes one step of a quick move, by the fixed time step and not by measured time. Unlike a walk,
// it tests CanGoto for other figures too, does not ask CheckIfBlockArea and reports no step to the
// server.
void Player3D::QuickMoveImpl()
{
    if (quickMoveX == 0 || quickMoveY == 0)
        return;
    const Vec2 here{GetRealX(), GetRealY()}, target{quickMoveX, quickMoveY};
    if (!(length(target - here) > nearEnough))
        return endQuickMove();
    const Vec2 next = stepToward(here, target, Clock::fixedStep() * float(quickMoveSpeed));
    const int32_t x = Cells::cellX(next.x), y = Cells::cellY(next.y);
    if (x != mLogicPositionX || y != mLogicPositionY) {
        if (!Cells::CanGoto(x, y, mWalkThrow))
            return endQuickMove();
        enterCell(x, y);
    }
    standAt(next);
    SetYinJiEffect(true);
}

void Player3D::endQuickMove()
{
    quickMoveX = quickMoveY = 0;
    DelayToHideYinJi();
}

void Player3D::enterCell(int32_t x, int32_t y)
{
    mLogicPositionX = x;
    mLogicPositionY = y;
    if (mIsMain)
        TryTriggerGhostItem();
}

void Player3D::standAt(Vec2 point)
{
    // The pixel y has the opposite sign of the scene's z: a z of -240 is stored as 240.
    setMPixelPositionX(toInt(point.x));
    setMPixelPositionY(toInt(-point.y));
    node()->setLocalPosition({point.x, Cells::groundHeight(point), point.y});
}

void Player3D::showRunning()
{
    for (const Ref<Player3DAnimator>& model : {playerAnimator, playerMirrorAnimator, mountAnimator})
        if (model)
            model->Run();
    SetSwimEffect(true, 1);
    MsgDispatch::SendMsg("mHeroSound_Walk", mParam, true);
}
