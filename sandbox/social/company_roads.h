#pragma once

#include "sandbox/tour/road.h"

// Finds a friend, is asked by another, talks to them, and puts one on the blacklist.
struct FriendsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine search();
    Routine agree();
    Routine talk();
    Routine block();
};

// Leads a team and dissolves it; then is a member of others, through a vote and a roll for loot.
struct TeamRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine gatherTeam();
    Routine setTarget();
    Routine lead();
    Routine enterDungeon();
    Routine joinOthers();
};
