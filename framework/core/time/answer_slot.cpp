#include "core/time/answer_slot.h"

#include "core/global.h"
#include "core/text/preload_text.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/widgets/quick_taps.h"

bool AnswerSlot::ask()
{
    if (isAwaited())
        return false;
    patienceEnds_ = Clock::realTime() + patience_;
    releasesBefore_ = releases;
    return true;
}

void AnswerSlot::answered()
{
    patienceEnds_ = 0;
}

bool AnswerSlot::isAwaited() const
{
    return Clock::realTime() < patienceEnds_ && releasesBefore_ == releases;
}

double AnswerSlot::waited() const
{
    return Clock::realTime() - (patienceEnds_ - patience_);
}

void AnswerSlot::releaseAll()
{
    ++releases;
}

bool DeedSlot::ask()
{
    if (isAwaited()) {
        tellToWait();
        return false;
    }
    answered();  // ends a wait that a changed item has answered
    changesBefore_ = 0;
    hasTold_ = false;
    return AnswerSlot::ask();
}

bool DeedSlot::ask(int32_t position)
{
    if (!ask())
        return false;
    position_ = position;
    changesBefore_ = changes.get(position, 1);
    return true;
}

bool DeedSlot::isAwaited() const
{
    return AnswerSlot::isAwaited() &&
           (changesBefore_ == 0 || changesBefore_ == changes.get(position_, 1));
}

// Tells the player to wait, once, if half a second has passed. On a quick line, or after a double
// tap, the notice would only flicker.
void DeedSlot::tellToWait()
{
    constexpr double noticed = 0.5;
    if (hasTold_ || !Ui::isTap() || waited() < noticed)
        return;
    hasTold_ = true;
    Global::Alert(preloadText("Answer_Awaited"), false);
}

void DeedSlot::noteItemChange(int32_t position)
{
    changes.set(position, changes.get(position, 1) + 1);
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
    routine_.stop();  // also ends a step that is under way
}

bool AutoSlot::isOn() const
{
    return routine_.running();
}

// However the steps end, also when their owner is hidden, the button is told.
Routine AutoSlot::go()
{
    const struct End {
        AutoSlot& slot;

        ~End()
        {
            guard("the end of what goes on by itself", [this] { slot.tell(false); });
        }
    } end{*this};
    while (step_())
        co_await seconds(interval_);
}

void AutoSlot::tell(bool isOn)
{
    if (shown_)
        shown_(isOn);
}
