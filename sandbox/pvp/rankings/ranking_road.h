#pragma once

#include "sandbox/tour/road.h"

// The player looks at charts and their pages, finds his own row, and looks at somebody's details
// and mount.
struct RankingsRoad : sandbox::Road {
    Routine travel() override;
};
