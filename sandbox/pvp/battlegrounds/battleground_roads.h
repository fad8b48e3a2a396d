#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

// The base class of roads that go through the list of events to a battle, and play it to its end.
class BattleRoad : public Road {
protected:
    Routine openEvent(int32_t event);
    Routine fight(Text map);  // plays the battle to its end, and goes home
};

// The player has to leave his team before he can sign up for 仙魔争霸. He stops the search once,
// signs up again, and is taken to the battle from another page.
class PeakFightRoad : public BattleRoad {
public:
    Routine travel() override;
};

class FlagWarRoad : public BattleRoad {
public:
    Routine travel() override;
};

// Two players are found for the same battle, on different sides. One of them falls.
class TwoInBattleRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine signUp();
    Routine endBattle();
};

// The player looks at the sites, the camps and the rewards of 决战仙域, and wins points.
class ImmortalWarRoad : public BattleRoad {
public:
    Routine travel() override;
};

}
