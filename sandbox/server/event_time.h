#pragma once

#include "engine/base/clock.h"

#include <algorithm>

namespace sandbox {

// An event of so many days begins anew when it is over. It never ends before the eyes of a player.
inline int32_t eventSecondsLeft(int32_t days)
{
    constexpr int32_t day = 86400, hour = 3600;
    const int32_t length = days * day;
    return std::max(length - int32_t(Clock::unixSeconds() % length), hour);
}

}
