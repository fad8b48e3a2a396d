#pragma once

#include "engine/names.h"

// Texts as the interface needs them.
class StringHelper {
public:
    static inline float buffScale = 100;  // statuses give percentages in hundredths

    // Joining and splitting.
    static void AddString(const Value& s, Text& builder);
    static Text BuildString(const ValueList& args);
    // Appends the arguments to builder, and returns all of it.
    static Text BuildString(Text& builder, const ValueList& args);
    // Puts the arguments into {0}, {1} and so on.
    static Text BuildStringFormat(const Text& baseStr, const ValueList& args);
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
    static Text SubCNstring(const Text& input, int32_t length);  // as much as fits the width
    static Text AddAttributeNameWithSpace(const Text& str);  // makes two characters as wide as four

    // Keys and names.
    static Text RemoveNumber(const Text& key);
    static Text RemoveNotNumber(const Text& key);
    static Text RemoveLastNum(const Text& key);
    static Text EraseNumStr(const Text& origin);  // keeps the letters at its beginning
    static Text GetShortName(const Text& name);   // without the tag and the number of the server
    static Text GetEnglishIconNameByQuality(int32_t quality);

    // Descriptions. In them "|2" stands for the second number, "#2" for a hundredth of it, and
    // "{120}" for a total level.
    static Text ReplaceDesc(const Text& desc, const List<int64_t>& param);
    // In these "@2" stands for the second text.
    static Text ReplaceDesc(const Text& desc, const List<Text>& param);

    // Large numbers, in ten thousands and hundred millions.
    static Text IntToCommaString(int64_t num);  // 1,234,567
    static Text GetShortNum(int64_t num);       // 12万 and 1.23亿: the rest is cut off
    static Text GetMoneyShortNum(int64_t num);  // 12.30万, so that a small purchase shows
    static Text GetExpShortNum(int64_t num);
    static Text ParseNumber(double number);  // 12.3万 and 1.2亿: to the nearest
};
