/*
 * Counts days from a fixed Monday and derives from the clock the time left of event rounds and
 * offers.
 */
#include "sandbox/server/event_time.h"

#include "engine/base/clock.h"

#include <algorithm>
#include <chrono>

namespace sandbox {

static int32_t dayNumberOf(const engine::LocalTime& time)
{
    using namespace std::chrono;
    constexpr sys_days monday = 1970y / January / 5;
    const sys_days date = year(time.year) / time.month / time.day;
    return int32_t((date - monday).count());
}

int32_t dayNumber()
{
    return dayNumberOf(engine::Clock::local());
}

int32_t eventSecondsLeft(int32_t days)
{
    constexpr int32_t day = 86400;
    const engine::LocalTime now = engine::Clock::local();
    // On day 9 at 06:00 a round of 7 days has 2 behind it, so 5 * 86400 - 21600 = 410400 seconds
    // are left.
    const int32_t passed = dayNumberOf(now) % days;
    return (days - passed) * day - now.hour * 3600 - now.minute * 60 - now.second;
}

int32_t offerSecondsLeft(int64_t& end, int32_t lasts)
{
    const int64_t now = engine::Clock::unixSeconds();
    // 0 marks an offer that hasn't begun; later calls leave the end as it is.
    if (end == 0)
        end = now + lasts;
    return int32_t(std::max<int64_t>(end - now, 0));
}

}
