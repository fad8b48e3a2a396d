/*
 * Swaps the light colour tags of a text for darker ones by exact match, so each spelling of a tag
 * needs its own pair.
 */
#include "guild/paper_colors.h"

#include "core/text/format_text.h"

Text inInk(const Text& words)
{
    constexpr const char* inks[][2] = {
        {"[FFFFFF]", "[633a14]"}, {"[ffffff]", "[633a14]"}, {"[381414]", "[633a14]"},
        {"[00ff00]", "[43ba27]"}, {"[078707]", "[43ba27]"}, {"[0780708]", "[43ba27]"},
        {"[FF5501]", "[d57222]"},
    };
    Text inked = words;
    for (const auto& [light, ink] : inks)
        inked = replaceAll(inked, light, ink);
    return inked;
}
