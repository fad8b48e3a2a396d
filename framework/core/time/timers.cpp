/*
 * Reads the engine's clock for server time, device time, repeated intervals and measured scopes,
 * and defines the shared waits. Server time is the device's time plus mServerTimeDiff, so it is
 * only as right as that offset. The intervals are kept in clock ticks and compared in
 * milliseconds.
 */
#include "core/time/timers.h"

#include "engine/base/log.h"

#include <fmt/format.h>

static constexpr int64_t ticksPerMillisecond = 10'000;

LocalTime TimerManager::serverNowTime()
{
    return Clock::toLocal(Clock::unixSeconds() + mServerTimeDiff);
}

int32_t TimerManager::GetCurrentTime()
{
    return int32_t(Clock::unixSeconds());
}

uint32_t TimerManager::getTime()
{
    return Clock::milliseconds();
}

int32_t Utils::GetUnixTimeStamp()
{
    return int32_t(Clock::unixSeconds());
}

float RealTime::time()
{
    return float(Clock::realTime());
}

float RealTime::deltaTime()
{
    return Clock::unscaledFrameTime();
}

void TimeInterval::StartTime()
{
    // Both marks start together, but IsUpdateTime and ResetTime move only mStartTime, so GetTime
    // goes on counting from here.
    mStartTime = mOrgTime = Clock::utcTicks();
}

bool TimeInterval::IsUpdateTime(int32_t interval_time)
{
    const int64_t now = Clock::utcTicks();
    // The division drops the remainder: with an interval of 500, 4,999,999 ticks make 499 and
    // return false, while 5,000,000 return true.
    if ((now - mStartTime) / ticksPerMillisecond < interval_time)
        return false;
    // The next interval runs from this check, not from when the last was due. With 500 ms and a
    // check at 730 ms, the next is due at 1230 ms, and an interval missed meanwhile isn't made up.
    mStartTime = now;
    return true;
}

void TimeInterval::ResetTime()
{
    mStartTime = Clock::utcTicks();
}

int32_t TimeInterval::GetTime() const
{
    return int32_t((Clock::utcTicks() - mOrgTime) / ticksPerMillisecond);
}

SSTimer::SSTimer(Text tag) : _tag(std::move(tag)), started_(Clock::realTime()) {}

SSTimer::~SSTimer()
{
    // The clock gives seconds, so 0.0125 is logged as 12.500.
    Log::plain(
        fmt::format("'{}' exec time: {:.3f} (ms)", _tag, (Clock::realTime() - started_) * 1000));
}

static Wait gameTime(double seconds)
{
    return {Wait::Until::GameTime, seconds, {}};
}

const Wait LullCache::Lull_001 = gameTime(0.01);
const Wait LullCache::Lull_002 = gameTime(0.02);
const Wait LullCache::Lull_005 = gameTime(0.05);
const Wait LullCache::Lull_01 = gameTime(0.1);
const Wait LullCache::Lull_015 = gameTime(0.15);
const Wait LullCache::Lull_018 = gameTime(0.18);
const Wait LullCache::Lull_02 = gameTime(0.2);
const Wait LullCache::Lull_03 = gameTime(0.3);
const Wait LullCache::Lull_04 = gameTime(0.4);
const Wait LullCache::Lull_05 = gameTime(0.5);
const Wait LullCache::Lull_08 = gameTime(0.8);
const Wait LullCache::Lull_1 = gameTime(1);
const Wait LullCache::Lull_1_5 = gameTime(1.5);
const Wait LullCache::Lull_2 = gameTime(2);
const Wait LullCache::Lull_3 = gameTime(3);
const Wait LullCache::Lull_4 = gameTime(4);
const Wait LullCache::Lull_4_1 = gameTime(4.1);
const Wait LullCache::Lull_5 = gameTime(5);
const Wait LullCache::Lull_6 = gameTime(6);
const Wait LullCache::Lull_7 = gameTime(7);
const Wait LullCache::Lull_8 = gameTime(8);
const Wait LullCache::Lull_9 = gameTime(9);
const Wait LullCache::Lull_10 = gameTime(10);
const Wait LullCache::Lull_60 = gameTime(60);
const Wait LullCache::Lull_180 = gameTime(180);
