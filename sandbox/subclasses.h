#pragma once

#include "engine/reflection/registry.h"

namespace sandbox {

// Returns the classes that derive from `base` and can be made by name. The local world finds its
// parts, roads and samples this way.
std::vector<const engine::Class*> subclassesOf(const std::type_info& base);

}
