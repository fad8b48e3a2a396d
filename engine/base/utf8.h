#pragma once

#include <string>
#include <string_view>

namespace engine {

// Returns the character at `at` and moves `at` behind it. A damaged character gives U+FFFD.
char32_t nextCharacter(std::string_view text, size_t& at);
void appendCharacter(std::string& text, char32_t character);

// Returns as many whole characters as fit into so many 16-bit units, in which the server counts
// lengths.
std::string_view firstUnits(std::string_view text, int units);

}
