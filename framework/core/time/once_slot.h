#pragma once

#include "engine/base/clock.h"

// For a button under which a list or a page moves on: however quick the answer is, a double tap
// counts once, and not also for the next record.
//
//   if (deleting.takes())                              // OnceSlot deleting;
//       Global::mInterClient->DeletEmail(chosen);
class OnceSlot {
public:
    bool takes()
    {
        constexpr double doubleTap = 0.3;
        const double now = engine::Clock::realTime();
        if (now < restsUntil_)
            return false;
        restsUntil_ = now + doubleTap;
        return true;
    }

private:
    double restsUntil_ = 0;
};
