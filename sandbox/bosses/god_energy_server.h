#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The energy that the bosses of god powers cost. A veteran has such a power, and buys more energy.
class GodEnergyServer : public ServerPart {
public:
    struct Energy {
        int32_t power = 0, energy = 0, purchases = 0, rewards = 0;  // the last two are left today
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;

    static Text energyOf(const Session& session);  // "60;100"

private:
    void buy(Session& session);
    void tellEnergy(Session& session);
};

}
