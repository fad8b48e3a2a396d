#pragma once

#include "sandbox/tour/road.h"

// A fund is bought; the realm of beast souls isn't open yet.
struct TalkOffersRoad : sandbox::Road {
    Routine travel() override;
};
