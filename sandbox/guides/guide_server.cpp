/*
 * Remembers for each role the state of its guides by id. The client reports when a guide begins or
 * ends, which overwrites the entry, and can ask for the whole list.
 */
#include "sandbox/guides/guide_server.h"

#include "config/json_db.h"

namespace sandbox {

void GuideServer::onOpen()
{
    answer("task", 106, &GuideServer::end);
    answer("task", 107, &GuideServer::begin);
    answer("task", 108, &GuideServer::list);
}

void GuideServer::makeVeteran(Role& role)
{
    // Every guide in the table is marked as finished, so none is left to begin for a veteran.
    for (const int32_t guide : JsonDB::guide_configDBDict.keys())
        role.state<Guides>().states[guide] = Guides::Finished;
}

void GuideServer::list(Session& session)
{
    const auto states = make<TaskGuideDone::S_C_GuideStateList>();
    // A guide that was never reported has no entry and isn't sent.
    for (const auto& [id, state] : session.role->state<Guides>().states) {
        const auto guide = make<TaskGuideDone::GuideState>();
        guide->nID = id;
        guide->nState = state;
        states->nList.add(guide);
    }
    session.replyToWindow(2008, 1, states);
}

void GuideServer::begin(Session& session, const TaskGuideDone::C_S_BeginGuide& guide)
{
    session.role->state<Guides>().states[guide.nID] = Guides::Begun;
}

void GuideServer::end(Session& session, const TaskGuideDone::GuideDone& guide)
{
    if (guide.nID > 0)  // A client that leaves reports an end even if no guide ran.
        session.role->state<Guides>().states[guide.nID] = guide.nDoneState;
}

}
