#include "sandbox/world/map_server.h"

#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"

namespace sandbox {

namespace {

constexpr int32_t stepMilliseconds = 200;

Bytes village(const Role& role)
{
    constexpr int32_t miniMap = 1, flags = 0, fightModes = 0;
    return message(Id::cNotifyMapEnter, "village#1", role.x, role.y, role.dir, miniMap, "village",
                   "新手村", flags, fightModes);
}

Bytes introduction(const Role& role)
{
    constexpr int32_t none = 0;  // for what this world doesn't have yet: clothes, titles, tiers
    const int64_t health = Character::fullHealth(role.level),
                  mana = Character::fullMana(role.level);
    return message(Id::cNotifyMapMeet, role.object(), InterMsg::InterGhost::GHOST_TYPE_PLAYER,
                   role.name, none, none, none, none, role.x, role.y, role.dir, health, health,
                   none, none, none, none) +
           message(Id::cNotifyPlayerRoleID, role.object(), role.id) +
           message(Id::cNotifyPlayerAddInfo, role.object(), role.level, role.job, role.gender,
                   health, health, mana, mana);
}

}

void MapServer::onOpen()
{
    answer(Id::cReqSlowWalk, &MapServer::walk);
    answer(Id::cReqTurn, &MapServer::face);
}

void MapServer::onEnter(Session& session)
{
    session.sendMessages(village(*session.role));
    for (const Session* other : server().players())
        if (other != &session)
            session.sendMessages(introduction(*other->role));
    tellOthers(session, introduction(*session.role));
}

void MapServer::onLeave(Session& session)
{
    tellOthers(session, message(Id::cNotifyMapBye, session.role->object()));
}

void MapServer::walk(Session& session, int32_t y, int32_t x, int32_t time, int32_t dir,
                     int32_t step)
{
    Role& role = *session.role;
    std::tie(role.x, role.y, role.dir) = std::tie(x, y, dir);
    session.reply(Id::cResWalk, step, dir, y, x, stepMilliseconds);
    tellOthers(session, message(Id::cNotifyWalk, x, dir, role.object(), y, time, stepMilliseconds));
}

void MapServer::face(Session& session, int32_t dir)
{
    session.role->dir = dir;
    tellOthers(session, message(Id::cNotifyTurn, session.role->object(), dir));
}

}
