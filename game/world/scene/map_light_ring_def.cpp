/*
 * Works out where a light ring stands and how large it is from the special area its row names.
 */
#include "world/scene/map_light_ring_def.h"

#include "config/json_db.h"
#include "tables/MapLightRingDB.h"
#include "tables/special_areaDB.h"

MapLightRingDef::MapLightRingDef(int32_t key, const Ref<MapLightRingDB>& row) : key(key), DB(row)
{
    constexpr float cellsOfTheModel = 3.75f;
    const Ref<special_areaDB> area = JsonDB::Get_special_areaDB(row->_special_area_id);
    // An unknown area leaves the scale at 1.
    if (!area)
        return;
    const DBVector2 size = area->_size.empty() ? DBVector2() : area->_size[0];
    GetPos = {float(area->_posX), float(area->_posY)};
    // A size of 15 gives a scale of 4.
    GetScale = {float(size._key) / cellsOfTheModel, float(size._value) / cellsOfTheModel};
}
