#pragma once

#include "engine/names.h"

// Texts as the interface needs them.
class StringHelper {
public:
    static constexpr float buffScale = 100;  // of the percentages that statuses carry

    // Joining and splitting.
    static void AddString(const Value& s, Text& builder);
    static Text BuildString(const ValueList& args);
    static Text BuildString(Text& builder, const ValueList& args);  // appends, and gives it all
    static Text BuildStringFormat(const Text& baseStr, const ValueList& args);  // into {0}, {1}
    template<class... Args>
    static Text BuildString(const Args&... args)
    {
        return BuildString(ValueList{Value(args)...});
    }
    template<class... Args>
    static Text BuildStringFormat(const Text& baseStr, const Args&... args)
    {
        return BuildStringFormat(baseStr, ValueList{Value(args)...});
    }
    static Text GetAttackValueString(int64_t min_value, int64_t max_value);
    static List<Text> SplitString(const Text& src, char c);  // without empty parts
    static Text CorverToUTF8(const Text& str);               // damaged characters become U+FFFD

    // Widths: a Chinese character is as wide as two letters.
    static bool isCNPunc(int32_t ch);
    static int32_t GetCharNum(const Text& input);
    static Text SubCNstring(const Text& input, int32_t length);  // as much as fits that width
    static Text AddAttributeNameWithSpace(const Text& str);      // two characters as wide as four

    // Keys and names.
    static Text RemoveNumber(const Text& key);
    static Text RemoveNotNumber(const Text& key);
    static Text RemoveLastNum(const Text& key);
    static Text EraseNumStr(const Text& origin);  // keeps the letters that it begins with
    static Text GetShortName(const Text& name);   // without the tag of the server
    static Text GetEnglishIconNameByQuality(int32_t quality);

    // Descriptions. "|2" is the second number, "#2" a hundredth of it, "{120}" a total level.
    static Text ReplaceDesc(const Text& desc, const List<int64_t>& param);
    static Text ReplaceDesc(const Text& desc, const List<Text>& param);  // "@2" is the second text

    // Large numbers, in ten thousands and hundred millions.
    static Text IntToCommaString(int64_t num);  // 1,234,567
    static Text GetShortNum(int64_t num);       // 12万 and 1.23亿: the rest is cut off
    static Text GetMoneyShortNum(int64_t num);  // 12.30万, so that a small purchase shows
    static Text GetExpShortNum(int64_t num);
    static Text ParseNumber(double number);  // 12.3万 and 1.2亿: to the nearest
};
