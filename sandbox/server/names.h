#pragma once

#include "engine/names.h"

namespace sandbox {

// Returns whether a player may have this name. It must not be empty or too long, nor contain the
// characters of marks, fields and links.
bool isFitName(const Text& name);
// Puts the name between the marks that tell clients that a player has written it.
Text inNotice(const Text& name);

}
