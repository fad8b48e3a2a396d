#include "core/string_helper.h"

#include "core/global.h"
#include "engine/utf8.h"

// The compiler's false alarm about its own expressions.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"
#include <regex>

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

List<Text> StringHelper::SplitString(const Text& src, char c)
{
    List<Text> parts;
    for (size_t start = 0; start < src.size();) {
        const size_t end = std::min(src.find(c, start), src.size());
        if (end > start)
            parts.add(src.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

Text StringHelper::AddAttributeNameWithSpace(const Text& str)
{
    const std::wstring name = wide(str);
    if (name.size() == 2)
        return narrow({name[0]}) + "      " + narrow({name[1]});
    if (name.size() == 3)
        return narrow({name[0]}) + "  " + narrow({name[1]}) + " " + narrow({name[2]});
    return str;
}

// Removes what the pattern matches first, wherever it stands.
static void removeMatched(std::wstring& name, const std::wstring& pattern)
{
    std::wsmatch found;
    if (!std::regex_search(name, found, std::wregex(pattern)) || found.length() == 0)
        return;
    const std::wstring tag = found.str();
    for (size_t at = 0; (at = name.find(tag, at)) != name.npos;)
        name.erase(at, tag.size());
}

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
