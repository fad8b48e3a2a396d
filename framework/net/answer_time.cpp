#include "net/answer_time.h"

#include "engine/base/clock.h"

#include <algorithm>
#include <utility>

// Pings go on while one is unanswered; the first is the one that tells.
void AnswerTime::notePing()
{
    if (isAwaited)
        return;
    isAwaited = true;
    askedAt = engine::Clock::realTime();
    askedIn = engine::Clock::frame();
}

void AnswerTime::noteAnswer()
{
    constexpr int64_t unnoticed = 3;  // frames
    isAwaited = false;
    const bool isNoticed = engine::Clock::frame() - askedIn > unnoticed;
    before = std::exchange(last, isNoticed ? engine::Clock::realTime() - askedAt : 0);
}

void AnswerTime::noteRequest()
{
    lastRequest = engine::Clock::frame();
}

// A single late answer tells of a busy moment, such as the loading of a map.
double AnswerTime::seconds()
{
    return std::min(before, last);
}

bool AnswerTime::hasAskedSince(int64_t frame)
{
    return lastRequest >= frame;
}
