/*
 * Tells web addresses from other paths and tidies or shortens addresses for logs and cache names.
 */
#include "assets/loader/addresses.h"

#include "core/text/format_text.h"
#include "core/text/query.h"

namespace BrindleEngine {

bool isWebAddress(const Text& url)
{
    return url.starts_with("http");
}

Text withSingleSlashes(const Text& url)
{
    const size_t slashes = url.find("//");
    if (!isWebAddress(url) || slashes == Text::npos)
        return url;
    return url.substr(0, slashes + 2) + replaceAll(url.substr(slashes + 2), "//", "/");
}

Text forLog(const Text& url)
{
    return urlForLog(url.substr(0, url.find('?')));
}

Text withoutLastQuery(const Text& url)
{
    // For "a?b?c" this gives "a?b", while forLog cuts at the first "?" and goes on with "a".
    return url.substr(0, url.rfind('?'));
}

}
