#pragma once

#include "sandbox/server/server_part.h"
#include "sandbox/world/land.h"

namespace sandbox {

// Lets players gather plants. The health of a plant is the number of seconds that it takes. Other
// parts hear of it as a kill, and after a while the plant grows again.
class GatherServer : public ServerPart {
public:
    void onOpen() override;
    void onTick(double seconds) override;

private:
    struct Gathering {  // kept for each role
        uint32_t plant = 0;
        double secondsLeft = 0;
    };
    struct Seed {
        Land* land;
        Thing plant;
        double secondsLeft;
    };

    void begin(Session& session, uint32_t plant);
    void end(Session& session);
    void harvest(Session& session, Thing plant);
    const Thing* plantInReach(Session& session, uint32_t id);

    std::vector<Seed> seeds_;
};

}
