#pragma once

#include "sandbox/tour/shared_road.h"

// He books their wedding, and both celebrate it: the invitation, the bows, flowers and wine, and
// the carriage.
struct WeddingRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine book();
    Routine celebrate();
};
