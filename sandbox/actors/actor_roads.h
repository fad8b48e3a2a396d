#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The player mounts, rides and dismounts, changes his looks, and turns his character round in a
// panel.
struct RideRoad : Road {
    Routine travel() override;
};

// The player walks to the stream, leaps over it by way of the rock, and swims back.
struct LeapRoad : Road {
    Routine travel() override;
};

}
