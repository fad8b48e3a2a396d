#pragma once

#include "engine/names.h"

namespace sandbox {

// Draws a glTF file, or a template as its sample opens it, into a PNG file. False when there is no
// such template.
bool draw(const Text& name, const Text& path);
bool drawWithoutErrors(const Text& name, const Text& path);  // false also after one in the log

std::vector<Text> packagedTemplates();

}
