/*
 * Turns values into text for players. formatText walks through the format and hands each argument
 * with its form to the second textOf, which rounds and pads numbers by a digit pattern and leaves
 * the rest to the plain textOf. Patterns and decimalText share `rounded`, so both round halves
 * away from zero.
 */
#include "core/text/format_text.h"

#include "core/text/json.h"
#include "core/text/parse.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

Text textOf(const Value& value)
{
    switch (value.kind()) {
    case Kind::None: return {};
    case Kind::Text: return value.exact<Text>();
    case Kind::Bool: return value.exact<bool>() ? "True" : "False";
    // Seven significant digits hide the inexact tail of a float, so 0.1f gives "0.1". Larger
    // numbers get an exponent: 10000000 gives "1E+07".
    case Kind::Float: return fmt::format("{:.7G}", value.exact<float>());
    case Kind::Double: return fmt::format("{:.15G}", value.exact<double>());
    default: return writeJson(value);
    }
}

static Text rounded(double number, int least, int most)
{
    const double scale = std::pow(10, most);
    const double nearest = std::round(number * scale) / scale;
    Text text = fmt::format("{:.{}f}", nearest == 0 ? 0 : nearest, most);  // never "-0"
    // Only decimals beyond `least` may go. With least 1 and most 2, 2 is first "2.00" and then
    // "2.0"; with least 0 it loses the point too. If `most` is 0, `spare` is 0 as well, so "10"
    // keeps its zero.
    for (int spare = most - least; spare > 0 && text.back() == '0'; --spare)
        text.pop_back();
    if (text.back() == '.')
        text.pop_back();
    return text;
}

// Returns the pattern for a form: "0.00" for "F2", "00" for "D2".
static Text patternOf(std::string_view form)
{
    const bool hasDecimals = form.starts_with('F') || form.starts_with('f');
    if (!hasDecimals && !form.starts_with('D') && !form.starts_with('d'))
        return Text(form);
    // A bare "F" means two decimals and a bare "D" one digit. "F0" gives "0.", which has no
    // decimals.
    const int32_t digits = BQUtil::ParseInt(Text(form.substr(1)), hasDecimals ? 2 : 1);
    return (hasDecimals ? "0." : "") + Text(size_t(std::clamp(digits, 0, 9)), '0');
}

// Writes a number by a pattern, in which "0" is a digit that always shows, and "#" a decimal that
// may be left out. For any other form, and for what is no number, the value is written as it is.
static Text textOf(const Value& value, std::string_view form)
{
    // Relies on the order of Kind, in which the numeric kinds lie between Int32 and Double.
    const bool isNumber = value.kind() >= Kind::Int32 && value.kind() <= Kind::Double;
    const Text pattern = patternOf(form);
    if (!isNumber || pattern.empty() || pattern.find_first_not_of("0#.") != pattern.npos)
        return textOf(value);
    const Text whole = pattern.substr(0, pattern.find('.'));
    const Text decimals = pattern.substr(std::min(whole.size() + 1, pattern.size()));
    // The zeros among the decimals give `least` and their full length gives `most`: "0.0#" writes
    // 2.5 as "2.5" and 2.256 as "2.26".
    Text text = rounded(std::stod(textOf(value)), int(std::ranges::count(decimals, '0')),
                        int(decimals.size()));
    // Pads the whole part behind the sign. For -7 with "D4", `shown` is 1 and `wanted` is 4, so
    // three zeros go in at position 1: "-0007".
    const size_t sign = text.starts_with('-') ? 1 : 0;
    const size_t shown = std::min(text.find('.'), text.size()) - sign;
    const size_t wanted = size_t(std::ranges::count(whole, '0'));
    return text.insert(sign, wanted - std::min(shown, wanted), '0');
}

namespace {

struct Placeholder {
    size_t length = 0;  // 0 if there is no placeholder
    size_t index = 0;
    std::string_view form;
};

}

static Placeholder placeholderAt(std::string_view text)
{
    const size_t close = text.starts_with('{') ? text.find('}') : text.npos;
    if (close == text.npos)
        return {};
    size_t index = 0;
    const char* const end = text.data() + close;
    const auto [stop, problem] = std::from_chars(text.data() + 1, end, index);
    // The index must reach the closing brace or a colon. "{1:F2}" gives length 6, index 1 and the
    // form "F2", while "{x}" and "{1 }" are no placeholders.
    if (problem != std::errc() || (stop != end && *stop != ':'))
        return {};
    return {close + 1, index, {stop == end ? end : stop + 1, end}};
}

Text formatText(std::string_view format, std::span<const Value> arguments)
{
    Text text;
    while (!format.empty()) {
        size_t read = 1;
        // Double braces are tested before placeholders, so "{{0}}" comes out as "{0}" and not as
        // an argument in braces.
        if (format.starts_with("{{") || format.starts_with("}}")) {
            text += format[0];
            read = 2;
        } else if (const Placeholder place = placeholderAt(format);
                   place.length > 0 && place.index < arguments.size()) {
            text += textOf(arguments[place.index], place.form);
            read = place.length;
        } else {
            text += format[0];
        }
        format.remove_prefix(read);
    }
    return text;
}

Text decimalText(float number, int least, int most)
{
    // The number is rounded as it is written: 0.35 gives 0.4, although the float lies a little
    // below it.
    return rounded(std::stod(fmt::format("{}", number)), least, most);
}

Text replaceAll(Text text, std::string_view what, std::string_view by)
{
    // The search goes on behind the inserted text, so replacing "a" by "aa" ends. An empty `what`
    // would be found again and again without end.
    if (!what.empty())
        for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size())
            text.replace(at, what.size(), by);
    return text;
}
