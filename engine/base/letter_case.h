#pragma once

#include <algorithm>
#include <string>

namespace engine {

// Of Latin letters; all others stay as they are.
inline std::string lowerCase(std::string text)
{
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; });
    return text;
}

}
