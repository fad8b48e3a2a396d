#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

class DungeonRoad : public Road {
protected:
    Routine enterCopy(Text name);  // enters a story copy that he has cleared before
    Routine fight();
    Routine goHome();
};

// The player looks at the side panel of a siege: its tips, the help, and the arrow that slides it
// away. Then he wins, and sees the settlement.
class DungeonSidePanelRoad : public DungeonRoad {
public:
    Routine travel() override;
};

// The player wins a section of 仙途, and loses the next one.
class DungeonResultsRoad : public DungeonRoad {
public:
    Routine travel() override;
};

}
