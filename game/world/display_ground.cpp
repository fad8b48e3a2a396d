/*
 * Builds the whole-number keys for lookups by pair and finds buff rows with them, logging a key
 * that has no row.
 */
#include "world/display_ground.h"

#include "core/text/json.h"
#include "core/diagnostics/log.h"

Map<Text, Map<Text, Value>> DisplayGround::otherJson = BQJsonUtil::otherJson;  // the very same

int32_t DisplayGround::bufftriggerKey(int32_t type, int32_t level)
{
    // Type 12 at level 3 gives 12003. Levels must stay below 1000, or they run into the next type.
    return int32_t(int64_t(type) * 1000 + level);
}

Ref<bufftriggerDB> DisplayGround::GetBufftriggerDB(int32_t buffType, int32_t level)
{
    const int32_t key = bufftriggerKey(buffType, level);
    const Ref<bufftriggerDB> row = buffsDic.get(key);
    if (!row)
        LoggerHelper::Debug("bufftriggerDB表没有key: " + std::to_string(key));
    return row;
}

int32_t DisplayGround::GetMapFindMonsterKey(int32_t x, int32_t y)
{
    return x * 1000 + y;
}
