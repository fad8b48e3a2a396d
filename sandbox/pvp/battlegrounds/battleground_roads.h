#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

// By the list of events, and through a battle to its end.
class BattleRoad : public Road {
protected:
    Routine openEvent(int32_t event);
    Routine fight(Text map);  // and home again
};

// In a team first, which must be disbanded; a search that he stops; then a match, while he looks
// at his bag.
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

// The sites, the camps and the rewards of the war.
class ImmortalWarRoad : public BattleRoad {
public:
    Routine travel() override;
};

}
