#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The hero mounts, rides and dismounts, changes his looks, and is turned round in a panel.
struct RideRoad : Road {
    Routine travel() override;
};

// He walks to the stream, leaps over it by way of the rock, and swims back.
struct LeapRoad : Road {
    Routine travel() override;
};

}
