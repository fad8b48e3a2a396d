#pragma once

#include "sandbox/tour/road.h"

// He puts things into the guild's depot and takes some back, for which he lacks the points at
// first. Then he clears it out, and reads who did what.
struct GuildDepotRoad : sandbox::Road {
    Routine travel() override;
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

// He hunts the guild's beast.
struct GuildHuntRoad : sandbox::Road {
    Routine travel() override;
};

// He looks at his tasks before he has a guild, does one with it, and pays for the others.
struct GuildTasksRoad : sandbox::Road {
    Routine travel() override;
};
