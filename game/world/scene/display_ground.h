#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

class BlueprintLightmapData;
class BlueprintLightmapDataItem;
class DisplayPixesObject;
class LeftTopControllerData;
class Map3DHDTextures;
class MapBlockItemData;
class Player3D;
class TipsPanelDef;
class UIEffectNode;
struct MapDaTiRingDB;
struct MapHealDB;
struct MapLightRingDef;
struct PlayerSystemDef;
struct RuneSystemAttribute;
struct TaskXDef;
struct bufftriggerDB;
struct plant_posDB;
struct shop_itemDB;
struct taskpublicdefDB;
struct ui_model_settingDB;

// Builds the current map from its data, with the terrain and all that stands on it for good, and
// ends the loading. It lives on the scene camera, and also holds the lookups that are made of the
// tables.
class DisplayGround : public Component, public Listener {
public:
    static constexpr int32_t mCellWidth = 48, mCellHeight = 48;
    static constexpr int32_t cleaned = 0, dataTaken = 1, loaded = 2;  // values of initflag

    // loading.cpp
    void ResetMapState();                // called when the server has named the next map
    void processVDMOK(bool needCreate);  // called when the map's data is there
    void failLoading(const Text& what);  // called when the data or the terrain can't be loaded
    void CloseLoading(bool needGC);      // may be called twice for one map
    void CloseAllLoadingMapUI();
    bool CheckNeedNavigate();
    void clearLoad();
    void CleanMap();
    void DestroyTheEnd();

    // game/guides/welcome.cpp: when a map has loaded, or a cutscene has ended.
    static void ShowNewPlayerTipsPanel();

    // fixtures.cpp: portals, jumps, barriers, borders and rings.
    void CreateMapObjs(bool needCreate);
    void UpdateBlockKey();
    void CreateSafeItem(int32_t x, int32_t y);
    void CreateSafeItemInPixelPos(Vec3 point);
    List<Ref<MapLightRingDef>> GetMapLightRingDef(const Text& mapID);
    List<Ref<MapHealDB>> GetMapHealRingDef(const Text& mapID);
    List<Ref<MapDaTiRingDB>> GetDaTiRingDef(const Text& mapID);

    // decorations.cpp: the arrows that the server switches on and off.
    void ShowNormalRoadEffect();
    void ClearRoadEffect();

    // targeting.cpp
    void ChangeRangeTarget(int32_t type);  // selects the next target around the hero
    bool CheckAttackModle(const Ref<Player3D>& target);
    void SetAttackTarget(const Ref<Player3D>& target);
    // Whether a pixel point is less than so many cells from the hero.
    static bool CheckPlayerMap(int32_t Range_x, int32_t Range_y, int32_t Player_x,
                               int32_t Player_y);
    static bool IsSameGroup(const Ref<DisplayPixesObject>& target);
    static bool IsSameGroup(const Ref<InterMsg::InterGhost>& ghost);
    static bool IsSameTeamID(const Ref<DisplayPixesObject>& target);
    static bool IsSameTeamID(const Ref<InterMsg::InterGhost>& ghost);
    static bool isInMap(int32_t x, int32_t y);  // true, unless a script patches it

    // lookups.cpp
    static int32_t bufftriggerKey(int32_t buffType, int32_t level);
    static Ref<bufftriggerDB> GetBufftriggerDB(int32_t buffType, int32_t level);
    static Ref<shop_itemDB> GetShopItem(int32_t itemID);
    static int32_t GetMountingY(int32_t modelID, int32_t gender);  // how high the rider sits
    static int32_t GetMountingNameY(int32_t modelID, int32_t gender);
    static Ref<plant_posDB> GetPlantPosDef(const Text& modelName);
    static int32_t GetMapFindMonsterKey(int32_t x, int32_t y);
    static int32_t CheckMapFindMonsterKey(int32_t x, int32_t y, int32_t key);
    static bool ContainsMapMonsterMap(const Text& mapID);
    static List<Vec2> GetMapMonsterList(const Text& mapID);  // from where the hero entered, or none
    static bool isSYZB();  // whether this is the war of the servers

    // task_texts.cpp
    static Ref<TaskXDef> GetTaskXDef(int32_t taskID, int32_t taskState);
    static Ref<TaskXDef> GetMainTaskXDef(int32_t taskID, int32_t taskState);
    static Ref<TaskXDef> GetOtherTaskXDef(int32_t taskID, int32_t taskState);
    static Ref<TaskXDef> HotLuaGetOtherTaskXDef(int32_t taskID, int32_t taskState);

    int32_t initflag = cleaned;
    bool Is3DSceneCamera = false;
    bool mCanCreateMapItemTag = true;      // the terrain has yet to be loaded
    float minDistanceAngle = 50;           // the camera's near clip distance
    bool isConfigSongShen = false;         // the tables say that this build is under review
    Ref<Node> mMapItem, mMapEffectParent;  // parents of the terrain and of its effects
    Ref<Node> mJunpButton;
    Ref<LeftTopControllerData> _LeftTopController;
    Map<Text, Ref<Node>> datiQuanDic;  // the rings "A" and "B" of a quiz

    static List<int32_t> mBlockKeyList;  // the keys of the barriers that the server has opened
    static List<Ref<MapBlockItemData>> mBlockList;  // all barriers
    static Map<Text, Text> animatorControllerDic;
    // The animation controllers for the making of a character, by job * 1000 + sex.
    static Map<int32_t, Text> createCharacterAniContr;
    static Map<Text, Map<Text, Value>> otherJson;  // more tables, which scripts add

    // Lookups made of the configuration tables.
    static Ref<taskpublicdefDB> taskPublicDef;
    static Map<int32_t, Ref<PlayerSystemDef>> playerSystemDefDic;
    static Map<int32_t, Ref<RuneSystemAttribute>> runeAttributeDic;
    static Map<int32_t, Ref<MapLightRingDef>> mapLightRingDefDic;
    static Map<Text, Text> bqwindowPanelJsonDic;  // menus by their file names
    static Map<int32_t, Ref<TipsPanelDef>> tipsPanelDefDic;
    static Map<Text, Ref<plant_posDB>> plantPosDefDic;
    static Map<int32_t, Ref<bufftriggerDB>> buffsDic, InnateSkillsDic;  // by bufftriggerKey
    static List<int32_t> InnateSkillsTypeList;
    // The settings of the models in panels, by system and model.
    static Map<int32_t, Map<int32_t, Ref<ui_model_settingDB>>> systemModelSettingDic;
    // Ways through dungeons, by map and the GetMapFindMonsterKey of their first cell.
    static Map<Text, Map<int32_t, List<Vec2>>> mapFindMonsterDic;
    static Map<int32_t, Ref<TaskXDef>> task150DefDic, taskXDefDic;  // filled when they are needed

protected:
    void onCreate() override;
    void onFixedFrame() override;  // pings the server

private:
    // loading.cpp
    void useCamera(bool isPerspective);
    void loadTerrain();
    void failTerrain(const Text& name);
    void LoadSubMapAndHDTexture();
    void Load3DMapModel(const Value& retVal, const Value& param);
    void LoadSubMapHDTextureDone(const Value& retVal, const Value& param);
    bool isNewTerrain(const Ref<Node>& asset);
    Ref<Node> placeTerrain(const Ref<Node>& asset);
    Routine WaitForStoryOver();
    void CleanMapTerrain(const List<Ref<Node>>& golist);
    void BackLogin();

    // lightmaps.cpp
    void ApplyMap3DHDTextures();
    void SetMapLightmap(const Ref<Node>& go);

    // fixtures.cpp
    void ClearMapConnect();
    void CreateMapConnect(bool isCreate);
    void CreateJumpPoint();
    void CreateBlockFlag();
    void CreateMapSafe();
    void markSafeLine(Vec3 from, Vec3 to, int32_t step);
    void markSafeCircle(Vec3 centre, int32_t cells);
    void LoadDaTiQuan();
    void LoadMapScoreQuan();
    void LoadMapHealQuan();
    void OnShowDaTiQuan(const Value& param);

    // decorations.cpp
    void CreateMapEffect();
    void LoadMapEffectDone(const Value& retValue, const Value& param);
    void CheckIfShowUIEffect();
    void endScreenEffects();

    // targeting.cpp
    bool isInTabRange(const Ref<Player3D>& figure, int32_t range);
    Ref<Player3D> sortTabCandidates();
    Ref<Player3D> GetNearTarget(const List<Ref<Player3D>>& list);
    Ref<Player3D> TryGetBoss(const List<Ref<Player3D>>& list);
    void ResetmRangMapPlayerList();

    List<Text> mMapIsThereTerrainTag, mMapIsThereEffTag;  // the names of what is placed already
    List<Ref<UIEffectNode>> mMapUIEffectList;
    RoutineHandle showNewPlayerTipsCoro;
    double sincePing = 0;  // seconds since the last ping

    Ref<BlueprintLightmapData> mBlueprintLightmapData;  // the terrain's own
    Ref<Node> mHdTextureSceneNode;
    bool mCurrentIsUseHdTexture = false;
    List<Ref<BlueprintLightmapDataItem>> mBlueprintLightmapDataItem;
    List<Ref<Map3DHDTextures>> mMap3DHDTextures;

    // The figures that have had their turn as the target, and during one press those that haven't.
    Map<uint32_t, Ref<Player3D>> mRangeMapPlayerList;
    List<Ref<Player3D>> playerList, slaveList, monsterList;
};
