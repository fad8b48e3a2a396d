#pragma once

#include "engine/names.h"

// What outlives a connection to the game server. The in-game controller (UIMsgReceive) keeps it for
// the next one.
struct KeptSession {
    virtual ~KeptSession() = default;

    bool mIsSessionClosed = false;  // the server has ended the session; a new connection resumes it
    Text mSessionCloseDesp;         // the server's reason for that
    int64_t mPlayerRoleId = 0;
    Map<int64_t, ValueMap> mListPrivate;  // whom the player talks with in private, by role id

    static Ref<KeptSession> current();  // none before there is a controller
};
