#include "core/time/answer_slot.h"

#include "engine/base/clock.h"

bool AnswerSlot::ask()
{
    constexpr double patience = 2;
    if (isAwaited())
        return false;
    patienceEnds_ = Clock::realTime() + patience;
    return true;
}

void AnswerSlot::answered()
{
    patienceEnds_ = 0;
}

bool AnswerSlot::isAwaited() const
{
    return Clock::realTime() < patienceEnds_;
}

void AutoSlot::toggle()
{
    if (isOn())
        stop();
    else
        start();
}

void AutoSlot::start()
{
    if (isOn())
        return;
    routine_.start(go());
    if (isOn())
        tell(true);
}

void AutoSlot::stop()
{
    const bool wasOn = isOn();
    routine_.stop();  // also a step that is under way
    if (wasOn)
        tell(false);
}

bool AutoSlot::isOn() const
{
    return routine_.running();
}

Routine AutoSlot::go()
{
    while (step_())
        co_await seconds(interval_);
    tell(false);
}

void AutoSlot::tell(bool isOn)
{
    if (shown_)
        shown_(isOn);
}
