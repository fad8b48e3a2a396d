/*
 * Checks two text helpers that scripts depend on, one that words a duration and one that cuts a
 * marked part from a string.
 */
#include "activities/daily/daily_panel.h"
#include "activities/welfare/gifts/gift_code.h"
#include "activities/wheels/lucky_wheel.h"
#include "tests/kit/screen.h"

namespace {

using ScriptTexts = Screen;

TEST_F(ScriptTexts, TimesAndPartsOfTextsAreReadAsScriptsExpectThem)
{
    const std::pair<int32_t, const char*> times[] = {
        {60, ""},          {61, "02M"},         {3600, "01M"},        {3601, "01H01M"},
        {86399, "23H60M"}, {86400, "1D00H01M"}, {180000, "2D02H01M"},
    };
    for (const auto& [seconds, text] : times)
        EXPECT_EQ(XingYunZhuanPanData::GetTimeStr(seconds), text) << seconds;

    const auto code = make<CDKeyData>();
    // The cut runs from the first opening mark to the last closing one, so both groups stay
    // together.
    EXPECT_EQ(code->GetJsonText("x{a}{b}y", "{", "}"), "{a}{b}");
    for (const char* source : {"", "}{", "a}", "{a"})
        EXPECT_EQ(code->GetJsonText(source, "{", "}"), "") << source;
}

}
