#pragma once

#include "engine/names.h"

// Returns a text from the tables with inks that can be read on paper, in the place of its light
// colours.
Text inInk(const Text& words);
