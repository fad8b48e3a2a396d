#include "sandbox/actors/looks_server.h"

#include "sandbox/actors/character_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

namespace {

constexpr int32_t plainModel = -1;
constexpr int32_t wingSystem = 100, mountSystem = 200;

}

void LooksServer::onOpen()
{
    answer(Id::cReqOperatorMount, &LooksServer::operateMount);
    answer("mount", 202, &LooksServer::leaveSharedRide);
}

void LooksServer::onCreateRole(Role& role)
{
    Character& body = role.state<Character>();
    body.cloth = body.weapon = plainModel;
}

void LooksServer::makeVeteran(Role& role)
{
    Character& body = role.state<Character>();
    body.cloth = 61001 + role.job % 100;
    body.weapon = 51001 + role.job % 100;
    role.state<Looks>().wing = 37043;
}

void LooksServer::onEnter(Session& session)
{
    session.role->state<Looks>().isRiding = false;
    session.sendMessages(describe(*session.role));
}

void LooksServer::dress(Session& session, int32_t cloth, int32_t weapon, int32_t wing)
{
    Character& body = session.role->state<Character>();
    body.cloth = cloth;
    body.weapon = weapon;
    session.role->state<Looks>().wing = wing;
    tellAll(session);
}

Bytes LooksServer::describe(const Role& role)
{
    constexpr int32_t none = 0, systems = 2;
    const Character& body = role.state<Character>();
    const Looks& looks = role.state<Looks>();
    return message(Id::cNotifyPlayerChange, role.object(), none, body.cloth, none, body.weapon,
                   none, none, body.vipLevel, body.vipLevel, none, none, none) +
           message(Id::cNotifyPlayerSystemData, role.object(), systems, wingSystem, looks.wing,
                   mountSystem, looks.isRiding ? looks.mount : none);
}

void LooksServer::operateMount(Session& session, int32_t operation, int32_t)
{
    session.role->state<Looks>().isRiding = operation == 1;
    tellAll(session);
}

// Every dismount asks for this, and nobody shares a mount in this world.
void LooksServer::leaveSharedRide(Session&) {}

void LooksServer::tellAll(Session& session)
{
    session.sendMessages(describe(*session.role));
    part<MapServer>().tellWatchers(session.role->object(), describe(*session.role));
}

}
