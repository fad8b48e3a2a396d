#pragma once

#include "sandbox/tour/shared_road.h"

// Two players go through a whole marriage: he proposes, they celebrate their wedding, bathe in one
// boat, and get divorced.
struct MarriageRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine celebrate();
    Routine bathe();
};
