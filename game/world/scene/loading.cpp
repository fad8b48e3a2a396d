/*
 * Takes the player from one map to the next. ResetMapState drops the old loads, processVDMOK takes
 * the new map's data, requests the terrain and makes the fixtures, and the terrain's arrival or
 * failure leads to CloseLoading, which starts the play. CleanMap clears up when a map is left.
 * Loads can end after the player has moved on, so their handlers compare what arrives with the
 * current map. mCanCreateMapItemTag runs through all of this: it is true while a terrain may be
 * requested, and false once one is requested or in place.
 */
#include "assets/loader/loader.h"
#include "assets/net_load_data.h"
#include "assets/pools/pool_manager.h"
#include "combat/auto_combat/hook_controller.h"
#include "combat/revival/less_life_warn.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/scene/camera.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "tables/camera_configDB.h"
#include "tables/map_cdnDB.h"
#include "tables/mapinfoDB.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"
#include "world/map/net_loader_map_data.h"
#include "world/math_cast_helper.h"
#include "world/scene/display_ground.h"
#include "world/scene/lightmaps.h"
#include "world/scene/map_assets.h"

#include <fmt/format.h>

// Returns the name of the bundle with the current map's terrain. If the tables have none, the
// player is told.
static Text terrainName()
{
    const Ref<mapinfoDB> row = world::mapRow();
    if (!row)
        Global::Alert("获取不到地图配置，请检查" + world::mapId(), false);
    else if (row->_kilnname.empty())
        Global::Alert("获取不到地图kilnname配置，请检查" + world::mapId(), false);
    return row ? row->_kilnname : Text();
}

// Returns whether the player has left a map and the next isn't named yet. The next may be another
// line of the same map.
static bool isBetweenMaps()
{
    // Without any map record this is false, so callers check for that case themselves.
    return world::map() && world::mapId().empty();
}

static void putOnGround(DisplayPixesObject& object)
{
    const int32_t x = object.mPixelPositionX(), y = object.mPixelPositionY();
    const float height =
        MathCastHelper::GetAreaHeight(object.mLogicPositionX, object.mLogicPositionY, x, y);
    // Pixel y becomes negative z, and the ground's height becomes y.
    object.SetPositionForce({float(x), height, -float(y)});
    object.forceUpdateTf();
}

// If the welcome of new characters is switched off, their first task begins at once.
static void beginPlay()
{
    const Text welcome = Global::GetGlobalConfig("NewPlayer_OPEN");
    // A missing setting counts as switched on. The exchange comes last, so the mark of a first
    // visit is used up only when the welcome is off.
    if (!welcome.empty() && BQUtil::ParseInt(welcome) == 0 &&
        std::exchange(DisplayMap::mIsFirstInGame, false))
        XmlDataParse::mInstance->StartToDoTask(InterMsg::InterTask::mainTask);
    else
        DisplayGround::ShowNewPlayerTipsPanel();
}

void DisplayGround::onCreate()
{
    listen(LocalMsgType::VDMLOADOK, &DisplayGround::processVDMOK);
    listen(LocalMsgType::SHOW_DATI_QUAN, &DisplayGround::OnShowDaTiQuan);
    listen(LocalMsgType::ResetGameData, &DisplayGround::BackLogin);
    if (Global::uiMsgReceive)
        Global::uiMsgReceive->_DisplayGround = this;
    Clock::setTargetFrameRate(30);
}

void DisplayGround::onFixedFrame()
{
    if (!DisplayMap::initflag || !world::map())
        return;
    sincePing += Clock::fixedStep();
    // Many small steps may add up to slightly less than 1, and the tolerance keeps such a sum from
    // delaying the ping by a step. Time without a map isn't counted, because of the return above.
    if (sincePing + Clock::tolerance >= 1) {
        sincePing = 0;
        Global::mInterClient->Ping();
    }
}

void DisplayGround::ResetMapState()
{
    // With the same data file, the terrain and its running loads remain of use, so nothing is
    // reset.
    if (!world::map() || DisplayMap::IsSameMapVdm())
        return;
    mCanCreateMapItemTag = true;
    clearLoad();
    // ApplyMap3DHDTextures acts when both of these are set. Emptying them and the flag makes it
    // wait for the new map's pair.
    mBlueprintLightmapData = nullptr;
    mHdTextureSceneNode = nullptr;
    mCurrentIsUseHdTexture = false;
}

void DisplayGround::processVDMOK(bool needCreate)
{
    // Read before useCamera, which passes the value to the camera. Without a row the former value
    // stays.
    if (const auto row = JsonDB::Get_camera_configDB("CameraNearClipPlane"))
        minDistanceAngle = StringExpand::BQToFloat(row->_var);
    const auto data = InterSource::NetLoaderMapData::mapdata;
    if (!data)
        return LoggerHelper::Warning("processVDMOK---->>displayMapData is null!" +
                                     DisplayMap::mMapName);
    // Data for another file than the current map's is ignored, for instance when it arrives late.
    if (world::map() && world::map()->mMapFile != DisplayMap::mMapName)
        return LoggerHelper::Warning("processVDMOK---->>名字不对应" + DisplayMap::mMapName);
    if (isBetweenMaps())
        return;

    DisplayMap::TheInit(data);
    if (CheckNeedNavigate())
        HookController::fubenNavigate->NeedNavigate();
    else
        HookController::fubenNavigate->NoNavigate();
    initflag = dataTaken;
    // Without a map record the data has been taken, but there is nothing to build yet.
    if (!world::map())
        return;

    useCamera(data->map3DType);
    if (Is3DSceneCamera)
        loadTerrain();
    else {
        LoggerHelper::Error("加载2d场景----->>>" + DisplayMap::mMapName);
        // There is no terrain to wait for here, so the loading ends at once.
        CloseLoading(false);
    }
    // Figures can be in the layer before the map's data is taken, so they are put on the ground
    // again after TheInit.
    for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
        if (object)
            putOnGround(*object);
    CreateMapObjs(needCreate);
}

void DisplayGround::failLoading(const Text& what)
{
    LoggerHelper::Error("the map " + world::mapId() + " lacks " + what);
    Global::Alert("地图加载失败，请稍后重新进入", false);
    // Lets a later entry request the terrain again.
    mCanCreateMapItemTag = true;
    CloseLoading(false);
}

void DisplayGround::CloseLoading(bool needGC)
{
    if (needGC)
        Global::GC_Unload();
    // Without a client there is no game to show: the login is called for, and initflag stays as it
    // was.
    if (!Global::mInterClient)
        return MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, false);
    CloseAllLoadingMapUI();
    initflag = loaded;
    if (!StoryManager::_instance()->TryPlayStory())
        return beginPlay();
    // A second call for the same map would otherwise leave two routines waiting, and the tips
    // would be shown twice.
    stopRoutine(showNewPlayerTipsCoro);
    showNewPlayerTipsCoro = startRoutine(WaitForStoryOver());
}

void DisplayGround::CloseAllLoadingMapUI()
{
    LoggerHelper::Debug("-------------------------------CloseAllLoadingMapUI");
    DisplayMap::ChangeMapLoading = false;
    MsgDispatch::SendMsg(LocalMsgType::QUITMAPLOADING);
    MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
    MsgDispatch::SendMsg(LocalMsgType::HIDEBG, {}, true);
    LessLifeWarn::couldShow = true;
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, true);
}

bool DisplayGround::CheckNeedNavigate()
{
    return world::map() && ContainsMapMonsterMap(world::mapId());
}

void DisplayGround::clearLoad()
{
    const auto loader = BrindleEngine::Loader::Instance();
    loader->ClearQueue(int32_t(InterSource::NetLoadData::SourceLoderType::MAP));
    loader->ClearAllManaged(false);
}

void DisplayGround::CleanMap()
{
    initflag = cleaned;
    if (const auto map = world::map())
        LoggerHelper::Debug("<color=blue>CleanMap-------------------->>>>>>>>>>>." + map->mMapFile +
                            "  " + map->mLastMapFile + "</color>");
    // Also stops WaitForStoryOver, so the tips of the old map can't appear on the next.
    DestroyTheEnd();
    PoolManager::Instance()->RecycleAll(MapPools::safeBorder);
    PoolManager::Instance()->RecycleAll(MapPools::barrier);

    // CleanMapTerrain adds to this same list, so one loop destroys the effects and, if it isn't
    // kept, the terrain.
    const List<Ref<Node>> obsolete = mMapEffectParent->children();
    CleanMapTerrain(obsolete);
    for (const Ref<Node>& node : obsolete)
        destroy(node);
    mMapIsThereEffTag.clear();
    // isNewTerrain refuses the names in this list, so names left over would keep a terrain from
    // being placed on a later visit.
    mMapIsThereTerrainTag.clear();
    endScreenEffects();
    ClearRoadEffect();
}

void DisplayGround::DestroyTheEnd()
{
    stopRoutines();
    DisplayMap::mMapName.clear();
}

void DisplayGround::useCamera(bool isPerspective)
{
    Is3DSceneCamera = isPerspective;
    const Ref<Camera> camera = node()->component<Camera>();
    camera->orthographic = !isPerspective;
    camera->nearClip = minDistanceAngle;
}

void DisplayGround::loadTerrain()
{
    const Text name = terrainName();
    LoggerHelper::Debug(
        fmt::format("processVDMOK LoadGameAsset-------------------->>>>>{} url:ab/{}.assetbundle",
                    mCanCreateMapItemTag ? "True" : "False", name));
    // An empty name is tested first and leaves the flag alone. If the flag was already false, the
    // terrain is in place or on its way, as when the data file is the same, and only the loading
    // is closed.
    if (name.empty() || !std::exchange(mCanCreateMapItemTag, false))
        return CloseLoading(false);
    // The name goes along as the parameter, so that the handler can tell whose terrain has
    // arrived.
    loadMapAsset(name, {this, &DisplayGround::Load3DMapModel}, name,
                 {this, [this, name] { failTerrain(name); }});
    LoadSubMapAndHDTexture();
}

// The terrain can't be loaded. That only matters if the player is still on its map.
void DisplayGround::failTerrain(const Text& name)
{
    // The player may be on the way to another line of this map, so the terrain may be requested
    // again, without an alert. Otherwise the failure counts only if the current map uses this
    // bundle.
    if (isBetweenMaps())
        mCanCreateMapItemTag = true;
    else if (const Ref<mapinfoDB> row = world::mapRow(); row && row->_kilnname == name)
        failLoading(name);
}

void DisplayGround::LoadSubMapAndHDTexture()
{
    const Ref<map_cdnDB> extras = JsonDB::map_cdnDBDict.get(DisplayMap::mMapName);
    if (!extras)
        return;
    // Holds what ApplyMap3DHDTextures gathered for the former map.
    mBlueprintLightmapDataItem.clear();
    mMap3DHDTextures.clear();
    // The data file's name goes along, so bundles of a map already left can be recognised. The end
    // of the loading doesn't wait for them.
    for (const Text& bundle : extras->_depe_res)
        loadMapAsset(bundle, {this, &DisplayGround::LoadSubMapHDTextureDone}, DisplayMap::mMapName);
}

void DisplayGround::Load3DMapModel(const Value& retVal, const Value& param)
{
    LoggerHelper::Debug("Load3DMapModel------------ok>> " + DisplayMap::mMapName);
    // A result that isn't a node is a failed load. A terrain that arrives between maps isn't
    // placed either, and failTerrain sorts out both cases.
    if (!retVal.is<Ref<Node>>() || isBetweenMaps())
        return failTerrain(param.to<Text>());
    const auto asset = retVal.to<Ref<Node>>();
    if (!world::map() || !isNewTerrain(asset))
        return;
    // The current map may have changed since the request. A terrain with another name isn't
    // placed.
    if (terrainName() == param.to<Text>()) {
        // Stays null if the terrain has no baked light, and then ApplyMap3DHDTextures does
        // nothing.
        mBlueprintLightmapData = placeTerrain(asset)->component<BlueprintLightmapData>();
        ApplyMap3DHDTextures();
    }
    CloseLoading(false);
}

void DisplayGround::LoadSubMapHDTextureDone(const Value& retVal, const Value& param)
{
    const auto asset = retVal.to<Ref<Node>>();
    if (!isNewTerrain(asset))
        return;
    LoggerHelper::Debug("LoadSubMapHDTextureDone------------ok>> " + DisplayMap::mMapName +
                        "      gName:" + param.to<Text>());
    // The bundle of another data file is dropped before it is placed.
    if (DisplayMap::mMapName != param.to<Text>())
        return;
    mHdTextureSceneNode = placeTerrain(asset);
    ApplyMap3DHDTextures();
}

bool DisplayGround::isNewTerrain(const Ref<Node>& asset)
{
    // Tests and records in one step, so a second call with the same asset returns false. The
    // terrain and the extra bundles share the list.
    if (mMapIsThereTerrainTag.contains(asset->name())) {
        LoggerHelper::Warning("LoadMapEffectDone--->>>场景已存在" + asset->name());
        return false;
    }
    mMapIsThereTerrainTag.add(asset->name());
    return true;
}

Ref<Node> DisplayGround::placeTerrain(const Ref<Node>& asset)
{
    const Ref<Node> terrain = instantiate(asset, mMapItem);
    // The parent is reset as well, so that the terrain's origin is the parent's own origin,
    // whatever was set before.
    for (const Ref<Node>& node : {mMapItem, terrain}) {
        node->setLocalPosition({});
        node->setLocalRotation({});
    }
    terrain->setLocalScale({1, 1, 1});
    return terrain;
}

Routine DisplayGround::WaitForStoryOver()
{
    // Looks once a frame. CloseLoading starts this only after a story has begun.
    while (StoryManager::_instance()->IsPlayStorying())
        co_await nextFrame();
    ShowNewPlayerTipsPanel();
}

// Adds the terrain to the nodes that will be destroyed, unless the next map has the same data file.
void DisplayGround::CleanMapTerrain(const List<Ref<Node>>& golist)
{
    // The same data file with the flag false means that the terrain can serve again: it stays, and
    // the flag stays false so that loadTerrain doesn't request it twice. If the flag is true, no
    // usable terrain is in place, and whatever hangs there goes.
    if (!DisplayMap::IsSameMapVdm() || mCanCreateMapItemTag) {
        golist.addAll(mMapItem->children());
        mCanCreateMapItemTag = true;
    }
    LoggerHelper::Debug(fmt::format("CleanMapTerrain------------------->>{}   {}",
                                    DisplayMap::IsSameMapVdm(), mCanCreateMapItemTag));
}

void DisplayGround::BackLogin()
{
    ClearRoadEffect();
}
