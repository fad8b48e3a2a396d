/*
 * Builds web addresses and masks them for the log. A QueryField holds its value in escaped form,
 * so withQuery only has to place the separators. urlForLog takes a finished address and finds what
 * to hide by the names of the fields.
 */
#include "core/text/query.h"

#include "core/text/encodings.h"
#include "core/text/format_text.h"

QueryField::QueryField(std::string_view name, const Value& value)
    : QueryField(name, UrlEncoded{escapeForUrl(textOf(value))})
{
}

QueryField::QueryField(std::string_view name, const UrlEncoded& value)
    : text(Text(name) + "=" + value.text)
{
}

Text withQuery(Text address, std::initializer_list<QueryField> fields)
{
    for (const QueryField& field : fields) {
        // Asked anew for each field, since the one before may have added the "?": "a" becomes
        // "a?x=1", then "a?x=1&y=2".
        if (address.find('?') == Text::npos)
            address += '?';
        else if (!address.ends_with('?'))
            address += '&';
        address += field.text;
    }
    return address;
}

Text escapeForUrl(std::string_view value)
{
    constexpr std::string_view plain =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    Text escaped;
    for (const char& c : value)
        escaped += plain.find(c) == plain.npos ? percentEncode({&c, 1}) : Text(1, c);
    return escaped;
}

Text urlForLog(const Text& url)
{
    if (!url.starts_with("http://") && !url.starts_with("https://"))
        return url;
    Text shown = url;
    const auto mask = [&](size_t from, const char* ends) {
        // Without an end sign the count is huge, and replace stops at the end of the text.
        shown.replace(from, shown.find_first_of(ends, from) - from, masked);
    };
    mask(shown.find("//") + 2, "/?");
    // The sign before the name is part of the search, so "design=" isn't taken for "sign=".
    for (const Text field :
         {"data=", "sign=", "gkey=", "card=", "content=", "issue_subject=", "issue_content="})
        for (const char before : {'?', '&'})
            if (const size_t at = shown.find(before + field); at != Text::npos)
                mask(at + 1 + field.size(), "&");
    return shown;
}
