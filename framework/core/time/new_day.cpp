#include "core/time/new_day.h"

#include "core/events/event_bus.h"
#include "core/time/timers.h"

// Its clock is known to a second, and who asks too early hears of yesterday.
static int serverDay()
{
    constexpr int32_t margin = 2;
    return Clock::toLocal(Clock::unixSeconds() + TimerManager::mServerTimeDiff - margin).day;
}

void NewDay::onStart()
{
    startRoutine(watch());
}

Routine NewDay::watch() const
{
    for (int today = serverDay();;) {
        co_await realSeconds(1);
        const int yesterday = std::exchange(today, serverDay());
        if (today != yesterday)
            MsgDispatch::SendMsg(begins);
    }
}

void requestEachDay(const Ref<Component>& page, std::function<void()> request)
{
    request();
    page->node()->add<DailyRequest>()->send = std::move(request);
}

void DailyRequest::onCreate()
{
    listen(NewDay::begins, &DailyRequest::repeat);
}

void DailyRequest::repeat()
{
    send();
}
