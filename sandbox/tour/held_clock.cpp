#include "sandbox/tour/held_clock.h"

#include "engine/platform/web.h"
#include "engine/scene/scene.h"

namespace sandbox {

HeldClock::HeldClock()
{
    const int64_t now = engine::Clock::systemTime().unixMicroseconds();
    engine::Clock::use({[] { return 0.0; }, [now] { return now; }});
}

HeldClock::~HeldClock()
{
    engine::Clock::use(engine::Clock::systemTime());
}

void HeldClock::step(double seconds)
{
    constexpr double longestTransfer = 3;
    static bool isStalled = false;
    isStalled = !engine::WebRequest::awaitAll(isStalled ? seconds : longestTransfer);
    engine::App::step(seconds);
}

void HeldClock::turnTo(int hour, int minute, int second)
{
    constexpr int64_t day = 24 * 60 * 60;
    const engine::LocalTime now = engine::Clock::local();
    const int64_t wait =
        (hour - now.hour) * 3600 + (minute - now.minute) * 60 + second - now.second + day;
    const int64_t then = engine::Clock::unixSeconds() + wait % day;
    const int64_t start = then - int64_t(engine::Clock::realTime());
    engine::Clock::use({[] { return 0.0; }, [start] { return start * 1'000'000; }});
}

}
