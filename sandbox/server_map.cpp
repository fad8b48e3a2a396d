/*
 * Puts players on the map and passes on what they do. enterMap() sends a player his own character
 * and the village, then introduces him and the players already there to each other; leaveMap()
 * says goodbye, saves the role and clears it. In between, session.role holds the current position,
 * and having a role is what lets a session hear from others through tellOthers(). Walking, turning
 * and talking need that role to be set.
 */
#include "messages/RedPoint.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "sandbox/game_server.h"

using Id = InterMsg::InterProtocol;

namespace sandbox {

namespace {

constexpr int32_t none = 0;  // for what this world doesn't have yet: clothes, titles, tiers
constexpr int64_t health = 1000, mana = 200;
constexpr int32_t stepMilliseconds = 200;

// What stands for a player on the map.
uint32_t objectOf(const Role& role)
{
    // Keeps the low 32 bits of the id, so roles must differ in these to be told apart on the map.
    return uint32_t(role.id);
}

Bytes operator+(Bytes first, const Bytes& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

Bytes ownCharacter(const Role& role)
{
    constexpr int64_t experience = 0;
    return message(Id::cNotifyCharacterLoad, role.id, role.name, objectOf(role), role.x, role.y,
                   role.dir, none, none, none, experience, role.level, health, health, mana, mana,
                   role.job, role.gender, none, none, none, none, none, none, role.created,
                   role.server);
}

Bytes village(const Role& role)
{
    constexpr int32_t miniMap = 1, flags = 0, fightModes = 0;
    return message(Id::cNotifyMapEnter, "village#1", role.x, role.y, role.dir, miniMap, "village",
                   "新手村", flags, fightModes);
}

Bytes introduction(const Role& role)
{
    const uint32_t object = objectOf(role);
    // The three messages share a frame, and the one that brings in the object comes before those
    // that refer to it.
    return message(Id::cNotifyMapMeet, object, InterMsg::InterGhost::GHOST_TYPE_PLAYER, role.name,
                   none, none, none, none, role.x, role.y, role.dir, health, health, none, none,
                   none, none) +
           message(Id::cNotifyPlayerRoleID, object, role.id) +
           message(Id::cNotifyPlayerAddInfo, object, role.level, role.job, role.gender, health,
                   health, mana, mana);
}

}

void GameServer::enterMap(Session& session)
{
    const Role& role = *session.role;
    session.sendMessages(ownCharacter(role) + village(role));
    for (const Session& other : sessions)
        if (other.role && &other != &session)
            session.sendMessages(introduction(*other.role));
    tellOthers(session, introduction(role));
}

void GameServer::leaveMap(Session& session)
{
    // Lets enterGame() call this for a session that isn't on the map.
    if (!session.role)
        return;
    // The goodbye and the update both need the role, so it is cleared last.
    tellOthers(session, message(Id::cNotifyMapBye, objectOf(*session.role)));
    accounts_->update(*session.role);
    session.role.reset();
}

void GameServer::walk(Session& session, Request& request)
{
    Role& role = *session.role;
    int32_t time = 0, step = 0;
    // The request has y before x. The values go straight into the role, so this is the position
    // that newcomers see and that leaveMap() saves.
    request.read(role.y, role.x, time, role.dir, step);
    session.reply(Id::cResWalk, step, role.dir, role.y, role.x, stepMilliseconds);
    tellOthers(session, message(Id::cNotifyWalk, role.x, role.dir, objectOf(role), role.y, time,
                                stepMilliseconds));
}

void GameServer::turn(Session& session, Request& request)
{
    Role& role = *session.role;
    request.read(role.dir);
    tellOthers(session, message(Id::cNotifyTurn, objectOf(role), role.dir));
}

void GameServer::talkNearby(Session& session, Request& request)
{
    const Role& role = *session.role;
    const Text line = request.readText();
    // The speaker gets his line as a reply, because tellOthers() leaves him out.
    session.reply(Id::cResNormalChat, none, line);
    tellOthers(session, message(Id::cNotifyNoramlChat, role.id, role.name, none, role.job, none,
                                role.level, line, none, none, none, role.gender));
}

void GameServer::talkToWorld(Session& session, Request& request)
{
    const Role& role = *session.role;
    const Text line = request.readText();
    session.reply(Id::cResWorldChat, none, line, none);
    tellOthers(session, message(Id::cNotifyWorldChat, objectOf(role), role.id, none, role.job, none,
                                role.level, role.name, line, none, none, none, none, role.gender));
}

void GameServer::sendRedPoints(Session& session, const Bytes&)
{
    session.replyToWindow(999, 1, make<RedPoint::RedPointMsg>());  // a new role has none
}

void GameServer::tellOthers(const Session& session, const Bytes& messages)
{
    for (Session& other : sessions)
        if (other.role && &other != &session)
            other.sendMessages(messages);
}

}
