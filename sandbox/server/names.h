#pragma once

#include "engine/names.h"

namespace sandbox {

// It is neither empty nor long, and holds no sign of a mark, a field or a link.
bool isFitName(const Text& name);
Text inNotice(const Text& name);  // between the marks that tell clients whose words these are

}
