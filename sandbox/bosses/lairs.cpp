/*
 * Gathers the bosses of six tables into one list of lairs and answers questions about monsters and
 * maps by searching it. The list is built anew on each call of lairs, and the other functions go
 * through it, so a change to how a table is read reaches them all. Each lair points to its entry
 * in the static array of kinds, so that pointer outlives the list.
 */
#include "sandbox/bosses/lairs.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "sandbox/world/inhabitants.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/WorldBossDB.h"
#include "tables/bosswindowDB.h"
#include "tables/handbook_seedeDB.h"
#include "tables/powerbossDB.h"
#include "tables/supreme_bossDB.h"

using LogicLibrary::NewBossLogic;

namespace sandbox {

// The order matters: lairs() unpacks this array by position.
static constexpr BossKind kinds[] = {
    {"WorldBoss", 2024, NewBossLogic::TYPE_WorldBoss, true, NewBossLogic::BOSS_CHALLGE_ITEMID},
    {"SecretBoss", 2007, NewBossLogic::TYPE_SecretBoss, false},
    {"PowerBoss", 2023, NewBossLogic::TYPE_PowerBoss, true},
    {"MountBoss", 2016, NewBossLogic::TYPE_MountBoss, false,
     NewBossLogic::MOUNTBOSS_CHALLGE_ITEMID},
    {"SupremeBoss", 2030, NewBossLogic::TYPE_SupremeBoss, false},
    {"", 41, NewBossLogic::TYPE_CrossServerBoss, false},
};

std::span<const BossKind> bossKinds()
{
    return kinds;
}

std::vector<Lair> lairs()
{
    std::vector<Lair> all;
    // A place reads map_x_y: "cave_40_55" becomes map "cave", x 40 and y 55. The three parts are
    // read by index, so a row must have all of them.
    const auto add = [&](const BossKind& kind, int32_t id, int32_t monster, const Text& place) {
        const List<Text> parts = TableText::entries(place, '_');
        all.push_back(
            {&kind, id, monster, parts[0], BQUtil::ParseInt(parts[1]), BQUtil::ParseInt(parts[2])});
    };
    // A kind added to the array needs a name here too, or this won't compile. Two swapped entries
    // would compile, but give lairs the wrong kind.
    const auto& [world, secret, power, mount, supreme, shared] = kinds;
    for (const auto& row : JsonDB::WorldBossDBDict)
        add(world, row.key, row.value->_boss_id, row.value->_pos);
    for (const auto& row : JsonDB::SecretBossDBDict)
        add(secret, row.key, row.value->_bossname, row.value->_pos);
    for (const auto& row : JsonDB::powerbossDBDict)
        add(power, row.key, row.value->_boss_id, row.value->_pos);
    for (const auto& row : JsonDB::MountBossDBDict)
        add(mount, row.key, row.value->_boss_id, row.value->_pos);
    for (const auto& row : JsonDB::supreme_bossDBDict)
        add(supreme, row.key, row.value->_boss_def_id, row.value->_boss_pos);
    for (const auto& row : JsonDB::bosswindowDBDict)
        // Only bosses whom several servers share have a place in this table.
        if (!row.value->_pos.empty())
            add(shared, row.key, row.value->_mondefId, row.value->_pos);
    return all;
}

std::optional<Lair> lairOf(int32_t monster, const Text& map)
{
    for (const Lair& lair : lairs())
        if (lair.monster == monster && lair.map == map)
            return lair;
    return {};
}

bool isAwayFromLair(int32_t monster, const Text& map)
{
    // Both halves are needed: a monster without any lair also fails lairOf, but it isn't away from
    // home, so the count must find one elsewhere.
    return !lairOf(monster, map) && std::ranges::count(lairs(), monster, &Lair::monster) > 0;
}

std::vector<Thing> inhabitantsOfLairs(const Text& map)
{
    constexpr int32_t ordinary = 0;
    std::vector<Thing> things;
    for (const Lair& lair : lairs())
        if (lair.map == map)
            things.push_back(monsterAt(lair.monster, lair.x, lair.y));
    // Without a boss on the map the ordinary monsters are left out too, even if the handbook has
    // spots there.
    if (things.empty())
        return things;
    // One row can hold many spots, as in "cave_10_20;cave_30_40", and adds a monster for each spot
    // on this map. The type is tested before parts[0] is read, so rows of other types are never
    // indexed.
    for (const auto& row : JsonDB::handbook_seedeDBDict)
        for (const Text& spot : TableText::entries(row.value->_pos, ';'))
            if (const List<Text> parts = TableText::entries(spot, '_');
                row.value->_type == ordinary && parts[0] == map)
                things.push_back(monsterAt(BQUtil::ParseInt(row.value->_monid),
                                           BQUtil::ParseInt(parts[1]), BQUtil::ParseInt(parts[2])));
    return things;
}

}
