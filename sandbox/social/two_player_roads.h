#pragma once

#include "sandbox/tour/shared_road.h"

// One finds the other, who agrees; they talk, until she has had enough of him.
struct TwoFriendsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// He founds a team and leads; she comes along, votes, leaves him the loot, and goes.
struct TwoInTeamRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// In each channel one shows an item and his place; the other looks at it, and walks there.
struct TwoTalkersRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine tapLink(Text kind);  // the newest one
};
