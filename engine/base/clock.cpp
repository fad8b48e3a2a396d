/*
 * Derives all clocks from one replaceable source and one static State. advance() begins a frame:
 * it moves the real time on if needed, then caps the frame time and adds it, scaled, to the game
 * time, which takeFixedStep() follows in equal steps. Real and Unix time are read from the source
 * at each call, plus the seconds that advance() has added, while game time stands still between
 * frames.
 */
#include "engine/base/clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <utility>

namespace engine::Clock {

static constexpr double longestFrame = 1.0 / 3;
static constexpr double stepSeconds = 0.02;

// This clock goes on while the computer sleeps; std::chrono::steady_clock doesn't.
static double secondsSinceBoot()
{
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

TimeSource systemTime()
{
    using namespace std::chrono;
    return {
        secondsSinceBoot,
        [] { return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count(); },
    };
}

namespace {
struct State {
    TimeSource source = systemTime();
    // Must be declared after source, because members are initialized in the order of their
    // declaration.
    double start = source.steadySeconds();
    double ahead = 0;  // seconds that advance() has added to the source's time
    double frameStart = 0, sinceLastFrame = 0;
    double unscaledFrameTime = 0;
    double gameTime = 0, fixedTime = 0;
    double scale = 1;
    int frameRate = 30;
    int64_t frame = 0;
};
}

static State& state()
{
    static State state;
    return state;
}

float frameTime()
{
    return float(state().unscaledFrameTime * state().scale);
}

float unscaledFrameTime()
{
    return float(state().unscaledFrameTime);
}

float fixedStep()
{
    return float(stepSeconds);
}

float timeScale()
{
    return float(state().scale);
}

void setTimeScale(float scale)
{
    state().scale = std::max(scale, 0.f);
}

int targetFrameRate()
{
    return state().frameRate;
}

void setTargetFrameRate(int rate)
{
    state().frameRate = rate;
}

double gameTime()
{
    return state().gameTime;
}

double realTime()
{
    return state().source.steadySeconds() - state().start + state().ahead;
}

double frameStartTime()
{
    return state().frameStart;
}

double sinceLastFrame()
{
    return state().sinceLastFrame;
}

uint32_t milliseconds()
{
    // Wraps to 0 after 2^32 ms, about 49.7 days. The step through int64_t is needed, because
    // converting a double beyond the range of uint32_t is undefined.
    return uint32_t(int64_t(realTime() * 1000));
}

int64_t frame()
{
    return state().frame;
}

static int64_t unixMicroseconds()
{
    return state().source.unixMicroseconds() + int64_t(state().ahead * 1e6);
}

int64_t unixSeconds()
{
    return unixMicroseconds() / 1'000'000;
}

int64_t utcTicks()
{
    constexpr int64_t ticksTo1970 = 621'355'968'000'000'000;
    return ticksTo1970 + unixMicroseconds() * 10;
}

LocalTime local()
{
    const int64_t now = unixMicroseconds();
    LocalTime time = toLocal(now / 1'000'000);
    time.millisecond = int(now / 1000 % 1000);
    return time;
}

LocalTime toLocal(int64_t unixSeconds)
{
    const time_t seconds = unixSeconds;
    tm fields{};
    localtime_r(&seconds, &fields);
    return {fields.tm_year + 1900,
            fields.tm_mon + 1,
            fields.tm_mday,
            fields.tm_hour,
            fields.tm_min,
            fields.tm_sec,
            0,
            fields.tm_wday};
}

void use(TimeSource source)
{
    // Must be read before the source changes. As the new ahead, it lets realTime() go on from the
    // same value: a source that starts at 500 gives 500 - 500 + now.
    const double now = realTime();
    state().source = std::move(source);
    state().start = state().source.steadySeconds();
    state().ahead = now;
    state().frameStart = now;  // time before this call doesn't count for the next frame
}

void advance(double realSeconds)
{
    State& s = state();
    // If the last frame began at 10, realSeconds is 0.5 and the clock shows 10.2, then 0.3 is
    // added; at 10.7 nothing is.
    s.ahead += std::max(0.0, s.frameStart + realSeconds - realTime());
    const double now = realTime();
    s.sinceLastFrame = now - std::exchange(s.frameStart, now);
    // For a frame of 5 s this is 1/3, and with a scale of 2 the game time grows by 2/3, while
    // sinceLastFrame is at least 5.
    s.unscaledFrameTime = std::clamp(realSeconds, 0.0, longestFrame);
    s.gameTime += s.unscaledFrameTime * s.scale;
    ++s.frame;
}

bool takeFixedStep()
{
    State& s = state();
    // Each call takes at most one step, so a first frame of 0.05 s needs calls until false: the
    // steps to 0.02 and 0.04 are taken, and 0.01 stays for later frames.
    const bool due = s.fixedTime + stepSeconds <= s.gameTime + tolerance;
    if (due)
        s.fixedTime += stepSeconds;
    return due;
}

}
