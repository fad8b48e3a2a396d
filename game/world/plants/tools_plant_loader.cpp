/*
 * Takes the hero from a click on a plant to the end of gathering it. ClickCollectPlant aims and
 * walks; StartToCollectPlant picks the nearest plant of the remembered kind, and CollectPlant
 * walks on or asks the server. Once ShowLoadingProcess has started the bar, onFrame advances it
 * until finish or StopLoading ends it. The steps share the hero's target and the last id and name
 * in DisplayMap, so these must be set before a request goes out.
 */
#include "world/plants/tools_plant_loader.h"

#include "actors/actor/player3d_move_util.h"
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using InterMsg::InterGhost;

// Sets the target and the id together, since SendCollectMsgToServer takes the position from the
// one and the plant to request from the other.
static void aimAt(const InterGhost& plant)
{
    DisplayMap::mTarget->setAttackTarget(world::object(plant.mID));
    DisplayMap::mLastFindTargetID = plant.mID;
}

// Sends the hero to a plant. The request to gather it follows when he has arrived.
static void walkUpTo(const InterGhost& plant)
{
    constexpr int32_t anyNeighbour = 2;
    const Vec2 beside = DisplayMap::FindNpcPointHandle(plant.mX, plant.mY);
    DisplayMap::mTarget->AutoGotoLogic(toInt(beside.x), toInt(beside.y), anyNeighbour);
}

void ToolsPlantLoader::onEnable()
{
    listen(LocalMsgType::MAIN_CHARACTER_HP_CHANGE, &ToolsPlantLoader::OnMainCharacterHpChange);
    listen(LocalMsgType::NOTIFY_NEARBY_PLANT_STATUS, &ToolsPlantLoader::OnNotifyNearbyPlantStatus);
}

void ToolsPlantLoader::onDisable()
{
    unlistenAll();
}

void ToolsPlantLoader::OnNotifyNearbyPlantStatus(uint32_t plant)
{
    isNear = plant != 0;
    // While the bar runs, the content stays visible even when no plant is near. onFrame and the
    // end of the gathering hide it later.
    if (isNear || !mShowLoading)
        objContent->setActive(isNear);
    if (isNear && !DisplayMap::mIsCollecting)
        showProgress(0);
}

void ToolsPlantLoader::ClickCollectPlant()
{
    const Ref<InterGhost> plant = world::record(Global::mGameMsgReceive->NearPlantScrid());
    if (!plant || !world::object(plant->mID) || !DisplayMap::mTarget)
        return;
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    DisplayMap::mStartAutoFight = DisplayMap::mIsDoTask = false;
    DisplayMap::mTarget->standUp();
    Global::mGameMsgReceive->NpcTalkOver();
    // This remembers the kind, not the single plant. StartToCollectPlant may therefore choose
    // another plant of the same id that is nearer by then.
    DisplayMap::setMLastFindTargetName(plant->mUniqueID());
    aimAt(*plant);
    walkUpTo(*plant);
}

void ToolsPlantLoader::StartToCollectPlant()
{
    const Ref<InterGhost> nearest = FindNearestTarget(DisplayMap::mLastFindTargetName());
    // The search compares only ids, so the type is checked here before anything is gathered.
    if (nearest && nearest->mType == InterGhost::GHOST_TYPE_PLANT)
        CollectPlant(nearest);
}

// An empty id finds nothing, which is the state that finish leaves behind. Among equally near ones
// the first in mGhosts wins.
Ref<InterGhost> ToolsPlantLoader::FindNearestTarget(const Text& id)
{
    LoggerHelper::Debug("测试idFindNearestTarget------------------->>> id:" + id);
    if (id.empty() || !world::map() || !DisplayMap::mTarget)
        return nullptr;
    Ref<InterGhost> nearest;
    for (const auto& entry : world::map()->mGhosts)
        if (const Ref<InterGhost>& one = entry.value;
            one->mDead != 1 && one->mUniqueID() == id &&
            (!nearest ||
             DisplayMap::mTarget->cellsTo(*one) < DisplayMap::mTarget->cellsTo(*nearest)))
            nearest = one;
    return nearest;
}

// Needs a plant and a hero, which it doesn't check. At a distance of 0 or 1 cell the request goes
// out at once.
void ToolsPlantLoader::CollectPlant(const Ref<InterGhost>& plant)
{
    aimAt(*plant);
    if (DisplayMap::mTarget->cellsTo(*plant) > 1)
        walkUpTo(*plant);
    else
        SendCollectMsgToServer();
}

void ToolsPlantLoader::SendCollectMsgToServer()
{
    const Ref<DisplayPixesObject> plant = herosTarget();
    if (!plant)
        return;
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    const int32_t dir =
        Player3DMoveUtil::AttackDirHander(plant->mLogicPositionX, plant->mLogicPositionY, hero);
    // The hero faces the plant before the request, and the server hears of a turn only if the
    // direction changes.
    if (dir != hero->Direction()) {
        hero->Turn8(dir);
        hero->setDirection(dir);
        Global::mInterClient->Turn(dir);
    }
    Global::mInterClient->CollectPlant(DisplayMap::mLastFindTargetID);
}

// The server tells the seconds that a plant takes as its full health.
void ToolsPlantLoader::ShowLoadingProcess()
{
    const auto plant = herosTarget().as<Player3D>();
    if (!plant)
        return;
    if (int32_t(plant->mParam) != DisplayMap::mTarget->collectingPlantId)  // the hero fights by now
        return StopLoading();
    objContent->setActive(true);
    LoadEffect();
    mShowLoading = true;
    gathered = plant->mParam;
    mPlantTime = float(plant->mMaxHp);
    mUpdateTime = 0;  // the last plant may have vanished half gathered
    // A plant with full health 5 takes five seconds and a wound interrupts it. With 1 it takes one
    // second, and wounds don't matter.
    isSpecialCollect = plant->mMaxHp != 1;
}

void ToolsPlantLoader::LoadEffect() {}

void ToolsPlantLoader::onFrame()
{
    seekNextPlant();
    if (!mShowLoading || mPlantTime <= 0)
        return;
    // Time is checked first, so a plant that vanishes or dies just as its time is up counts as
    // gathered and is not cancelled. If only the hero's target is gone, the bar pauses.
    if (mUpdateTime >= mPlantTime)
        finish();
    else if (!world::object(gathered) || IsPlantDead())
        StopLoading();
    else if (herosTarget())
        advance();
    else if (!isNear)
        objContent->setActive(false);
}

void ToolsPlantLoader::seekNextPlant()
{
    constexpr float searchSeconds = 1;
    // The flag survives only during a task or while DigDic is set, so the automatic search below
    // ends along with them.
    if (!DisplayMap::mIsDoingTask() && !DisplayMap::DigDic)
        DisplayMap::mIsCollecting = false;
    if (!DisplayMap::mIsCollecting || herosTarget())
        return;
    // Spares a walk through all the map's objects in every frame. With frames of 0.25 seconds four
    // of them fill the wait, and the fifth searches.
    if (mCollectTime < searchSeconds) {
        mCollectTime += Clock::frameTime();
        return;
    }
    mCollectTime = 0;
    StartToCollectPlant();
}

void ToolsPlantLoader::advance()
{
    mUpdateTime += Clock::frameTime();
    // The last frame may overshoot: 5.2 of 5 seconds is shown as full. onFrame calls finish one
    // frame later.
    showProgress(std::min(mUpdateTime / mPlantTime, 1.f));
}

void ToolsPlantLoader::showProgress(float share)
{
    spriteFg->setFillAmount(share);
    labelPercent->setText(share > 0 ? fmt::format("{} %", toInt(share * 100)) : "");
}

// Unlike StopLoading, this sends no cancellation, and it forgets the plant's name and id so that
// the search does not resume by itself.
void ToolsPlantLoader::finish()
{
    mShowLoading = false;
    mPlantTime = mUpdateTime = 0;
    showProgress(0);
    objContent->setActive(false);
    Global::mGameMsgReceive->setNearPlantScrid(0);  // a plant that stays is offered again
    DisplayMap::setMLastFindTargetName("");
    DisplayMap::mLastFindTargetID = 0;
    // The hero may have taken another target meanwhile. It is kept, and only the gathered plant is
    // let go.
    if (const Ref<DisplayPixesObject> target = herosTarget(); target && target->mParam == gathered)
        DisplayMap::mTarget->setAttackTarget(nullptr);
    DisplayMap::mTarget->EndCollect();
}

void ToolsPlantLoader::OnMainCharacterHpChange(bool isWounded)
{
    if (isWounded && mShowLoading && isSpecialCollect)
        StopLoading();
}

// Leaves the hero's target and the remembered name and id alone, so the same kind can be tried
// again. ShowLoadingProcess also uses it to turn down a gathering that the server has just agreed
// to.
void ToolsPlantLoader::StopLoading()
{
    Global::mInterClient->CancelCollectPlant();
    mShowLoading = false;
    mPlantTime = mUpdateTime = 0;
    showProgress(0);
    if (!isNear)
        objContent->setActive(false);
}

bool ToolsPlantLoader::IsPlantDead()
{
    const Ref<InterGhost> plant = world::record(DisplayMap::mLastFindTargetID);
    // A plant without a record does not count as dead. onFrame notices a vanished one by its
    // missing object.
    return plant && plant->mDead == 1;
}
