#pragma once

#include "sandbox/tour/shared_road.h"

// He puts things into the guild's depot and takes some back, for which he lacks the points at
// first. Then he clears it out, and reads who did what.
struct GuildDepotRoad : sandbox::Road {
    Routine travel() override;
};

// She sees what he puts into their depot, and he sees it go when she takes it.
struct SharedDepotRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine openDepot();
};

// He turns the wheel until his contribution is spent.
struct GuildDialRoad : sandbox::Road {
    Routine travel() override;
};

// Without a guild the war turns him away. With one he reads its rules, and takes a column on its
// ground; the defenders win it back, and in the end he reads who has won.
struct GuildWarRoad : sandbox::Road {
    Routine travel() override;
};

// Two of one guild take a column each, and see what the other has taken. He leaves, and goes back.
struct SharedWarRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine enterWar();
};

// He finds the guild's war and its beast among the battles, too, and hunts the beast.
struct GuildHuntRoad : sandbox::Road {
    Routine travel() override;
};

// He looks at his tasks before he has a guild, does one with it, and pays for the others.
struct GuildTasksRoad : sandbox::Road {
    Routine travel() override;
};
