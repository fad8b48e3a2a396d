/*
 * Hands the stored reminders to the device when the game loses the focus, and cancels them when it
 * comes back. The lists are read from the settings each time, so a change counts from the next
 * loss of focus. A daily or weekly reminder is first turned into its next local time, and then the
 * device repeats it. The GetDiffTime methods use the same date helpers to count the seconds until
 * such a time.
 */
#include "settings/notifications/new_notification.h"

#include "core/text/json.h"
#include "core/text/time_format.h"
#include "device/local_notification.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"

#include <chrono>

using Orvel::LocalNotification;

// Returns a stored list of reminders. It is empty if nothing is stored, or something else.
template<class T>
static List<Ref<T>> storedList(const char* key)
{
    // Declared outside the guarded call, so that an empty list is left to return if the parsing
    // fails.
    List<Ref<T>> records;
    guard(key, [&] {
        records = JsonHelper::FromJson<Ref<T>>(Settings::getText(key, JsonHelper::DEFAULT_VALUE));
    });
    // The callers use each record without a test, so null entries are dropped here.
    records.removeIf([](const Ref<T>& record) { return !record; });
    return records;
}

static LocalTime at(LocalTime day, int32_t hour, int32_t minute, int32_t second = 0)
{
    // The date and the weekday stay as they are; only the time of day is replaced.
    day.hour = hour;
    day.minute = minute;
    day.second = second;
    return day;
}

static LocalTime daysLater(LocalTime time, int32_t days)
{
    using namespace std::chrono;
    // Counting in sys_days carries over the ends of months and years: 31 December plus 1 day gives
    // 1 January of the next year. The time of day is kept, and so is weekDay, which no longer fits
    // the date unless the caller sets it.
    const year_month_day date =
        sys_days(year(time.year) / time.month / time.day) + std::chrono::days(days);
    time.year = int(date.year());
    time.month = int(unsigned(date.month()));
    time.day = int(unsigned(date.day()));
    return time;
}

void NewNotification::onFocus(bool focused)
{
    if (focused) {
        ClearDailyNotifications();
        ClearWeeklyNotifications();
    } else {
        SendDailyNotifications();
        SendWeeklyNotifications();
    }
}

void NewNotification::SendDailyNotifications()
{
    for (const Ref<NotifyDaily>& notify : storedList<NotifyDaily>(NOTIFY_DAILY_KEY))
        if (notify->enabled)
            AddNotifyRepeatDaily(notify);
}

void NewNotification::SendWeeklyNotifications()
{
    for (const Ref<NotifyWeekly>& notify : storedList<NotifyWeekly>(NOTIFY_WEEKLY_KEY))
        if (notify->enabled)
            AddNotifyRepeatWeekly(notify);
}

void NewNotification::ClearDailyNotifications()
{
    // Disabled reminders are cancelled too, as they may have been enabled when they were sent.
    for (const Ref<NotifyDaily>& notify : storedList<NotifyDaily>(NOTIFY_DAILY_KEY))
        CancelNotification(notify->id);
}

void NewNotification::ClearWeeklyNotifications()
{
    for (const Ref<NotifyWeekly>& notify : storedList<NotifyWeekly>(NOTIFY_WEEKLY_KEY))
        CancelNotification(notify->id);
}

void NewNotification::AddNotifyRepeatDaily(const Ref<NotifyDaily>& notify)
{
    AddNotifyRepeatDaily(notify->id, notify->title, notify->content, notify->hour, notify->minute);
}

void NewNotification::AddNotifyRepeatWeekly(const Ref<NotifyWeekly>& notify)
{
    AddNotifyRepeatWeekly(notify->id, notify->title, notify->content, notify->dayOfWeek,
                          notify->hour, notify->minute);
}

// Has the device repeat a reminder from the time `first` on. If that has passed, the reminder
// begins `period` days later.
static void schedule(const char* method, int32_t id, const Text& title, const Text& content,
                     const LocalTime& first, int32_t period, LocalNotification::CalendarUnit unit)
{
    const int64_t now = TimeFormatHelper::ConvertDateTimeMilliInt(Clock::local());
    int64_t fires = TimeFormatHelper::ConvertDateTimeMilliInt(first);
    // At 10:00 a daily reminder for 9:00 moves to 9:00 tomorrow; at 8:00 it stays today. One that
    // is due at this very moment also waits a period. The date is moved rather than the
    // milliseconds, so the hour on the clock stays the same.
    if (fires <= now)
        fires = TimeFormatHelper::ConvertDateTimeMilliInt(daysLater(first, period));
    engine::Log::plain(method + Text("-------->>>") + std::to_string(id) + "    " + title + "   " +
                       std::to_string(fires));
    LocalNotification::SendRepeatingNotification(id, fires, unit, title, content);
}

void NewNotification::AddNotifyRepeatDaily(int32_t id, const Text& title, const Text& content,
                                           int32_t hour, int32_t minute)
{
    schedule("AddNotifyRepeatDaily", id, title, content, at(Clock::local(), hour, minute), 1,
             LocalNotification::CalendarUnit::Day);
}

void NewNotification::AddNotifyRepeatWeekly(int32_t id, const Text& title, const Text& content,
                                            int32_t dayOfWeek, int32_t hour, int32_t minute)
{
    // GetNextWeekday may return today. If the hour has passed by then, schedule adds the 7 days.
    schedule("AddNotifyRepeatWeekly", id, title, content,
             at(GetNextWeekday(Clock::local(), dayOfWeek), hour, minute), 7,
             LocalNotification::CalendarUnit::Week);
}

void NewNotification::CancelNotification(int32_t id)
{
    LocalNotification::CancelNotification(id);
}

LocalTime NewNotification::GetNextWeekday(const LocalTime& start, int32_t day)
{
    // Adding 7 keeps the remainder from being negative, which would give a past date. From weekday
    // 5 to day 2 it is (2 - 5 + 7) % 7 = 4 days. The same weekday gives 0, so the result is then
    // the start itself.
    const int32_t days = (day - start.weekDay + 7) % 7;
    LocalTime next = daysLater(start, days);
    // daysLater doesn't touch the weekday, so it is moved here: (5 + 4) % 7 = 2.
    next.weekDay = (start.weekDay + days) % 7;
    return next;
}

static int64_t secondsUntil(const LocalTime& time, int32_t period)
{
    const int64_t now = TimeFormatHelper::ConvertDateTimeSecondInt(Clock::local());
    const int64_t then = TimeFormatHelper::ConvertDateTimeSecondInt(time);
    // Unlike in schedule, a time that is exactly now isn't moved on, and gives 0. At 23:00 the
    // time 1:00 has passed today, so a period of 1 takes it to tomorrow, which is 7200 seconds
    // away.
    return then >= now ? then - now
                       : TimeFormatHelper::ConvertDateTimeSecondInt(daysLater(time, period)) - now;
}

int64_t NewNotification::GetDiffTimeDialy(int32_t hour, int32_t minute, int32_t second)
{
    return secondsUntil(at(Clock::local(), hour, minute, second), 1);
}

int64_t NewNotification::GetDiffTimeWeekly(int32_t dayOfWeek, int32_t hour, int32_t minute,
                                           int32_t second)
{
    return secondsUntil(at(GetNextWeekday(Clock::local(), dayOfWeek), hour, minute, second), 7);
}
