/*
 * Splits, measures, cuts and fills in texts for the interface, and writes large numbers briefly.
 * Work on single characters goes through wide and narrow, since a character may take several bytes
 * in UTF-8, while searches for ASCII signs stay on the bytes. Numbers in a description pass
 * through fillPlaceholders twice and then through fillLevel, an order that lets a placeholder
 * stand inside the braces of a level. The words for units and the pattern of a server's tag are
 * looked up with Global::GetTip at each call.
 */
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // a false alarm in <regex> with sanitizers

#include "core/text/string_helper.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/server_tag.h"
#include "engine/base/utf8.h"

#include <fmt/format.h>

#include <regex>

// Gives one element to each character, so that size, index and back mean characters. nextCharacter
// moves `at` on, which is why the loop has no step of its own.
static std::wstring wide(const Text& text)
{
    std::wstring characters;
    for (size_t at = 0; at < text.size();)
        characters += wchar_t(nextCharacter(text, at));
    return characters;
}

static Text narrow(const std::wstring& characters)
{
    Text text;
    for (const wchar_t character : characters)
        appendCharacter(text, char32_t(character));
    return text;
}

void StringHelper::AddString(const Value& s, Text& builder)
{
    builder += textOf(s);
}

Text StringHelper::BuildString(const ValueList& args)
{
    Text builder;
    return BuildString(builder, args);
}

Text StringHelper::BuildString(Text& builder, const ValueList& args)
{
    for (const Value& argument : args)
        AddString(argument, builder);
    return builder;
}

Text StringHelper::BuildStringFormat(const Text& baseStr, const ValueList& args)
{
    return formatText(baseStr, args.view());
}

Text StringHelper::GetAttackValueString(int64_t min_value, int64_t max_value)
{
    return fmt::format("{}-{}", min_value, max_value);
}

// Empty parts vanish, so a part's index doesn't tell how many separators stood before it: "a##b"
// gives "a" and "b", and a text of separators gives an empty list.
List<Text> StringHelper::SplitString(const Text& src, char c)
{
    List<Text> parts;
    for (size_t start = 0; start < src.size();) {
        // Behind the last separator find returns npos. The minimum makes that the end of the text,
        // so the last part is kept and the next start ends the loop.
        const size_t end = std::min(src.find(c, start), src.size());
        if (end > start)
            parts.add(src.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

// Decoding and encoding again changes nothing in a sound text; only damaged bytes come out
// different.
Text StringHelper::CorverToUTF8(const Text& str)
{
    return narrow(wide(str));
}

bool StringHelper::isCNPunc(int32_t ch)
{
    return (ch >= 0x3001 && ch <= 0x3003) || (ch >= 0x301D && ch <= 0x301F);
}

static int32_t widthOf(wchar_t character)
{
    const bool isChinese =
        (character >= 0x4E00 && character <= 0x9FA5) || StringHelper::isCNPunc(character);
    const bool takesTwoUnits = character > 0xFFFF;  // limits are counted in units of 16 bits
    return isChinese || takesTwoUnits ? 2 : 1;
}

int32_t StringHelper::GetCharNum(const Text& input)
{
    int32_t width = 0;
    for (const wchar_t character : wide(input))
        width += widthOf(character);
    return width;
}

// Stops at the first character that doesn't fit, even if a narrower one follows. With "中a文" and a
// length of 4, one unit is left after "中a", so "文" ends the loop. A length of 0 or less gives an
// empty text.
Text StringHelper::SubCNstring(const Text& input, int32_t length)
{
    std::wstring fitting;
    for (const wchar_t character : wide(input)) {
        length -= widthOf(character);
        if (length < 0)
            break;
        fitting += character;
    }
    return narrow(fitting);
}

// Counts characters, not bytes, and pads only names of two or three; others come back unchanged.
Text StringHelper::AddAttributeNameWithSpace(const Text& str)
{
    const std::wstring name = wide(str);
    if (name.size() == 2)
        return narrow({name[0]}) + "      " + narrow({name[1]});
    if (name.size() == 3)
        return narrow({name[0]}) + "  " + narrow({name[1]}) + " " + narrow({name[2]});
    return str;
}

// Knows the digits of every script. Each script has its ten digits in a row, of which this lists
// the zeros.
static bool isDigit(wchar_t character)
{
    static constexpr wchar_t zeros[] = {
        0x0030, 0x0660, 0x06F0, 0x07C0, 0x0966, 0x09E6, 0x0A66, 0x0AE6, 0x0B66, 0x0BE6,
        0x0C66, 0x0CE6, 0x0D66, 0x0DE6, 0x0E50, 0x0ED0, 0x0F20, 0x1040, 0x1090, 0x17E0,
        0x1810, 0x1946, 0x19D0, 0x1A80, 0x1A90, 0x1B50, 0x1BB0, 0x1C40, 0x1C50, 0xA620,
        0xA8D0, 0xA900, 0xA9D0, 0xA9F0, 0xAA50, 0xABF0, 0xFF10,
    };
    return std::ranges::any_of(
        zeros, [&](wchar_t zero) { return character >= zero && character <= zero + 9; });
}

// Takes digits out wherever they stand: "a1b23" gives "ab", where RemoveNotNumber gives "123" and
// RemoveLastNum "a1b".
Text StringHelper::RemoveNumber(const Text& key)
{
    std::wstring rest = wide(key);
    std::erase_if(rest, isDigit);
    return narrow(rest);
}

Text StringHelper::RemoveNotNumber(const Text& key)
{
    std::wstring rest = wide(key);
    std::erase_if(rest, std::not_fn(isDigit));
    return narrow(rest);
}

Text StringHelper::RemoveLastNum(const Text& key)
{
    std::wstring rest = wide(key);
    while (!rest.empty() && isDigit(rest.back()))
        rest.pop_back();
    return narrow(rest);
}

// Works on bytes, which can't split a character: no byte of a longer UTF-8 character equals an
// ASCII letter, so the cut comes before it. "icon12a" gives "icon".
Text StringHelper::EraseNumStr(const Text& origin)
{
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    return {origin.begin(), std::ranges::find_if_not(origin, isLetter)};
}

// Finds the first match of the pattern, and removes that text wherever it stands. Names longer than
// a line of chat stay as they are, because the search needs a piece of the stack for each
// character.
static void removeMatched(std::wstring& name, const std::wstring& pattern)
{
    constexpr size_t longest = 1024;
    std::wsmatch found;
    // An empty match has to return here, because the loop below would find the empty text at the
    // same place forever.
    if (name.size() > longest || !std::regex_search(name, found, std::wregex(pattern)) ||
        found.length() == 0)
        return;
    // A copy, since the match only points into the name, which the loop changes.
    const std::wstring tag = found.str();
    // The position stays where a tag was erased, so a second one right behind it is found too.
    for (size_t at = 0; (at = name.find(tag, at)) != name.npos;)
        name.erase(at, tag.size());
}

// The search for brackets spares most plain names a regular expression. Only the text of the first
// match goes: "a(1)b(2)" becomes "ab(2)".
Text StringHelper::GetShortName(const Text& name)
{
    std::wstring rest = wide(name);
    const auto holds = [&](wchar_t open, wchar_t close) {
        return rest.find(open) != rest.npos && rest.find(close) != rest.npos;
    };
    if (holds(L'【', L'】'))
        removeMatched(rest, wide(Global::GetTip("S_H_10527")));
    if (holds(L'(', L')'))
        removeMatched(rest, LR"(\((\d+)\))");
    return narrow(rest);
}

Text withoutServerTag(const Text& name)
{
    std::wstring rest = wide(name);
    removeMatched(rest, wide(Global::GetTip("S_H_10527")));
    return narrow(rest);
}

Text StringHelper::GetEnglishIconNameByQuality(int32_t quality)
{
    static constexpr const char* icons[] = {"img_b1", "img_a1", "img_s1", "img_ss1", "img_ur2"};
    // Qualities run from 1 to 5, one more than the index. Others give an empty name.
    return quality >= 1 && quality <= std::ssize(icons) ? icons[quality - 1] : "";
}

// Puts the values in the place of their placeholders, which are the mark and a number. The longest
// number that has a value counts: with twelve values "@12" is the twelfth, with three it is the
// first and a "2".
static Text fillPlaceholders(const Text& desc, char mark, const List<Text>& values)
{
    // Filled values go to a separate text, so a mark inside a value isn't read again in the same
    // pass.
    Text filled;
    for (size_t at = 0; at < desc.size();) {
        int number = 0;
        size_t end = at + 1;
        // Counts on desc[size()] being readable and no digit, as the closing null of a std::string
        // is, when the mark comes last.
        for (; desc[at] == mark && desc[end] >= '0' && desc[end] <= '9'; ++end) {
            const int longer = number * 10 + (desc[end] - '0');
            // A leading zero ends the number, so "@0" stays as written. The upper bound also keeps
            // a long row of digits from overflowing.
            if (longer == 0 || longer > values.size())
                break;
            number = longer;
        }
        if (number > 0)
            filled += values[number - 1];
        else
            filled += desc[at];
        // After a placeholder this skips the mark and the digits used; otherwise it is the next
        // byte.
        at = end;
    }
    return filled;
}

static Text fillLevel(const Text& desc)
{
    const size_t open = desc.find('{'), close = desc.find('}');
    // Without a "{" open is npos, which is larger than any close, so the second test covers that
    // case as well.
    if (close == desc.npos || close < open)
        return desc;
    const Text level = desc.substr(open + 1, close - open - 1);
    // Replaces by text, so the same level is filled in wherever it is repeated, while a second,
    // different one stays.
    return replaceAll(desc, "{" + level + "}",
                      Global::GetTotalLevelString(BQUtil::ParseInt64(level), true));
}

// The level has to come last: with 120 as the first value, "{|1}" first becomes "{120}" and only
// then a level. For "#" the value is divided by buffScale, so at 100 a value of 250 counts as 2.5.
Text StringHelper::ReplaceDesc(const Text& desc, const List<int64_t>& param)
{
    List<Text> hundredths, wholes;
    for (const int64_t value : param) {
        hundredths.add(decimalText(float(value) / buffScale, 0, 1));
        wholes.add(std::to_string(value));
    }
    return fillLevel(fillPlaceholders(fillPlaceholders(desc, '#', hundredths), '|', wholes));
}

Text StringHelper::ReplaceDesc(const Text& desc, const List<Text>& param)
{
    return fillPlaceholders(desc, '@', param);
}

Text StringHelper::IntToCommaString(int64_t num)
{
    Text text = std::to_string(num);
    // Keeps a comma from following the minus: in "-123456" one goes in at 4, and 1 is no longer
    // greater than firstDigit, which gives "-123,456".
    const int firstDigit = num < 0 ? 1 : 0;
    for (int at = int(text.size()) - 3; at > firstDigit; at -= 3)
        text.insert(size_t(at), ",");
    return text;
}

static constexpr int64_t tenThousand = 10'000, hundredMillion = 100'000'000;
static constexpr int64_t shortenedFrom = 100'000, expShortenedFrom = 10'000'000;
static constexpr const char *tenThousandWord = "S_H_10529", *hundredMillionWord = "S_H_10528";

// Negative numbers fall under the first limit, and are written in full whatever their size.
Text StringHelper::GetShortNum(int64_t num)
{
    if (num < shortenedFrom)
        return std::to_string(num);
    if (num < hundredMillion)
        return std::to_string(num / tenThousand) + Global::GetTip(tenThousandWord);
    // Whole division cuts instead of rounding: 123,456,789 gives 123 hundredths, written as
    // "1.23".
    const int64_t hundredths = num / (hundredMillion / 100);
    return fmt::format("{}.{:02}", hundredths / 100, hundredths % 100) +
           Global::GetTip(hundredMillionWord);
}

Text StringHelper::GetMoneyShortNum(int64_t num)
{
    // The two decimals of the number in ten thousands: 123,000 / 100 is 1230, and its last two
    // digits give "12.30". For 120,050 they are 0, so GetShortNum writes a plain 12.
    const int64_t hundredths = num / (tenThousand / 100) % 100;
    if (num < shortenedFrom || num >= hundredMillion || hundredths == 0)
        return GetShortNum(num);
    return fmt::format("{}.{:02}", num / tenThousand, hundredths) + Global::GetTip(tenThousandWord);
}

// Has no step for hundred millions, so 250,000,000 is written as 25000 ten thousands.
Text StringHelper::GetExpShortNum(int64_t num)
{
    if (num < expShortenedFrom)
        return std::to_string(num);
    return std::to_string(num / tenThousand) + Global::GetTip(tenThousandWord);
}

// Rounds where GetShortNum cuts: 187,600 gives 18.8 here and 18 there. The unit is chosen before
// the rounding.
Text StringHelper::ParseNumber(double number)
{
    if (number >= hundredMillion)
        return decimalText(float(number) / hundredMillion, 1, 1) +
               Global::GetTip(hundredMillionWord);
    if (number >= shortenedFrom)
        return decimalText(float(number) / tenThousand, 1, 1) + Global::GetTip(tenThousandWord);
    return textOf(number);
}
