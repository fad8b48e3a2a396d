#pragma once

#include "engine/names.h"

// What outlives a connection. The in-game controller is one, and keeps it for the next.
struct KeptSession {
    virtual ~KeptSession() = default;

    bool mIsSessionClosed = false;  // the server has ended the session; a new connection resumes it
    Text mSessionCloseDesp;         // and said why
    int64_t mPlayerRoleId = 0;
    Map<int64_t, ValueMap> mListPrivate;  // whom the player talks with in private, by role id

    static Ref<KeptSession> current();  // none without a controller
};
