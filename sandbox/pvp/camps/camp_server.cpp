/*
 * Stores a role's camp as a Side in the role's own state. The entry counts only while his
 * Whereabouts name the map it was made for, so areAllies, hasPeace and describe ask campOf, and
 * membership ends as soon as he leaves. onTick then clears the stale entry and tells the client.
 */
#include "sandbox/pvp/camps/camp_server.h"

#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/pvp/battlegrounds/battleground_server.h"
#include "sandbox/pvp/immortal_war/immortal_war_server.h"
#include "sandbox/world/land.h"

namespace sandbox {

// The client must know the player's camp before it has loaded the map.
void CampServer::lead(Session& session, const Text& map, int32_t line, int32_t camp,
                      const Text& name)
{
    const Role& role = *session.role;
    // The fresh Side also sets isDecided back to false, so peace from an earlier battle doesn't
    // carry over.
    role.state<Side>() = {map, camp, name};
    part<DungeonServer>().enter(session, map, line);
    // Must follow enter: describe yields nothing until Whereabouts match the Side.
    session.sendMessages(describe(role));
}

void CampServer::onTick(double)
{
    for (Session* const player : server().players()) {
        Side& side = player->role->state<Side>();
        if (side.camp == 0 || campOf(*player->role) != 0)
            continue;
        side.camp = 0;
        player->reply(Id::cNotifyTeamInfo, player->role->object(), side.camp, Text());
    }
}

int32_t CampServer::campOf(const Role& role)
{
    const Side& side = role.state<Side>();
    return side.map == role.state<Whereabouts>().map ? side.camp : 0;
}

bool CampServer::areAllies(const Role& one, const Role& other)
{
    // Two players without a camp both have 0, which must not make them allies.
    return campOf(one) != 0 && campOf(one) == campOf(other);
}

void CampServer::decide(const Role& role)
{
    role.state<Side>().isDecided = true;
}

bool CampServer::hasPeace(const Role& role)
{
    return campOf(role) != 0 && role.state<Side>().isDecided;
}

Bytes CampServer::describe(const Role& role)
{
    const int32_t camp = campOf(role);
    return camp == 0 ? Bytes()
                     : message(Id::cNotifyTeamInfo, role.object(), camp, role.state<Side>().name);
}

void CampServer::noteFall(Session& winner, Session& fallen)
{
    part<BattlegroundServer>().noteFall(winner, fallen);
    part<ImmortalWarServer>().noteFall(winner);
}

}
