#pragma once

#include "sandbox/server/server_part.h"
#include "sandbox/world/land.h"

#include <random>

namespace sandbox {

// Monsters that have nothing else to do take a few steps now and then, and stay near their home.
class StrollServer : public ServerPart {
public:
    static constexpr int32_t rangeCells = 3;

    void onTick(double seconds) override;

private:
    struct Stroll {
        double wait = 0;  // in seconds
        int32_t dir = 0, stepsLeft = 0;
    };

    void goOn(Land& land, Thing& monster, Stroll& stroll);
    int32_t draw(int32_t low, int32_t high);

    std::map<uint32_t, Stroll> strolls_;
    // A generator of its own, so that the monsters stroll alike in every run.
    std::minstd_rand chance_;
};

}
