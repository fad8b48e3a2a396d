#pragma once

#include "engine/names.h"

namespace sandbox {

bool isFitName(const Text& name);  // it isn't empty, and holds no sign of a mark or a field
Text inNotice(const Text& name);   // between the marks that tell clients whose words these are

}
