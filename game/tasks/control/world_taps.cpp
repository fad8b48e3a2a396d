#include "tasks/control/world_taps.h"

#include "actors/events/game_msg_receive.h"
#include "actors/hero/hero_travel.h"
#include "actors/hero/player3d_main.h"
#include "assets/pools/pool_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/quick_taps.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tasks/control/link.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_manager.h"
#include "world/interact/target_pointer.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/display_object_item.h"
#include "world/math_cast_helper.h"
#include "world/plants/tools_plant_loader.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using InterMsg::InterGhost;

namespace {

constexpr int32_t anyNeighbour = 2;  // with this range a walk may end on any neighbouring cell

bool worldTakesTaps()
{
    return DisplayMap::mTarget && world::map() && !XmlDataParse::JoystickDown &&
           CameraController::_instance()->canClickPoint &&
           !StoryManager::_instance()->IsPlayStorying() && Global::GetMapID() != "jjc";
}

bool isFigure(const Hit& hit)
{
    return hit.node->layer() == layerNumber("Game");
}

// Returns whether the player has hit the hero or his pet. They may stand in front of other figures,
// and then the tap is meant for those.
bool isOwnFigure(const Hit& hit)
{
    const Ref<Player3D> figure = isFigure(hit) ? hit.node->above<Player3D>() : nullptr;
    return figure && (figure->mIsMainSlave || figure == DisplayMap::mTarget);
}

// Returns the pixel of the map under the pointer, or the place of the figure that was hit.
std::optional<Vec2> pointedPlace()
{
    constexpr float farthest = 10000;
    const List<Hit> hits = raycastAll(CameraManager::MainCamera()->screenRay(Input::pointer()),
                                      farthest, layerMask({"Game", "MapCollider", "Map"}));
    if (hits.empty())
        return {};
    const auto behind = std::ranges::find_if_not(hits.view(), isOwnFigure);
    const Hit& hit = behind != hits.view().end() && isFigure(*behind) ? *behind : hits.front();
    const Vec3 place = isFigure(hit) ? hit.node->position() : hit.point;
    return Vec2{place.x, std::abs(place.z)};
}

bool isMarkedAs(const Text& uniqueId, const char* key)
{
    return !uniqueId.empty() && uniqueId == Global::GetTip(key);
}

// Returns half the width, and the height, of the area in which an object takes taps.
Vec2 hitBoxOf(const DisplayPixesObject& object)
{
    if (isMarkedAs(object.mUniqueID, "X_D_P_11443"))
        return {250, 500};
    if (isMarkedAs(object.mUniqueID, "X_D_P_11444"))
        return {100, 200};
    return {30, 180};
}

bool covers(const Ref<DisplayPixesObject>& object, Vec2 point)
{
    constexpr Vec2 toFoot{23, 40};
    constexpr float below = 10;
    if (!object.as<Player3D>() && !object.as<DisplayObjectItem>())
        return false;
    const Vec2 box = hitBoxOf(*object);
    const Vec2 off =
        point - Vec2{float(object->mPixelPositionX()), float(object->mPixelPositionY())} - toFoot;
    return std::abs(off.x) <= box.x && off.y > -box.y && off.y <= below;
}

// Returns the objects at a point that the server has told of, without the hero. His pet comes last,
// so that it only takes a tap that nothing else does.
List<Ref<DisplayPixesObject>> objectsAt(Vec2 point)
{
    List<Ref<DisplayPixesObject>> found;
    Ref<DisplayPixesObject> pet;
    if (DisplayMap::mLayerMid)
        for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
            if (covers(object, point) && object->mParam != DisplayMap::mTarget->mParam &&
                world::record(object->mParam))
                object->mIsMainSlave ? void(pet = object) : found.add(object);
    if (pet)
        found.add(pet);
    return found;
}

bool differBy(float reach, Vec2 one, Vec2 other)
{
    return std::abs(one.x - other.x) > reach || std::abs(one.y - other.y) > reach;
}

bool isPerson(const InterGhost& ghost)
{
    return ghost.mType == InterGhost::GHOST_TYPE_NPC ||
           ghost.mType == InterGhost::GHOST_TYPE_PLAYER;
}

bool mayBeAttacked(const Ref<DisplayPixesObject>& creature)
{
    return !creature->isDie && !DisplayGround::IsSameGroup(creature) &&
           !DisplayGround::IsSameTeamID(creature);
}

void tapPlant(const Ref<DisplayPixesObject>& plant, const InterGhost& ghost, Vec2 point)
{
    Player3DMain& hero = *DisplayMap::mTarget;
    aimAt(ghost.mUniqueID(), ghost.mID);
    hero.setAttackTarget(plant);
    if (differBy(DisplayMap::cellSize, point,
                 {float(hero.mPixelPositionX()), float(hero.mPixelPositionY())})) {
        stopGathering();
        return taps::approach(plant->mLogicPositionX, plant->mLogicPositionY);
    }
    hero.DownMount3D(false);
    if (DisplayMap::mPlantLoading)
        DisplayMap::mPlantLoading->SendCollectMsgToServer();
}

void dropAllAims()
{
    dropOrders();
    DisplayMap::mTarget->CancelFly();
    Global::mGameMsgReceive->NpcTalkOver();
    DisplayMap::mMonTarget = 0;
}

}

void taps::expectTalk(const Text& npcUniqueId, uint32_t npcId)
{
    GameMsgReceive& events = *Global::mGameMsgReceive;
    events.TalkToNpc = true;
    events.LastFindNpcName = npcUniqueId;
    events.LastFindNpcID = npcId;
    events.mTalkNpc = world::object(npcId);
    aimAt(npcUniqueId, npcId);
    if (events.mTalkNpc)
        DisplayMap::mTarget->setAttackTarget(events.mTalkNpc);
}

// Starts a talk with an NPC. The NPC is no longer the hero's goal then, since otherwise each later
// end of a way would start the same talk.
void taps::beginTalk(uint32_t npcId)
{
    DisplayMap::setMLastFindTargetName("");
    Global::mInterClient->NpcTalk(npcId, "100", 0, 0);
}

void taps::approach(int32_t x, int32_t y)
{
    const Vec2 beside = DisplayMap::FindNpcPointHandle(x, y);
    DisplayMap::mTarget->AutoGotoLogic(toInt(beside.x), toInt(beside.y), anyNeighbour);
}

// Hands a tap to the world if it hasn't hit the interface. That is checked when the finger goes
// down as well as when it is lifted, since a button may hide itself in between. A quick second tap
// on a button isn't meant for the world behind it either.
void XmlDataParse::watchPointer()
{
    sinceBusyAlert.passFrame();
    if (Input::buttonDown(0))
        isPressOnInterface =
            Ui::nodeAt(Input::pointer()) || (isPressOnInterface && Ui::isRepeatedTap());
    if (!Input::buttonUp(0) || isPressOnInterface || !worldTakesTaps() ||
        Ui::nodeAt(Input::pointer()))
        return;
    if (const std::optional<Vec2> point = pointedPlace())
        tapWorld(*point);
}

void XmlDataParse::tapWorld(Vec2 point)
{
    PointerUp = false;
    if (offerChoice(point))
        return;
    for (const Ref<DisplayPixesObject>& object : objectsAt(point))
        if (actOn(object, world::record(object->mParam), point)) {
            PointerUp = true;
            DisplayMap::mMonTarget = object->mParam;
            return PointerHander(false, point.x, point.y, object->mParam);
        }
    if (!LockMouseClickMove)
        PointerHander(true, point.x, point.y, 1);
}

void XmlDataParse::PointerHander(bool isMap, float x, float y, uint32_t)
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || !world::map())
        return;
    DisplayMap::mIsOutHookPoint = DisplayMap::mOneAttack = BeginPickUp = false;
    DisplayMap::mOneSkill = 0;
    if (!isMap || !mayWalkByTap())
        return;
    dropAllAims();
    lastClickTaskID = 0;
    const int32_t cellX = toInt(x / DisplayMap::cellSize), cellY = toInt(y / DisplayMap::cellSize);
    const int32_t block = DisplayMap::GetBlockLogic(cellX, cellY);
    LoggerHelper::Debug(fmt::format("b------>>{}  {}  {}", cellX, cellY, block));
    if (!DisplayMap::IsValidLogic(cellX, cellY) || block > DisplayMap::mostObjectBlock ||
        (block > 0 && !hero->mWalkThrow))
        return Global::FindRoadTip(Global::FindRoadTips4);
    if (hero->IsLeap)
        return;
    hero->AutoGotoLogic(cellX, cellY, 0);
    markTap(cellX, cellY, x, y);
}

void XmlDataParse::PlayNpcSound(const Text&, Vec3) {}

// Lets the player choose if he has tapped on several figures. If all of them are monsters or pets,
// there is no choice, and the first one takes the tap.
bool XmlDataParse::offerChoice(Vec2 point)
{
    constexpr int32_t mostChoices = 6;
    ClearTargetSelect(false);
    bool holdsStranger = false;
    for (const Ref<DisplayPixesObject>& object : objectsAt(point)) {
        const Ghost ghost = world::record(object->mParam);
        const bool isCreature =
            ghost->mType == InterGhost::GHOST_TYPE_MONSTER ||
            (ghost->mType == InterGhost::GHOST_TYPE_SLAVE && !object->mIsMainSlave);
        if ((!isPerson(*ghost) && !isCreature) || mTargetList.size() == mostChoices)
            continue;
        mTargetList.add(ghost);
        holdsStranger |= isPerson(*ghost) && ghost->mName != world::self()->mName;
    }
    if (mTargetList.size() < 2 || !holdsStranger)
        return false;
    ShowTargetItem(Vec3(Input::pointer()));
    return true;
}

// Does what a tap on the object means. Returns false if the tap is meant for what lies behind it.
bool XmlDataParse::actOn(const Ref<DisplayPixesObject>& object, const Ghost& ghost, Vec2 point)
{
    Player3DMain& hero = *DisplayMap::mTarget;
    if (ghost->mType != InterGhost::GHOST_TYPE_MONSTER) {
        DisplayMap::mStartAutoFight = false;
        DisplayMap::mAutoFightState = DisplayMap::notFighting;
    }
    hero.StopAutoMove();
    DisplayMap::forgetDestination();
    const bool isFar = differBy(taps::nearCells, point / DisplayMap::cellSize,
                                {float(hero.mLogicPositionX), float(hero.mLogicPositionY)});
    if (isFar)
        stopGathering();
    if (ghost->mType == InterGhost::GHOST_TYPE_GHOST_ITEM)
        return false;
    Global::mGameMsgReceive->NpcTalkOver();

    switch (ghost->mType) {
    case InterGhost::GHOST_TYPE_NPC: tapNpc(object, ghost, isFar); break;
    case InterGhost::GHOST_TYPE_MAP_ITEM: PickUp(object); break;
    case InterGhost::GHOST_TYPE_PLANT: tapPlant(object, *ghost, point); break;
    case InterGhost::GHOST_TYPE_PLAYER:
        if (!isFar)
            MsgDispatch::SendMsg(LocalMsgType::OPEN_OTHER_PANEL, ghost->mID);
        hero.setAttackTarget(object);
        break;
    case InterGhost::GHOST_TYPE_MONSTER:
    case InterGhost::GHOST_TYPE_NEUTRAL:
        if (!mayBeAttacked(object))
            return false;
        hero.setAttackTarget(object);
        break;
    case InterGhost::GHOST_TYPE_SLAVE:
        if (object->mIsMainSlave)
            Global::mInterClient->SwithSlaveAIMode();
        else
            hero.setAttackTarget(object);
        break;
    }
    return true;
}

void XmlDataParse::tapNpc(const Ref<DisplayPixesObject>& npc, const Ghost& ghost, bool isFar)
{
    constexpr int32_t standOff = 2;  // cells between the hero and a large NPC
    taps::expectTalk(ghost->mUniqueID(), ghost->mID);
    const Text largeMark = Global::GetTip("X_D_P_11445");
    const bool isLarge = !largeMark.empty() && holds(npc->mUniqueID, largeMark);
    if (isLarge) {
        mTalkNPCName = npc->mName;
        mCurNpcID = ghost->mID;
    }
    if (!isFar) {
        PlayNpcSound(ghost->mUniqueID(), npc->node()->position());
        taps::beginTalk(ghost->mID);
    } else if (isLarge)
        DisplayMap::mTarget->AutoGotoLogic(npc->mLogicPositionX - standOff,
                                           npc->mLogicPositionY - standOff, anyNeighbour);
    else
        taps::approach(npc->mLogicPositionX, npc->mLogicPositionY);
}

// Returns whether a tap on the ground may send the hero away. If he is busy, the player must tap a
// second time.
bool XmlDataParse::mayWalkByTap()
{
    constexpr double secondsToInsist = 2;
    const Player3DMain& hero = *DisplayMap::mTarget;
    if (hero.IsWeddingPartyMode(true) || hero.IsWeddingPartyFollowMode(true) ||
        hero.IsDoubleMountFollow(true) || isLed())
        return false;
    const bool isBusy = DisplayMap::mIsCollecting || DisplayMap::mIsDoingTask() ||
                        DisplayMap::mAutoFightState == DisplayMap::fightingTarget ||
                        (DisplayMap::mIsCrossAuto && DisplayMap::DigDic);
    if (!isBusy)
        return true;
    if (sinceBusyAlert.isShort(secondsToInsist))
        return true;
    sinceBusyAlert.begin();
    Global::Alert("ALERT_COMMON_TOUCH_MOVE_FAUILRE", true);
    return false;
}

void XmlDataParse::markTap(int32_t cellX, int32_t cellY, float x, float y)
{
    if (!mTargetPointer)
        if (const Ref<Node> marker = PoolManager::Instance()->Spawn("ClickScreenEffectPool"))
            mTargetPointer = marker->component<TargetPointer>();
    if (!mTargetPointer)
        return;
    const float height = MathCastHelper::ParsePixelPositionToLogic(cellX, cellY).y;
    mTargetPointer->node()->setLocalPosition({x, height, -y});
    mTargetPointer->Init();
}
