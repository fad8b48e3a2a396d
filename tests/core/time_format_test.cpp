/*
 * Checks how seconds, dates and formats become text. TimeTexts puts Words in the place of
 * Global.GetTip for the length of a test, so the unit names in its expected strings come from the
 * short table here. formatText fills the placeholders of those words and is tested by itself at
 * the end; the clock and date tests do without the fixture.
 */
#include "core/text/time_format.h"

#include "core/text/format_text.h"
#include "engine/script/method_patch.h"

#include <gtest/gtest.h>

namespace {

// Stands for the table of texts.
struct Words : Callable {
    Value call(std::span<const Value> arguments) override
    {
        static const Map<Text, Text> words{{"p_10161", "d "},
                                           {"T_F_H_10534", "h "},
                                           {"P_S_10284", "m "},
                                           {"P_S_10285", "s"},
                                           {"T_F_H_10530", "{0}h{1}"},
                                           {"T_F_H_10531", " days"},
                                           {"T_F_H_10532", " hours"},
                                           {"T_F_H_10533", " min"},
                                           {"T_D_11225", "D"},
                                           {"T_D_11226", "H"},
                                           {"T_D_11227", "M"},
                                           {"GUARD_TIME", "soon"},
                                           {"l_10117", "{0}/{1}/{2}/{3}"}};
        // The first argument is the id of a text, the second the list of values for its
        // placeholders.
        return formatText(words.at(arguments[0].to<Text>()), arguments[1].to<ValueList>().view());
    }
};

struct TimeTexts : testing::Test {
    const Method& tip = *Registry::methods(*Registry::find("Global"), "GetTip").front().entry;

    void SetUp() override
    {
        // The patch sits in the shared registry and not in the fixture, so without TearDown later
        // tests would get these words too.
        reflect::MethodPatch::install(*Registry::find("Global"), tip, make<Words>());
    }
    void TearDown() override { reflect::MethodPatch::remove(tip); }
};

TEST_F(TimeTexts, ShowAsManyUnitsAsEachFormHas)
{
    // 90061 is 86400 + 3600 + 60 + 1, one of each unit. `units` leaves out zeros, `two` goes no
    // further than the unit after the largest, `largest` says soon below a minute, and `hours`
    // counts days as hours: 25h1. In `hours` and `single` less than a minute counts as 1.
    struct {
        int32_t seconds;
        const char *clock, *words, *units, *two, *largest, *hours, *single, *all;
    } const cases[] = {
        {0, "00:00", "00m 00", "", "0s", "soon", "0h1", "1 min", "0"},
        {59, "00:59", "00m 59", "59s", "59s", "soon", "0h1", "1 min", "00/00/00/59"},
        {60, "01:00", "01m 00", "1m ", "1m 0s", "1M", "0h1", "1 min", "00/00/01/00"},
        {3600, "01:00:00", "01h 00m 00", "1h ", "1h ", "1H", "1h0", "1 hours", "00/01/00/00"},
        {3661, "01:01:01", "01h 01m 01", "1h 1m 1s", "1h 1m ", "1H", "1h1", "1 hours",
         "00/01/01/01"},
        {90061, "1d 01:01:01", "1d 01h 01m 01", "1d 1h 1m 1s", "1d 1h ", "1D", "25h1", "1 days",
         "01/01/01/01"},
        {86400, "1d 00:00:00", "1d 00h 00m 00", "1d ", "1d ", "1D", "24h0", "1 days",
         "01/00/00/00"},
    };
    for (const auto& [seconds, clock, words, units, two, largest, hours, single, all] : cases) {
        SCOPED_TRACE(seconds);
        EXPECT_EQ(TimeFormatHelper::ConvertTime(seconds, false), clock);
        EXPECT_EQ(TimeFormatHelper::ConvertTime(seconds, true), words);
        EXPECT_EQ(TimeFormatHelper::ConvertTimeNew(seconds, false), units);
        EXPECT_EQ(TimeFormatHelper::BuildTimeString(seconds), two);
        EXPECT_EQ(TimeFormatHelper::BuildTimeString2(seconds), largest);
        EXPECT_EQ(TimeFormatHelper::Second2Display2(seconds), hours);
        EXPECT_EQ(TimeFormatHelper::Second2Display3(seconds), single);
        EXPECT_EQ(TimeFormatHelper::TimeToString(seconds), all);
    }
}

TEST(ClockTexts, KeepTheWantedParts)
{
    EXPECT_EQ(TimeFormatHelper::TimeToDisplay(5, 7, 9, true, true, true), "05:07:09");
    // Two digits are the least and not the most, so 100 stays whole.
    EXPECT_EQ(TimeFormatHelper::TimeToDisplay(100, 7, 9, true, true, false), "100:07");
    EXPECT_EQ(TimeFormatHelper::TimeToDisplay(5, 7, 9, false, false, false), "");
    // Hours that aren't wanted are dropped and not turned into minutes: 3661 gives 01:01 and not
    // 61:01.
    EXPECT_EQ(TimeFormatHelper::Second2Display(3661, false, true, true), "01:01");
}

TEST(Dates, GoToSecondsAndBack)
{
    const LocalTime date = TimeFormatHelper::StringToDateTime(" 2021-03-04 05:06:07 ");
    EXPECT_EQ(date.year, 2021);
    EXPECT_EQ(date.second, 7);
    const int32_t seconds = TimeFormatHelper::ConvertDateTimeInt(date);
    // Going to seconds and back must give the same minute, so the test needs no fixed number of
    // seconds.
    EXPECT_EQ(TimeFormatHelper::GetDateTimeFrom1970Ticks(seconds).minute, 6);
    EXPECT_EQ(TimeFormatHelper::ConvertDateTimeMilliInt(date), int64_t(seconds) * 1000);
    EXPECT_EQ(TimeFormatHelper::Time2(seconds), "5:6:7");
    // A text that is no date gives the present time. The year alone is compared, as the clock goes
    // on between the two calls.
    EXPECT_EQ(TimeFormatHelper::StringToDateTime("no date").year, Clock::local().year);
}

TEST(Formats, FillPlaceholdersAndLeaveTheRest)
{
    const std::array<Value, 2> arguments{"勇士", 7};
    // Doubled braces stand for a single one. A number without an argument, a name and an open
    // brace stay as written.
    const std::pair<const char*, const char*> cases[] = {
        {"{0} has {1}", "勇士 has 7"}, {"{1}{1}", "77"}, {"{{0}}", "{0}"},
        {"{2} {x} {", "{2} {x} {"},    {"", ""},         {"{}", "{}"},
    };
    for (const auto& [format, text] : cases)
        EXPECT_EQ(formatText(format, arguments), text);
}

TEST(Formats, GiveNumbersTheWantedDigits)
{
    const std::array<Value, 5> arguments{2.5f, 1234567.125, 7, -3, "4.5"};
    // Halves are rounded away from zero: 2.5 gives 3, and .125 gives .13. The minus sign isn't
    // counted as a digit, so -3 becomes -03. The text 4.5 ignores its format, and an unknown
    // format leaves the number plain.
    const std::pair<const char*, const char*> cases[] = {
        {"{0:F2} / {1:F2} MB", "2.50 / 1234567.13 MB"}, {"{0:F0} {2:F1}", "3 7.0"},
        {"{0:0.0} {0:0.##} {2:0.#}", "2.5 2.5 7"},      {"{2:D2}:{2:00}:{3:00}", "07:07:-03"},
        {"{4:F2} {2:unknown} {5:F2}", "4.5 7 {5:F2}"},
    };
    for (const auto& [format, text] : cases)
        EXPECT_EQ(formatText(format, arguments), text);
}

}
