#pragma once

#include <algorithm>
#include <string>

namespace engine {

// Turns A to Z into small letters. All other characters stay as they are.
inline std::string lowerCase(std::string text)
{
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; });
    return text;
}

}
