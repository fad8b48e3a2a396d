#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Passes a call for help on to all other players, and brings the first who answers to the caller.
class RescueServer : public ServerPart {
public:
    struct Helper {
        int32_t thanked = 0;  // how often he has helped today
    };

    void onOpen() override;

    void passOn(const Role& caller);

private:
    void call(Session& session);
    void help(Session& session, const Text& index);
    void thank(Session& helper);

    std::map<int32_t, Role> callers_;  // those who wait for help, by their objects
};

}
