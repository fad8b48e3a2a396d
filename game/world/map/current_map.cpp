/*
 * Looks up the current map and what is on it, through the client's records or the layer of
 * displayed objects. An entity can have a record and no object, or the reverse, so callers test
 * each result for itself.
 */
#include "world/map/current_map.h"

#include "actors/actor/player3d.h"
#include "config/json_db.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

namespace world {

Ref<InterMsg::InterMap> map()
{
    return Global::mInterClient ? Global::mInterClient->mMap : nullptr;
}

Text mapId()
{
    return map() ? map()->mMap_ID : Text();
}

Ref<mapinfoDB> mapRow()
{
    return map() ? JsonDB::Get_mapinfoDB(Global::GetMapID()) : nullptr;
}

Ref<InterMsg::InterCharacter> self()
{
    return Global::mInterClient ? Global::mInterClient->mMainCharacter : nullptr;
}

bool isSelf(uint32_t id)
{
    const auto own = self();
    // Without an own record no id matches, not even 0.
    return own && own->mID == id;
}

bool isSafe(int32_t x, int32_t y)
{
    // The grid is asked first, so a cell outside it is not safe and never reaches the map record.
    return DisplayMap::IsValidLogic(x, y) && map() && map()->IsInSafeArea(x, y);
}

Ref<InterMsg::InterGhost> record(uint32_t id)
{
    const auto current = map();
    return current ? current->mGhosts.get(id) : nullptr;
}

Ref<DisplayPixesObject> object(uint32_t id)
{
    return DisplayMap::mLayerMid ? DisplayMap::mLayerMid->find_object(id) : nullptr;
}

Ref<Player3D> model(uint32_t id)
{
    return object(id).as<Player3D>();
}

}
