#pragma once

#include "sandbox/pvp/realm/realm_road.h"

// He founds a guild, after a name that can't be one, and looks at all that it has.
struct GuildFoundingRoad : sandbox::Road {
    Routine travel() override;
};

// Over there, where all servers meet, he wants to found one, and is led home for it.
struct GuildFromAbroadRoad : RealmRoad {
    Routine travel() override;
};

// He sets the rules for joining, accepts one of two who ask, refuses the other, and reads the log.
struct GuildApplicantsRoad : sandbox::Road {
    Routine travel() override;
};

// He gives to his guild until it rises, and prays for presents.
struct GuildGivingRoad : sandbox::Road {
    Routine travel() override;
};

// He founds a guild and opens the list of those who ask, and there she comes. He accepts, appoints
// and expels her; she comes back, and leaves.
struct GuildMembersRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine found();
    Routine openMembers();
};
