#include "sandbox/main_screen/red_point_server.h"

#include "messages/RedPoint.h"

namespace sandbox {

void RedPointServer::onOpen()
{
    answer("redpoint", 100, &RedPointServer::list);
}

void RedPointServer::list(Session& session)
{
    session.replyToWindow(999, 1, make<RedPoint::RedPointMsg>());
}

}
