#pragma once

#include "sandbox/tour/road.h"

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

// The sites, the camps and the rewards of the war.
class ImmortalWarRoad : public BattleRoad {
public:
    Routine travel() override;
};

}
