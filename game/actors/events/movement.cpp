/*
 * Applies reports of movement to the figures on the map and steers the hero's own way. Handlers
 * read the event through EventFields or a bare id, look up the figure or record, and leave figures
 * alone that they can't find. Steps reach a figure through step, while the answers to the hero's
 * own steps go through processResRun, which weighs them against the mark that noteLeap sets.
 * Searches for a way start in processFindRoadGoto, which puts itself off through WaitFindRoadGoto
 * while the ground isn't ready. Both step and Process_FORCE_MOVE end in CheckTargetMove, so that
 * whoever follows the moved object hears of it.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/events/event_fields.h"
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tasks/xml_data_parse.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

void GameMsgReceive::Process_Walk(const ValueMap& param)
{
    step(param, true);
}

void GameMsgReceive::Process_RUN(const ValueMap& param)
{
    step(param, false);
}

// Moves a figure by one step. With `catchesUp`, a monster that lags behind its reports may walk
// faster.
void GameMsgReceive::step(const ValueMap& param, bool catchesUp)
{
    const EventFields event(param);
    const uint32_t id = event.id("srcid");
    const int32_t x = event.number("newx"), y = event.number("newy");
    if (!DisplayMap::mLayerMid || !DisplayMap::mayBeCell(x, y))
        return;
    if (const Ref<Player3D> walker = world::model(id)) {
        int32_t gap = event.number("walkSpeedGap");
        if (catchesUp) {
            // The speed is worked out before this step is recorded, because the conversion goes by
            // the report before it.
            gap = walker->ConvertMoveSpeedByLastRec(x, y, gap);
            walker->SetLastRecMoveInfo(x, y);
        }
        if (world::isSelf(id))
            walker->SetMainMoveSpeed(gap);
        else
            walker->SetMoveSpeed(gap);
        walker->mWalkThrow = world::isSafe(x, y);
        walker->Walk(event.number("dir"), x, y);
    }
    // This runs even if no figure was found, so the hero can go on following somebody whose figure
    // isn't there.
    CheckTargetMove(id);
}

void GameMsgReceive::processTurn(const ValueMap& param)
{
    const EventFields event(param);
    if (const Ref<Player3D> figure = event.model("srcid"))
        figure->setDirection(event.number("dir"));
}

// Takes objects of any kind, but a push needs a figure. An action other than the two moves
// nothing, yet the hero's part below and the notice to followers still run.
void GameMsgReceive::Process_FORCE_MOVE(const ValueMap& param)
{
    enum Action { Placed = 0, Pushed = 1 };
    const EventFields event(param);
    const Ref<DisplayPixesObject> object = world::object(event.id("srcid"));
    if (!object || !event.isCell("newx", "newy"))
        return;
    const int32_t x = event.number("newx"), y = event.number("newy");
    const Ref<Player3D> figure = object.as<Player3D>();
    if (event.number("action") == Pushed && figure)
        figure->DelayQuickMoveToLogic(x, y, 1000, 0.5f);
    else if (event.number("action") == Placed) {
        const bool isPassenger = figure && figure->IsDoubleMountFollow(false);
        if (figure)
            figure->ForceIdle(event.number("dir"), x, y, isPassenger);
        object->SetPositionLogic(x, y, !isPassenger);
    }
    // While the hero is finding his way, only the plan is dropped and mFinding stays set, so the
    // search goes on. Otherwise the forced move counts as the end of his way.
    if (object == DisplayMap::mTarget) {
        DisplayMap::mIsDelayTalk = false;
        if (DisplayMap::mTarget->mFinding)
            // The hero's way is planned anew from his new place.
            DisplayMap::mTarget->mAStarFinding = false;
        else
            MsgDispatch::SendMsg(LocalMsgType::GOTOEND);
    }
    CheckTargetMove(object->mParam);
}

// Handles the server's answer to a step of the hero. An answer to an earlier step than his last one
// counts only if he has strayed far, and none if he has leapt since.
void GameMsgReceive::processResRun(const ValueMap& param)
{
    constexpr int32_t mostStray = 4;
    const EventFields event(param);
    if (!DisplayMap::mTarget || !event.isCell("newx", "newy"))
        return;
    const int32_t x = event.number("newx"), y = event.number("newy");
    // The speed is taken over even from an answer that is then too old to move him.
    DisplayMap::mTarget->SetMainMoveSpeed(event.number("walkSpeedGap"));
    // More than four cells on either axis count as strayed: with the hero at x 10, an answer of 14
    // is still near and 15 is not. The difference is taken in 64 bits so that it can't overflow.
    const bool hasStrayed = std::abs(int64_t(world::self()->mX) - x) > mostStray ||
                            std::abs(int64_t(world::self()->mY) - y) > mostStray;
    // If the leap was noted at step 7, answers numbered up to 7 are ignored and 8 counts again. An
    // answer without a number is not held back by a leap.
    const bool hasLeaptSince =
        param.has("moveStep") && event.number("moveStep") <= lastStepBeforeLeap;
    if (!hasLeaptSince &&
        (hasStrayed || param.get("moveStep") == Value(Global::mInterClient->mMoveStep)))
        ResRunHander(event.number("dir"), x, y);
    if (DisplayMap::mAutoFightState == DisplayMap::notFighting)
        XmlDataParse::mInstance->TryPickupItem(x, y);
}

void GameMsgReceive::noteLeap()
{
    // Without a client the mark falls back to 0, which holds back no answer numbered from 1 on.
    lastStepBeforeLeap = Global::mInterClient ? Global::mInterClient->mMoveStep : 0;
}

// Needs a hero, which processResRun has checked. If he is running, on foot or mounted, he is moved
// by MoveLogic; in other actions he is set on the cell directly.
void GameMsgReceive::ResRunHander(int32_t dir, int32_t newx, int32_t newy)
{
    Player3DMain& hero = *DisplayMap::mTarget;
    hero.setDirection(dir);
    if (hero.CurrentAction() == Player3D::PLAYER_ACTION_RUN ||
        hero.CurrentAction() == Player3D::PLAYER_ACTION_MOUNT_RUN)
        hero.MoveLogic(newx, newy);
    else
        hero.SetPositionLogic(newx, newy, true);
}

// Corrects the hero's place. The message says where the client had him ("c") and where the server
// has him ("s"). If he hasn't moved since, he walks to the server's place.
void GameMsgReceive::processMainPlayerPosition(const ValueMap& param)
{
    // Cleared before the checks, so a message that is then ignored also ends the wait for a new
    // place.
    DisplayMap::mUpdatePos = false;
    const EventFields event(param);
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    // A distance of 0 asks for the very same cell. A mere turn makes the message stale too: if the
    // client reported direction 2 and he now faces 3, he stays where he is.
    if (hero && hero->isWithin(0, event.number("cpos_x"), event.number("cpos_y")) &&
        hero->Direction() == event.number("cdir") && param.has("sdir") &&
        event.isCell("spos_x", "spos_y"))
        hero->AutoGotoLogic(event.number("spos_x"), event.number("spos_y"), 0);
}

void GameMsgReceive::processFindRoadGoto(const ValueMap& param)
{
    // A newer request replaces one that still waits; otherwise the old one would wake up later and
    // send the hero elsewhere.
    stopRoutine(findroadTasklet);
    if (!DisplayMap::mGround || DisplayMap::mGround->initflag == DisplayGround::cleaned) {
        findroadTasklet = startRoutine(WaitFindRoadGoto(param));
        return;
    }
    if (const Ref<Player3DMain> hero = DisplayMap::mTarget) {
        hero->StopAutoMove();
        hero->setAttackTarget(nullptr);
    }
    const EventFields event(param);
    DisplayMap::mStartFindTarget = false;
    DisplayMap::mLastFindMap = event.text("map");
    DisplayMap::mLastFindMapX = event.number("x");
    DisplayMap::mLastFindMapY = event.number("y");
    DisplayMap::setMLastFindTargetName(event.text("target"));
    // The new target is known by name only, so the id of the last one must not linger.
    DisplayMap::mLastFindTargetID = 0;
    DisplayMap::mWalk = event.number("walk");
    LoggerHelper::Debug(fmt::format("测试idprocessFindRoadGoto----------------->>mLastFindMap:{} "
                                    "mLastFindTargetName:{} mWalk:{}",
                                    DisplayMap::mLastFindMap, event.text("target"),
                                    DisplayMap::mWalk));

    // The search may change DigDic, so its value is kept and put back afterwards. If nothing was
    // set before, whatever the search leaves there stays.
    const ValueMap treasure = DisplayMap::DigDic;
    DisplayMap::CrossAutoFindRoad(DisplayMap::mLastFindMap, DisplayMap::mLastFindMapX,
                                  DisplayMap::mLastFindMapY, event.text("target"),
                                  DisplayMap::mWalk, DisplayMap::mFlyToFight);
    if (treasure)
        DisplayMap::DigDic = treasure;
}

// Tries the request again after 0.2 seconds, as often as the ground is still not ready. The
// parameters are taken by value because the routine outlives the event that brought them.
Routine GameMsgReceive::WaitFindRoadGoto(ValueMap param)
{
    co_await seconds(0.2);
    // The handle must be cleared first: processFindRoadGoto begins by stopping the routine it
    // names, which would be this one while it runs.
    findroadTasklet = {};
    // If the map is gone by now, the request is dropped.
    if (world::map())
        processFindRoadGoto(param);
}

// Both ends of the leap must be cells, or the whole event is dropped. ServerLeap gets the event as
// it came and reads the rest itself.
void GameMsgReceive::processUseLeap(const ValueMap& param)
{
    const EventFields event(param);
    if (const Ref<Player3D> figure = event.model("srcid");
        figure && event.isCell("startX", "startY") && event.isCell("endX", "endY"))
        figure->ServerLeap(param);
}

void GameMsgReceive::ChangeSitting(const ValueMap& param)
{
    const EventFields event(param);
    const Ref<Player3D> figure = event.model("nPlayerObjId");
    if (!figure)
        return;
    // The status is kept as sent, but any value above 0 means sitting, so 1 and 2 both sit him
    // down and 0 gets him up.
    figure->mSittingState = event.number("nStatus");
    const bool sits = figure->mSittingState > 0;
    if (sits)
        figure->BeginSitting();
    else
        figure->CanelSitting();
    if (figure == DisplayMap::mTarget)
        DisplayMap::mIsSitting = sits;
}

void GameMsgReceive::processDoubleMountStateNtfy(const Text& id)
{
    // The text is read in 64 bits and then narrowed, since an id such as 3000000000 fits an
    // unsigned 32-bit number but not a signed one.
    const Record record = world::record(uint32_t(BQUtil::ParseInt64(id)));
    const Ref<Player3D> rider = world::model(uint32_t(BQUtil::ParseInt64(id)));
    if (!record || !rider)
        return;
    const Ref<DoubleMountFollowInfo> ride = record->mDoubleMountFollowInfo;
    // The figure shares the record's ride information and must have it before SetDoubleMount,
    // which is passed nothing.
    rider->mDoubleMountFollowInfo = ride;
    if (rider->mIsMain && ride->nType == 0 && Global::uiMsgReceive->mainPanelIconNotify)
        Global::uiMsgReceive->mainPanelIconNotify->DoubleMountButton(ride->nState != 0);
    rider->SetDoubleMount();
}

void GameMsgReceive::processUpdateShipInfoNtfy(const Text& id)
{
    const Record record = world::record(uint32_t(BQUtil::ParseInt64(id)));
    const Ref<Player3D> sailor = world::model(uint32_t(BQUtil::ParseInt64(id)));
    if (!record || !sailor)
        return;
    // CheckDressShip takes no argument, so the new ship has to be on the figure before the call.
    sailor->mShipId = record->mShipID;
    sailor->CheckDressShip();
}

// An idle hero steps at once. Otherwise, or without a hero, the direction is only left in mRundir.
void GameMsgReceive::walk(int32_t dir)
{
    if (DisplayMap::mTarget && DisplayMap::mTarget->IsState(Player3DAnimator::STATE_IDLE))
        DisplayMap::mTarget->Walk(dir);
    else
        DisplayMap::mRundir = dir;
}

void GameMsgReceive::CheckTargetMove(uint32_t playerid)
{
    if (playerid == DisplayMap::mFollowTargetID)
        MsgDispatch::SendMsg(LocalMsgType::FOLLOWTARGETMOVE, {}, true);
}
