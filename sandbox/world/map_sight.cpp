/*
 * Creates a land with its inhabitants the first time somebody needs it, and keeps each client's
 * picture of the objects around its player up to date. The link between the two is the set inSight
 * of each player, which holds the ids of the things and players that his client has been told
 * about. look() compares distances and changes that set through notice(), which sends the
 * introduction or the farewell in the same step. Later news about an object goes through
 * tellWatchers(), which reads the set, so that it reaches clients that know the object already.
 */
#include "config/json_db.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/actors/sitting/meditation_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/growth/mounts/ride_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_grid.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/walking.h"
#include "tables/mapinfoDB.h"
#include "world/map/tools_dir_helper.h"

using InterMsg::InterGhost;

namespace sandbox {

namespace {

constexpr int32_t unused = 0;  // for fields that the local world has no value for

// Joins the messages into one block, with cNotifyMapMeet first and the details of the same role
// after it.
Bytes introduction(const Role& role)
{
    constexpr int32_t nameHeight = 100;
    const Character& body = role.state<Character>();
    const Looks& looks = role.state<Looks>();
    // Health goes out as what is left and what is full: with 1000 full and 300 in wounds, the
    // client gets 700 and 1000.
    const int64_t full = Strength::fullHealth(role);
    return message(Id::cNotifyMapMeet, role.object(), InterGhost::GHOST_TYPE_PLAYER, role.name,
                   looks.shown(Looks::Cloth), looks.shown(Looks::Weapon), unused, unused, role.x,
                   role.y, role.dir, full - body.wounds, full, unused, unused, unused, nameHeight) +
           message(Id::cNotifyPlayerRoleID, role.object(), role.id) + HealthServer::describe(role) +
           LooksServer::describe(role) + RideServer::describe(role) + GuildServer::describe(role) +
           CultivationServer::describe(role) + TitleServer::describe(role) +
           MarriageServer::describe(role) + CampServer::describe(role) +
           TeamServer::describe(role) + MeditationServer::describe(role);
}

// Things of other types get no extra message, so their introduction is the meeting and their
// details alone.
Bytes kindOf(const Thing& thing)
{
    switch (thing.type) {
    case InterGhost::GHOST_TYPE_NPC:
        return message(Id::cNtyNpcAddInfo, thing.id, unused, unused, thing.kind);
    case InterGhost::GHOST_TYPE_MONSTER:
        return message(Id::cNotifyMonsterAddInfo, thing.id, thing.level, thing.wing, thing.job,
                       thing.gender, thing.kind, unused);
    case InterGhost::GHOST_TYPE_PLANT:
        return message(Id::S_C_Plant_Add_InfoNtfy, thing.id, thing.kind);
    default: return {};
    }
}

// Has the same name as the function for roles, so that notice() can introduce either sort of
// object.
Bytes introduction(const Thing& thing)
{
    return message(Id::cNotifyMapMeet, thing.id, thing.type, thing.name, thing.cloth, thing.weapon,
                   unused, unused, thing.x, thing.y, thing.dir, thing.health, thing.fullHealth,
                   unused, thing.effects, unused, thing.nameHeight) +
           kindOf(thing) + thing.details;
}

// Tells the watcher if the object has come into sight or left it, and returns whether it has just
// come. It leaves a little farther away than it comes, so that it doesn't flicker at the edge.
template<class Seen>
bool notice(Session& watcher, uint32_t object, const Seen& seen)
{
    // With 22 cells of sight, an object appears at 22 cells or fewer and goes at 25 or more. At 23
    // and 24 cells nothing changes, whether it is shown or not.
    constexpr int32_t lingering = 2;
    std::set<uint32_t>& inSight = watcher.role->state<Whereabouts>().inSight;
    const int32_t away = cellsBetween(watcher.role->x, watcher.role->y, seen.x, seen.y);
    // The distance must be tested first, because insert() already changes the set. It reports
    // success only for a new id, so nothing is introduced twice.
    if (away <= MapServer::sightCells && inSight.insert(object).second) {
        watcher.sendMessages(introduction(seen));
        return true;
    }
    if (away > MapServer::sightCells + lingering && inSight.erase(object))
        watcher.reply(Id::cNotifyMapBye, object);
    return false;
}

// Moves a new monster to a place where it has room, and makes that its home.
void settle(const Land& land, Thing& thing, const std::vector<Session*>& players)
{
    // Rooted monsters and things of other types stay exactly where they were put.
    if (thing.type != InterGhost::GHOST_TYPE_MONSTER || isRooted(thing))
        return;
    // If there is no room nearby, roomFor() gives back the old cell. The home is taken afterwards,
    // since StrollServer measures a monster's range from it.
    std::tie(thing.x, thing.y) = roomFor(land, thing, players);
    std::tie(thing.homeX, thing.homeY) = std::tie(thing.x, thing.y);
}

}

// Fills a land on the first request and returns the same one from then on. References to it stay
// valid while other lands are added, because a std::map doesn't move its elements.
Land& MapServer::landOf(const Session& session)
{
    const Whereabouts& where = session.role->state<Whereabouts>();
    if (const auto known = lands_.find({where.map, where.line}); known != lands_.end())
        return known->second;
    Land land{where.map, where.line, &MapGrid::of(JsonDB::Get_mapinfoDB(where.map)->_vdm)};
    for (Thing& thing : inhabitantsOf(where.map)) {
        // Nobody is in the way yet: the player who opens this land still has his cell on another
        // map.
        settle(land, thing, {});
        // One counter serves all lands, so an id is never shared by things on two maps or lines;
        // inSight relies on this, as it stores bare ids. Each thing joins the land before the next
        // one settles, so that later monsters keep clear of earlier ones.
        thing.id = ++lastThing_;
        land.things[thing.id] = std::move(thing);
    }
    return lands_[{where.map, where.line}] = std::move(land);
}

// Lands that everybody has left are skipped here but stay in lands_ with their things as they are.
std::vector<Land*> MapServer::visitedLands()
{
    std::vector<Land*> visited;
    for (auto& [key, land] : lands_)
        if (!playersOn(land).empty())
            visited.push_back(&land);
    return visited;
}

std::vector<Session*> MapServer::playersOn(const Land& land) const
{
    std::vector<Session*> players = server().players();
    std::erase_if(players, [&](const Session* player) {
        const Whereabouts& where = player->role->state<Whereabouts>();
        return where.map != land.map || where.line != land.line;
    });
    return players;
}

// Overwrites whatever id the thing had. No client is told here; look() introduces the thing to
// those who are near enough.
Thing& MapServer::add(Land& land, Thing thing)
{
    thing.id = ++lastThing_;
    settle(land, thing, playersOn(land));
    return land.things[lastThing_] = std::move(thing);
}

void MapServer::remove(Land& land, uint32_t id)
{
    // Without this the id would stay in the players' sets and the figure on their screens, because
    // look() only goes through things that still exist.
    vanish(id);
    land.things.erase(id);
}

// Doesn't check the cell, so callers must have found it free beforehand.
void MapServer::step(Thing& thing, int32_t x, int32_t y)
{
    // The direction comes from the difference to the old cell and must be worked out before the
    // position changes.
    thing.dir = ToolsDirHelper::Diff2Dir(x - thing.x, y - thing.y);
    thing.x = x;
    thing.y = y;
    tellWatchers(thing.id, message(Id::cNotifyWalk, x, thing.dir, thing.id, y, unused,
                                   thing.stepMilliseconds));
}

void MapServer::tellWatchers(uint32_t object, const Bytes& messages) const
{
    for (Session* const player : server().players())
        if (player->role->state<Whereabouts>().inSight.contains(object))
            player->sendMessages(messages);
}

// A player's own id isn't in his inSight, because look() passes him over, so he needs the second
// loop.
void MapServer::tellAround(uint32_t object, const Bytes& messages) const
{
    tellWatchers(object, messages);
    for (Session* const player : server().players())
        if (player->role->object() == object)
            player->sendMessages(messages);
}

// Updates the sight of this one player; what others see of him depends on their own look. Objects
// on other lands aren't compared, so their ids aren't dropped here.
void MapServer::look(Session& session)
{
    const Land& land = landOf(session);
    for (const auto& [id, thing] : land.things)
        if (notice(session, id, thing))
            part<BuffServer>().introduce(id, session);
    for (const Session* const other : playersOn(land))
        if (other != &session && notice(session, other->role->object(), *other->role))
            part<BuffServer>().introduce(other->role->object(), session);
}

void MapServer::vanish(uint32_t object)
{
    for (Session* const player : server().players())
        if (player->role->state<Whereabouts>().inSight.erase(object))
            player->reply(Id::cNotifyMapBye, object);
}

}
