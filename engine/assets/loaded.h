#pragma once

#include "engine/base/containers.h"
#include "engine/base/object.h"

namespace engine {

// The resources in memory. Their origin is the id of the bundle that they came from, or 0 for the
// package. They stay until their origin is unloaded, or until unloadUnused() finds that nobody uses
// them.
namespace Loaded {

Ref<Object> find(int32_t origin, const Text& name);
void add(int32_t origin, const Text& name, const Ref<Object>& resource);
void unloadAll(int32_t origin);
void unloadUnused();

}

}
