/*
 * Takes the hero along behind his team's leader or a wedding carriage, and handles his flights to
 * other maps. The leader is followed when an event tells of him, while a routine asks the server
 * for his position as long as he is out of sight. The carriage is followed by a routine of its
 * own, which runs only during the wedding. A flight has two steps: Fly stores its data and asks
 * the server, and OnFlyChecked starts the effect and the progress display when the answer comes.
 */
#include "actors/hero/hero_travel.h"

#include "actors/effects/auto_recycle_pool.h"
#include "actors/hero/player3d_main.h"
#include "assets/pools/pool_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "guides/guide_manager_logic.h"
#include "messages/WeddingParty.h"
#include "net/inter_client.h"
#include "world/interact/fly_param.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

constexpr const char* portalPool = "PortalPreEffPool";
constexpr float portalSeconds = 1.25f;

void askForCruise()
{
    Global::SendLuaMsg("WeddingParty", 104, nullptr);
}

}

void Player3DMain::OnFollowTarget(uint32_t id)
{
    // The exchange stores the new ID and returns the old one. Orders are dropped only when
    // following begins: a change from 0 to 5 drops them, but one from 5 to 7 or from 5 to 0
    // doesn't.
    if (std::exchange(DisplayMap::mFollowTargetID, id) == 0 && id != 0)
        dropOrders();
    CheckmFollowState(true);
}

void Player3DMain::OnFollowTargetMove()
{
    CheckmFollowState(true);
}

void Player3DMain::CheckmFollowState(bool autogoto)
{
    if (DisplayMap::mFollowTargetID == 0 || !DisplayMap::mLayerMid || IsDoubleMountFollow())
        return;
    const Ref<DisplayPixesObject> leader = world::object(DisplayMap::mFollowTargetID);
    // Range 2 is a squared distance, so he stops on a cell next to the leader, even a diagonal one
    // (1 + 1 = 2). Without `autogoto` a visible leader causes no walk.
    if (leader && autogoto)
        AutoGotoLogic(leader->mLogicPositionX, leader->mLogicPositionY, 2);
    else if (!leader && Global::mInterClient)
        Global::mInterClient->ReqLeaderPos();
}

Routine Player3DMain::askForLeader()
{
    for (;;) {
        // Passing false means that this loop only asks for a missing leader. The walking is left
        // to the two event handlers above.
        CheckmFollowState(false);
        co_await seconds(1);
    }
}

bool isLed(bool tells)
{
    const bool isFollowing = DisplayMap::mFollowTargetID != 0;
    if (isFollowing && tells)
        Global::Alert("UIJ_11420", true);
    return isFollowing;
}

bool Player3DMain::IsWeddingPartyFollowMode(bool showBox) const
{
    if (IsWeddingPartyFollow && showBox)
        Global::CancelDoubleMountBox(1);
    return IsWeddingPartyFollow;
}

void Player3DMain::SetWeddingPartyFollow(bool isFollow)
{
    constexpr const char* routine = "CheckWeddingPartyTargetMissing";
    IsWeddingPartyFollow = isFollow;
    // The routine is stopped in both cases, so a repeated call with true doesn't leave two of them
    // running.
    stopRoutine(routine);
    if (!isFollow) {
        S_C_Wedding_Cruise_Info = nullptr;
        return;
    }
    dropOrders();
    DownMount3D(false);
    askForCruise();
    startRoutine(CheckWeddingPartyTargetMissing(), routine);
}

void Player3DMain::OnCruiseInfo(const Ref<WeddingParty::S_C_Wedding_Send_Cruise_Info>& info)
{
    S_C_Wedding_Cruise_Info = info;
    followCruise();
}

// Lets the hero follow the wedding's carriage. If it is out of sight, he goes once to where the
// server last saw it, and then asks the server again.
void Player3DMain::followCruise()
{
    const auto cruise = S_C_Wedding_Cruise_Info;
    if (!cruise || cruise->nObjID == 0 || !DisplayMap::mLayerMid)
        return;
    if (const Ref<DisplayPixesObject> carriage = world::object(uint32_t(cruise->nObjID)))
        return AutoGotoLogic(carriage->mLogicPositionX, carriage->mLogicPositionY, 0);
    // Zero marks a position that has been used up, as the lines below do. He walks to a reported
    // cell once, and the next round, four seconds later, asks for a fresh one if the carriage is
    // still out of sight.
    if (cruise->nPosX == 0 || cruise->nPosY == 0)
        return askForCruise();
    AutoGotoLogic(cruise->nPosX, cruise->nPosY, 0);
    cruise->nPosX = 0;
    cruise->nPosY = 0;
}

Routine Player3DMain::CheckWeddingPartyTargetMissing()
{
    for (;;) {
        followCruise();
        co_await seconds(4);
    }
}

void Player3DMain::Fly(const Ref<FlyParam>& param)
{
    if (ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding)
        return;
    // The effect of an earlier flight must go before the new data replaces the old.
    CancelFly();
    saveFlyParam = param;
    Global::SendLuaMsg("ClientOperThroughServer", 300, param->mapName);
}

// Handles the server's answer when the hero wants to fly. A late answer may find him on the next
// map, where he hasn't asked.
void Player3DMain::OnFlyChecked(bool allowed)
{
    if (!saveFlyParam)
        return;
    if (!allowed)
        return Global::Alert("P_DM_10542", true);
    // A flight without a duration skips the effect, but its progress message is still sent.
    if (saveFlyParam->flyTime > 0) {
        playFlyEffect();
        Global::UISlideOut();
    }
    MsgDispatch::SendMsg(LocalMsgType::FLY_PROGRESS_BEGIN, saveFlyParam);
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "fly", true);
}

void Player3DMain::playFlyEffect()
{
    // The member holds just one effect, so an earlier one goes back to the pool before it is
    // overwritten.
    if (flyEffect)
        PoolManager::Instance()->Recycle(portalPool, flyEffect);
    flyEffect = PoolManager::Instance()->Spawn(portalPool, node());
    if (!flyEffect)
        return;
    flyEffect->setLocalPosition({27, -16, 4});
    // The callback empties flyEffect, by which CancelFly tells whether there is an effect to end.
    if (const auto recycler = flyEffect->component<AutoRecyclePool>())
        return recycler->SetAutoRecycle(portalPool, portalSeconds,
                                        {this, [this] { flyEffect = nullptr; }});
    destroy(flyEffect, portalSeconds);
    LoggerHelper::Warning("PortalPreEffPool blueprint is null!");
}

void Player3DMain::CancelFly()
{
    // Without an effect nothing is sent, so walking code can call this before each move.
    if (!flyEffect)
        return;
    destroy(std::exchange(flyEffect, nullptr));
    MsgDispatch::SendMsg(LocalMsgType::FLY_PROGRESS_BEGIN, FlyParam::CreateCancelParam());
    MsgDispatch::SendMsg(LocalMsgType::STOP_SOUND, "fly", true);
}
