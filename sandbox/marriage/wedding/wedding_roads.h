#pragma once

#include "sandbox/tour/shared_road.h"

// A couple books its wedding and celebrates it, from the invitation to the parade.
struct WeddingRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine book();
    Routine celebrate();
};
