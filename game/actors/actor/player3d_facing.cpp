/*
 * Keeps the way a figure faces. Every turn ends in Turn3D, which gives one yaw to the riders, the
 * mount and the companions and remembers it in player3DAngleY, less 180.
 */
#include "actors/actor/player3d.h"
#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"

#include <algorithm>

static constexpr int32_t inOneBoat = 2;  // a DoubleMountFollowInfo::nType
// Where the passenger stands in the boat.
static constexpr Vec3 bowOfBoat{0, 6, 36};

int32_t Player3D::Direction() const
{
    return mDirection;
}

// The hero's direction is only recorded here; other figures turn to it at once.
void Player3D::setDirection(int32_t dir)
{
    mDirection = dir;
    if (!mIsMain)
        Turn8(dir);
}

// Direction 2 gives 2 * 45 + 180 = 270.
void Player3D::Turn8(int32_t dir)
{
    Turn3D(float(dir) * 45 + 180);
}

void Player3D::Turn3D(float yaw)
{
    // GetAngle gives no number if both places are the same; the figure then keeps its yaw.
    if (!std::isfinite(yaw))
        return;
    // A forced angle beats any yaw asked for; 0 means that none is set.
    if (ClothModleForceAngel != 0)
        yaw = float(ClothModleForceAngel);
    player3DAngleY = yaw - 180;
    for (const Ref<Player3DAnimator>& rider : {playerAnimator, playerMirrorAnimator})
        if (rider)
            rider->node()->setLocalEuler({0, yaw, 0});
    if (mountAnimator && !isOnMounting)
        mountAnimator->node()->setLocalEuler({0, yaw, 0});
    // The offset turns with the boat: at yaw 0 the passenger is at z 36, at yaw 180 at z -36.
    if (playerMirrorAnimator && mDoubleMountFollowInfo->nType == inOneBoat)
        playerMountTf2->setLocalPosition(Quat::fromEuler({0, yaw, 0}) * bowOfBoat);
    SetTutengRotatev(yaw);
    SetPhantomGhostRotatev(yaw);
}

void Player3D::TurnLook(Vec3 point)
{
    Turn3D(Player3DMoveUtil::GetAngle(point, {GetRealX(), GetRealY()}));
}

void Player3D::TurnLookPlayer(const Ref<Player3D>& target)
{
    TurnLook({target->GetRealX(), target->GetRealY()});
}

// Applies the remembered yaw again, which also reaches parts added since the last turn.
void Player3D::AdjustAngle()
{
    Turn3D(player3DAngleY + 180);
}

void Player3D::SkillForceAdjustAngle(float toX, float toY)
{
    TurnLook({toX, toY});
    StopMove();
}

float Player3D::GetAngleForServer() const
{
    return playerAnimator ? playerAnimator->node()->localEuler().y : 0;
}

void Player3D::SetTutengRotatev(float yaw)
{
    for (const Ref<Node>& companion : {objTuTeng, objYinJi})
        if (companion)
            companion->setEuler({0, yaw - 180, 0});
}

void Player3D::SetPhantomGhostRotatev(float yaw)
{
    if (objPhantomGhost)
        objPhantomGhost->setEuler({0, yaw - 180, 0});
}

// Turns the figure toward the target, the short way round. On a path it turns more slowly if the
// bend is small.
void Player3D::turnToward(Vec2 target, float seconds)
{
    using Angles = Player3DMoveUtil;
    // An angle that was set as a rotation comes back slightly below its whole degree.
    float from = Angles::FormatAngle(GetAngleForServer() + 0.01f);
    float to = Angles::FormatAngle(Angles::GetAngle(Vec3(target), {GetRealX(), GetRealY()}));
    const float bend = std::abs(from - to);
    // From 350 to 10 the bend is 340, so 10 becomes 370 and the figure turns 20 degrees, not 340.
    if (bend > 180)
        (from < to ? from : to) += 360;
    const float pace = mFinding && bend < 40 ? 4 : 20;
    Turn3D(lerp(from, to, std::clamp(seconds * pace, 0.f, 1.f)));
}
