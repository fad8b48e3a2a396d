#pragma once

#include "sandbox/bosses/boss_roads.h"

namespace sandbox {

// One supreme boss (至尊首领) only admits VIP players. Another one is slain, and the player pays to
// bring him back at once.
class SupremeBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// One boss is too high for the player to call. He calls another for free, and pays for a third.
class VipBossRoad : public BossRoad {
public:
    Routine travel() override;

private:
    Routine callOne(Text boss);  // calls this boss, slays him and comes home
};

// The player fights a personal boss once, and sweeps the other fights until none is left.
class PersonalBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// A notice tells the player that a boss is back, and leads him there.
class BossNoticeRoad : public BossRoad {
public:
    Routine travel() override;

private:
    Routine hear(int32_t monster);  // lets the player follow this boss, and hear that he is back
};

// The player goes to the map of the bosses whom several servers share, and slays one of them.
class CrossServerBossRoad : public BossRoad {
public:
    Routine travel() override;
};

}
