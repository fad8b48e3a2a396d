/*
 * Walks a packed YAML tree in place. An Outline is only a pointer to a record: part() steps to the
 * records below it and text() views the bytes it points to, so texts are copied only when a Text
 * is asked for. read() tries to understand a text as a type and gives nullopt if it can't, and
 * as() builds on it but throws a Fault that quotes the place.
 */
#include "engine/base/outline.h"

#include <charconv>
#include <cmath>

namespace engine {

namespace {

template<class T>
std::optional<T> toNumber(std::string_view text)
{
    T number{};
    std::from_chars_result result{};
    const char* const end = text.data() + text.size();
    if constexpr (std::is_floating_point_v<T>)
        result = std::from_chars(text.data(), end, number);
    else if (text.starts_with("0x"))
        result = std::from_chars(text.data() + 2, end, number, 16);
    else
        result = std::from_chars(text.data(), end, number);
    // from_chars stops at the first character that doesn't fit, so the end must be reached: "12"
    // is a number, "12px" is not. An overflow sets ec and is refused as well.
    const bool isWhole = result.ec == std::errc() && result.ptr == end;
    // from_chars also accepts "inf" and "nan" for floating-point types. They count as no number
    // here.
    return isWhole && std::isfinite(double(number)) ? std::optional(number) : std::nullopt;
}

template<class T>
constexpr const char* kindOf = std::is_floating_point_v<T> ? "number" : "whole number";
template<>
constexpr const char* kindOf<Text> = "text";
template<>
constexpr const char* kindOf<bool> = "true or false";

}

std::string_view Outline::text() const
{
    return isText() ? std::string_view(content(), record_->size) : std::string_view();
}

template<class T>
std::optional<T> Outline::read() const
{
    if (!isText())
        return std::nullopt;
    if constexpr (std::is_same_v<T, Text>)
        return Text(text());
    else if constexpr (std::is_same_v<T, bool>)
        return text() == "true"    ? std::optional(true)
               : text() == "false" ? std::optional(false)
                                   : std::nullopt;
    else
        return toNumber<T>(text());
}

template<class T>
T Outline::as() const
{
    if (auto value = read<T>())
        return std::move(*value);
    throw Fault("'" + written() + "' is no " + kindOf<T>);
}

// The templates are defined in this source file, so each type that other files read must be
// instantiated here. Without its line, a new type fails to link.
#define READS(T)                                                                                   \
    template std::optional<T> Outline::read() const;                                               \
    template T Outline::as() const;
READS(Text)
READS(bool)
READS(int32_t)
READS(int64_t)
READS(float)
READS(double)
#undef READS

std::vector<Text> Outline::texts() const
{
    if (isEmpty())
        return {};
    if (!isList())
        return {as<Text>()};
    std::vector<Text> texts;
    for (const Outline& item : items())
        texts.push_back(item.as<Text>());
    return texts;
}

Outline Outline::operator[](std::string_view key) const
{
    // Keys and values alternate, so pair i has its key at part 2 * i and its value right behind
    // it. The search is linear, and the first of equal keys wins. A missing key gives an empty
    // Outline, so lookups can be chained.
    for (size_t i = 0; isKeys() && i < size(); ++i)
        if (Outline(part(2 * i)).text() == key)
            return Outline(part(2 * i + 1));
    return {};
}

std::vector<Outline> Outline::items() const
{
    std::vector<Outline> items;
    for (size_t i = 0; isList() && i < size(); ++i)
        items.push_back(Outline(part(i)));
    return items;
}

std::vector<std::pair<Outline, Outline>> Outline::entries() const
{
    std::vector<std::pair<Outline, Outline>> entries;
    for (size_t i = 0; isKeys() && i < size(); ++i)
        entries.emplace_back(Outline(part(2 * i)), Outline(part(2 * i + 1)));
    return entries;
}

Text Outline::written() const
{
    Text parts;
    // At most one of the two loops does anything, because items() is empty for all but lists and
    // entries() for all but keys. Nested parts recurse, which gives for example {a: [1, 2]}.
    for (const Outline& item : items())
        parts += (parts.empty() ? "" : ", ") + item.written();
    for (const auto& [key, value] : entries())
        parts += (parts.empty() ? "" : ", ") + key.written() + ": " + value.written();
    return isList() ? "[" + parts + "]" : isKeys() ? "{" + parts + "}" : Text(text());
}

}
