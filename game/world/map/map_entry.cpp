/*
 * Puts the hero on a map and starts the load of its terrain, and later releases what the map held.
 * entermap clones the hero's node, fills and dresses it from the player's record, places it in a
 * new layer and only then asks for the cells. Maps can share one terrain file, and much here turns
 * on that: a shared file is not loaded twice, and CleanData keeps its loader. DisplayMap's static
 * members carry the state between these steps.
 */
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "assets/cache/assets_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/net_loader_map_data.h"
#include "world/scene/display_ground.h"

using InterMsg::InterCharacter;
using InterMsg::InterGhost;

// Loads when the file differs from the last map's or the ground asks for it, so mGround must be
// set by now. Otherwise, if the earlier load is done, VDMLOADOK goes out at once with false first,
// where a fresh load sends true. While that load still runs nothing is sent, as the loader posts
// the message itself on success.
static void loadMapData(const Text& file)
{
    if (!DisplayMap::IsSameMapVdm() || DisplayMap::mGround->mCanCreateMapItemTag) {
        DisplayMap::mMapVDMLoadDone = false;
        // Stored before Load runs, because the loader's callback compares itself with netLoader to
        // learn whether another has taken its place.
        DisplayMap::netLoader = make<InterSource::NetLoaderMapData>();
        DisplayMap::netLoader->Load(file);
    } else if (DisplayMap::mMapVDMLoadDone)
        MsgDispatch::SendMsg(LocalMsgType::VDMLOADOK, false, true);
}

static void identifyHero(Player3DMain& hero, const InterCharacter& own)
{
    hero.mIsMain = true;
    hero.mObjectType = InterGhost::GHOST_TYPE_THIS;
    hero.mParam = hero.mID = own.mID;
    hero.mLevel = own.mLevel;
    hero.mRebornLevel = own.mRebornLevel;
    hero.mRealm = own.mRealm;
    // The object type must be set before this, as setMTeXiao reads it to decide whether a boss
    // ring is due.
    hero.setMTeXiao(own.mTeXiao);
    hero.mGender = own.mGender;
    hero.mGhostJob = own.mJob;
    hero.SetTargetRing(Global::mGameMsgReceive->TargetRingObj);
    hero.setDirection(own.mDir);
    hero.Turn8(own.mDir);
}

static void dressHero(Player3DMain& hero, const InterCharacter& own)
{
    // On the first map the combat pad must also be told the hero's form.
    const bool isFirstMap = world::map()->mLastMap_ID.empty();
    hero.ForceRenderChangeByMap();
    hero.RefreshBodyModel(isFirstMap);
    hero.Dress(Player3D::PLAYER_TYPE_FAZHEN, own.GetFaZhenAModelID());
    hero.Dress(Player3D::PLAYER_TYPE_TUTENG, own.GetTuTengModelID());
    hero.Dress(Player3D::PLAYER_TYPE_YINJI, own.GetYinJiModelID());
    hero.Dress(Player3D::PLAYER_TYPE_EIDOLON, own.GetEidolonID());
    hero.Dress(Player3D::PLAYER_TYPE_EXPGUARDEQUIP, own.GetExpGuardEquipModelId());
    hero.Dress(Player3D::PLAYER_TYPE_REDUCEGUARDEQUIP, own.GetReduceGuardEquipModelId());
    if (GameMsgReceive::mGhostIsDie)
        hero.Dress(Player3D::PLAYER_TYPE_GHOST, GameMsgReceive::mGhostDieID);
}

static void showHeroStrength(Player3DMain& hero, const InterCharacter& own)
{
    hero.SetHP(own.mHp, own.mMaxHp);
    hero.hpBarColor = HPBarColor::Green;
    hero.RefreshHpBar(false);
    hero.SetMainMoveSpeed(own.mWalkSpeed);
    // Zero or less counts as dead, so a hero who enters without health lies down at once.
    if (own.mHp < 1) {
        hero.QuickDie();
        hero.Dead();
    }
}

// Shows the hero's magic shield, and the name plate that some battlegrounds want.
static void showHeroState(Player3DMain& hero, const InterGhost& record)
{
    constexpr int32_t shieldStatus = 0, ownSideGreen = 0x078707;
    if (record.mStatus.has(shieldStatus)) {
        hero.mMofadunbegin = true;
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyStatusChange, hero.mParam);
    }
    const Text map = world::mapId();
    // Set on each entry, so that the team of an earlier battle falls back to 0 on other maps.
    DisplayMap::mGuildWarMainCTeam = map == "ghz" ? record.mTeamID : 0;
    if (map == "ghz") {
        hero.ShowRoleTitle = false;
        hero.SpecialName = record.mName;
        hero.SpecialNameColor = ownSideGreen;
    }
    // The first id must match exactly, while the second may stand anywhere within the map's id.
    if (map == "dqz" || map.find("dfdj") != Text::npos)
        hero.showNameOnly();
}

// With empty grids GetBlockLogic answers mDefaultBlock and the cover and swim lookups answer 0,
// until TheInit brings new ones.
static void dropGrids()
{
    DisplayMap::mBlockData = {};
    DisplayMap::mWeightData = DisplayMap::mCoverData = DisplayMap::mSwimData = {};
}

static Text withoutStory(Text mapId)
{
    constexpr std::string_view story = "story";
    // Searches again from the front after each erase, as the joined remains can form the word
    // anew: "ststoryory1" becomes "story1" and then "1".
    for (size_t at; (at = mapId.find(story)) != Text::npos;)
        mapId.erase(at, story.size());
    return mapId;
}

void DisplayMap::start()
{
    mShowPlayerNum = 50;
    isStart = true;
    Hero = builtin<Node>("GameController/Player/Hero");
}

void DisplayMap::entermap(const Text& map_name, int32_t weather, int32_t characterx,
                          int32_t charactery)
{
    // Loads the Hero prefab, which is cloned below.
    if (!isStart)
        start();
    LoggerHelper::Debug("<color=blue>entermap-------------------->>" + map_name + "</color>");
    mMapName = map_name;
    mWeather = weather;
    mLayerMid = make<DisplayLayer>();
    mPreLoaderFlag = true;
    mRunMonster = world::map()->mRunMonster;
    mRunPlayer = world::map()->mRunPlayer;
    if (!mPlantLoading)
        mPlantLoading = Global::uiMsgReceive->mPlantLoad;
    if (!mGround)
        mGround = CameraManager::MainCamera()->node()->component<DisplayGround>();

    const Ref<InterCharacter> own = world::self();
    mTarget = instantiate(Hero, Global::mGameReceive)->component<Player3DMain>();
    mTarget->node()->setLocalScale({1, 1, 1});
    identifyHero(*mTarget, *own);
    dressHero(*mTarget, *own);
    showHeroStrength(*mTarget, *own);
    // The map's true size may not be known before its cells arrive, so the place is only held to
    // the general limit.
    mTarget->SetPositionLogic(std::clamp(characterx, 0, mostCells),
                              std::clamp(charactery, 0, mostCells), true);
    mLayerMid->add_object(mTarget);
    // The world's record of the hero is preferred for status and team; the player's own record
    // serves if there is none.
    const Ref<InterGhost> record = world::record(own->mID);
    showHeroState(*mTarget, record ? *record : *own);

    MsgDispatch::SendMsg(LocalMsgType::UPDATE_MAIN_PLAYER_MOUNT_STATUS, false);
    initflag = true;
    GameMsgReceive::announce(own->mID, InterGhost::GHOST_TYPE_THIS, mTarget->node(), true);
    // Comes after the hero and the layer are in place, since GetBlockLogic needs both once the
    // grids are there.
    loadMapData(map_name);
    saveCache();
}

void DisplayMap::saveCache()
{
    LoggerHelper::Debug("saveCache------------------>>>");
    AssetsManager::_instance()->SaveCacheByTime();
}

void DisplayMap::CleanData(bool gc_clean)
{
    // The loader's DestroyTheEnd empties the decoded grids. They are spared when both maps use the
    // same file, because loadMapData then starts no new load.
    if (netLoader && !IsSameMapVdm())
        std::exchange(netLoader, nullptr)->DestroyTheEnd();
    if (mGround)
        mGround->CleanMap();
    dropGrids();
    if (gc_clean && !IsSameMapVdm())
        Global::GC_Unload();
}

// Unlike CleanData, this lets go of the hero, leaves the loader alone and collects garbage even if
// the maps share a file.
void DisplayMap::DestroyTheEnd(bool gc_clean)
{
    mTarget = nullptr;
    if (mGround)
        mGround->DestroyTheEnd();
    dropGrids();
    if (gc_clean)
        Global::GC_Unload();
}

bool DisplayMap::IsSameMapVdm()
{
    const Ref<InterMsg::InterMap> map = world::map();
    return map && map->mMapFile == map->mLastMapFile;
}

bool DisplayMap::IsStoryMap()
{
    return withoutStory(world::mapId()) != world::mapId();
}

bool DisplayMap::IsStoryMapSame()
{
    const Ref<InterMsg::InterMap> map = world::map();
    // A map and its story twin count as the same: "story12" and "12" both reduce to "12". On the
    // first map there is no last id, and the answer is false.
    return map && !map->mLastMap_ID.empty() &&
           withoutStory(map->mMap_ID) == withoutStory(map->mLastMap_ID);
}
