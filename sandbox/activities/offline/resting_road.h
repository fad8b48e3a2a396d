#pragma once

#include "sandbox/tour/road.h"

// The player sits down to gain experience, and walks off. In a cave he can't sit down. Then he
// claims the experience for his absence.
struct RestingRoad : sandbox::Road {
    Routine travel() override;
};
