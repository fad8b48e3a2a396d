#pragma once

#include "sandbox/tour/shared_road.h"

// The whole of a marriage: he proposes, they celebrate their wedding, bathe in one boat, and part.
struct MarriageRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine celebrate();
    Routine bathe();
};
