#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/tour/shared_road.h"

// The base of roads through the mount's own window.
struct MountWindowRoad : ForgeRoad {
protected:
    Routine openPage(Text tab);
};

// The mount eats one kind of food, and then all. The player gives it a name and elixirs. He
// advances it by hand, then automatically, until it has a new look.
struct MountGrowthRoad : MountWindowRoad {
    Routine travel() override;

private:
    Routine feed();
    Routine advance();
    Routine rename();
    Routine takeElixirs();
};

// The player looks at all grades of the mount, and comes to the page where it reaches the next one.
struct MountOverviewRoad : MountWindowRoad {
    Routine travel() override;
};

// The first player's mount reaches its next grade while he rides it, and the second player sees it
// change.
struct TwoMountsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// The first player invites the second to ride along on his winged horse. At first she doesn't
// answer. The second time she agrees, and gets off after a while.
struct SharedRideRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine invite();
};

// The player feeds a bloodline until it is full, breaks through, and makes it the main bloodline.
struct MountBloodlinesRoad : MountWindowRoad {
    Routine travel() override;
};

// The player locks a conversion rate and washes the others, but drops the result. He washes them
// again, and keeps it.
struct MountWashingRoad : MountWindowRoad {
    Routine travel() override;
};

// Without a book the player is only told that he has none. Then the mount learns one skill from a
// book, and another without.
struct MountSkillsRoad : MountWindowRoad {
    Routine travel() override;
};

// The player pays for a package of materials for his mount, and claims it.
struct MountSoaringRoad : MountWindowRoad {
    Routine travel() override;
};
