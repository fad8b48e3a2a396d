#pragma once

#include <string>
#include <string_view>

namespace engine {

// Reads the character at `at` and moves on behind it. A damaged one reads as U+FFFD.
char32_t nextCharacter(std::string_view text, size_t& at);
void appendCharacter(std::string& text, char32_t character);

// The whole characters that fit into so many 16-bit units, as the server counts lengths.
std::string_view firstUnits(std::string_view text, int units);

}
