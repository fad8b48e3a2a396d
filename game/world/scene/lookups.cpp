/*
 * Answers lookups for the world from tables and from the static maps defined here: buffs, shop
 * items, rider heights, plant positions and monster routes. Buffs and routes sit under packed
 * keys, so whoever fills those maps has to pack as bufftriggerKey and GetMapFindMonsterKey do. The
 * route methods also read where the hero entered the map, so their answers change with it.
 */
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/json.h"
#include "tables/mounting_yDB.h"
#include "tables/shop_itemDB.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

Map<Text, Text> DisplayGround::animatorControllerDic;
Map<int32_t, Text> DisplayGround::createCharacterAniContr;
// Both names stand for the same container.
Map<Text, Map<Text, Value>> DisplayGround::otherJson = BQJsonUtil::otherJson;
Ref<taskpublicdefDB> DisplayGround::taskPublicDef;
Map<int32_t, Ref<PlayerSystemDef>> DisplayGround::playerSystemDefDic;
Map<int32_t, Ref<RuneSystemAttribute>> DisplayGround::runeAttributeDic;
Map<int32_t, Ref<MapLightRingDef>> DisplayGround::mapLightRingDefDic;
Map<Text, Text> DisplayGround::bqwindowPanelJsonDic;
Map<int32_t, Ref<TipsPanelDef>> DisplayGround::tipsPanelDefDic;
Map<Text, Ref<plant_posDB>> DisplayGround::plantPosDefDic;
Map<int32_t, Ref<bufftriggerDB>> DisplayGround::buffsDic, DisplayGround::InnateSkillsDic;
List<int32_t> DisplayGround::InnateSkillsTypeList;
Map<int32_t, Map<int32_t, Ref<ui_model_settingDB>>> DisplayGround::systemModelSettingDic;
Map<Text, Map<int32_t, List<Vec2>>> DisplayGround::mapFindMonsterDic;

// Leaves the last three digits to the second number, which has to stay within 0 to 999: type 1
// with level 1000 would share the key 2000 with type 2 and level 0.
static constexpr int32_t keyFactor = 1000;

// Returns a rider's height. The column of the mount's row has one for each gender.
static std::optional<int32_t> riderHeight(int32_t modelID, int32_t gender,
                                          List<int32_t> mounting_yDB::* column)
{
    constexpr int32_t male = 200, female = 201;
    if (modelID == 0 || modelID == -1 || (gender != male && gender != female))
        return std::nullopt;
    const Ref<mounting_yDB> row = JsonDB::Get_mounting_yDB(modelID);
    // A row needs an entry for both genders, since the next step indexes with 0 for 200 and 1 for
    // 201.
    if (!row || (*row.*column).size() < 2)
        return std::nullopt;
    return (*row.*column)[gender - male];
}

// Returns the key of the route that begins next to where the hero entered the map, or 0.
static int32_t keyNearEntry(const Map<int32_t, List<Vec2>>& routes)
{
    // The first route that matches wins. A key of 0 cannot, because 0 is the answer for too far.
    for (const auto& route : routes)
        if (DisplayGround::CheckMapFindMonsterKey(DisplayMap::mEnterMapX, DisplayMap::mEnterMapY,
                                                  route.key) > 0)
            return route.key;
    return 0;
}

int32_t DisplayGround::bufftriggerKey(int32_t buffType, int32_t level)
{
    // Multiplies in 64 bits so that a large type cannot overflow on the way; type 12 with level 3
    // gives 12003.
    return int32_t(int64_t(buffType) * keyFactor + level);
}

Ref<bufftriggerDB> DisplayGround::GetBufftriggerDB(int32_t buffType, int32_t level)
{
    const int32_t key = bufftriggerKey(buffType, level);
    const Ref<bufftriggerDB> row = buffsDic.get(key);
    if (!row)
        LoggerHelper::Debug("bufftriggerDB表没有key: " + std::to_string(key));
    return row;
}

Ref<shop_itemDB> DisplayGround::GetShopItem(int32_t itemID)
{
    // Compares a column rather than the dictionary's key, so this has to walk the rows.
    for (const auto& row : JsonDB::shop_itemDBDict)
        if (row.value->_itemid == itemID)
            return row.value;
    return nullptr;
}

int32_t DisplayGround::GetMountingY(int32_t modelID, int32_t gender)
{
    constexpr int32_t usualHeight = 80;
    return riderHeight(modelID, gender, &mounting_yDB::_yHeight).value_or(usualHeight);
}

int32_t DisplayGround::GetMountingNameY(int32_t modelID, int32_t gender)
{
    constexpr int32_t onFoot = 100;
    // Callers get an offset from the height on foot: a column value of 130 gives 30, and a missing
    // row gives 0.
    return riderHeight(modelID, gender, &mounting_yDB::_nameHeight).value_or(onFoot) - onFoot;
}

Ref<plant_posDB> DisplayGround::GetPlantPosDef(const Text& modelName)
{
    return plantPosDefDic.get(modelName);
}

int32_t DisplayGround::GetMapFindMonsterKey(int32_t x, int32_t y)
{
    return int32_t(int64_t(x) * keyFactor + y);
}

int32_t DisplayGround::CheckMapFindMonsterKey(int32_t x, int32_t y, int32_t key)
{
    // Undoes the packing: 120045 is x 120 and y 45, so the point 122, 44 is near and 123, 45 is
    // not.
    const auto isNear = [](int64_t a, int64_t b) { return std::abs(a - b) <= 2; };
    return isNear(x, key / keyFactor) && isNear(y, key % keyFactor) ? key : 0;
}

bool DisplayGround::ContainsMapMonsterMap(const Text& mapID)
{
    return keyNearEntry(mapFindMonsterDic.get(mapID)) > 0;
}

List<Vec2> DisplayGround::GetMapMonsterList(const Text& mapID)
{
    const Map<int32_t, List<Vec2>> routes = mapFindMonsterDic.get(mapID);
    const int32_t near = keyNearEntry(routes);
    // Without a route near the entry point, this tries that point's exact key, and then settles
    // for the nullptr default.
    return routes.get(
        near > 0 ? near : GetMapFindMonsterKey(DisplayMap::mEnterMapX, DisplayMap::mEnterMapY),
        nullptr);
}

bool DisplayGround::isSYZB()
{
    return Global::GetMapID().find("crossfightwar") != Text::npos;
}
