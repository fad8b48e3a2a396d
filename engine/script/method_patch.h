#pragma once

#include "engine/reflection/registry.h"
#include "engine/script/code_patch.h"

namespace reflect {

using engine::Object;
using engine::Ref;
using engine::Value;

// Replaces methods of the client by functions of scripts. A replacement gets the object, unless the
// method is static, and the arguments, and returns the result. If it returns nothing, the result is
// the default. A constructor runs its own body first. Calls from other threads, and on objects that
// were destroyed, run the method's own body. Only the main thread may replace methods.
//
// If a class inherits the method, it is replaced for objects of that class alone. If several
// replacements suit an object, that of its nearest class runs.
namespace MethodPatch {

void install(const engine::Class& type, const engine::Method& method,
             Ref<engine::Callable> replacement);
void remove(const engine::Class& type, const engine::Method& method);
void remove(const engine::Method& method);  // for all classes

bool isReplaced(const engine::Method& method);  // for any class
bool isReplaced(const engine::Method& method, const Object& object);

// Runs the script. If it fails, all methods that it has replaced are as they were before.
void allOrNothing(const std::function<void()>& runScript);

// Runs the method's own body. The arguments are those that a replacement gets.
Value callOriginal(const engine::Class& type, const engine::Method& method,
                   std::span<const Value> arguments);

}

}
