/*
 * Reads numbers from text and writes them back as text. The readers all lead to `parse`, which
 * strips the text with bareNumber, lets std::from_chars read it, and returns the caller's default
 * unless the whole text is a number that fits the type. Bad text therefore gives no error, and the
 * default can't be told from a number that was really there.
 */
#include "core/text/parse.h"

#include "core/text/format_text.h"
#include "core/text/number_in.h"
#include "core/text/trim.h"

#include <fmt/format.h>

#include <charconv>

// Returns a number without the blanks around it and without its "+". Floats also lose the commas
// between their thousands.
static Text bareNumber(std::string_view text, bool isFloat)
{
    text = trimmed(text);
    // std::from_chars accepts no leading plus. In "+-5" it is left in place, so that the text is
    // refused and not read as -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    Text number(text);
    if (isFloat) {
        if (text.find_first_not_of("0123456789+-.,eE") != std::string_view::npos)
            return {};  // no "inf", no "nan"
        // Only commas before the point or exponent are dropped: "1,234.5" becomes "1234.5". The
        // search starts at 1, so a leading comma stays, as does the one in "1.2,3", and
        // std::from_chars then refuses the text.
        for (size_t at; (at = number.find(',', 1)) < number.find_first_of(".eE");)
            number.erase(at, 1);
    }
    return number;
}

template<class T>
static T parse(std::string_view text, T defaultValue)
{
    const Text number = bareNumber(text, std::floating_point<T>);
    const char* const end = number.data() + number.size();
    T value{};
    const auto [stop, error] = std::from_chars(number.data(), end, value);
    // `error` covers an empty text and overflow, such as 3000000000 for an int32_t. Comparing
    // `stop` with `end` refuses leftovers, as in "12a".
    return error == std::errc() && stop == end ? value : defaultValue;
}

int32_t BQUtil::ParseInt(const Text& s, int32_t defaultValue)
{
    return parse(s, defaultValue);
}

int64_t BQUtil::ParseInt64(const Text& s, int64_t defaultValue)
{
    return parse(s, defaultValue);
}

uint32_t BQUtil::ParseUInt(const Text& s, uint32_t defaultValue)
{
    return parse(s, defaultValue);
}

float BQUtil::ParseFloat(const Text& s, float defaultValue)
{
    return parse(s, defaultValue);
}

Text BQUtil::ToString(int32_t number)
{
    return std::to_string(number);
}

Text BQUtil::ToString(uint32_t number)
{
    return std::to_string(number);
}

Text BQUtil::ToString(float number)
{
    return textOf(number);
}

Color BQUtil::BuildColor(float r, float g, float b, float a)
{
    return {r / 255, g / 255, b / 255, a / 255};
}

int32_t StringExpand::BQToInt(const Text& str, int32_t defaultValue)
{
    return parse(str, defaultValue);
}

int64_t StringExpand::BQToInt64(const Text& str, int64_t defaultValue)
{
    return parse(str, defaultValue);
}

uint32_t StringExpand::BQToUInt(const Text& str, uint32_t defaultValue)
{
    return parse(str, defaultValue);
}

float StringExpand::BQToFloat(const Text& str, float defaultValue)
{
    return parse(str, defaultValue);
}

double StringExpand::BQToDouble(const Text& str, double defaultValue)
{
    return parse(str, defaultValue);
}

int32_t numberIn(const Value& param, int32_t otherwise)
{
    // Relies on the order of Kind: kinds after Text give `otherwise` without being written out as
    // JSON first. None passes, but its empty text doesn't parse, so it gives `otherwise` too.
    const bool isNumberOrText = param.kind() <= Kind::Text;
    return isNumberOrText ? parse(textOf(param), otherwise) : otherwise;
}

Text ToolsID2String::tran(int32_t ID)
{
    // For a negative id the zeros go before the minus: -5 gives "00000-5", where the format alone
    // would give "-00005".
    return ID < 0 ? "00000" + std::to_string(ID) : fmt::format("{:06}", ID);
}
