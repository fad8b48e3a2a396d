#pragma once

#include "sandbox/tour/road.h"

// Charts and their pages, couples, his own row, and somebody's details with his mount.
struct RankingsRoad : sandbox::Road {
    Routine travel() override;
};
