#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Begins a new day for everybody at midnight; who was away begins it when he comes.
class CalendarServer : public ServerPart {
public:
    void onCreateRole(Role& role) override;
    void onTick(double seconds) override;

    void beginDay(Session& session) const;  // what there is to take and to sign, anew

    bool isQuiet = false;  // an open page hears only what it asks for
};

}
