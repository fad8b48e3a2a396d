/*
 * Runs auto-combat for the hero. The switch mIsHooking and the fight state in DisplayMap are
 * separate, and AutoHookAndCancel brings the switch into line on frames with a hero and a
 * character. Hook turns the switch, and half a second later StartAutoFight sets the state and the
 * point and range that the hero keeps to. From then on onFrame searches for targets, picks things
 * up, casts and drinks, each at its own pace.
 */
#include "combat/auto_combat/hook_controller.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/item_user.h"
#include "combat/skills/skill_util.h"
#include "combat/targets/attack_target_finder.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/setting3d_static.h"
#include "tables/mapinfoDB.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterProtocol;

namespace {

// Wider than isHooking: it holds in any state but notFighting.
bool isFighting()
{
    return DisplayMap::mAutoFightState != DisplayMap::notFighting;
}

bool isHooking()
{
    return DisplayMap::mAutoFightState == DisplayMap::hooking;
}

int32_t usualSkill()
{
    return DisplayMap::mOneSkill != 0 ? DisplayMap::mOneSkill : SkillUtil::GetDefaultSkill();
}

void forgetLastTarget()
{
    DisplayMap::setMLastFindTargetName("");
    DisplayMap::mLastFindTargetID = 0;
}

}

Ref<HookController> HookController::instance;
Ref<FubenNavigate> HookController::fubenNavigate = make<FubenNavigate>();

void HookController::onCreate()
{
    instance = this;
    itemUser = make<ItemUser>(this);
    mTimeInterval = make<TimeInterval>();
    listen("hook", &HookController::Hook);
    listen(InterProtocol::cNotifyAutoFight, &HookController::ForceSetFightState);
    listen(InterProtocol::cNotifyItemChange, &HookController::OnItemChange);
}

void HookController::onStart()
{
    mTimeInterval->StartTime();
    GetSettingData();
    ReSetHookButton();
    startRoutine(SetDefaultHPMP());
}

void HookController::onFrame()
{
    // The flag means that the hero is on his way back to the hook point. If it outlived the
    // hooking, findTarget would go on refusing to search.
    if (!isHooking())
        DisplayMap::mIsOutHookPoint = false;
    mNowTime = TimerManager::getTime();
    if (!DisplayMap::mTarget || !world::self())
        return;
    // A single attack needs a target too, even when no fight is on.
    if (isFighting() || DisplayMap::mOneAttack)
        searchInTime();
    pickUpInTime();
    castInTime();
    drinkInTime();
    AutoHookAndCancel();
}

void HookController::Hook(const Value& param)
{
    isWaitingCountDown = false;
    // A bool asks for a certain state, and nothing happens if that is already so. Any other value
    // turns the switch over.
    if (param.is<bool>() && param.to<bool>() == mIsHooking)
        return;
    // While the hero follows someone, switching off by this way is refused as well.
    if (DisplayMap::mFollowTargetID != 0)
        return Global::Alert("H_C_10538", true);
    ChangeHookButtonEffect();
    // The switch has just been turned over, so this tests the new state.
    if (!mIsHooking)
        return StopHook();
    // If this stayed set, AutoHookAndCancel would turn the switch off again.
    DisplayMap::mIsStopDoingSth = false;
    BeginHook();
}

void HookController::ForceSetFightState(int32_t state)
{
    if ((state != 0) != mIsHooking)
        Hook(state != 0);
}

void HookController::BeginHook()
{
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->StopAutoMove();
    // A crossing that is still marked would count as busy in AutoHookAndCancel, which would then
    // call off the start.
    DisplayMap::mIsCrossAuto = false;
    // Keeps the switch on during the half second in which the fight state may not be set yet.
    waitForStartAutoFight = true;
    if (fubenNavigate->isInFuben)
        fubenNavigate->NeedNavigate();
    callLater("StartAutoFight", 0.5f);
}

void HookController::StartAutoFight()
{
    waitForStartAutoFight = false;
    // If the hero is hooking already, his target stays, and only the point and the range are set
    // anew. ReturnToHookPoint relies on this when the old point can't be reached.
    if (!isHooking()) {
        forgetLastTarget();
        DisplayMap::mStartFindTarget = true;
        DisplayMap::mAutoFightState = DisplayMap::hooking;
    }
    if (const Ref<Player3DMain> hero = DisplayMap::mTarget) {
        DisplayMap::mHookPoint = {float(hero->mLogicPositionX), float(hero->mLogicPositionY)};
        DisplayMap::mHookRange = chosenRange();
    }
}

void HookController::StopHook()
{
    // Without a fight the hero's walk isn't interrupted.
    if (!isFighting())
        return;
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->StopAutoMove();
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
}

void HookController::ReSetHookButton()
{
    // Turns only the switch off and calls off a pending start. The fight state stays, so
    // AutoHookAndCancel can turn the switch on again if a fight is going on.
    if (mIsHooking)
        ChangeHookButtonEffect();
}

void HookController::SetWait()
{
    constexpr int32_t afterCountDown = 2;
    const Ref<mapinfoDB> row = world::mapRow();
    // FindMonster does nothing while this is set, and the next call of Hook clears it. A map
    // without a row doesn't wait.
    isWaitingCountDown = row && row->_automatic_fighting == afterCountDown;
}

// Switches the button over. When it goes off, a start that was still to come is called off too, or
// the hero would begin to fight at the place that he goes to.
void HookController::ChangeHookButtonEffect()
{
    mIsHooking = !mIsHooking;
    if (!mIsHooking) {
        cancelCalls("StartAutoFight");
        waitForStartAutoFight = false;
    }
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_PLAYER_HOOK_STATUS, mIsHooking);
    if (DisplayMap::mTarget && DisplayMap::mTarget->playerAnimator)
        DisplayMap::mTarget->playerAnimator->ClearAction();
}

// Tasks and other features start and stop the fight, too. The button follows them.
void HookController::AutoHookAndCancel()
{
    const bool isBusy =
        DisplayMap::mIsCollecting || DisplayMap::mIsCrossAuto || DisplayMap::mIsSitting;
    // A pending start counts only while the hero isn't busy. If he begins to collect, cross or sit
    // within the half second, the switch goes off and the start is cancelled.
    const bool isAboutToStart = waitForStartAutoFight && !isBusy;
    if (mIsHooking != (!DisplayMap::mIsStopDoingSth && (isFighting() || isAboutToStart)))
        ChangeHookButtonEffect();
}

void HookController::searchInTime()
{
    constexpr float firstPause = 0.5f;
    if (DisplayMap::mFollowTargetID != 0)
        return;
    // The time isn't set back here once it is full, so this delays the first search and not each
    // one.
    if (mFindMonTime < firstPause)
        mFindMonTime += Clock::frameTime();
    else
        FindMonster();
}

void HookController::FindMonster()
{
    const Player3DMain& hero = *DisplayMap::mTarget;
    if (XmlDataParse::BeginPickUp || !hero.CanAnimatorMove() || !hero.CanUseSkill() ||
        isWaitingCountDown)
        return;
    // If findTarget couldn't look, mStartFindTarget stays set and the next frame tries again.
    if (DisplayMap::mStartFindTarget && !findTarget())
        return;
    // Keeps searching as long as a fight is on, the hero has no target and he isn't on his way
    // back.
    DisplayMap::mStartFindTarget =
        isFighting() && !hero.AttackTarget() && !DisplayMap::mIsOutHookPoint;
}

// Looks for a target. Returns false if it couldn't look: the hero picks something up or goes back,
// or the player has switched the search off.
bool HookController::findTarget()
{
    constexpr int32_t searchFlag = 8;
    DisplayMap::mStartAutoFight = false;
    if (!DisplayMap::mOneAttack && XmlDataParse::mInstance->CanPickUpItem(false))
        return false;
    // Going back comes before looking for a target, or the hero could be drawn further and further
    // from his point.
    if (isAstray() && IfReturnToHookPoint()) {
        ReturnToHookPoint();
        return false;
    }
    if (DisplayMap::mIsOutHookPoint || (isHooking() && !CheckHookFlag(searchFlag)))
        return false;

    Player3DMain& hero = *DisplayMap::mTarget;
    if (fubenNavigate->isInFuben)
        hero.FubenNavigateIndexCheck();
    if (mSkillID == 0)
        mSkillID = usualSkill();
    if (SkillUtil::IsEnoughMp(mSkillID) && hero.autoAttack(true))
        return true;
    // Reached when there is too little mana or autoAttack fails. The hero then follows the route
    // or goes back to his point; this still counts as having looked.
    if (fubenNavigate->isInFuben)
        hero.FubenNavigateWithSpan();
    else if (IfReturnToHookPoint())
        ReturnToHookPoint();
    return true;
}

bool HookController::isAstray() const
{
    const Vec2 point = DisplayMap::mHookPoint;
    // A hero on a dungeon route may leave the range, and one already going back isn't sent again.
    return isHooking() && !fubenNavigate->isInFuben && !DisplayMap::mIsOutHookPoint &&
           !DisplayMap::mTarget->isWithin(DisplayMap::mHookRange, toInt(point.x), toInt(point.y));
}

bool HookController::IfReturnToHookPoint() const
{
    constexpr int32_t never = 1;
    const Ref<mapinfoDB> row = world::mapRow();
    // Only the value 1 forbids the return; a map without a row allows it.
    return !row || row->_map_if_ruturn != never;
}

bool HookController::CheckHookPointCanArrived(int32_t x, int32_t y) const
{
    return DisplayMap::IsValidLogic(x, y) &&
           DisplayMap::GetBlockLogic(x, y, false) <= DisplayMap::mostObjectBlock;
}

void HookController::ReturnToHookPoint()
{
    const int32_t x = toInt(DisplayMap::mHookPoint.x), y = toInt(DisplayMap::mHookPoint.y);
    // If the point is blocked, the place where the hero stands now becomes the new one.
    if (!CheckHookPointCanArrived(x, y))
        return StartAutoFight();
    // Stops the search during the walk. The target is dropped below so that he doesn't turn back
    // to it.
    DisplayMap::mIsOutHookPoint = true;
    DisplayMap::mTarget->AutoGotoLogic(x, y, 2);
    DisplayMap::mStartAutoFight = false;
    forgetLastTarget();
    DisplayMap::mTarget->setAttackTarget(nullptr);
}

void HookController::pickUpInTime()
{
    const Player3DMain& hero = *DisplayMap::mTarget;
    // The time is added only when the hero is idle, so the second is made up of idle frames alone.
    if (!hero.IsState(Player3DAnimator::STATE_IDLE) ||
        (mCheckPickItemTime += Clock::unscaledFrameTime()) < 1)
        return;
    mCheckPickItemTime = 0;
    XmlDataParse::mInstance->TryPickupItem(hero.mLogicPositionX, hero.mLogicPositionY);
}

void HookController::castInTime()
{
    constexpr int32_t pause = 150;  // ms
    if (!DisplayMap::mStartAutoFight || DisplayMap::mIsStopDoingSth)
        return;
    // While hooking, a target that counts as a safe player is dropped before the cast.
    if (const Ref<DisplayPixesObject> target = herosTarget();
        isHooking() && target && AttackTargetFinder::isSafePlayer(*target))
        DisplayMap::mTarget->setAttackTarget(nullptr);
    mSkillID = usualSkill();
    // A request to cast at once skips the pause, is used up by this and starts the pause afresh.
    // Otherwise at least 150 ms must pass between casts.
    if (std::exchange(DisplayMap::mUseSkillNowFlag, false))
        mTimeInterval->ResetTime();
    else if (!mTimeInterval->IsUpdateTime(pause))
        return;
    DisplayMap::mTarget->autoSkill();
}

void HookController::drinkInTime()
{
    constexpr float pause = 1.2f;
    // The dead don't drink, and the time doesn't run on for them.
    if (DisplayMap::mTarget->IsState(Player3DAnimator::STATE_DIE) || world::self()->mHp <= 0)
        return;
    if (mStartToCheckHPMPTime < pause) {
        mStartToCheckHPMPTime += Clock::unscaledFrameTime();
        return;
    }
    mStartToCheckHPMPTime = 0;
    AutoCheckAndUseItem();
}

void HookController::AutoCheckAndUseItem()
{
    if (!world::map())
        return;
    const InterMsg::InterCharacter& self = *world::self();
    // Health and mana take turns, so each is checked at every second call, about every 2.4
    // seconds. A turn is used up even if nothing is drunk.
    const bool isHealthsTurn = std::exchange(tryHp, !tryHp);
    // With hpPer at 0.5 and a maximum of 1000, this asks for an item below 500 health, but not at
    // exactly 500.
    if (isHealthsTurn && Setting3DStatic::hpPer * float(self.mMaxHp) > float(self.mHp))
        itemUser->AutoUseQuickHpItem();
    else if (!isHealthsTurn && Setting3DStatic::mpPer * float(self.mMaxMp) > float(self.mMp))
        itemUser->AutoUseQuickMpItem();
}
