#pragma once

#include "engine/names.h"

// Texts of the tables may be coloured for a dark panel: the same in inks.
Text inInk(const Text& words);
