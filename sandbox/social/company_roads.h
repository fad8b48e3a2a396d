#pragma once

#include "sandbox/tour/road.h"

// The player finds a friend, is asked for friendship himself, talks with his friends, and puts one
// on the blacklist.
struct FriendsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine search();
    Routine agree();
    Routine talk();
    Routine block();
};

// The player founds a team, leads it through a vote and a roll for loot, and dissolves it. Then he
// is invited to another team, and follows the leader of a third.
struct TeamRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine gatherTeam();
    Routine setTarget();
    Routine lead();
    Routine enterDungeon();
    Routine joinOthers();
};
