#pragma once

#include "sandbox/tour/shared_road.h"

// The world's packet by its icon, a friend's in the guild's chat, the experts, and one of his own.
struct RedPacketsRoad : sandbox::Road {
    Routine travel() override;
};

// He puts one up for the guild; she takes her share, and both read who got what.
struct TwoWithAPacketRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
