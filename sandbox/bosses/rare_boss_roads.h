#pragma once

#include "sandbox/bosses/boss_roads.h"

namespace sandbox {

// One boss asks for a VIP tier. Another is slain, and brought back for a potion.
class SupremeBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// A free call and a paid one, until a boss doesn't come any more.
class VipBossRoad : public BossRoad {
public:
    Routine travel() override;

private:
    Routine callOne(Text boss);  // slays him and comes home
};

// One fight; the rest is swept at once, until nothing is left.
class PersonalBossRoad : public BossRoad {
public:
    Routine travel() override;
};

// While he is elsewhere, the hero hears that a boss is back, and is led to him.
class BossNoticeRoad : public BossRoad {
public:
    Routine travel() override;

private:
    Routine hear(int32_t monster);  // that he is back, as who follows him does
};

// To the map of several servers, and to its boss.
class CrossServerBossRoad : public BossRoad {
public:
    Routine travel() override;
};

}
