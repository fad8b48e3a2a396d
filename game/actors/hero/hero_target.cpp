/*
 * Keeps the hero's attack target together with what the screen shows about it: the ring, the
 * health display and the head panel. A new target passes through setAttackTarget, which takes the
 * display from the old one and then either clears it or builds it up again. The frame loop calls
 * rememberTarget, which copies the target's ID to DisplayMap, where it outlasts the target for a
 * while.
 */
#include "actors/hero/player3d_main.h"
#include "combat/targets/select_target_ring.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "protocol/records/ghost.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace {

// A null reference gives false, so the result of a failed cast can be passed on as it is.
bool isFighter(const Ref<Player3D>& actor)
{
    return actor && (actor->mObjectType == InterGhost::GHOST_TYPE_PLAYER ||
                     actor->mObjectType == InterGhost::GHOST_TYPE_MONSTER);
}

void showHealth(const Ref<Player3D>& actor, bool shown)
{
    if (!isFighter(actor))
        return;
    // SetHP gets the values that the actor already has. Only the flag has changed, so it must be
    // set before this call.
    actor->ShowName_Hp = shown;
    actor->SetHP(actor->mCurHp, actor->mMaxHp);
}

void closeTargetHead()
{
    MsgDispatch::SendMsg("LeftTopController_CloseBossHead", {}, true);
}

}

Ref<DisplayPixesObject> Player3DMain::AttackTarget() const
{
    return mAttackTarget;
}

void Player3DMain::setAttackTarget(const Ref<DisplayPixesObject>& value)
{
    // The old target is dealt with before the member is overwritten, since afterwards nothing here
    // would refer to it.
    showHealth(mAttackTarget.as<Player3D>(), false);
    mAttackTarget = value;
    if (!value)
        return clearTarget();
    const auto target = value.as<Player3D>();
    ShowTargetRingObj(target);
    showHealth(target, true);
    showTargetHead(target);
}

void Player3DMain::SetTargetRing(const Ref<Node>& ring)
{
    TargetRingObj = ring;
}

void Player3DMain::ShowTargetRingObj(const Ref<Player3D>& target)
{
    if (!TargetRingObj || !target)
        return;
    TargetRingObj->setParent(target->node());
    // The position is relative to the parent, so it is reset after the ring has moved to the
    // target.
    TargetRingObj->setLocalPosition({});
    const bool isFoe = target->mObjectType != InterGhost::GHOST_TYPE_NPC &&
                       target->mObjectType != InterGhost::GHOST_TYPE_PLANT;
    if (const auto ring = TargetRingObj->component<SelectTargetRing>())
        isFoe ? ring->ShowRed() : ring->ShowBlue();
    TargetRingObj->setActive(true);
}

void Player3DMain::clearTarget()
{
    if (TargetRingObj) {
        // The ring is shared by successive targets, so it mustn't stay a child of a figure that
        // may disappear.
        TargetRingObj->setParent(Global::mGameReceive);
        TargetRingObj->setActive(false);
    }
    closeTargetHead();
    MsgDispatch::SendMsg("FriendAttributePanelData_CloseIfNear", {}, true);
}

// Shows the target's head panel. Players have one, and among the monsters only bosses.
void Player3DMain::showTargetHead(const Ref<Player3D>& target)
{
    if (!isFighter(target))
        return closeTargetHead();
    const bool isMonster = target->mObjectType == InterGhost::GHOST_TYPE_MONSTER;
    if (!isMonster)
        MsgDispatch::SendMsg(LocalMsgType::OPEN_OTHER_PANEL, target->mParam);
    const Ref<InterGhost> ghost = world::record(target->mParam);
    // A monster passes only if the last decimal digit of mTeXiao is 1: 21 opens the panel, 20
    // closes it.
    if (!ghost || (isMonster && ghost->mTeXiao % 10 != 1) || Global::NeedHidePlayerHead())
        return closeTargetHead();
    MsgDispatch::SendMsg("LeftTopController_ShowBossHead", ghost, true);
}

// Remembers the hero's target. A player who comes back into sight within half a minute becomes his
// target again.
void Player3DMain::rememberTarget()
{
    // While there is a target, its ID is stored each frame and a running countdown is stopped.
    // Without one, the first frame starts the countdown, and the flag keeps later frames from
    // starting a second.
    if (mAttackTarget) {
        if (std::exchange(mLastTargetTimeBool, false))
            stopRoutine("ChangeLastTarget");
        DisplayMap::mLastTarget = mAttackTarget->mUniqueID;
    } else if (!DisplayMap::mLastTarget.empty() && !std::exchange(mLastTargetTimeBool, true))
        startRoutine(ChangeLastTarget(), "ChangeLastTarget");
}

Routine Player3DMain::ChangeLastTarget()
{
    co_await seconds(30);
    DisplayMap::mLastTarget.clear();
}

float Player3DMain::cellsTo(const InterGhost& object) const
{
    // The coordinates become floats before the subtraction, so a difference can be negative
    // whatever integer type they have. The result isn't squared, unlike the range of
    // AutoGotoLogic: 3 cells across and 4 down give 5.
    return length(
        Vec2{float(object.mX) - float(mLogicPositionX), float(object.mY) - float(mLogicPositionY)});
}

Ref<DisplayPixesObject> herosTarget()
{
    return DisplayMap::mTarget ? DisplayMap::mTarget->AttackTarget() : nullptr;
}
