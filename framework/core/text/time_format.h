#pragma once

#include "engine/base/clock.h"
#include "engine/names.h"

// A duration in days, hours, minutes and seconds.
struct Span {
    int32_t days, hours, minutes, seconds;

    explicit Span(int32_t seconds)
        : days(seconds / 86400),
          hours(seconds / 3600 % 24),
          minutes(seconds / 60 % 60),
          seconds(seconds % 60)
    {
    }
};

Text twoDigits(int32_t number);
// Returns a count with its unit, such as "3 days", or an empty text for 0. `word` is the key of the
// unit's text.
Text timePart(int32_t count, const char* word);

// Times as numbers and texts. The words for days, hours, minutes and seconds come from the table
// of texts; all counts are of seconds and not negative.
class TimeFormatHelper {
public:
    // Turn a local time into seconds since 1970, and back.
    static int32_t ConvertDateTimeInt(const LocalTime& time);
    static int64_t ConvertDateTimeSecondInt(const LocalTime& time);
    static int64_t ConvertDateTimeMilliInt(const LocalTime& time);  // whole seconds, in ms
    static LocalTime GetDateTimeFrom1970Ticks(int64_t curSeconds);
    static LocalTime StringToDateTime(const Text& time);  // the current time if the text is no date

    // Returns "05:07:09", or only those parts that are to be kept.
    static Text TimeToDisplay(int32_t hour, int32_t min, int32_t sec, bool hourKeep, bool minKeep,
                              bool secKeep);
    static Text Second2Display(int32_t seconds, bool hourKeep, bool minKeep, bool secKeep);
    static Text Time2(int32_t time);  // "9:5:3" for a time stamp

    static Text ConvertTime(int32_t seconds, bool showChinese);     // "1 day 01:01:01"
    static Text ConvertTimeNew(int32_t seconds, bool showChinese);  // every unit that isn't 0
    static Text BuildTimeString(int32_t time);                      // the two largest units
    static Text BuildTimeString2(int32_t time);                     // the largest unit
    static Text Second2Display2(int32_t time);  // hours and minutes, at least one minute
    static Text Second2Display3(int32_t time);  // days, hours or minutes, at least one minute
    static Text TimeToString(int32_t timeNum);  // all four units with two digits
};
