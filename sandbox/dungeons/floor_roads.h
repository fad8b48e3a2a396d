#pragma once

#include "sandbox/dungeons/dungeon_roads.h"

namespace sandbox {

// By the dungeon window, whose list names the kinds.
class FloorRoad : public DungeonRoad {
protected:
    Routine openKind(Text name);
    Routine comeBack();  // from a result
};

// A box, the settlement of a dream, a sweep, and a hero who is too low for one.
class DungeonExperienceRoad : public FloorRoad {
public:
    Routine travel() override;

private:
    Routine climb();
    Routine sweep();
};

// A free entry, one that is for sale, and what a higher level would open.
class DungeonAdvanceRoad : public FloorRoad {
public:
    Routine travel() override;
};

// Two floors in a row.
class DungeonTrialRoad : public FloorRoad {
public:
    Routine travel() override;
};

// Its guards, one after the other, and a victory over the next one.
class DungeonPalaceRoad : public FloorRoad {
public:
    Routine travel() override;
};

// A floor, a paid sweep, and nothing left to sweep.
class DungeonTowerRoad : public FloorRoad {
public:
    Routine travel() override;
};

}
