/*
 * Passes lines on to the other players. Both handlers first reply to the speaker with his own
 * line, then give tellOthers a notice that describes him. No place is checked, so a nearby line
 * goes the same way as one to the world.
 */
#include "sandbox/social/chat_server.h"

namespace sandbox {

static constexpr int32_t noRank = 0;  // for what talkers don't have here: titles, tiers, frames

void ChatServer::onOpen()
{
    answer(Id::cReqNormalChat, &ChatServer::talkNearby);
    answer(Id::cReqWorldChat, &ChatServer::talkToWorld);
}

void ChatServer::talkNearby(Session& session, const Text& line)
{
    const Role& role = *session.role;
    session.reply(Id::cResNormalChat, noRank, line);
    tellOthers(session, message(Id::cNotifyNoramlChat, role.id, role.name, noRank, role.job, noRank,
                                role.level, line, noRank, noRank, noRank, role.gender));
}

void ChatServer::talkToWorld(Session& session, const Text& line)
{
    const Role& role = *session.role;
    session.reply(Id::cResWorldChat, noRank, line, noRank);
    // noRank fills the fields that talkers lack here, so the others keep their places.
    tellOthers(session,
               message(Id::cNotifyWorldChat, role.object(), role.id, noRank, role.job, noRank,
                       role.level, role.name, line, noRank, noRank, noRank, noRank, role.gender));
}

}
