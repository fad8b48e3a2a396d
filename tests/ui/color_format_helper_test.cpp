/*
 * Checks the texts and colours that ColorFormatHelper returns for numbers, names and hexadecimal
 * strings. The calls need no screen and share no state, so the cases can stand in any order.
 */
#include "ui/color_format_helper.h"

#include "engine/base/fault.h"

#include <gtest/gtest.h>

// The game has several lists of colours, and the same number names another colour in each.
TEST(ColorFormatHelper, KeepsItsTablesApart)
{
    // Numbers outside a table end differently and callers see the difference. NewChangeSingleColor
    // with 17 loses the text as well and returns "", GetPanelColorStr with 25 falls back to white,
    // and NewGetPanelColorStr with -1 returns empty brackets. An empty text within the table still
    // gets its tags.
    const struct {
        Text color;
        const char* wanted;
    } cases[] = {
        {ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::blue_dark_2, true), "[381414FF]"},
        {ColorFormatHelper::NewChangeSingleColor("x", 2), "[b2c6e7]x[-]"},
        {ColorFormatHelper::NewChangeSingleColor("x", 14), "[ba4eff]x[-]"},
        {ColorFormatHelper::NewChangeSingleColor("x", 16), "[381414]x[-]"},
        {ColorFormatHelper::NewChangeSingleColor("x", 17), ""},
        {ColorFormatHelper::GetPanelColorStr(PanelColor::yellow_light_4), "d56229"},
        {ColorFormatHelper::GetPanelColorStr(PanelColor::pink_32), "f91e73"},
        {ColorFormatHelper::GetPanelColorStr(PanelColor(0), true), "[ffffff]"},
        {ColorFormatHelper::GetPanelColorStr(PanelColor(25), true), "[ffffff]"},
        {ColorFormatHelper::NewGetPanelColorStr(NewPanelColor(-1), true), "[]"},
        {ColorFormatHelper::ChangeSingleColor("x", 4), "[eef620]x[-]"},
        {ColorFormatHelper::ChangeSingleColor("x", 12), ""},
        {ColorFormatHelper::ChangeSingleColor("", 20), "[c82aed][-]"},
        {ColorFormatHelper::ChangeSingleColor("x", 30), "[5c3111]x[-]"},
        {ColorFormatHelper::ChangeSingleColor("x", 31), ""},
        {ColorFormatHelper::GetHexColorByQuality(1, true), "[0EFF43]"},
        {ColorFormatHelper::GetHexColorByQuality(7), "[FFFFFF]"},
    };
    for (const auto& [color, wanted] : cases)
        EXPECT_EQ(color, wanted);
    // The same name gives d56229 as a string above but eef620 here, so the two functions cannot
    // replace each other.
    EXPECT_EQ(ColorFormatHelper::GetPanelColor(PanelColor::yellow_light_4),
              Color::fromHex(0xeef620));
}

TEST(ColorFormatHelper, ReadsHexadecimalColours)
{
    // Of eight digits the first two are not part of red, green and blue: FF102030 is the colour
    // 102030.
    EXPECT_EQ(ColorFormatHelper::ParseColorByStr("FF102030"), Color::fromHex(0x102030));
    // A text with other letters is a Fault, not a default colour.
    EXPECT_THROW(ColorFormatHelper::ParseColorByStr("12zz"), Fault);
}
