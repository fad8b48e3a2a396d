#pragma once

#include "sandbox/tour/shared_road.h"

// The player puts things into the guild's depot and takes some out, for which he lacks the points
// at first. Then he destroys what is left, and reads in the log who did what.
struct GuildDepotRoad : sandbox::Road {
    Routine travel() override;
};

// A member sees what another one puts into the guild's depot, and he sees it go when she takes it.
struct SharedDepotRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine openDepot();
};

// The player turns the guild's wheel until his contribution is spent.
struct GuildDialRoad : sandbox::Road {
    Routine travel() override;
};

// Without a guild the player can't enter the guild war. With one he reads its rules, takes a
// column, and waits until the war has a winner.
struct GuildWarRoad : sandbox::Road {
    Routine travel() override;
};

// Two members of a guild take a column each, and see what the other one has taken. One of them
// leaves the war, and enters it again.
struct SharedWarRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine enterWar();
};

// The player finds the guild war and the guild's beast on the page of battles (竞技), and then
// hunts the beast.
struct GuildHuntRoad : sandbox::Road {
    Routine travel() override;
};

// The player looks at the guild's tasks before he has a guild. With one he does a task, and pays
// for the others.
struct GuildTasksRoad : sandbox::Road {
    Routine travel() override;
};
