#pragma once

#include "sandbox/tour/road.h"

// The road to flying up is paid and claimed, the tool is used until its times run out, and the
// event for fashion leads to where its pieces are.
struct SmallOffersRoad : sandbox::Road {
    Routine travel() override;
};
