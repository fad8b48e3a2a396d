#include "sandbox/tour/held_clock.h"

#include "engine/base/fault.h"
#include "engine/platform/web.h"
#include "engine/scene/scene.h"

#include <cstdlib>
#include <ctime>

namespace sandbox {

// Returns the time that the environment's variable AT names. Without it, that is a Tuesday in the
// forenoon on which no event is held: hours from midnight, and days from the end of a week or
// month.
static int64_t beginning()
{
    const char* const given = std::getenv("AT");
    const char* const text = given ? given : "2026-06-16 09:00";
    tm fields{};
    const char* const end = strptime(text, "%Y-%m-%d %H:%M", &fields);
    const int day = fields.tm_mday;
    fields.tm_isdst = -1;  // The time zone tells whether it is summer time.
    const time_t time = std::mktime(&fields);
    if (!end || *end || fields.tm_mday != day)
        throw engine::Fault(std::string("AT is \"") + text +
                            "\", but must be a time such as \"2027-01-02 20:30\".");
    return time;
}

static void hold(int64_t unixSeconds)
{
    const int64_t start = unixSeconds * 1'000'000 - int64_t(engine::Clock::realTime() * 1e6);
    engine::Clock::use({[] { return 0.0; }, [start] { return start; }});
}

HeldClock::HeldClock()
{
    hold(beginning());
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
    hold(engine::Clock::unixSeconds() + wait % day);
}

}
