#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

struct Thing;

// The player fights four times in the arena: he wins, loses, runs out of time, and leaves. After
// each fight he can walk as before, and open the arena again.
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

// The second player challenges the first one and takes his place. He reads of it, and wins it back.
class TwoInArenaRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine challenge(Text foe);
};

// The player takes a border task, pays to have them all refreshed to five stars, and pays to finish
// one.
class BorderTasksRoad : public Road {
public:
    Routine travel() override;
};

}
