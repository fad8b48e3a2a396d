#pragma once

#include "engine/base/containers.h"
#include "engine/base/object.h"

namespace engine {

// The resources in memory and where they came from. They stay until they are unloaded, or unused
// when somebody asks for that.
namespace Loaded {

Ref<Object> find(int32_t origin, const Text& name);
void add(int32_t origin, const Text& name, const Ref<Object>& resource);
void unloadAll(int32_t origin);
void unloadUnused();

}

}
