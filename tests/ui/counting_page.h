#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"

// A page of a hub that counts how often it was chosen. With the first time, a countdown of ten
// seconds begins.
class CountingPage : public CustomBehavior {
public:
    void Ask()
    {
        if (++asked == 1)
            timeLeft.start(10, [](int32_t) {});
    }

    int32_t asked = 0;
    CountdownSlot timeLeft{this};
};
