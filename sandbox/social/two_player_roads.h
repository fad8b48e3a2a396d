#pragma once

#include "sandbox/tour/shared_road.h"

// One player finds another and asks her for friendship. They talk, until she puts him on her
// blacklist.
struct TwoFriendsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// The first player founds a team. The second one joins it, follows him, votes, loses her connection
// while they roll for loot, and leaves the team at last.
struct TwoInTeamRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// In each channel the first player shows an item and his place. The second one looks at the item
// and walks to the place.
struct TwoTalkersRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine tapLink(Text kind);  // taps the newest link of this kind
};
