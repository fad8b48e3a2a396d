#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

class BossRoad : public Road {
protected:
    Routine openPage(Text caption);
    Routine arriveOn(Text map, Text boss);  // waits until the hero has come to the boss's map
    Routine slay(int32_t boss);             // lets auto-combat kill the boss
};

// The player can't enter the third layer of the world bosses yet. He follows a boss of the second
// layer, kills him, and is told when he is back.
class WorldBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// One secret boss only admits VIP players, and another one asks for a fee.
class SecretBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// The player is too weak for the third arena of the bosses for strong players (战力首领), and goes
// to the second one.
class PowerBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// The player buys energy for the bosses of god powers (神力幻境). One of them asks for more god
// power, and another one is slain for some of the energy.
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
