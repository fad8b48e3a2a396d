#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

struct Thing;

// Four fights, each with another end: a victory, the clock, a defeat, and the way out. After each
// he walks as before, and the arena is open again.
class ArenaRoad : public Road {
public:
    Routine travel() override;

private:
    Routine challenge(Text place);
    Thing& foe();
    Routine comeBack(Text name);
    Routine lookAround();
    Routine readReports();
    Routine buyChallenge();
};

// She challenges him, and takes his place; he reads of it, and wins it back.
class TwoInArenaRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine challenge(Text foe);
};

// Takes one, finishes another for diamonds, and asks for better ones.
class BorderTasksRoad : public Road {
public:
    Routine travel() override;
};

}
