#pragma once

#include "engine/names.h"

#include <set>

// The lines of a file in tests/ that a test keeps true, without its comments. With RECORD set in
// the environment (tools/record does it), the file first gets the lines that were found.
std::set<Text> recordedLines(const Text& path, const std::vector<Text>& found);
