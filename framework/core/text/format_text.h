#pragma once

#include "engine/names.h"

// Returns a number, flag or text as players read it, and an empty text for None.
Text textOf(const Value& value);

// Puts the arguments into {0}, {1} and so on; {{ and }} stand for single braces. A placeholder
// without an argument stays as it is. Numbers may have a form: {0:F2}, {0:0.0#}, {0:D2}.
Text formatText(std::string_view format, std::span<const Value> arguments);

// Writes a number with at least `least` and at most `most` decimals. Halves are rounded away from
// zero.
Text decimalText(float number, int least, int most);

Text replaceAll(Text text, std::string_view what, std::string_view by);
