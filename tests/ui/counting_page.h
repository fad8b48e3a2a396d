#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"

// A page of a hub that counts how often it was chosen. The first time starts a countdown of 10 s.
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
