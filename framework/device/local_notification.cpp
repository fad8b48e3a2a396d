/*
 * Sets and cancels repeating reminders by passing them to a host class, with the calendar unit
 * turned into a fixed number of milliseconds.
 */
#include "device/local_notification.h"

#include "engine/platform/bridge.h"

namespace Orvel {

static Ref<HostClass> device()
{
    return Bridge::find("com.orvel.android.LocalNotification");
}

static int64_t milliseconds(LocalNotification::CalendarUnit unit)
{
    using Unit = LocalNotification::CalendarUnit;
    // These are 64-bit because the longer units don't fit in 32: 30 days are 2,592,000,000 ms, and
    // the limit is 2,147,483,647.
    constexpr int64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
    switch (unit) {
    // Eras, years and months have fixed lengths, so a monthly reminder comes every 30 days and
    // drifts from its date.
    case Unit::Era: return 100 * 365 * day;
    case Unit::Year: return 365 * day;
    case Unit::Month: return 30 * day;
    case Unit::Week: return 7 * day;
    case Unit::Day: return day;
    case Unit::Hour: return hour;
    // A quarter of an hour, not of a year.
    case Unit::Quarter: return 15 * minute;
    case Unit::Minute: return minute;
    case Unit::Second: return second;
    }
    return 0;
}

void LocalNotification::SendRepeatingNotification(int32_t id, int64_t triggerAtMillis,
                                                  CalendarUnit repeatInterval, const Text& title,
                                                  const Text& message)
{
    // The message is given twice, the second time for the device's status line.
    device()->call("SetRepeatingNotification",
                   {id, triggerAtMillis, milliseconds(repeatInterval), title, message, message});
}

void LocalNotification::CancelNotification(int32_t id)
{
    device()->call("CancelNotification", {id});
}

}
