#pragma once

#include "engine/names.h"

namespace sandbox {

// Draws a glTF file, or a template as Sample::show opens it, into a PNG file. It returns false if
// there is no such file or template.
bool draw(const Text& name, const Text& path);
// Returns false also if the log shows an error.
bool drawWithoutErrors(const Text& name, const Text& path);

std::vector<Text> packagedTemplates();

}
