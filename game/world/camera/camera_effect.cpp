/*
 * Carries a change of map from its first message to its last. The opening message may raise the
 * cover, the preload message loads the map's NPC models one after another, and the quitting
 * message leads to Over a second later. Over is the common end: it hides the cover, tells the rest
 * of the game and runs what was put off until then. The flag showLoading ties the steps together,
 * as it is set at the opening and cleared in Over.
 */
#include "world/camera/camera_effect.h"

#include "actors/models/model3d_loader.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/render/renderer.h"
#include "engine/scene/camera.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tables/client_map_loadDB.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

void CameraEffect::onCreate()
{
    listen(LocalMsgType::OPENMAPLOADING, &CameraEffect::OpenMapLoading);
    listen(LocalMsgType::PRE_LOAD_ON_LOADING, &CameraEffect::PreLoadOnLoading);
    listen(LocalMsgType::QUITMAPLOADING, &CameraEffect::QuitMapLoading);
    if (!Global::uiMsgReceive)
        return;
    Global::uiMsgReceive->GameCameraEffect = this;
    Global::uiMsgReceive->_GameCameraEffect = node()->component<GreyEffect>();
}

// If the end of the last change of map is still to come, it is called off. Otherwise it would end
// this change too early.
void CameraEffect::OpenMapLoading(int32_t isSameMapData)
{
    stopRoutine(OverTasklet);
    // The old value of showLoading tells whether a change is already under way, so a repeated
    // message doesn't start the cover twice.
    if (!std::exchange(showLoading, true) && isSameMapData == 1)
        startRoutine(showStoryLoading());
}

Routine CameraEffect::showStoryLoading()
{
    co_await nextFrame();
    storyLoading->setLocalPosition({0, 0, 60});
    // Over may have run during the frame waited for. Then showLoading is false and the cover stays
    // hidden.
    storyLoading->setActive(showLoading);
}

void CameraEffect::PreLoadOnLoading()
{
    const List<int32_t> models = world::map() ? GetMapNpcAvatarList(world::mapId()) : nullptr;
    if (!models.empty()) {
        stopPreLoad = false;
        LoadNextNpc(models, 0);
    }
}

List<int32_t> CameraEffect::GetMapNpcAvatarList(const Text& mapID)
{
    // The table is grouped by map at the first call and kept. Rows (A, 7), (B, 7), (A, 9) give A
    // the models 7 and 9, and B the model 7.
    if (!mapID2NpcAvatarList) {
        mapID2NpcAvatarList = {};
        for (const auto& row : JsonDB::client_map_loadDBDict)
            mapID2NpcAvatarList[row.value->_map_id].add(row.value->_npc_avatar);
    }
    return mapID2NpcAvatarList.get(mapID, nullptr);
}

// Starts one load and hands the following index to its callback, so the models load in sequence.
// With three models the callback gets 1, 2 and 3, and 3 ends the chain.
void CameraEffect::LoadNextNpc(const List<int32_t>& list, int32_t index)
{
    const auto next = make<LoadNpcParam>();
    next->npcList = list;
    next->index = index + 1;
    Model3DLoader::Instance()->LoadCloth(list[index], 0, 0, ModelLayer::Game,
                                         {this, &CameraEffect::OnLoadOneNpcOk}, next);
}

void CameraEffect::OnLoadOneNpcOk(const Ref<Node>&, const Value& param)
{
    const auto next = param.to<Ref<LoadNpcParam>>();
    if (!stopPreLoad && next->index < next->npcList.size())
        return LoadNextNpc(next->npcList, next->index);
    stopRoutine(delayCloseTasklet);
}

void CameraEffect::CloseLoading()
{
    startRoutine(closeSoon());
}

Routine CameraEffect::closeSoon()
{
    co_await realSeconds(0.5);
    if (DisplayMap::initflag)  // false if the player has left the world meanwhile
        Global::uiMsgReceive->_DisplayGround->CloseLoading(false);
}

Routine CameraEffect::DelayToCloseLoading()
{
    co_await realSeconds(2.5);
    // The load in progress still finishes, but its callback starts no other. With the half second
    // in closeSoon, the closing comes about three seconds after the start.
    stopPreLoad = true;
    CloseLoading();
}

void CameraEffect::QuitMapLoading()
{
    stopRoutine(OverTasklet);
    OverTasklet = startRoutine(MoveIn());
}

Routine CameraEffect::MoveIn()
{
    co_await seconds(1);
    Over();
}

// The flags are cleared as they are read, so a second call doesn't repeat the arrival, the fight
// or the greeting.
void CameraEffect::Over()
{
    if (std::exchange(DisplayMap::mIsFlyTo, false))
        MsgDispatch::SendMsg(LocalMsgType::GOTOEND);
    storyLoading->setActive(false);
    MsgDispatch::SendMsg(LocalMsgType::END_MAP_LOADING);
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, true);
    showLoading = DisplayMap::mIsStopDoingSth = false;
    if (std::exchange(DisplayMap::mFlyToFight, false)) {
        DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
        DisplayMap::mStartFindTarget = true;
    }
    if (std::exchange(DelyPlayNpcSound, false))
        XmlDataParse::mInstance->PlayNpcSound(std::exchange(NpcName, {}),
                                              std::exchange(NpcPos, {}));
    LoggerHelper::Debug("-------------------------------CloseAllLoadingMapUI Over");
}

void CameraEffect::DestroyMapLoading()
{
    node()->component<Camera>()->orthographicSize = DisplayMap::GameCameraSize;
    Over();
}

void CameraEffect::StopShake()
{
    node()->setEuler({30, 0, 0});
}
