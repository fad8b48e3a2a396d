/*
 * Decodes and encodes UTF-8 one character at a time, and cuts a text to a length in UTF-16 units.
 */
#include "engine/base/utf8.h"

namespace engine {

// `at` must be less than the text's size. It always moves by at least one byte, so loops over
// damaged text end.
char32_t nextCharacter(std::string_view text, size_t& at)
{
    constexpr char32_t damaged = 0xFFFD;
    const auto first = uint8_t(text[at++]);
    if (first < 0x80)
        return first;
    // 0x80 to 0xBF only continue a character, and 0xC0 and 0xC1 would begin overlong forms, so
    // these give 0.
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (more == 0 || first > 0xF4)
        return damaged;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        // The byte that doesn't fit is not consumed; the next call starts with it.
        if (at >= text.size() || (uint8_t(text[at]) & 0xC0) != 0x80)
            return damaged;
        character = character << 6 | (uint8_t(text[at++]) & 0x3F);
    }
    return character;
}

void appendCharacter(std::string& text, char32_t character)
{
    if (character < 0x80) {
        text += char(character);
        return;
    }
    const int more = character >= 0x10000 ? 3 : character >= 0x800 ? 2 : 1;
    // The cast keeps the low byte. For U+20AC, more is 2: 0xF0 << 1 | 0x2 is 0x1E2, which leaves
    // 0xE2.
    text += char(0xF0 << (3 - more) | character >> 6 * more);
    for (int i = more - 1; i >= 0; --i)
        text += char(0x80 | (character >> 6 * i & 0x3F));
}

std::string_view firstUnits(std::string_view text, int units)
{
    for (size_t at = 0, next = 0; at < text.size(); at = next) {
        // Characters above 0xFFFF take a surrogate pair, thus two units, and are never split.
        units -= nextCharacter(text, next) > 0xFFFF ? 2 : 1;
        if (units < 0)
            return text.substr(0, at);
    }
    return text;
}

}
