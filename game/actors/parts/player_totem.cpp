/*
 * Keeps a node hovering near a figure. SetPlayer has to come before AutoFly, which destroys the
 * node when there is no figure and otherwise places it and switches the frame updates on. A frame
 * then picks a target, moves towards it, mends the height and, if asked, copies the figure's turn.
 * The movement step must run before the height step, because it measures the frame time that both
 * use.
 */
#include "actors/parts/player_totem.h"

#include "actors/actor/player3d.h"
#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "config/json_db.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "tables/pet_scene_heightDB.h"

#include <algorithm>

void PlayerTuTeng::SetPlayer(const Ref<Player3D>& pl, int32_t model_id)
{
    isRun = false;
    player = pl;
    tutengAni = node()->component<Player3DAnimator>();
    if (const auto row = JsonDB::pet_scene_heightDBDict.get(model_id); row && model_id >= 1)
        offsetHeight = float(row->_height);
}

void PlayerTuTeng::AutoFly()
{
    if (!player)
        return destroy(node());
    InitPosition();
    time = Clock::realTime();
    autoFly = true;
}

void PlayerTuTeng::InitPosition()
{
    node()->setParent(player->node()->parent());
    moveTargetPixelX = moveTargetPixelY = 0;
    placeAt({player->GetRealX() + offsetWidth, player->GetRealY()});
}

float PlayerTuTeng::GetRealX() const
{
    return node()->localPosition().x;
}

float PlayerTuTeng::GetRealY() const
{
    return node()->localPosition().z;
}

void PlayerTuTeng::onFrame()
{
    if (!player || !autoFly)
        return;
    AdjustPosition();
    MoveImpl();
    UpDown();
    if (isFollowPlayerTurn)
        Turn();
}

// Chooses the follower's target and speed. The further behind it is, the faster it flies.
void PlayerTuTeng::AdjustPosition()
{
    constexpr float leash = 80, lost = 1000;
    const Vec2 place{player->GetRealX() + offsetWidth, player->GetRealY() + offsetWidthy};
    const float behind = length(place - Vec2{GetRealX(), GetRealY()});
    if (behind > lost)
        InitPosition();
    else if (behind > leash) {
        moveTargetPixelX = place.x;
        moveTargetPixelY = place.y;
        // The speed is twice the gap: 200 behind gives 400 a second. Inside the leash the old
        // target and speed stay, so it flies on until stopDis.
        moveSpeed = 2 * behind;
    }
}

void PlayerTuTeng::MoveImpl()
{
    const double now = Clock::realTime();
    // Taken before the early return, so that a long wait without a target doesn't turn into one
    // huge step later.
    cutTime = float(now - std::exchange(time, now));
    if (moveTargetPixelX == 0 || moveTargetPixelY == 0)
        return;
    const Vec2 here{GetRealX(), GetRealY()};
    const Vec2 way = Vec2{moveTargetPixelX, moveTargetPixelY} - here;
    // stopDis is cut off at 0, so while it runs the distance is above 0 and can divide below.
    setRunning(length(way) > float(std::max(stopDis, 0)));
    if (isRun)
        placeAt(here + way * std::min(cutTime * moveSpeed / length(way), 1.f));
}

void PlayerTuTeng::UpDown()
{
    const float height = node()->localPosition().y, off = std::abs(height - targetY);
    if (off < threshod)
        return;
    isUp = height < targetY;
    // With the default settings and a frame of 0.02 s, 40 off moves by 2, and 150 off is mended at
    // once.
    const float step = off > resetHeightValue ? off : std::min(off, updownSpeed * cutTime);
    TransformUtil::SetY(node(), height + (isUp ? step : -step));
}

void PlayerTuTeng::Turn()
{
    node()->setLocalEuler({0, player->player3DAngleY, 0});
}

void PlayerTuTeng::placeAt(Vec2 point)
{
    targetY = Player3DMoveUtil::groundHeight(point) + offsetHeight;
    node()->setLocalPosition({point.x, targetY, point.y});
}

void PlayerTuTeng::setRunning(bool running)
{
    if (std::exchange(isRun, running) == running || !tutengAni)
        return;
    if (running)
        tutengAni->Run();
    else
        tutengAni->Stop();
}

void PlayerFabao::onStart()
{
    offsetWidth = -100;
}
