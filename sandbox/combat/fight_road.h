#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// A swordsman of level 15 fights golems by hand, lets auto-combat clear a pack of wolves, falls to
// their king and rises again.
class FightRoad : public Road {
public:
    Routine travel() override;

protected:
    virtual int32_t job() const { return 100; }

private:
    Routine enterAsFighter();
    Routine strikeThreeBlows();
    Routine castEachSkill();
    Routine fightByHimself();
    Routine fallAndRise();

    Routine tapUntil(Text button, std::function<bool()> hasBegun);
    Routine pictureOfHit(Text name);
};

// These roads are the same for the other jobs.
class FightMageRoad : public FightRoad {
    int32_t job() const override { return 101; }
};

class FightArcherRoad : public FightRoad {
    int32_t job() const override { return 102; }
};

class FightDancerRoad : public FightRoad {
    int32_t job() const override { return 103; }
};

}
