#pragma once

#include "sandbox/tour/shared_road.h"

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

// Behind the mirage: energy is bought, one boss asks for more god power, and another is slain for
// some of that energy.
class MountBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// A team of two goes to a boss. Both see him fall, and when he will be back.
class BossInTeamRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine hunt();
};

}
