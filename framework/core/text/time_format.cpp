/*
 * Turns local times into seconds and back, and writes times and durations as texts. Durations are
 * mostly taken apart by Span, and timePart then joins a count to its word, leaving out units that
 * are 0. The methods differ in which units they show and in what remains of a short duration, so
 * they can't stand in for one another. Nothing is kept between calls.
 */
#include "core/text/time_format.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/trim.h"

#include <fmt/format.h>

#include <ctime>

static constexpr const char *dayWord = "p_10161", *hourWord = "T_F_H_10534",
                            *minuteWord = "P_S_10284", *secondWord = "P_S_10285";

Text twoDigits(int32_t number)
{
    return fmt::format("{:02}", number);
}

// A negative count gives an empty text too, so callers can join parts without testing them.
Text timePart(int32_t count, const char* word)
{
    return count > 0 ? std::to_string(count) + Global::GetTip(word) : Text();
}

static int64_t sinceEpoch(const LocalTime& time)
{
    std::tm parts{};
    // std::tm counts years from 1900 and months from 0, so May 2024 is 124 and 4.
    parts.tm_year = time.year - 1900;
    parts.tm_mon = time.month - 1;
    parts.tm_mday = time.day;
    parts.tm_hour = time.hour;
    parts.tm_min = time.minute;
    parts.tm_sec = time.second;
    // Lets mktime find out whether summer time applies; 0 would claim that it doesn't.
    parts.tm_isdst = -1;
    return std::mktime(&parts);
}

int32_t TimeFormatHelper::ConvertDateTimeInt(const LocalTime& time)
{
    return int32_t(sinceEpoch(time));
}

int64_t TimeFormatHelper::ConvertDateTimeSecondInt(const LocalTime& time)
{
    return sinceEpoch(time);
}

int64_t TimeFormatHelper::ConvertDateTimeMilliInt(const LocalTime& time)
{
    return sinceEpoch(time) * 1000;
}

LocalTime TimeFormatHelper::GetDateTimeFrom1970Ticks(int64_t curSeconds)
{
    return Clock::toLocal(curSeconds);
}

LocalTime TimeFormatHelper::StringToDateTime(const Text& time)
{
    const Text date(trimmed(time));
    for (const char* format : {"%Y-%m-%d %H:%M:%S", "%Y/%m/%d %H:%M:%S", "%Y-%m-%dT%H:%M:%S",
                               "%Y-%m-%d %H:%M", "%Y/%m/%d %H:%M", "%Y-%m-%d", "%Y/%m/%d"}) {
        // Made anew for each format, so a failed try leaves nothing behind. Parts that the format
        // lacks stay 0: a date alone means midnight.
        std::tm parts{};
        const char* const end = strptime(date.c_str(), format, &parts);
        parts.tm_isdst = -1;
        // The format must use up the whole text. Otherwise "%Y-%m-%d %H:%M" would also accept a
        // text with something unread behind the minutes.
        if (end && !*end)
            return Clock::toLocal(std::mktime(&parts));
    }
    LoggerHelper::Error(date + "\nString To DateTime Error!!! no date");
    return Clock::local();
}

Text TimeFormatHelper::TimeToDisplay(int32_t hour, int32_t min, int32_t sec, bool hourKeep,
                                     bool minKeep, bool secKeep)
{
    Text display;
    // The colon depends on what is written already, so no text begins with one when the hours are
    // left out.
    for (const auto& [part, isKept] : {std::pair(hour, hourKeep), {min, minKeep}, {sec, secKeep}})
        if (isKept)
            display += (display.empty() ? "" : ":") + twoDigits(part);
    return display;
}

// Hours don't wrap into days: 90061 seconds give "25:01:01". A part that is left out is lost, not
// added to the next: 3700 without hours gives "01:40".
Text TimeFormatHelper::Second2Display(int32_t seconds, bool hourKeep, bool minKeep, bool secKeep)
{
    return TimeToDisplay(seconds / 3600, seconds % 3600 / 60, seconds % 60, hourKeep, minKeep,
                         secKeep);
}

Text TimeFormatHelper::Time2(int32_t time)
{
    const LocalTime local = Clock::toLocal(time);
    return fmt::format("{}:{}:{}", local.hour, local.minute, local.second);
}

Text TimeFormatHelper::ConvertTime(int32_t seconds, bool showChinese)
{
    const Span span(seconds);
    Text text = timePart(span.days, dayWord);
    // After a day the hours show even if they are 0; otherwise "00:05" could be read as hours and
    // minutes.
    if (span.days > 0 || span.hours > 0)
        text += twoDigits(span.hours) + (showChinese ? Global::GetTip(hourWord) : ":");
    return text + twoDigits(span.minutes) + (showChinese ? Global::GetTip(minuteWord) : ":") +
           twoDigits(span.seconds);
}

// Gives an empty text for 0. The flag has no effect, and the words are always written.
Text TimeFormatHelper::ConvertTimeNew(int32_t seconds, bool)
{
    const Span span(seconds);
    return timePart(span.days, dayWord) + timePart(span.hours, hourWord) +
           timePart(span.minutes, minuteWord) + timePart(span.seconds, secondWord);
}

Text TimeFormatHelper::BuildTimeString(int32_t time)
{
    const Span span(time);
    const Text hours = timePart(span.hours, hourWord);
    if (span.days > 0)
        return timePart(span.days, dayWord) + hours;
    const Text minutes = timePart(span.minutes, minuteWord);
    if (span.hours > 0)
        return hours + minutes;
    // The seconds show even if they are 0, so 120 gives two minutes and 0 seconds, and a duration
    // of 0 still gives a text.
    return minutes + std::to_string(span.seconds) + Global::GetTip(secondWord);
}

Text TimeFormatHelper::BuildTimeString2(int32_t time)
{
    const Span span(time);
    if (span.days > 0)
        return std::to_string(span.days) + Global::GetTip("T_D_11225");
    if (span.hours > 0)
        return std::to_string(span.hours) + Global::GetTip("T_D_11226");
    if (span.minutes > 0)
        return std::to_string(span.minutes) + Global::GetTip("T_D_11227");
    // Less than a minute gives a fixed text without a count.
    return Global::GetTip("GUARD_TIME");
}

Text TimeFormatHelper::Second2Display2(int32_t time)
{
    // Below a minute, 0 included, this gives 0 hours and 1 minute. From there on it rounds down,
    // and 7200 gives 2 and 0.
    return Global::GetTip("T_F_H_10530", time / 3600, time < 60 ? 1 : time % 3600 / 60);
}

// Shows one unit, rounded down: 5400 seconds are one hour.
Text TimeFormatHelper::Second2Display3(int32_t time)
{
    if (time >= 86400)
        return std::to_string(time / 86400) + Global::GetTip("T_F_H_10531");
    if (time >= 3600)
        return std::to_string(time / 3600) + Global::GetTip("T_F_H_10532");
    return std::to_string(time < 60 ? 1 : time / 60) + Global::GetTip("T_F_H_10533");
}

Text TimeFormatHelper::TimeToString(int32_t timeNum)
{
    if (timeNum < 1)
        return "0";
    const Span span(timeNum);
    // The text decides where the four parts go; 93784 fills it with "01", "02", "03" and "04".
    return Global::GetTip("l_10117", twoDigits(span.days), twoDigits(span.hours),
                          twoDigits(span.minutes), twoDigits(span.seconds));
}
