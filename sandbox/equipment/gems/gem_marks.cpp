/*
 * Answers what can be done with a role's gems: which level a gem has at a position, what the next
 * polish or enchantment needs, and whether some hole could be improved now. The yes-or-no methods
 * read the role's holes and belongings and change neither. For polish and enchantment they rely on
 * polishCost and enchantStep, which the server uses for the requests themselves.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "equipment/gems/gem_stock.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/AutoFusionDB.h"
#include "tables/StoneBurnishDB.h"
#include "tables/StoneEnchantDB.h"
#include "tables/itemdefDB.h"

namespace sandbox {

static bool anyHole(const Role& role, auto&& isReady)
{
    for (const auto& [position, holes] : role.state<Gems>().holes)
        for (const Gems::Hole& hole : holes)
            if (isReady(position, hole))
                return true;
    return false;
}

// Rounds the subtype down to its hundred, so 1035 counts as 1000, and compares it with the stone
// type of the position. The result 0 means that the gem does not fit or has no row.
int32_t Gems::levelFor(int32_t position, int32_t type)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
    const bool fits = row && row->_sub_type / 100 * 100 == stoneTypeOf(position);
    return fits ? row->_phase : 0;
}

int32_t Gems::vipNeededFor(int32_t hole, int32_t vip)
{
    return hole == holeCount && vip < vipForLastHole ? vipForLastHole : 0;
}

std::optional<DBVector2> Gems::polishCost(int32_t position, const Hole& hole)
{
    const int32_t perLevel = BQUtil::ParseInt(Global::GetGlobalConfig("STONE_BURNISH_MAX_COEF"));
    // The limit grows with the gem, and an empty hole has level 0 and so no cost. A hole keeps its
    // polish when a lower gem comes in, so it can also lie above the limit.
    if (hole.polish >= perLevel * levelFor(position, hole.gem))
        return {};
    const auto step = JsonDB::Get_StoneBurnishDB(stoneTypeOf(position) * 10000 + hole.polish);
    return TableText::pairs(step->_consume)[0];
}

Ref<StoneEnchantDB> Gems::enchantStep(int32_t position, const Hole& hole)
{
    const int32_t lowest = BQUtil::ParseInt(Global::GetGlobalConfig("ENCHANT_STONE_LEVEL_LIMIT"));
    if (hole.gem == 0 || levelFor(position, hole.gem) < lowest)
        return nullptr;
    // Type 1000 at enchantment 2 leads to row 10000002. A row without a next one ends the ladder
    // and yields null, like a gem below the limit.
    const auto step =
        JsonDB::StoneEnchantDBDict.get(stoneTypeOf(position) * 10000 + hole.enchantment);
    return step && step->_next_id != 0 ? step : nullptr;
}

// A free hole takes any gem that fits. In a full one, the gem can be replaced by a better one, or
// raised with more gems of its kind.
bool Gems::canInlay(const Role& role)
{
    const Belongings& bag = role.state<Belongings>();
    const int32_t vip = role.state<Character>().vipLevel;
    for (const int32_t position : gems::positions) {
        int32_t best = 0;
        for (const auto& [place, item] : bag.items)
            if (bag.isInBag(place))
                best = std::max(best, levelFor(position, item->typeId));
        int32_t number = 0;
        for (const Hole& hole : role.state<Gems>().holes[position]) {
            const Ref<AutoFusionDB> recipe = JsonDB::AutoFusionDBDict.get(hole.gem);
            // The inlaid gem is one of those needed: for a recipe of 3, two in the bag are enough.
            const bool canRise = recipe && bag.count(hole.gem) >= recipe->_need_num - 1;
            // The number goes up in the first test, which runs for each hole visited, so locked
            // holes are counted too.
            if (vipNeededFor(++number, vip) == 0 &&
                (canRise || best > levelFor(position, hole.gem)))
                return true;
        }
    }
    return false;
}

bool Gems::canPolish(const Role& role)
{
    return anyHole(role, [&](int32_t position, const Hole& hole) {
        const auto cost = polishCost(position, hole);
        return cost && role.state<Belongings>().count(cost->_key) >= cost->_value;
    });
}

bool Gems::canEnchant(const Role& role)
{
    return anyHole(role, [&](int32_t position, const Hole& hole) {
        const auto step = enchantStep(position, hole);
        // One material is enough, because an attempt uses just the one that the player chose.
        const auto isHeld = [&](const DBVector3& material) {
            return role.state<Belongings>().count(material._value_x) >= material._value_y;
        };
        return step && std::ranges::any_of(step->_consume.view(), isHeld);
    });
}

}
