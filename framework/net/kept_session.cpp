/*
 * Finds the kept session by viewing the global controller as one.
 */
#include "net/kept_session.h"

#include "core/global.h"

Ref<KeptSession> KeptSession::current()
{
    return Global::uiMsgReceive.as<KeptSession>();
}
