/*
 * Turns a quality, a panel colour, a name or a number into a Color for a widget or a tag for a
 * text. Most of it is lookup in constant tables through rowOf(), which sends numbers outside a
 * table to row 0, so a bad number gives a fallback and not a read past the end. The tables for
 * words hold whole tags, with null where there is no colour, and colored() turns that null into an
 * empty text. The methods keep no state and can be called in any order.
 */
#include "ui/color_format_helper.h"

#include "core/diagnostics/log.h"
#include "core/global.h"

#include <charconv>

namespace {

// A colour of panels as a value for widgets and as digits for a tag in a text. The tables are
// indexed by PanelColor and NewPanelColor; the first row stands for an unknown colour.
struct PanelShade {
    // The number and the digits are stored apart and can differ: row 4 gives widgets 0xeef620 but
    // texts d56229. A change to one doesn't reach the other.
    uint32_t value;
    const char* text;
};
// The row is the enumerator's value, not the number in its name: purple_light_20 has the value 12
// and so takes 0xc82aed. A new enumerator needs its row at the same position.
constexpr PanelShade panelColors[] = {
    {0xffffff, "ffffff"}, {0x927a47, "927a47"}, {0x954b24, "954b24"}, {0x2073e3, "2073e3"},
    {0xeef620, "d56229"}, {0x06a611, "06a611"}, {0xcb0a05, "f0451e"}, {0xabaaa9, "abaaa9"},
    {0xf2edd4, "f2edd4"}, {0xc6b080, "c6b080"}, {0xb241cd, "b241cd"}, {0x613717, "613717"},
    {0xc82aed, "c82aed"}, {0xffffff, "ffffff"}, {0xdfd1ab, "dfd1ab"}, {0x4ae263, "4ae263"},
    {0x32a6df, "32a6df"}, {0xdfae29, "dfae29"}, {0xb241cd, "b241cd"}, {0xabaaa9, "abaaa9"},
    {0xd8dd4b, "d8dd4b"}, {0xd56229, "d56229"}, {0x5c3111, "5c3111"}, {0xf07f01, "f07f01"},
    {0xf91e73, "f91e73"},
};
// Row 0 has no digits, so an unknown colour gives an empty text, or "[]" when the whole tag is
// wanted.
constexpr PanelShade newPanelColors[] = {
    {0xffffff, ""},         {0xffffff, "ffffff"},   {0xb2c6e7, "381414FF"}, {0x9dd7ff, "9ed7ff"},
    {0xcb0a05, "CB0A05FF"}, {0xfbb113, "FF5501FF"}, {0x078707, "078707FF"}, {0xffde6f, "ffde6f"},
    {0x49b4ff, "49b4ff"},   {0xff60ee, "ff60ee"},   {0xba4eff, "ba4eff"},   {0x492400, "492400"},
    {0x0065fc, "0065fc"},   {0x213847, "213847"},   {0xffe398, "ffe398"},   {0x013052, "013052"},
};

// Here the row is the number in the colour's name, so 20 gives "[c82aed]". The nulls from 12 to 19
// fill the gap in those names; without them the later colours would move to wrong numbers.
constexpr const char* wordColors[] = {
    nullptr,    "[927a47]", "[954b24]", "[2073e3]", "[eef620]", "[06a611]", "[f0451e]", "[abaaa9]",
    "[f2edd4]", "[c6b080]", "[b241cd]", "[613717]", nullptr,    nullptr,    nullptr,    nullptr,
    nullptr,    nullptr,    nullptr,    nullptr,    "[c82aed]", "[ffffff]", "[dfd1ab]", "[4ae263]",
    "[32a6df]", "[dfae29]", "[b241cd]", "[abaaa9]", "[d8dd4b]", "[d56229]", "[5c3111]",
};
// Number 16 has a tag here although NewPanelColor ends at 15.
constexpr const char* newWordColors[] = {
    nullptr,    "[ffffff]", "[b2c6e7]", "[9ed7ff]", "[CB0A05]", "[fbb113]",
    "[078707]", "[ffde6f]", "[49b4ff]", "[ff60ee]", "[ba4eff]", "[492400]",
    "[0065fc]", "[213847]", "[ba4eff]", "[013052]", "[381414]",
};

struct QualityShade {
    const char* tag;
    uint32_t value;
    const char* nameKey;
};
constexpr QualityShade qualityColors[] = {
    {"[FFFFFF]", 0xffffff, "C_F_H_10521"}, {"[078707]", 0x078707, "C_F_H_10522"},
    {"[0264d2]", 0x0264d2, "C_F_H_10523"}, {"[bb11c2]", 0xbb11c2, "C_F_H_10524"},
    {"[ff5501]", 0xff5501, "C_F_H_10525"}, {"[cb0a05]", 0xcb0a05, "C_F_H_10526"},
    {"[EC1D7E]", 0xec1d7e, "C_F_H_10521"},
};
// Takes the place of row 1 when a light shade is wanted; the other qualities look the same either
// way.
constexpr QualityShade lightGreen = {"[0EFF43]", 0x0eff43, "C_F_H_10522"};

constexpr struct {
    std::string_view name;
    Color color;
} namedColors[] = {
    {"red", {1, 0, 0}},     {"green", {0, 1, 0}},
    {"blue", {0, 0, 1}},    {"yellow", {1, 0.92156863f, 0.015686275f}},
    {"cyan", {0, 1, 1}},    {"black", {0, 0, 0}},
    {"grey", {.5, .5, .5}}, {"gray", {.5, .5, .5}},
};

template<class Row, size_t size>
const Row& rowOf(const Row (&table)[size], int64_t number)
{
    // With the 7 rows of qualityColors, 6 gives the last row, while 7 and -1 both give row 0. The
    // 64-bit number lets enumerators and int32_t values share this one check.
    return table[number > 0 && number < int64_t(size) ? number : 0];
}

const QualityShade& shadeOf(int32_t quality, bool light)
{
    return light && quality == 1 ? lightGreen : rowOf(qualityColors, quality);
}

Text digitsOrTag(const char* digits, bool isTag)
{
    // Starting with a Text makes the plus signs join strings; two plain character pointers can't
    // be added.
    return isTag ? Text("[") + digits + "]" : digits;
}

Text colored(const Text& word, const char* tag)
{
    // An empty word is only logged and still gets its tags. A missing tag is different: the word
    // is dropped and the caller gets an empty text.
    if (word.empty())
        LoggerHelper::Debug("font 为空");
    if (tag)
        return tag + word + "[-]";
    LoggerHelper::Debug("无此颜色 ，如需要请加入");
    return {};
}

}

Text ColorFormatHelper::GetHexColorByQuality(int32_t quality, bool light)
{
    return shadeOf(quality, light).tag;
}

Color ColorFormatHelper::GetRBGColorByQuality(int32_t quality, bool light)
{
    return Color::fromHex(shadeOf(quality, light).value);
}

Text ColorFormatHelper::GetColorNameByQuality(int32_t quality)
{
    // The light shade needs no parameter here, since both greens have the same name key.
    return Global::GetTip(rowOf(qualityColors, quality).nameKey);
}

Color ColorFormatHelper::GetPanelColor(PanelColor color)
{
    return Color::fromHex(rowOf(panelColors, int64_t(color)).value);
}

Text ColorFormatHelper::GetPanelColorStr(PanelColor color, bool hasChar)
{
    return digitsOrTag(rowOf(panelColors, int64_t(color)).text, hasChar);
}

Color ColorFormatHelper::NewGetPanelColor(NewPanelColor color)
{
    return Color::fromHex(rowOf(newPanelColors, int64_t(color)).value);
}

Text ColorFormatHelper::NewGetPanelColorStr(NewPanelColor color, bool hasChar)
{
    return digitsOrTag(rowOf(newPanelColors, int64_t(color)).text, hasChar);
}

Text ColorFormatHelper::ChangeSingleColor(const Text& font, int32_t Sharp)
{
    return colored(font, rowOf(wordColors, Sharp));
}

Text ColorFormatHelper::NewChangeSingleColor(const Text& font, int32_t Sharp)
{
    return colored(font, rowOf(newWordColors, Sharp));
}

bool ColorFormatHelper::isRightFontColor(int32_t)
{
    return true;
}

Color ColorFormatHelper::GetDefaultColor()
{
    return Color::fromHex(0x633a14);
}

Text ColorFormatHelper::GetDefaultColorHex()
{
    return "[633a14]";
}

Color ColorFormatHelper::GetEnoughColor(bool is_enough)
{
    return Color::fromHex(is_enough ? 0x078707 : 0xcb0a05);
}

Text ColorFormatHelper::GetEnoughColorHex(bool is_enough, bool is_dark)
{
    // The shade for dark grounds exists only for the green; "not enough" is the same red with
    // either value of is_dark.
    if (!is_enough)
        return "[CB0A05]";
    return is_dark ? "[43ba27]" : "[0EFF43]";
}

Text ColorFormatHelper::GetActiveAttrLabHexColor(bool active)
{
    return active ? "[381414FF]" : "[515050FF]";
}

Color ColorFormatHelper::GetActiveAttrLabColor(bool active)
{
    return Color::fromHex(active ? 0x381414 : 0x515050);
}

Color ColorFormatHelper::GetActiveAttrLabColor_2(bool active)
{
    // Differs from GetActiveAttrLabColor() only in the active colour, which is green here.
    return Color::fromHex(active ? 0x078707 : 0x515050);
}

Text ColorFormatHelper::GetAttrTypeColorHex()
{
    return "[633a14]";
}

Text ColorFormatHelper::GetAttrValueColorHex()
{
    return "[B87C50]";
}

Text ColorFormatHelper::GetAttrValueColorRedHex()
{
    return "[CB0A05]";
}

Text ColorFormatHelper::GetAttrAddValueColorHex()
{
    return "[43ba27]";
}

Color ColorFormatHelper::GetColor(const Text& color)
{
    // The comparison is exact, so "Red" doesn't match "red" and falls through to the default
    // colour.
    for (const auto& [name, value] : namedColors)
        if (name == color)
            return value;
    return {};
}

Color ColorFormatHelper::CreateColor(int32_t r, int32_t g, int32_t b, int32_t a)
{
    // The parts are not clamped: 255 becomes 1 and 51 becomes 0.2, but 510 would become 2.
    return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
}

Color ColorFormatHelper::ParseColorByStr(const Text& strColor)
{
    uint32_t color = 0;
    const char* const end = strColor.data() + strColor.size();
    // The whole text must be hexadecimal digits. An empty text, a leading "#" or "0x", or a number
    // beyond 32 bits throws a Fault, because nothing is read, something is left over or the value
    // doesn't fit.
    if (const auto read = std::from_chars(strColor.data(), end, color, 16);
        read.ec != std::errc() || read.ptr != end)
        throw Fault("'" + strColor + "' is no colour");
    return ParseColorByInt(int32_t(color));
}

Color ColorFormatHelper::ParseColorByInt(int32_t color)
{
    // Keeps the low 24 bits, so a leading alpha is dropped: "FF633a14" gives 0x633a14. With the
    // alpha at the end, "633a14FF" would give 0x3a14ff.
    return Color::fromHex(uint32_t(color) & 0xffffff);
}

namespace LogicLibrary {

Text FontColor::ChangeSingleColor(const Text& font, int32_t Sharp)
{
    return ColorFormatHelper::ChangeSingleColor(font, Sharp);
}

Text FontColor::ChangeMoreColor(const Text& font, int32_t SharpFoward, int32_t, int32_t)
{
    return ChangeSingleColor(font, SharpFoward);
}

bool FontColor::isRightFontColor(int32_t)
{
    return true;
}

}
