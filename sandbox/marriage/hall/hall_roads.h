#pragma once

#include "sandbox/tour/road.h"

// The player publishes a notice in the hall, asks everybody for flowers, and makes friends with the
// writer of another notice, so that he can propose to her.
struct MarriageHallRoad : sandbox::Road {
    Routine travel() override;
};

// A notice on the main screen tells a young player of marriage, and leads him to the hall once his
// level is high enough.
struct MarriagePreviewRoad : sandbox::Road {
    Routine travel() override;
};
