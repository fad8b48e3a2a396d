/*
 * Writes local dates and times as text, with padded parts in dateText and momentText but bare
 * numbers in todayText.
 */
#include "core/text/date_text.h"

#include <fmt/format.h>

Text dateText(const LocalTime& time)
{
    return fmt::format("{:04}-{:02}-{:02}", time.year, time.month, time.day);
}

Text momentText(const LocalTime& time)
{
    return fmt::format("{} {:02}:{:02}:{:02}", dateText(time), time.hour, time.minute, time.second);
}

Text todayText()
{
    const LocalTime now = Clock::local();
    return fmt::format("{}{}{}", now.year, now.month, now.day);
}
