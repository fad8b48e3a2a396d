/*
 * Finds where the handbook's monsters live on the current map and reads numbers out of loosely
 * typed place records.
 */
#include "main_screen/area_map/map_places.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "tables/handbook_seedeDB.h"
#include "world/map/current_map.h"

namespace areaMap {

// A row of the handbook lists its places as "map_x_y;map_x_y".
std::vector<Haunt> haunts()
{
    const Text here = world::mapId();
    std::vector<Haunt> found;
    for (const auto& row : JsonDB::handbook_seedeDBDict)
        for (const Text& place : TableText::entries(row.value->_pos, ';'))
            if (const List<Text> parts = TableText::entries(place, '_');
                parts.size() > 2 && parts[0] == here)
                found.push_back(
                    {row.value, {BQUtil::ParseFloat(parts[1]), BQUtil::ParseFloat(parts[2])}});
    return found;
}

bool isElite(int32_t monsterType)
{
    return isWithin(monsterType, 1, 3);
}

int32_t numberIn(const ValueMap& place, const char* key)
{
    // Going through text accepts numbers and strings alike; a missing key counts as 0.
    return BQUtil::ParseInt(StringHelper::BuildString(place.get(key, 0)));
}

}
