#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Fights that are only open at their hours: sparring with the village's guard, and the realm of
// beast souls. Each gives the reward of its row in bigdealDB once a day.
class AppointedFightServer : public ServerPart {
public:
    void onOpen() override;

private:
    struct Fight {
        int32_t event;
        const char* map;
        int32_t monster, count;
    };
    struct Won {
        std::set<int32_t> events;  // events that the player has won today
    };

    void spar(Session& session);
    void enterBeastRealm(Session& session);
    void begin(Session& session, const Fight& fight);
    void win(Session& winner, int32_t event);
};

}
