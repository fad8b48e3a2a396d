#pragma once

#include "sandbox/tour/road.h"

// The player buys a fund. Then he finds that the realm of beast souls isn't open.
struct TalkOffersRoad : sandbox::Road {
    Routine travel() override;
};
