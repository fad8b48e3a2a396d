#include "protocol/records/map.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

bool DisplayMap::IsSameMapVdm()
{
    const Ref<InterMsg::InterMap> map = world::map();
    return map && map->mMapFile == map->mLastMapFile;
}
