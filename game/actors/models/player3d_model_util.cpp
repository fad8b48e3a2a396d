/*
 * Attaches wings, weapons, guards, mounts and effects to a body through the sockets that its
 * Player3DAnimator names. Most setters look up that animator and pass it to wear, which hangs the
 * part, resets its placement and shows it, or hides it if there is no animator. Adjustments of
 * position and scale come after wear, as it would undo them. Mounts and hand effects take paths of
 * their own.
 */
#include "actors/models/player3d_model_util.h"

#include "actors/animation/player3d_animator.h"
#include "actors/parts/player3d_hand_point_base.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "tables/mounting_yDB.h"
#include "world/scene/display_ground.h"

namespace {

using Socket = Ref<Node> Player3DAnimator::*;

// A null result is an ordinary outcome: wear takes it as the sign to hide the part.
Ref<Player3DAnimator> animatorOf(const Ref<Node>& body)
{
    return body ? body->component<Player3DAnimator>() : nullptr;
}

// Returns the animator of a body for parts that only players wear. A body without a job gets none.
Ref<Player3DAnimator> animatorOf(const Ref<Node>& body, int32_t job)
{
    return job != 0 ? animatorOf(body) : nullptr;
}

// Hangs a part on a socket of the body, or on its root if it lacks that socket. Returns whether
// there is a part and a body.
bool wear(const Ref<Node>& part, const Ref<Player3DAnimator>& body, Socket socket = nullptr)
{
    if (!part)
        return false;
    // Both a missing socket argument and an empty socket on this body lead to the root.
    if (body)
        Player3DModelUtil::hang(part, socket && (*body).*socket ? (*body).*socket : body->node());
    // Set in both cases, so a part that was hidden for want of a body appears again once it gets
    // one.
    part->setActive(bool(body));
    return bool(body);
}

// side is 1 or -1 and mirrors the guard: x becomes 66 or -66, with the same height and scale.
void wearGuard(const Ref<Node>& part, const Ref<Node>& body, float side)
{
    if (wear(part, animatorOf(body)))
        TransformExpand::BQSetScaleAll(TransformExpand::BQSetXY(part, 66 * side, 124), 0.8f);
}

// A part without a body is hidden. A part without a Player3DHandPointBase is left as it is, so a
// weapon of that kind stays where wear hung it.
void putIntoHands(const Ref<Node>& part, const Ref<Player3DAnimator>& body, bool withCentre)
{
    if (part && !body)
        part->setActive(false);
    else if (const auto pieces = part ? part->component<Player3DHandPointBase>() : nullptr) {
        // The third argument is null unless the effect also has a piece for the body itself.
        pieces->SetHand(body->weaponLPoint, body->weaponRPoint,
                        withCentre ? body->node() : nullptr);
        TransformExpand::BQReset(part);
    }
}

}

void Player3DModelUtil::SetWeapon(const Ref<Node>& part, const Ref<Node>& body, int32_t)
{
    // wear comes first: it hangs the whole weapon on the root and shows it, and only then are its
    // pieces given to the hands.
    if (wear(part, animatorOf(body)))
        putIntoHands(part, animatorOf(body), false);
}

void Player3DModelUtil::SetWing(const Ref<Node>& part, const Ref<Node>& body, int32_t job)
{
    SetWing(part, animatorOf(body, job), job);
}

void Player3DModelUtil::SetWing(const Ref<Node>& part, const Ref<Player3DAnimator>& body, int32_t)
{
    wear(part, body, &Player3DAnimator::wingPoint);
}

void Player3DModelUtil::SetHunHuan(const Ref<Node>& part, const Ref<Node>& body, int32_t job)
{
    SetHunHuan(part, animatorOf(body, job), job);
}

void Player3DModelUtil::SetHunHuan(const Ref<Node>& part, const Ref<Player3DAnimator>& body,
                                   int32_t job)
{
    // The hook runs only for a part that was really put on, so it can count on a part and a body.
    if (wear(part, body, &Player3DAnimator::waistPoint))
        SetHunHuanPos(part, job);
}

void Player3DModelUtil::SetLongShen(const Ref<Node>& part, const Ref<Node>& body, int32_t job)
{
    SetLongShenPoint(part, animatorOf(body, job), job);
}

void Player3DModelUtil::SetLongShenPoint(const Ref<Node>& part, const Ref<Player3DAnimator>& body,
                                         int32_t job)
{
    if (!wear(part, body))
        return;
    // Adjusts the first child and not the part itself, whose own placement is left to
    // SetLongShenPos.
    if (part->childCount() > 0)
        TransformExpand::BQSetScaleAll(TransformExpand::BQSetY(part->child(0), 1), 0.7f);
    SetLongShenPos(part, job);
}

void Player3DModelUtil::SetLingHuan(const Ref<Node>& part, const Ref<Node>& body, int32_t job)
{
    // Unlike the wings, this part does not need a job: a body with job 0 wears it too.
    if (wear(part, animatorOf(body), &Player3DAnimator::petPolt1))
        SetLingHuanPos(part, job);
}

void Player3DModelUtil::SetExpGuardEquip(const Ref<Node>& part, const Ref<Node>& body, int32_t)
{
    wearGuard(part, body, 1);
}

void Player3DModelUtil::SetReduceGuardEquip(const Ref<Node>& part, const Ref<Node>& body, int32_t)
{
    wearGuard(part, body, -1);
}

void Player3DModelUtil::SetMagicCircle(const Ref<Node>& part, const Ref<Node>& body, int32_t)
{
    wear(part, animatorOf(body));
}

void Player3DModelUtil::SetFootprint(const Ref<Node>& part, const Ref<Node>& body, int32_t job)
{
    SetMagicCircle(part, body, job);
}

void Player3DModelUtil::SetMount(const Ref<Node>& mount, const Ref<Node>& body, int32_t job,
                                 int32_t gender, int32_t mountId)
{
    if (!body || job == 0)
        return SceneNodeExpand::BQHide(mount);
    const Ref<Player3DAnimator> rider = animatorOf(body);
    if (!mount || !rider)
        return;
    // The mount becomes a sibling of the body, not its child, so moving the body onto the seat
    // does not drag the mount along. Only the turn about the y axis is taken over, which keeps the
    // mount upright.
    hang(mount, body->parent())->setLocalEuler({0, body->localEuler().y, 0});
    if (const Ref<mounting_yDB> row = JsonDB::mounting_yDBDict.get(mountId)) {
        // The mount must already be placed and turned, since its mountPoint moves with it. The
        // body first goes to that point, and the seat height is then added to its local position;
        // without a mountPoint, the height is added to where the body stands.
        if (const auto horse = animatorOf(mount); horse && horse->mountPoint)
            body->setPosition(horse->mountPoint->position());
        const auto seatHeight = float(DisplayGround::GetMountingY(mountId, gender));
        body->setLocalPosition(body->localPosition() + Vec3{0, seatHeight, 0});
        rider->SetMountAniIndex(row->_cutscene_type, row->_mount_fly_type);
    }
    rider->UpMount();
    mount->setActive(true);
}

// Lets the trail of a leap follow the hands. It hangs on the hands' own bones, since a leap hides
// the points of the weapons.
void Player3DModelUtil::SetLeapTrailEffect(const Ref<Node>& effect,
                                           const Ref<Player3DAnimator>& body)
{
    // Must run before the loop, which moves the pieces on from the weapon points to the parents of
    // those points. It also hides an effect that has no body.
    putIntoHands(effect, body, false);
    const auto trail = effect && body ? effect->component<Player3DHandPointBase>() : nullptr;
    if (!trail)
        return;
    // The hands are handled separately, so a missing piece or point on one side does not stop the
    // other.
    for (const auto& [piece, point] : {std::pair(trail->_LHand, body->weaponLPoint),
                                       std::pair(trail->_RHand, body->weaponRPoint)})
        if (piece && point)
            piece->setParent(point->parent(), true);
}

void Player3DModelUtil::SetSwimRunEffect(const Ref<Node>& effect, const Ref<Player3DAnimator>& body)
{
    putIntoHands(effect, body, true);
}

int32_t Player3DModelUtil::GetBaseWeaponID(int32_t job)
{
    constexpr int32_t plainWeapon = 50002;
    if (job == 0)
        return 0;
    // Read anew at each call; a setting that is not positive gives way to the fixed id.
    const int32_t setting = StringExpand::BQToInt(Global::GetGlobalConfig("PLAYER_BASE_WEAPON_ID"));
    return setting > 0 ? setting : plainWeapon;
}

// The same for each job. LoadWeapon makes it the last digit of the weapon's asset number.
int32_t Player3DModelUtil::GetBaseWeaponHand(int32_t)
{
    return 2;
}

Ref<Node> Player3DModelUtil::hang(const Ref<Node>& part, const Ref<Node>& parent)
{
    // The parent is set before the reset, so that the reset applies to the place below the new
    // parent. The part must not be null.
    part->setParent(parent);
    return TransformExpand::BQReset(part);
}

// These are empty, so unless a script steps in, a part stays as its setter placed it.
void Player3DModelUtil::SetHunHuanPos(const Ref<Node>&, int32_t) {}
void Player3DModelUtil::SetLongShenPos(const Ref<Node>&, int32_t) {}
void Player3DModelUtil::SetLingHuanPos(const Ref<Node>&, int32_t) {}
