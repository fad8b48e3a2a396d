/*
 * Decides what the hero does when his way ends, and keeps track of the NPC he talks with and of
 * what stands near him. processGotoEnd tries the special cases first, then offers the records of
 * the map to a handler for their type until one accepts. The handlers compare a record with the
 * target that DisplayMap remembers, by name or by id, and start a talk, a fight, gathering or
 * picking up. The talk lives in TalkToNpc, LastFindNpcName, LastFindNpcID and mTalkNpc, which
 * beginNpcTalk sets and NpcTalkOver clears together.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/events/event_fields.h"
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_layer.h"
#include "world/plants/tools_plant_loader.h"

using InterMsg::InterGhost;

static constexpr int32_t reachCells = 2;

static bool isSoughtByName(const InterGhost& g)
{
    // An empty name means that nothing is sought. Without this test a record without a name would
    // match a search that has been cleared.
    return !g.mUniqueID().empty() && g.mUniqueID() == DisplayMap::mLastFindTargetName();
}

static bool isSoughtById(const InterGhost& g)
{
    // The same holds for 0, which HandleTypeMapItem stores once an item is found.
    return g.mID != 0 && g.mID == DisplayMap::mLastFindTargetID;
}

static bool isDying(const Ref<Player3D>& figure)
{
    return figure && figure->IsState(Player3DAnimator::STATE_DIE);
}

static void strikeAtOnce()
{
    if (DisplayMap::mTarget->_hookController)
        DisplayMap::mUseSkillNowFlag = true;
}

static void stopAndDismount()
{
    DisplayMap::mIsCrossAuto = DisplayMap::mStartAutoFight = false;
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    DisplayMap::mTarget->DownMount3D(false);
}

static void beginGathering()
{
    DisplayMap::mIsDoTask = DisplayMap::mIsSitting = false;
    stopAndDismount();
    DisplayMap::mIsCollecting = true;
}

static bool isAtTreasure()
{
    // Both coordinates must be present, so that a treasure without a place isn't taken for one
    // that lies at the hero's feet.
    const EventFields spot(DisplayMap::DigDic);
    return DisplayMap::DigDic.has("x") && DisplayMap::DigDic.has("y") &&
           spot.text("map") == world::mapId() &&
           DisplayMap::mTarget->isWithin(reachCells, spot.number("x"), spot.number("y"));
}

static bool isAtDestination()
{
    return DisplayMap::mLastFindMap == world::mapId() &&
           DisplayMap::mTarget->isWithin(reachCells, DisplayMap::mLastFindMapX,
                                         DisplayMap::mLastFindMapY);
}

static bool isTaskMonster(const InterGhost& g)
{
    // Applies only while no automatic fight runs. A target name that contains "anymonster" accepts
    // whichever monster comes first.
    return DisplayMap::mAutoFightState == DisplayMap::notFighting &&
           (DisplayMap::mIsDoTask || DisplayMap::mIsDoingTask()) &&
           (DisplayMap::mLastFindTargetName().find("anymonster") != Text::npos ||
            isSoughtByName(g));
}

uint32_t GameMsgReceive::NearNPCscrid() const
{
    return _NearNPCscrid;
}

void GameMsgReceive::setNearNPCscrid(uint32_t id)
{
    // Sends a message only on a change: from 0 to 7 it reports 7, a second 7 is silent, and 0
    // reports that nobody is near.
    if (std::exchange(_NearNPCscrid, id) != id)
        MsgDispatch::SendMsg(LocalMsgType::NOTIFY_NEARBY_NPC_STATUS, id);
}

uint32_t GameMsgReceive::NearPlantScrid() const
{
    return _NearPlantScrid;
}

void GameMsgReceive::setNearPlantScrid(uint32_t id)
{
    if (std::exchange(_NearPlantScrid, id) != id)
        MsgDispatch::SendMsg(LocalMsgType::NOTIFY_NEARBY_PLANT_STATUS, id);
}

Routine GameMsgReceive::CheckNpcTalk()
{
    for (;;) {
        co_await seconds(1);
        CheckNearNpc();
    }
}

void GameMsgReceive::CheckNearNpc()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || !DisplayMap::mLayerMid)
        return;
    const auto firstInReach = [&](int32_t type) -> uint32_t {
        // Takes the first match in the layer's order, which needn't be the nearest one. Without a
        // match the 0 clears the stored id.
        for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
            if (object && object->mObjectType == type && !object->isDie &&
                hero->isWithin(reachCells, object->mLogicPositionX, object->mLogicPositionY))
                return object->mParam;
        return 0;
    };
    setNearNPCscrid(firstInReach(InterGhost::GHOST_TYPE_NPC));
    setNearPlantScrid(firstInReach(InterGhost::GHOST_TYPE_PLANT));
}

// Makes an NPC the hero's target, to talk with it. Returns false if the NPC or the hero isn't on
// the map.
bool GameMsgReceive::beginNpcTalk(const Record& npc)
{
    // The name and id are kept even if the method then returns false. When the NPC appears later,
    // setUpNpc finds its name in LastFindNpcName and begins the talk again.
    TalkToNpc = true;
    LastFindNpcName = npc->mName;
    LastFindNpcID = npc->mID;
    mTalkNpc = world::object(npc->mID);
    if (!mTalkNpc || !DisplayMap::mTarget)
        return false;
    DisplayMap::mTarget->setAttackTarget(mTalkNpc);
    return true;
}

// Keeps the NPC as the hero's target until he is sent to another one.
void GameMsgReceive::holdTalkNpc()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || !TalkToNpc)
        return;
    // The talk ends only if both the name and the id differ; a search that still fits one of them
    // keeps it.
    if (DisplayMap::mLastFindTargetName() != LastFindNpcName &&
        DisplayMap::mLastFindTargetID != LastFindNpcID) {
        if (hero->AttackTarget() == mTalkNpc)  // else the player has chosen another target since
            hero->setAttackTarget(nullptr);
        NpcTalkOver();
    } else if (mTalkNpc)
        hero->setAttackTarget(mTalkNpc);
}

void GameMsgReceive::NpcTalkOver()
{
    // Most handlers call this first, so it must do nothing when no talk is on. It then leaves the
    // remembered name and id alone.
    if (!std::exchange(TalkToNpc, false))
        return;
    LastFindNpcID = 0;
    LastFindNpcName.clear();
    mTalkNpc = nullptr;
}

void GameMsgReceive::StopMainPlayerAction()
{
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->dropOrders();
}

void GameMsgReceive::processItemTalk(const ValueMap& param)
{
    const EventFields talk(param);
    // Without a title the last speaker's name stays.
    if (const Text speaker = talk.text("title"); !speaker.empty())
        XmlDataParse::mInstance->mTalkNPCName = speaker;
    XmlDataParse::mInstance->ShowItemTask(talk.text("msg"), talk.number("item_id"),
                                          talk.number("seed"));
}

// The hero's way has ended: he does what he came for.
void GameMsgReceive::processGotoEnd()
{
    DisplayMap::mContinuFindRoud.clear();
    DisplayMap::mIsPickUpItem = false;
    // "autofightstart" is no name of a target; the real one is read from the text of the task
    // before anything is compared with it.
    if (DisplayMap::mLastFindTargetName() == "autofightstart")
        DisplayMap::setMLastFindTargetName(
            XmlDataParse::FindTaskTargetName(XmlDataParse::mInstance->mTaskHtml));
    // The hero was walking back to his hooking place. He only resumes the search for targets, and
    // nothing below applies.
    if (DisplayMap::mIsOutHookPoint && DisplayMap::mAutoFightState == DisplayMap::hooking) {
        DisplayMap::mIsOutHookPoint = false;
        DisplayMap::mStartFindTarget = true;
        return;
    }
    // The steps below and the handlers use the hero and the map without asking again.
    if (!DisplayMap::mTarget || !world::map())
        return;
    // Comes before the other goals, and ends the arrival with the panel open.
    if (isAtTreasure()) {
        beginGathering();
        return UIManager::Open("treasuremappanel");
    }
    if (isAtDestination()) {
        DisplayMap::mIsCrossAuto = false;
        MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
    }
    // A target that is already chosen goes before a search through the records.
    if (DisplayMap::mTarget->AttackTarget() && DisplayMap::mOneAttack) {
        strikeAtOnce();
        DisplayMap::mStartAutoFight = true;
        return;
    }
    // The order of the records decides which match wins. The handlers for players, monsters, items
    // and plants end a running talk even if they then return false.
    for (const auto& ghost : world::map()->mGhosts)
        if (arriveAt(ghost.value))
            return;
}

bool GameMsgReceive::arriveAt(const Record& g)
{
    switch (g->mType) {
    case InterGhost::GHOST_TYPE_NPC: return HandleTypeNpc(g);
    case InterGhost::GHOST_TYPE_PLAYER: return HandleTypePlayer(g);
    case InterGhost::GHOST_TYPE_MONSTER: return HandleTypeMonster(g);
    case InterGhost::GHOST_TYPE_MAP_ITEM: return HandleTypeMapItem(g);
    case InterGhost::GHOST_TYPE_PLANT: return HandleTypePlant(g);
    default: return false;
    }
}

bool GameMsgReceive::HandleTypeNpc(const Record& g)
{
    if (!isSoughtByName(*g))
        return false;
    DisplayMap::mIsCrossAuto = false;
    // If the NPC has no object yet, the sound is left to setUpNpc, but the server is still asked
    // for the talk.
    if (beginNpcTalk(g))
        XmlDataParse::mInstance->PlayNpcSound(g->mName, mTalkNpc->node()->position());
    // Cleared so that the next arrival doesn't start the same talk again.
    DisplayMap::setMLastFindTargetName("");
    Global::mInterClient->NpcTalk(g->mID, "100", 0, 0);
    return true;
}

bool GameMsgReceive::HandleTypePlayer(const Record& g)
{
    NpcTalkOver();
    const Ref<DisplayPixesObject> target = DisplayMap::mTarget->AttackTarget();
    // The record must be the one noted in mMonTarget, and the hero's present target must still be
    // on the map.
    if (!target || g->mID != DisplayMap::mMonTarget || !world::object(target->mParam))
        return false;
    DisplayMap::mIsCrossAuto = false;
    strikeAtOnce();
    return true;
}

bool GameMsgReceive::HandleTypeMonster(const Record& g)
{
    NpcTalkOver();
    // Null if the record has no figure yet, so each use below asks first.
    const Ref<Player3D> monster = world::model(g->mID);
    if (isTaskMonster(*g)) {
        DisplayMap::mIsDoTask = DisplayMap::mIsCrossAuto = false;
        // The fight is set up even without a figure; mStartFindTarget then has a target looked
        // for.
        DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
        DisplayMap::mStartFindTarget = true;
        if (isDying(monster))
            DisplayMap::mMonTarget = 0;
        if (monster)
            DisplayMap::mTarget->setAttackTarget(monster);
        return true;
    }
    if (!isSoughtByName(*g) && !isSoughtById(*g))
        return false;
    // A dying monster only ends the journey. One without a figure changes nothing here, yet in
    // each case the arrival counts as handled.
    if (isDying(monster))
        DisplayMap::mIsCrossAuto = false;
    else if (monster) {
        DisplayMap::mTarget->setAttackTarget(monster);
        strikeAtOnce();
        DisplayMap::mStartAutoFight = true;
    }
    DisplayMap::mMonTarget = 0;
    return true;
}

bool GameMsgReceive::HandleTypePlant(const Record& g)
{
    NpcTalkOver();
    const Ref<ToolsPlantLoader> gatherer = DisplayMap::mPlantLoading;
    // Must be asked before beginGathering, which clears mIsDoTask. A task's plant is gathered
    // through the loader's own start; one sought by id, further down, sends its message at once
    // and doesn't set mIsCollecting.
    if (DisplayMap::mIsDoTask && isSoughtByName(*g)) {
        beginGathering();
        if (gatherer)
            gatherer->StartToCollectPlant();
        return true;
    }
    if (!isSoughtById(*g))
        return false;
    stopAndDismount();
    if (gatherer)
        gatherer->SendCollectMsgToServer();
    return true;
}

bool GameMsgReceive::HandleTypeMapItem(const Record& g)
{
    NpcTalkOver();
    if (!isSoughtById(*g))
        return false;
    Global::mInterClient->PickUp(g->mID, g->mX, g->mY);
    DisplayMap::mPickUpItemID = g->mID;
    // The name and the id are both cleared, so the same item isn't sought twice.
    DisplayMap::setMLastFindTargetName("");
    DisplayMap::mLastFindTargetID = 0;
    // Without an automatic fight the remaining records are still tried; in a fight the search for
    // targets goes on instead.
    if (DisplayMap::mAutoFightState == DisplayMap::notFighting)
        return false;
    DisplayMap::mStartFindTarget = true;
    return true;
}
