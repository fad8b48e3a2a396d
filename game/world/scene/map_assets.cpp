/*
 * Helpers for dressing a map: they spawn markers from pools, load bundles of the MAP kind, and
 * turn table text and cells into positions.
 */
#include "world/scene/map_assets.h"

#include "assets/net_load_data.h"
#include "assets/pools/pool_manager.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

Ref<Node> placeMarker(const Text& pool, Vec3 place, Vec3 scale)
{
    const Ref<Node> marker = PoolManager::Instance()->Spawn(pool);
    if (marker) {
        marker->setLocalPosition(place);
        marker->setLocalScale(scale);
    }
    return marker;
}

void loadMapAsset(const Text& name, const Callback<Value, Value>& done, const Value& param,
                  const Callback<>& failed)
{
    Global::netload->LoadGameAsset(name, done, param, "map3d", false, true,
                                   InterSource::NetLoadData::SourceLoderType::MAP, failed);
}

Vec2 readPair(const Text& text)
{
    const List<Text> parts = StringHelper::SplitString(text, ';');
    // Makes both indexes below valid: "7" becomes 7 and 0, and "1;2;3" loses its 3.
    parts.resize(2);
    return {BQUtil::ParseFloat(parts[0]), BQUtil::ParseFloat(parts[1])};
}

Vec3 placeOfCell(Vec2 cell)
{
    // Limits each coordinate to mostCells either way, so a wild number in a table cannot reach the
    // conversion.
    const auto whole = [](float number) {
        return std::clamp(toInt(number), -DisplayMap::mostCells, DisplayMap::mostCells);
    };
    return MathCastHelper::ParsePixelPositionToLogic(whole(cell.x), whole(cell.y));
}
