#include "net/answer_time.h"

#include "engine/base/clock.h"

#include <algorithm>
#include <utility>

void AnswerTime::beginLine()
{
    awaited.clear();
}

void AnswerTime::notePing()
{
    awaited.push_back({engine::Clock::realTime(), engine::Clock::frame()});
}

void AnswerTime::noteAnswer()
{
    constexpr int64_t unnoticed = 3;  // frames
    if (awaited.empty())
        return;
    const Ping ping = awaited.front();
    awaited.pop_front();
    measured = engine::Clock::realTime() - ping.sentAt;
    const bool isNoticed = engine::Clock::frame() - ping.sentIn > unnoticed;
    before = std::exchange(last, isNoticed ? measured : 0);
}

void AnswerTime::noteRequest()
{
    lastRequest = engine::Clock::frame();
}

// Returns the shorter of the last two waits, because a single late answer only tells of a busy
// moment, such as the loading of a map.
double AnswerTime::seconds()
{
    return std::min(before, last);
}

double AnswerTime::ofLastPing()
{
    return measured;
}

bool AnswerTime::hasAskedSince(int64_t frame)
{
    return lastRequest >= frame;
}
