/*
 * Keeps the states of a role's guides in its session, and sends them as a list when the client
 * asks.
 */
#include "messages/TaskGuideDone.h"
#include "protocol/model_serializer.h"
#include "sandbox/game_server.h"

using namespace TaskGuideDone;

namespace sandbox {

// Like the two handlers below, this needs a session that has a role.
void GameServer::sendGuides(Session& session, const Bytes&)
{
    const auto states = make<S_C_GuideStateList>();
    for (const auto& [id, state] : session.role->guides) {
        const auto guide = make<GuideState>();
        guide->nID = id;
        guide->nState = state;
        states->nList.add(guide);
    }
    session.replyToWindow(2008, 1, states);
}

void GameServer::beginGuide(Session& session, const Bytes& payload)
{
    // Beginning a guide again sets its state back to 0.
    session.role->guides[ModelSerializer().read<C_S_BeginGuide>(payload)->nID] = 0;
}

void GameServer::endGuide(Session& session, const Bytes& payload)
{
    const Ref<GuideDone> done = ModelSerializer().read<GuideDone>(payload);
    if (done->nID > 0)  // a client that leaves reports an end, whether a guide ran or not
        session.role->guides[done->nID] = done->nDoneState;
}

}
