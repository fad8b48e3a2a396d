#pragma once

#include "sandbox/pvp/realm/realm_road.h"

// The player tries a name that isn't allowed, founds a guild, and looks at all that it has.
struct GuildFoundingRoad : sandbox::Road {
    Routine travel() override;
};

// On the server that all share, the player wants to found a guild, and is led home for it.
struct GuildFromAbroadRoad : RealmRoad {
    Routine travel() override;
};

// The player sets the rules for joining his guild, accepts one applicant, refuses another, and
// reads the log.
struct GuildApplicantsRoad : sandbox::Road {
    Routine travel() override;
};

// The player gives to his guild until its level rises, and prays for presents.
struct GuildGivingRoad : sandbox::Road {
    Routine travel() override;
};

// The first player founds a guild, and the second one applies. He accepts, appoints and expels her.
// She comes back, and leaves the guild by herself.
struct GuildMembersRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine found();
    Routine openMembers();
};
