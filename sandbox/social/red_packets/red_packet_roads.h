#pragma once

#include "sandbox/tour/shared_road.h"

// The player takes a share of the world's packet and of a friend's packet in the guild's chat,
// looks at the experts, and puts up a packet himself.
struct RedPacketsRoad : sandbox::Road {
    Routine travel() override;
};

// One player puts up a packet for the guild, another takes her share, and he reads who got what.
struct TwoWithAPacketRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
