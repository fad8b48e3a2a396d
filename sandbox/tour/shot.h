#pragma once

#include "engine/names.h"

namespace sandbox {

// Draws a glTF file, or a template as its sample opens it, into a PNG file. False when there is no
// such template, or when an error has come into the log meanwhile.
bool shoot(const Text& name, const Text& path);

}
