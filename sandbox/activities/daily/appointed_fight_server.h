#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Events that are a fight at their hour: sparring with the village's guard, and the realm of beast
// souls. Each pays once a day what its row of bigdealDB says.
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
        std::set<int32_t> events;  // today
    };

    void spar(Session& session);
    void enterBeastRealm(Session& session);
    void begin(Session& session, const Fight& fight);
    void win(Session& winner, int32_t event);
};

}
