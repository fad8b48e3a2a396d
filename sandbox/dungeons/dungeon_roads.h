#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

class DungeonRoad : public Road {
protected:
    Routine enterCopy(Text name);  // a story copy that he has cleared before
    Routine fight();
    Routine goHome();
};

// A siege: its tips, the help beside them, the arrow, and the settlement.
class DungeonSidePanelRoad : public DungeonRoad {
public:
    Routine travel() override;
};

// A section is won, and the next one lost.
class DungeonResultsRoad : public DungeonRoad {
public:
    Routine travel() override;
};

}
