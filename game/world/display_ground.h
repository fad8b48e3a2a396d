#pragma once

#include "engine/names.h"

class TipsPanelDef;
struct MapBlockItemData;
struct MapLightRingDef;
struct PlayerSystemDef;
struct RuneSystemAttribute;
struct bufftriggerDB;
struct plant_posDB;
struct taskpublicdefDB;
struct ui_model_settingDB;

// The ground of the map on show.
class DisplayGround : public Component {
public:
    static int32_t bufftriggerKey(int32_t type, int32_t level);
    static Ref<bufftriggerDB> GetBufftriggerDB(int32_t buffType, int32_t level);
    static int32_t GetMapFindMonsterKey(int32_t x, int32_t y);

    // game/guides/welcome.cpp: when a map has loaded, or a cutscene has ended.
    static void ShowNewPlayerTipsPanel();

    bool isConfigSongShen = false;  // the tables say that this build is under review

    static inline List<int32_t> mBlockKeyList;  // of the barriers that the server has opened
    static inline List<Ref<MapBlockItemData>> mBlockList;  // all barriers
    // The animation controllers for the making of a character, by job * 1000 + sex.
    static inline Map<int32_t, Text> createCharacterAniContr;

    static Map<Text, Map<Text, Value>> otherJson;  // more tables, which scripts add

    // Lookups made of the configuration tables.
    static inline Ref<taskpublicdefDB> taskPublicDef;
    static inline Map<int32_t, Ref<PlayerSystemDef>> playerSystemDefDic;
    static inline Map<int32_t, Ref<RuneSystemAttribute>> runeAttributeDic;
    static inline Map<int32_t, Ref<MapLightRingDef>> mapLightRingDefDic;
    static inline Map<Text, Text> bqwindowPanelJsonDic;  // menus by their file names
    static inline Map<int32_t, Ref<TipsPanelDef>> tipsPanelDefDic;
    static inline Map<Text, Ref<plant_posDB>> plantPosDefDic;
    static inline Map<int32_t, Ref<bufftriggerDB>> buffsDic, InnateSkillsDic;  // by bufftriggerKey
    static inline List<int32_t> InnateSkillsTypeList;
    // By system and model.
    static inline Map<int32_t, Map<int32_t, Ref<ui_model_settingDB>>> systemModelSettingDic;
    // Ways through dungeons, by map and the GetMapFindMonsterKey of their first cell.
    static inline Map<Text, Map<int32_t, List<Vec2>>> mapFindMonsterDic;
};
