/*
 * Dresses the current map with road arrows, effects in the scene and effects on the screen, all
 * read from the map's table row. Arrows come from a pool and go back by ClearRoadEffect. Scene
 * effects load in the background: CreateMapEffect sends its wishes along as a parameter, and
 * LoadMapEffectDone places the result if the map is still the same. Screen effects are kept in a
 * list, so that showing a new set can end the old one.
 */
#include "assets/pools/pool_manager.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/letter_case.h"
#include "tables/mapinfoDB.h"
#include "ui/assets/ui_effect_node.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"
#include "world/scene/map_assets.h"

static Vec3 vectorOf(const DBVector3& value)
{
    return {float(value._value_x), float(value._value_y), float(value._value_z)};
}

// Lays arrows along a way, one for every three columns that it crosses.
static void layArrows(Vec2 from, Vec2 to, float direction)
{
    // From column 10 to 22 this gives 4 arrows, at 10, 13, 16 and 19, with none at the end itself.
    // A stretch of fewer than 1.5 columns gets none, and the division by `count` is then never
    // reached.
    const float count = std::nearbyint(std::abs(from.x - to.x) / 3);
    for (float i = 0; i < count && i < DisplayMap::mostCells; ++i)
        if (const Ref<Node> arrow =
                placeMarker(MapPools::roadArrow, placeOfCell(from + (to - from) / count * i)))
            arrow->setLocalEuler({0, 0, direction});
}

// Shows the arrows of the current map. The table writes "x;y|x;y" for each stretch, with "#"
// between them.
void DisplayGround::ShowNormalRoadEffect()
{
    const Ref<mapinfoDB> row = world::mapRow();
    if (!row)
        return LoggerHelper::Error("mapinfoDB is null --> " + world::mapId());
    // A text without "#" shows nothing, even if it holds a stretch.
    if (row->_arrow_pos.find('#') == Text::npos)
        return;
    const List<Text> stretches = TableText::entries(row->_arrow_pos, '#');
    const List<Text> directions = TableText::entries(row->_arrow_direction, '#');
    // Makes both lists equally long, so that directions[i] exists even if the table names fewer
    // directions than stretches.
    directions.resize(stretches.size());
    // A stretch with fewer than two ends is skipped; points after the second are ignored.
    for (int32_t i = 0; i < stretches.size(); ++i)
        if (const List<Text> ends = TableText::entries(stretches[i]); ends.size() >= 2)
            layArrows(readPair(ends[0]), readPair(ends[1]), BQUtil::ParseFloat(directions[i]));
}

void DisplayGround::ClearRoadEffect()
{
    PoolManager::Instance()->RecycleAll(MapPools::roadArrow);
    if (mJunpButton)
        mJunpButton->setActive(true);
}

void DisplayGround::CreateMapEffect()
{
    const Ref<mapinfoDB> row = world::mapRow();
    if (!row)
        return;
    // LoadMapEffectDone reads these keys by name, so both must change together. The map's id
    // travels along because the player may have left the map before the asset arrives.
    for (const DBTfData& effect : row->_mapefffect_id)
        if (const Text name = lowerCase(effect._name); !name.empty())
            loadMapAsset(name, {this, &DisplayGround::LoadMapEffectDone},
                         ValueMap{{"name", name},
                                  {"pos", vectorOf(effect._pos)},
                                  {"rot", vectorOf(effect._rot)},
                                  {"scale", Vec3{1, 1, 1}},
                                  {"mapId", world::mapId()}});
}

// The parameter's "pos" is a cell and a height. The height 0 stands for that of the ground.
void DisplayGround::LoadMapEffectDone(const Value& retValue, const Value& param)
{
    const auto wish = param.to<ValueMap>();
    // Drops the result if loading failed, or if the map is gone or has changed since the request.
    if (!retValue || !world::map() || wish.at("mapId") != Value(world::mapId()))
        return;
    const auto name = wish.at("name").to<Text>();
    // Each name is placed once as long as its tag remains, so a repeated request does not stack a
    // second copy.
    if (mMapIsThereEffTag.contains(name))
        return LoggerHelper::Warning("LoadMapEffectDone--->>>场景已存在特效：" + name);
    mMapIsThereEffTag.add(name);

    const auto pos = wish.at("pos").to<Vec3>();
    // pos (10, 20, 0) puts the effect on the ground of cell (10, 20), and (10, 20, 5) puts it
    // there at height 5.
    const Vec3 ground = placeOfCell(Vec2(pos));
    const Ref<Node> effect = instantiate(retValue.to<Ref<Node>>(), mMapEffectParent);
    effect->setLocalPosition({ground.x, pos.z == 0 ? ground.y : pos.z, ground.z});
    effect->setLocalScale(wish.at("scale").to<Vec3>());
    if (wish.has("rot"))
        effect->setLocalEuler(wish.at("rot").to<Vec3>());
}

// Shows the map's effects on the screen. The table writes "name|duration|interval|delay" for each,
// with "#" between them.
void DisplayGround::CheckIfShowUIEffect()
{
    endScreenEffects();
    const Ref<mapinfoDB> row = world::mapRow();
    for (const Text& entry : TableText::entries(row ? row->_tipefffect_id : Text(), '#'))
        if (const List<Text> parts = TableText::entries(entry); parts.size() > 3) {
            const auto number = [&](int32_t at) { return float(BQUtil::ParseInt(parts[at])); };
            const int32_t place = mMapUIEffectList.size();
            // The callback holds the list it was made for, not the member. If an effect ends after
            // the list has been replaced, it clears its slot in the old list and leaves the new
            // effects alone.
            const auto forget = [shown = mMapUIEffectList, place] { shown[place] = nullptr; };
            // The slot is added first, so that `place` is a valid index for the assignment and for
            // the callback.
            mMapUIEffectList.add(nullptr);
            mMapUIEffectList[place] =
                Global::ShowUIEffectPanel(parts[0], number(1), number(2), number(3), true, forget);
        }
}

void DisplayGround::endScreenEffects()
{
    // The member is emptied before the effects are destroyed. Slots whose effect has already ended
    // are null and are skipped.
    for (const Ref<UIEffectNode>& effect : std::exchange(mMapUIEffectList, {}))
        if (effect)
            effect->DestroyNow();
}
