#pragma once

#include "engine/names.h"

#include <set>

// Returns the lines of a file in tests/, without its comments. The test compares them with what it
// has found. If RECORD is set in the environment, as by tools/record, the found lines are first
// written into the file.
std::set<Text> recordedLines(const Text& path, const std::vector<Text>& found);
