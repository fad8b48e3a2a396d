/*
 * Copies pure ASCII text as it is and takes other text apart character by character.
 * characterLength() returns a positive length to copy or a negative one to replace, never 0, so
 * the loop in validUtf8() comes to an end.
 */
#include "protocol/utf8.h"

#include <cstring>

namespace protocol {

namespace {

bool isAscii(std::string_view text)
{
    uint64_t bits = 0;
    while (text.size() >= sizeof(bits)) {
        uint64_t word;
        std::memcpy(&word, text.data(), sizeof(word));
        bits |= word;
        text.remove_prefix(sizeof(word));
    }
    for (const char c : text)
        bits |= uint64_t(uint8_t(c));
    // A byte from 0x80 on has left its top bit in one of the eight bytes of bits.
    return !(bits & 0x8080808080808080u);
}

// The length of the character at the start, or minus the length of what can't become one.
int characterLength(std::string_view text)
{
    // Past the end this gives 0, which is no continuation byte, so a text cut off in mid-character
    // fails the checks below.
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : uint8_t(0); };
    const uint8_t first = byte(0);
    if (first < 0x80)
        return 1;
    const int length = first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
    if (length == 0)
        return -1;
    // The second byte rules out overlong forms, surrogates and what lies beyond U+10FFFF.
    const uint8_t least = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    const uint8_t most = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    if (byte(1) < least || byte(1) > most)
        return -1;
    // E2 82 41 returns -2: the two bytes that began well become one U+FFFD, and 41 is then read
    // anew as an A.
    for (int i = 2; i < length; ++i)
        if ((byte(size_t(i)) & 0xC0) != 0x80)
            return -i;
    return length;
}

}

engine::Text validUtf8(std::string_view text)
{
    if (isAscii(text)) [[likely]]
        return engine::Text(text);
    engine::Text result;
    result.reserve(text.size());
    while (!text.empty()) {
        const int length = characterLength(text);
        if (length > 0)
            result += text.substr(0, size_t(length));
        else
            result += "\xEF\xBF\xBD";
        text.remove_prefix(size_t(std::abs(length)));
    }
    return result;
}

}
