/*
 * Splits the texts in table rows into lists and turns their entries into numbers. entries() does
 * the splitting for all the others; numbers() and pairsOf() then convert each piece and drop what
 * doesn't convert, so their results can be shorter than the text's list and positions in them may
 * shift.
 */
#include "config/table_text.h"

#include "core/text/parse.h"

// The smallest int64_t stands for a failed parse, so that value itself counts as no number. A
// number too large for Integer is left out, not cut down.
template<class Integer>
static std::optional<Integer> toNumber(const Text& text)
{
    constexpr int64_t none = std::numeric_limits<int64_t>::min();
    const int64_t number = BQUtil::ParseInt64(text, none);
    if (number == none || !std::in_range<Integer>(number))
        return {};
    return Integer(number);
}

// Reads the value of an attribute. If it has decimals it is rounded; a whole number stays exact,
// however large.
static std::optional<int64_t> toRounded(const Text& text)
{
    if (const auto whole = toNumber<int64_t>(text))
        return whole;
    // Infinity marks a failed parse and fails the comparison below, as does NaN. The limit lies
    // just under the largest int64_t, about 9.22e18, so llround can't overflow. A value of 2.5
    // becomes 3.
    constexpr double none = std::numeric_limits<double>::infinity(), most = 9e18;
    const double number = StringExpand::BQToDouble(text, none);
    return std::abs(number) < most ? std::optional(std::llround(number)) : std::nullopt;
}

// Parts after the second are ignored, so "4001;3;9" gives the pair 4001 and 3.
template<class Pair, auto toValue>
static List<Pair> pairsOf(const Text& text, char separator, char within)
{
    List<Pair> result;
    for (const Text& entry : TableText::entries(text, separator)) {
        const List<Text> values = TableText::entries(entry, within);
        if (values.size() < 2)
            continue;
        const auto key = toNumber<decltype(Pair::_key)>(values[0]);
        const auto value = toValue(values[1]);
        if (key && value)
            result.add({*key, *value});
    }
    return result;
}

List<Text> TableText::entries(const Text& text, char separator)
{
    List<Text> result;
    if (text.empty() || text == "0")
        return result;
    for (size_t start = 0; start != Text::npos;) {
        const size_t end = text.find(separator, start);
        // After the last separator end is npos, and the huge count makes substr take the rest. A
        // separator at the very end therefore gives one more, empty entry.
        result.add(text.substr(start, end - start));
        start = end == Text::npos ? end : end + 1;
    }
    return result;
}

List<int32_t> TableText::numbers(const Text& text, char separator)
{
    List<int32_t> result;
    for (const Text& entry : entries(text, separator))
        if (const auto number = toNumber<int32_t>(entry))
            result.add(*number);
    return result;
}

List<DBVector2> TableText::pairs(const Text& text, char separator, char within)
{
    return pairsOf<DBVector2, toNumber<int32_t>>(text, separator, within);
}

List<DBVectorL2> TableText::longPairs(const Text& text, char separator, char within)
{
    return pairsOf<DBVectorL2, toRounded>(text, separator, within);
}

Text TableText::inRange(const Text& text, int32_t number)
{
    for (const Text& group : entries(text, '#')) {
        const List<Text> parts = entries(group, '*');
        // An empty group has no parts, so parts[0] must not be touched then.
        const List<int32_t> range = parts.empty() ? List<int32_t>() : numbers(parts[0], '-');
        if (parts.size() == 2 && range.size() == 2 && range[0] <= number && number <= range[1])
            return parts[1];
    }
    return {};
}
