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

}
