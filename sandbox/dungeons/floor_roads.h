#pragma once

#include "sandbox/dungeons/dungeon_roads.h"

namespace sandbox {

// The base class of roads through the kinds of dungeons that the dungeon window lists.
class FloorRoad : public DungeonRoad {
protected:
    Routine openKind(Text name);
    Routine comeBack();  // goes home from the result
};

// The player opens a box of 秘境历练, climbs two floors, and sees the settlement. His level is too
// low to sweep floors at first, and then he sweeps them.
class DungeonExperienceRoad : public FloorRoad {
public:
    Routine travel() override;

private:
    Routine climb();
    Routine sweep();
};

// The player uses a free entry to 材料副本, and is offered another one if he becomes a VIP. One
// dungeon asks for a higher level.
class DungeonAdvanceRoad : public FloorRoad {
public:
    Routine travel() override;
};

// The player clears two floors of 仙门试炼 in a row.
class DungeonTrialRoad : public FloorRoad {
public:
    Routine travel() override;
};

// The player looks at a cleared floor of 镇魔殿, and clears the next one.
class DungeonPalaceRoad : public FloorRoad {
public:
    Routine travel() override;
};

// The player pays to sweep the floors of 通天塔, finds nothing left to sweep, and clears the next
// floor.
class DungeonTowerRoad : public FloorRoad {
public:
    Routine travel() override;
};

}
