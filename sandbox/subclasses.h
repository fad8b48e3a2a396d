#pragma once

#include "engine/reflection/registry.h"

namespace sandbox {

// The classes below a base that can be made by name: so parts, roads and samples are found.
std::vector<const engine::Class*> subclassesOf(const std::type_info& base);

}
