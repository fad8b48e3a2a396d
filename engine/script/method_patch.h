#pragma once

#include "engine/reflection/registry.h"
#include "engine/script/code_patch.h"

namespace reflect {

using engine::Object;
using engine::Ref;
using engine::Value;

// Methods of the client that scripts have replaced. A replacement gets the object, unless the
// method is static, then the arguments, and gives the result; giving none means the default. A
// constructor runs its own body first. Main thread only: calls from other threads, and on objects
// that are gone, run the method's own body.
//
// A method that the class inherits is replaced for objects of that class alone. Where several
// replacements suit an object, that of its nearest class runs.
namespace MethodPatch {

void install(const engine::Class& type, const engine::Method& method,
             Ref<engine::Callable> replacement);
void remove(const engine::Class& type, const engine::Method& method);
void remove(const engine::Method& method);  // for all classes

bool isReplaced(const engine::Method& method);  // for any class
bool isReplaced(const engine::Method& method, const Object& object);

// Takes back what the script has replaced if it fails on its way.
void allOrNothing(const std::function<void()>& runScript);

// Runs the method's own body, with the arguments of a replacement.
Value callOriginal(const engine::Class& type, const engine::Method& method,
                   std::span<const Value> arguments);

}

}
