/*
 * Turns a tap on the ground into a walk of the hero, and also picks up drops near a cell. Each
 * frame onFrame checks whether a released tap is meant for the world, casts a ray to the map and
 * hands the point to PointerHander. That asks mayWalkByTap, drops what the hero was doing, checks
 * the cell and only then starts the walk and shows the marker.
 */
#include "actors/hero/player3d_main.h"
#include "assets/pools/pool_manager.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_manager.h"
#include "world/events/game_msg_receive.h"
#include "world/interact/target_pointer.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

static bool isTapForWorld()
{
    // The test for mTarget belongs before the walk code, which dereferences the hero. A tap on an
    // interface node is left to that node.
    return Input::buttonUp(0) && DisplayMap::mTarget && !XmlDataParse::JoystickDown &&
           CameraController::_instance()->canClickPoint &&
           !StoryManager::instance()->IsPlayStorying() && !Ui::nodeAt(Input::pointer()) &&
           Global::GetMapID() != "jjc";
}

static void dropAllAims()
{
    Player3DMain& hero = *DisplayMap::mTarget;
    hero.StopAutoMove();
    hero.CancelFly();
    hero.setAttackTarget(nullptr);
    Global::mGameMsgReceive->NpcTalkOver();
    DisplayMap::forgetDestination();
    DisplayMap::DigDic = nullptr;
    DisplayMap::mMonTarget = 0;
}

void XmlDataParse::onFrame()
{
    constexpr float farthest = 10000;
    if (!isTapForWorld())
        return;
    if (const auto hit = raycast(CameraManager::MainCamera()->screenRay(Input::pointer()), farthest,
                                 layerMask({"MapCollider", "Map"})))
        PointerHander(true, hit->point.x, std::abs(hit->point.z), 1);
}

void XmlDataParse::PointerHander(bool isMap, float x, float y, uint32_t)
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || !world::map())
        return;
    // These are reset even if the tap then turns out not to move the hero.
    DisplayMap::mIsOutHookPoint = DisplayMap::mOneAttack = BeginPickUp = false;
    DisplayMap::mOneSkill = 0;
    if (!isMap || !mayWalkByTap())
        return;
    // From here on the old aims are gone, so a tap on a blocked cell still stops the hero.
    dropAllAims();
    const int32_t cellX = toInt(x / DisplayMap::cellSize), cellY = toInt(y / DisplayMap::cellSize);
    const int32_t block = DisplayMap::GetBlockLogic(cellX, cellY);
    // A block above mostObjectBlock stops everyone. One from 1 up to that limit stops only a hero
    // without mWalkThrow.
    if (!DisplayMap::IsValidLogic(cellX, cellY) || block > DisplayMap::mostObjectBlock ||
        (block > 0 && !hero->mWalkThrow))
        return Global::FindRoadTip(Global::FindRoadTips4);
    if (hero->IsLeap)
        return;
    hero->AutoGotoLogic(cellX, cellY, 0);
    markTap(cellX, cellY, x, y);
}

void XmlDataParse::ClearTargetSelect(bool gc_clean)
{
    if (gc_clean)
        Global::GC_Unload();
}

void XmlDataParse::TryPickupItem(int32_t x, int32_t y)
{
    // Reach is counted per axis, so the area is a square of 5 by 5 cells: x = 10 takes drops from
    // 8 to 12. The differences are taken in 64 bits so that they can't overflow.
    constexpr int32_t reach = 2;
    for (const auto& entry : world::map()->mGhosts)
        if (const InterMsg::InterGhost& drop = *entry.value;
            drop.mType == InterMsg::InterGhost::GHOST_TYPE_MAP_ITEM &&
            std::abs(int64_t(drop.mX) - x) <= reach && std::abs(int64_t(drop.mY) - y) <= reach)
            Global::mInterClient->PickUp(drop.mID, drop.mX, drop.mY);
}

bool XmlDataParse::CanPickUpItem(bool)
{
    return DisplayMap::mIsPickUpItem;
}

void XmlDataParse::PlayNpcSound(const Text&, Vec3) {}

// A hero who is busy walks off only at a second tap.
bool XmlDataParse::mayWalkByTap()
{
    constexpr double secondsToInsist = 2;
    const Player3DMain& hero = *DisplayMap::mTarget;
    if (hero.IsWeddingPartyMode(true) || hero.IsWeddingPartyFollowMode(true) ||
        hero.IsDoubleMountFollow(true))
        return false;
    if (DisplayMap::mFollowTargetID != 0) {
        Global::Alert("UIJ_11420", true);
        return false;
    }
    const bool isBusy = DisplayMap::mIsCollecting || DisplayMap::mIsDoingTask() ||
                        DisplayMap::mAutoFightState == DisplayMap::fightingTarget ||
                        (DisplayMap::mIsCrossAuto && DisplayMap::DigDic);
    // Only a refused tap sets the time. If one is refused at second 100, a tap at 101.5 passes,
    // but one at 103 is refused again and starts a new wait.
    if (!isBusy || Clock::realTime() - clickGroundTime <= secondsToInsist)
        return true;
    clickGroundTime = Clock::realTime();
    Global::Alert("ALERT_COMMON_TOUCH_MOVE_FAUILRE", true);
    return false;
}

void XmlDataParse::markTap(int32_t cellX, int32_t cellY, float x, float y)
{
    // The marker is spawned once and then reused. If the pool gives none, the next tap tries
    // again.
    if (!mTargetPointer)
        if (const Ref<Node> marker = PoolManager::Instance()->Spawn("ClickScreenEffectPool"))
            mTargetPointer = marker->component<TargetPointer>();
    if (!mTargetPointer)
        return;
    const float height = MathCastHelper::ParsePixelPositionToLogic(cellX, cellY).y;
    mTargetPointer->node()->setLocalPosition({x, height, -y});
    mTargetPointer->Init();
}
