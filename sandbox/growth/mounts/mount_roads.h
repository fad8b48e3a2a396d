#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/tour/shared_road.h"

// A road into the mount's own window.
struct MountWindowRoad : ForgeRoad {
protected:
    Routine openPage(Text tab);
};

// The mount eats one kind of food, then all, advances by hand and by itself until the material is
// gone, gets a new look, and a name.
struct MountGrowthRoad : MountWindowRoad {
    Routine travel() override;

private:
    Routine feed();
    Routine advance();
    Routine rename();
    Routine takeElixirs();
};

// From all grades of the mount to the page where it reaches the next one.
struct MountOverviewRoad : MountWindowRoad {
    Routine travel() override;
};

// His mount reaches its next grade under him, and she sees it change.
struct TwoMountsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// He takes her along on his winged horse; she gets off. The second time she doesn't answer.
struct SharedRideRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine invite();
};

// A bloodline is fed until it is full, breaks through, and becomes the main one.
struct MountBloodlinesRoad : MountWindowRoad {
    Routine travel() override;
};

// Rates are washed with some of them locked, and dropped; washed again, and kept.
struct MountWashingRoad : MountWindowRoad {
    Routine travel() override;
};

// Without a book there is only a word; then a skill is learned from one, and another without.
struct MountSkillsRoad : MountWindowRoad {
    Routine travel() override;
};

// He pays for an offer, and claims what it gives.
struct MountSoaringRoad : MountWindowRoad {
    Routine travel() override;
};
