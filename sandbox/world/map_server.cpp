/*
 * Moves players about the maps and tells clients what changes. Requests to walk, leap, fly or
 * change the line are checked against the role's cell and the grid of its land; then the role is
 * updated and the others are told. Gates, flights and line changes lead to travel, which leaves
 * the old land, picks a free place on the new one and ends in enterMap. Whereabouts holds the map
 * and line of a role, so landOf gives another land as soon as these change.
 */
#include "sandbox/world/map_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/main_screen/hud_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_grid.h"
#include "tables/mapconnectDB.h"
#include "tables/mapinfoDB.h"
#include "world/map/tools_dir_helper.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// A barrier opens when a player comes near it.
constexpr struct {
    // The map's data file, not its id, so maps that share this ground also share the barrier.
    std::string_view ground;
    int32_t key, x, y;
} barriers[] = {{"cave", 1, 23, 42}};
constexpr int32_t barrierReach = 5;  // far enough for a rider with a slow connection

// The longest step that a client can take, in cells: a slow frame skips a cell. A longer one comes
// from the map that the player has just left through a gate.
constexpr int32_t longestStep = 2;

Bytes mapEntry(const Role& role, const Land& land)
{
    constexpr int32_t miniMap = 1, nobodyBlocks = 3;
    const List<int32_t> modes = HudServer::attackModesOf(role);
    using byte = uint8_t;
    const Ref<mapinfoDB> row = JsonDB::Get_mapinfoDB(land.map);
    InterMsg::ByteArray entry;
    entry.write(int16_t(Id::cNotifyMapEnter), fmt::format("{}#{}", land.map, land.line), role.x,
                role.y, role.dir, miniMap, row->_vdm, row->_mapname, nobodyBlocks, modes.size());
    // The number of modes has been written just before, so the client knows how many follow.
    for (const int32_t mode : modes)
        entry.write(mode);
    return finish(entry) +
           message(Id::cNotifyMapOption, land.map, byte(0), byte(0), byte(0), byte(row->_nomount));
}

Bytes barrierOpening(int32_t key)
{
    constexpr int32_t opens = 1, count = 1;
    return message(Id::S_C_Map_DBlock_Key_Change, opens, count, key);
}

bool isVillagerAt(const Land& land, int32_t x, int32_t y)
{
    return std::ranges::any_of(land.things, [=](const auto& one) {
        const Thing& thing = one.second;
        return thing.type == InterMsg::InterGhost::GHOST_TYPE_NPC &&
               std::pair(thing.x, thing.y) == std::pair(x, y);
    });
}

// Returns the place where a newcomer arrives. He doesn't stand on a villager, but in front of him,
// on the camera's side. If a player or monster is in the way, he arrives to the left or right of
// them, with room for a horse.
std::pair<int32_t, int32_t> freePlaceIn(const Land& land, const std::vector<Session*>& players,
                                        const Role& newcomer, int32_t x, int32_t y)
{
    constexpr int32_t apart = 3;
    // Goes down the map past villagers who stand behind one another, and stops at the last open
    // cell even if one of them is there.
    while (isVillagerAt(land, x, y) && land.grid->isOpen(x, y + 1))
        ++y;
    // Two of the eight directions make a right angle, so the places lie in a row across the
    // newcomer's view.
    const int32_t right = ToolsDirHelper::NextDir(newcomer.dir, 2);
    // Tries the nearest places first: 0, 3, -3, 6, -6, 9 and -9 cells aside.
    for (const int32_t step : {0, 1, -1, 2, -2, 3, -3}) {
        const int32_t placeX = x + step * apart * ToolsDirHelper::NextX(0, right);
        const int32_t placeY = y + step * apart * ToolsDirHelper::NextY(0, right);
        const bool isTaken =
            std::ranges::any_of(players,
                                [&](const Session* player) {
                                    const Role& other = *player->role;
                                    // The newcomer may already be among the players, and without
                                    // this test he would be in his own way.
                                    return &other != &newcomer &&
                                           cellsBetween(other.x, other.y, placeX, placeY) < apart;
                                }) ||
            std::ranges::any_of(land.things, [&](const auto& entry) {
                const Thing& thing = entry.second;
                const bool isMonster = thing.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER;
                // A monster needs its girth, while other things block just their own cell.
                return cellsBetween(thing.x, thing.y, placeX, placeY) <
                       (isMonster ? girthOf(thing) : 1);
            });
        // The wanted cell itself isn't tested for open ground; callers such as fly do that
        // beforehand.
        if (!isTaken && (step == 0 || land.grid->isOpen(placeX, placeY)))
            return {placeX, placeY};
    }
    // With all seven places taken, he shares the wanted cell with somebody rather than not
    // arriving.
    return {x, y};
}

int32_t linesOf(const Text& map)
{
    // A table value of 0 still means one line.
    return std::max(1, JsonDB::Get_mapinfoDB(map)->_line_num);
}

}

void MapServer::onOpen()
{
    // The parameters of each method follow the order of the fields in its request, which is why
    // walk takes y before x.
    answer(Id::cReqSlowWalk, &MapServer::walk);
    answer(Id::cReqTurn, &MapServer::face);
    answer(Id::C_S_TriggerJump, &MapServer::leap);
    answer(Id::cReqFly, &MapServer::fly);
    answer(Id::C_S_Scene_Change_Line_Map, &MapServer::changeLine);
}

void MapServer::onEnter(Session& session)
{
    Role& role = *session.role;
    const Land& land = landOf(session);
    // Others may have taken the role's stored cell in the meantime, so a place is sought before
    // the client hears of the map.
    std::tie(role.x, role.y) = freePlaceIn(land, playersOn(land), role, role.x, role.y);
    enterMap(session);
}

void MapServer::onLeave(Session& session)
{
    vanish(session.role->object());
    // The next map starts with nothing in sight, as the client will know none of its objects.
    session.role->state<Whereabouts>().inSight.clear();
}

void MapServer::onTick(double)
{
    for (Session* const player : server().players())
        look(*player);
}

// Returns false, with nothing changed, if a dungeon holds the player back. The order matters: all
// farewells need the old map and line, and the search for a place needs the new ones.
bool MapServer::travel(Session& session, const Text& map, int32_t x, int32_t y, int32_t line)
{
    if (part<DungeonServer>().detains(session, map, line))
        return false;
    Role& role = *session.role;
    Whereabouts& where = role.state<Whereabouts>();
    // Has to come before onLeave, which empties this set.
    for (const uint32_t object : where.inSight)
        session.reply(Id::cNotifyMapBye, object);
    onLeave(session);
    DungeonServer::tellTime(session, 0);  // or the clock of a dungeon would go on elsewhere
    session.reply(Id::cNotifyMapLeave);
    where.map = map;
    where.line = line;
    std::tie(role.x, role.y) = freePlaceIn(landOf(session), playersOn(landOf(session)), role, x, y);
    enterMap(session);
    part<LooksServer>().dismount(session);
    return true;
}

// Sets the cell without a check and without using gates, so callers pass an open cell, and a
// player put beside a gate goes through with his next step at the earliest.
void MapServer::place(Session& session, int32_t x, int32_t y)
{
    constexpr int32_t atOnce = 0;
    Role& role = *session.role;
    role.x = x;
    role.y = y;
    tellAround(role.object(), message(Id::cNotifyForceMove, role.object(), x, y, role.dir, atOnce));
}

bool MapServer::join(Session& session, const Session& other)
{
    const Role& role = *other.role;
    const Land& land = landOf(other);
    if (&land == &landOf(session)) {
        // The other player blocks his own cell, so the newcomer usually ends up three cells to one
        // side of him.
        const auto [x, y] = freePlaceIn(land, playersOn(land), *session.role, role.x, role.y);
        place(session, x, y);
    } else if (admits(session, land.map))
        travel(session, land.map, role.x, role.y, land.line);
    // Compares the lands anew, since admits or travel may have refused; being on the same line is
    // what counts as success.
    return &land == &landOf(session);
}

void MapServer::openBarrier(Land& land, int32_t key)
{
    // insert reports whether the key is new, so players hear of a barrier once. Those who arrive
    // later learn of it in enterMap.
    if (land.openBarriers.insert(key).second)
        for (Session* const player : playersOn(land))
            player->sendMessages(barrierOpening(key));
}

void MapServer::walk(Session& session, int32_t y, int32_t x, int32_t time, int32_t dir,
                     int32_t step)
{
    Role& role = *session.role;
    const int32_t pace = MountServer::paceOf(role);
    // From (10, 10), a step to (12, 11) is accepted and one to (13, 10) is refused.
    const bool isFar = cellsBetween(role.x, role.y, x, y) > longestStep;
    if (isFar || !landOf(session).grid->isOpen(x, y)) {
        // The refusal repeats the client's step number but carries the server's cell and
        // direction, to which place then brings the player back.
        session.reply(Id::cResWalk, step, role.dir, role.y, role.x, pace);
        return place(session, role.x, role.y);
    }
    std::tie(role.x, role.y, role.dir) = std::tie(x, y, dir);
    session.reply(Id::cResWalk, step, dir, y, x, pace);
    tellWatchers(role.object(), message(Id::cNotifyWalk, x, dir, role.object(), y, time, pace));
    // Comes last, because it may take the player to another map, and the step belongs to the old
    // one.
    useGates(session);
}

void MapServer::face(Session& session, int32_t dir)
{
    session.role->dir = dir;
    tellWatchers(session.role->object(), message(Id::cNotifyTurn, session.role->object(), dir));
}

void MapServer::leap(Session& session, int32_t fromX, int32_t fromY, int32_t x, int32_t y,
                     int32_t jump)
{
    constexpr int32_t granted = 100;
    Role& role = *session.role;
    // The jump must start within two cells of where the server has the player and end on open
    // ground. Otherwise it is dropped without an answer.
    if (cellsBetween(role.x, role.y, fromX, fromY) > longestStep ||
        !landOf(session).grid->isOpen(x, y))
        return;
    role.x = x;
    role.y = y;
    tellWatchers(role.object(),
                 message(Id::S_C_TriggerJump, granted, role.object(), fromX, fromY, x, y, jump));
}

// If nobody can stand on the cell, the player arrives at the map's own place for arrivals. If he
// flies to somebody, the client then gets the order to walk the last steps to the target.
void MapServer::fly(Session& session, const Text& map, int32_t x, int32_t y, int32_t level,
                    const Text& target, int32_t type)
{
    constexpr int32_t withShoes = 0, flyShoe = 19067;
    if (!admits(session, map))
        return;
    const Ref<mapinfoDB> row = JsonDB::Get_mapinfoDB(map);
    // Asks the grid of the target map directly, as the player isn't there yet.
    if (!MapGrid::of(row->_vdm).isOpen(x, y))
        std::tie(x, y) = std::tie(row->_trans_x, row->_trans_y);
    const Land& land = landOf(session);
    // On the same map a forced move is enough, and the client is spared a new start of the map.
    if (map == land.map) {
        const auto [freeX, freeY] = freePlaceIn(land, playersOn(land), *session.role, x, y);
        place(session, freeX, freeY);
    } else if (!travel(session, map, x, y))
        return;
    // The shoe is taken after the move, so a flight that is refused costs nothing.
    if (type == withShoes)
        take(session, flyShoe, 1);
    if (!target.empty())
        session.reply(Id::cNotifyFindRoadGotoNotify, map, x, y, target, level);
}

void MapServer::changeLine(Session& session, int32_t line)
{
    const Land& land = landOf(session);
    // On a map with three lines, 1 to 3 are valid. The current line is ignored too, or the player
    // would leave and enter the same place.
    if (line != land.line && line >= 1 && line <= linesOf(land.map))
        travel(session, land.map, session.role->x, session.role->y, line);
}

// Expects the role to have its final map, line and cell. The map itself is announced first, since
// the messages after it refer to it.
void MapServer::enterMap(Session& session)
{
    const Land& land = landOf(session);
    session.sendMessages(mapEntry(*session.role, land));
    part<HudServer>().adaptAttackMode(session);
    for (const auto& [id, thing] : land.things)
        if (thing.type == InterMsg::InterGhost::GHOST_TYPE_NPC)
            session.reply(Id::cNotifyMapMiniNpc, land.map, thing.name, thing.name, thing.x, thing.y,
                          thing.kind);
    for (const int32_t key : land.openBarriers)
        session.sendMessages(barrierOpening(key));
    tellLines(session);
    // Lets all players look around at once, so that the newcomer and those near him needn't wait
    // for the next tick.
    onTick(0);
}

void MapServer::tellLines(Session& session)
{
    const Text& map = landOf(session).map;
    InterMsg::ByteArray lines;
    lines.write(int16_t(Id::S_C_Scene_Line_Map_Info), linesOf(map));
    // Two lines with 4 and 0 players are sent as 2, 4, 0. The temporary Land has just its map and
    // line filled in, so playersOn has to get by with these.
    for (int32_t line = 1; line <= linesOf(map); ++line)
        lines.write(int32_t(playersOn({.map = map, .line = line}).size()));
    session.sendMessages(finish(lines));
}

void MapServer::useGates(Session& session)
{
    const Role& role = *session.role;
    Land& land = landOf(session);
    const Text& ground = JsonDB::Get_mapinfoDB(land.map)->_vdm;
    // Barriers come before the gates, as they belong to the land on which the step was made.
    for (const auto& barrier : barriers)
        if (barrier.ground == ground &&
            cellsBetween(role.x, role.y, barrier.x, barrier.y) <= barrierReach)
            openBarrier(land, barrier.key);
    for (const auto& row : JsonDB::mapconnectDBDict)
        if (const mapconnectDB& portal = *row.value;
            portal._srcmapid == land.map &&
            cellsBetween(role.x, role.y, portal._srcmapx, portal._srcmapy) <= portal._point &&
            admits(session, portal._tomapid)) {
            travel(session, portal._tomapid, portal._tomapx, portal._tomapy);
            // After the journey the role has a new cell while land is still the old map, so
            // testing further gates would mix the two.
            return;
        }
}

// Refuses an unknown map silently and a low level with a message. The needed level itself is
// enough: for 30, a player of 30 gets in and one of 29 doesn't.
bool MapServer::admits(Session& session, const Text& map)
{
    const Ref<mapinfoDB> row = JsonDB::mapinfoDBDict.get(map);
    if (row && session.role->level < row->_need_level)
        session.refuse(fmt::format(
            "{}才能进入{}", Global::GetTotalLevelString(row->_need_level, true), row->_mapname));
    return row && session.role->level >= row->_need_level;
}

}
