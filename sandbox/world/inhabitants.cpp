/*
 * Fills a map with its first NPCs, monsters and plants, and derives their looks and sizes from the
 * tables. Fixed lists say what stands where; inhabitantsOf turns the entries of one map into
 * Things, after those that the lairs supply. The other functions answer questions about a Thing
 * from its kind and model, and keep no state.
 */
#include "sandbox/world/inhabitants.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "protocol/records/ghost.h"
#include "sandbox/bosses/lairs.h"
#include "tables/model_colliderDB.h"
#include "tables/mondefDB.h"
#include "tables/npcdefDB.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace sandbox {

namespace {

// The values are row ids of npcdefDB, counted up from 1 to 8, so a new name in the middle would
// shift those after it.
enum Npc { Elder = 1, Smith, Herbalist, Guard, Merchant, Bonfire, WineJar, BathMaid };
// Row ids of mondefDB. Herb has its number written out because 2003 is skipped; GatherServer uses
// the same 2004 to decide who gets a salve.
enum Monster { Wolf = 2001, WolfKing, Herb = 2004, Boar, Toadstool, Bandit, Golem };

// clang-format off
constexpr struct {
    std::string_view map;
    Npc kind;
    int32_t x, y, dir;
} people[] = {
    {"village", Elder,     27, 24, 4},  // aside from where players arrive, who would hide him
    {"village", Smith,     22, 28, 3},
    {"village", Herbalist, 23, 35, 2},
    {"village", Merchant,  36, 35, 6},
    {"village", Guard,     62, 42, 4},
    {"village", Bonfire,   35, 26, 4},
    {"village", WineJar,   40, 29, 4},
    {"field",   Guard,     13, 27, 4},
    {"sauna",   BathMaid,  18, 30, 4},
};

constexpr struct {
    std::string_view map;
    Monster kind;
    int32_t x, y;
    // At most 6, the number of places in the formation, since taking more from the span is
    // undefined.
    size_t count;
} packs[] = {
    {"village", Herb,      54, 50, 1},
    {"village", Herb,      57, 52, 1},
    {"field",   Herb,      17, 36, 1},
    {"field",   Herb,      19, 38, 1},
    {"field",   Boar,      24, 20, 5},
    {"field",   Toadstool, 26, 42, 5},
    {"field",   Wolf,      50, 30, 6},
    {"field",   Bandit,    66, 44, 4},
    {"kfrw",    Wolf,      50, 30, 6},
    {"kfrw",    Golem,     26, 42, 3},
    {"cave",    Wolf,      34, 18, 5},
    {"cave",    Golem,     14, 36, 3},
    {"cave",    WolfKing,  33, 47, 1},
};
// clang-format on

// The places of a pack's monsters, in cells from the middle of the pack.
constexpr std::pair<int32_t, int32_t> formation[] = {{0, 0}, {5, -3},  {-5, 3},
                                                     {3, 5}, {-3, -5}, {6, 2}};

// An ordinary person's model follows from the row: the Smith, 2, gets 20002. The exceptions must
// stay ahead of that rule.
int32_t modelOf(int32_t npc)
{
    constexpr int32_t firstPerson = 20000;
    switch (npc) {
    case Bonfire: return 70006;
    case WineJar: return 70007;
    case BathMaid: return 21002;
    default: return firstPerson + npc;
    }
}

Thing npcAt(int32_t kind, int32_t x, int32_t y, int32_t dir)
{
    constexpr int32_t personHeight = 100, ofFlames = 40, ofAJar = 15;
    // The row is used without a check, so each kind in the list of people needs one in npcdefDB.
    const Ref<npcdefDB> row = JsonDB::Get_npcdefDB(kind);
    return {.type = InterGhost::GHOST_TYPE_NPC,
            .kind = kind,
            .name = row->_t_name,
            .cloth = modelOf(kind),
            .nameHeight = kind == Bonfire   ? ofFlames
                          : kind == WineJar ? ofAJar
                                            : personHeight,
            .x = x,
            .y = y,
            .dir = dir,
            .homeX = x,
            .homeY = y};
}

}

std::vector<Thing> inhabitantsOf(const Text& map)
{
    std::vector<Thing> things = inhabitantsOfLairs(map);
    for (const auto& person : people)
        if (person.map == map)
            things.push_back(npcAt(person.kind, person.x, person.y, person.dir));
    // Five boars around (24, 20) stand on (24, 20), (29, 17), (19, 23), (27, 25) and (21, 15). The
    // ground isn't checked here, so the middle of a pack has to leave room for its places.
    for (const auto& pack : packs)
        if (pack.map == map)
            for (const auto& [right, down] : std::span(formation).first(pack.count))
                things.push_back(monsterAt(pack.kind, pack.x + right, pack.y + down));
    return things;
}

// A row without health is a plant, and one with several health bars is a boss.
Thing monsterAt(int32_t kind, int32_t x, int32_t y)
{
    constexpr int32_t clientAdds = 70;       // the client adds this to the height of a name
    constexpr int64_t gatheringSeconds = 2;  // sent as the health of a plant
    const Ref<mondefDB> row = JsonDB::Get_mondefDB(kind);
    const int64_t health = row->_vitality > 0 ? row->_vitality : gatheringSeconds;
    // A height of 180 in the table gives a name height of 110, and one of 70 or less gives 1. The
    // direction depends on the cell alone, so a pack looks in various directions but the same way
    // each time: (24, 20) gives 84 % 8 = 4, and (29, 17) gives 0.
    return {.type =
                row->_vitality > 0 ? InterGhost::GHOST_TYPE_MONSTER : InterGhost::GHOST_TYPE_PLANT,
            .kind = kind,
            .name = row->_name,
            .cloth = BQUtil::ParseInt(row->_res_id),
            .nameHeight = std::max(BQUtil::ParseInt(row->_ht_high) - clientAdds, 1),
            .level = row->_lvl,
            .effects = row->_blood_num > 1,
            .x = x,
            .y = y,
            .dir = (x + 3 * y) % 8,
            .homeX = x,
            .homeY = y,
            .health = health,
            .fullHealth = health};
}

bool isRooted(const Thing& monster)
{
    // A kind without a row counts as able to move.
    const Ref<mondefDB> row = JsonDB::mondefDBDict.get(monster.kind);
    return row && row->_no_move != 0;
}

float radiusOf(const Thing& thing)
{
    const auto& bodies = JsonDB::model_colliderDBDict;
    // A model without a collider of its own borrows row 0, which therefore has to exist.
    const Ref<model_colliderDB> body = bodies.get(thing.cloth, bodies.at(0));
    // Only a monster's kind is looked up here, because an NPC's kind is a row of another table and
    // could hit an unrelated monster.
    const Ref<mondefDB> row = thing.type == InterGhost::GHOST_TYPE_MONSTER
                                  ? JsonDB::mondefDBDict.get(thing.kind)
                                  : nullptr;
    // The zoom is a percentage: a radius of 60 at 150 becomes 90 before it is divided by the size
    // of a cell.
    return float(body->_radius) * float(row ? row->_t_zoom : 100) / 100 / DisplayMap::cellSize;
}

int32_t girthOf(const Thing& monster)
{
    constexpr float ofAPerson = 0.5f;
    // A radius of 1.2 cells gives round(1.7) = 2. Even a radius of 0 gives 1, so the player
    // doesn't share the monster's cell.
    return toInt(std::round(radiusOf(monster) + ofAPerson));
}

}
