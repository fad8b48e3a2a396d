#include "core/time/new_day.h"

#include "core/events/event_bus.h"
#include "core/time/timers.h"

// Returns the server's day of the month, two seconds late. Its clock is only known to a second, and
// a request that comes before its midnight would still bring yesterday's data.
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

static Ref<DailyRequest> requestOf(const Ref<Component>& page)
{
    for (const Ref<DailyRequest>& request : page->node()->components<DailyRequest>())
        if (request->isOf(page))
            return request;
    return nullptr;
}

void requestEachDay(const Ref<Component>& page, std::function<void()> request)
{
    const Ref<DailyRequest> former = requestOf(page);
    (former ? former : page->node()->add<DailyRequest>())->begin(page, std::move(request));
}

void repeatRequest(const Ref<Component>& page)
{
    if (const Ref<DailyRequest> request = requestOf(page))
        request->repeat();
}

bool hasAskedByItself(const Ref<Component>& page)
{
    const Ref<DailyRequest> request = requestOf(page);
    return request && request->takeRepetition();
}

void DailyRequest::begin(const Ref<Component>& page, std::function<void()> request)
{
    page_ = page;
    request_ = std::move(request);
    repetitions_ = 0;
    send();
}

void DailyRequest::onCreate()
{
    listen(NewDay::begins, &DailyRequest::newDay);
}

void DailyRequest::newDay()
{
    if (node()->activeInTree())
        repeat();
    else
        isDue_ = true;
}

// The request waits for the next frame, because most pages send it themselves when they are shown.
void DailyRequest::onEnable()
{
    if (isDue_)
        shown_.request();
}

void DailyRequest::catchUp()
{
    if (isDue_)
        repeat();
}

void DailyRequest::repeat()
{
    ++repetitions_;
    send();
}

bool DailyRequest::takeRepetition()
{
    if (repetitions_ == 0)
        return false;
    --repetitions_;
    return true;
}

void DailyRequest::send()
{
    isDue_ = false;
    const std::function<void()> request = request_;  // a copy, since the call may replace request_
    request();
}
