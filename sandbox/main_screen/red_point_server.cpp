/*
 * Keeps a count for each red point in the role's state and sends the client the full list, both
 * when it asks and when set changes a count.
 */
#include "sandbox/main_screen/red_point_server.h"

#include "messages/RedPoint.h"

namespace sandbox {

void RedPointServer::onOpen()
{
    answer("redpoint", 100, &RedPointServer::list);
}

void RedPointServer::set(Session& session, int32_t id, int32_t count)
{
    // An id that isn't there yet counts as 0. Going from 0 to 1 sends the list, while setting 1
    // again, or 0 for an unknown id, sends nothing.
    if (std::exchange(session.role->state<Points>().counts[id], count) != count)
        list(session);
}

// The whole list goes out, not just the point that has changed.
void RedPointServer::list(Session& session)
{
    const auto points = make<RedPoint::RedPointMsg>();
    points->pointlist =
        listOf(session.role->state<Points>().counts, &RedPoint::RedPointInfo::windowid,
               &RedPoint::RedPointInfo::redpointnum);
    session.replyToWindow(999, 1, points);
}

}
