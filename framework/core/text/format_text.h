#pragma once

#include "engine/names.h"

// A number, flag or text as players read it; nothing for None.
Text textOf(const Value& value);

// Puts the arguments into {0}, {1} and so on; {{ and }} are single braces. What refers to no
// argument stays as it is. Numbers may have a form: {0:F2}, {0:0.0#}, {0:D2}.
Text formatText(std::string_view format, std::span<const Value> arguments);

// With so many decimals at least and at most; halves go away from zero.
Text decimalText(float number, int least, int most);

Text replaceAll(Text text, std::string_view what, std::string_view by);
