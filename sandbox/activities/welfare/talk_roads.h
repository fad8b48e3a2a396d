#pragma once

#include "sandbox/tour/road.h"

// The pedlar tells of recharge activities; a fund is bought.
struct TalkOffersRoad : sandbox::Road {
    Routine travel() override;
};
