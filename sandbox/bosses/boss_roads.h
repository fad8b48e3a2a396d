#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

class BossRoad : public Road {
protected:
    Routine openPage(Text caption);
    Routine arriveOn(Text map, Text boss);  // the hero is led to him
    Routine slay(int32_t boss);             // and what he leaves is picked up
};

// A layer is too high, a boss is followed; the hero goes to the next one, kills him, and is told of
// his return.
class WorldBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// One boss asks for a VIP rank, one for a fee.
class SecretBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// The hero is too weak for the last arena.
class PowerBossRoad : public BossRoad {
public:
    Routine travel() override;
};

}
