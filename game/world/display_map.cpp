/*
 * Compares the current map's data file with the previous one's; without a map it's false.
 */
#include "world/display_map.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/map.h"

bool DisplayMap::IsSameMapVdm()
{
    const Ref<InterMsg::InterMap> map = Global::mInterClient ? Global::mInterClient->mMap : nullptr;
    return map && map->mMapFile == map->mLastMapFile;
}
