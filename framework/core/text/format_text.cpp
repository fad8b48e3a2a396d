#include "core/text/format_text.h"

#include "core/text/json.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

Text textOf(const Value& value)
{
    switch (value.kind()) {
    case Kind::None: return {};
    case Kind::Text: return value.exact<Text>();
    case Kind::Bool: return value.exact<bool>() ? "True" : "False";
    case Kind::Float: return fmt::format("{:.7G}", value.exact<float>());
    case Kind::Double: return fmt::format("{:.15G}", value.exact<double>());
    default: return writeJson(value);
    }
}

Text formatText(std::string_view format, std::span<const Value> arguments)
{
    Text text;
    for (size_t at = 0; at < format.size();) {
        const std::string_view rest = format.substr(at);
        if (rest.starts_with("{{") || rest.starts_with("}}")) {
            text += rest[0];
            at += 2;
            continue;
        }
        size_t index = 0;
        const char* const end = rest.data() + rest.size();
        const char* const stop = std::from_chars(rest.data() + 1, end, index).ptr;
        const bool isPlaceholder = rest[0] == '{' && stop != rest.data() + 1 && stop != end &&
                                   *stop == '}' && index < arguments.size();
        if (isPlaceholder) {
            text += textOf(arguments[index]);
            at += size_t(stop + 1 - rest.data());
        } else {
            text += rest[0];
            ++at;
        }
    }
    return text;
}

Text decimalText(float number, int least, int most)
{
    // Halves are those of the written number, not of the nearest binary one.
    const double written = std::stod(fmt::format("{}", number));
    const double scale = std::pow(10, most);
    const double rounded = std::round(written * scale) / scale;
    Text text = fmt::format("{:.{}f}", rounded == 0 ? 0 : rounded, most);  // never "-0"
    for (int spare = most - least; spare > 0 && text.back() == '0'; --spare)
        text.pop_back();
    if (text.back() == '.')
        text.pop_back();
    return text;
}

Text replaceAll(Text text, std::string_view what, std::string_view by)
{
    if (!what.empty())
        for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size())
            text.replace(at, what.size(), by);
    return text;
}
