#pragma once

#include "engine/base/outline.h"
#include "engine/reflection/registry.h"

namespace engine {

// What a layout says, in the type that a field wants; without one, as it looks. A Fault for what
// doesn't fit.
Value toValue(const Outline& said, const Type* wanted);

// The type of a field, or of the one behind a property; null when it is not known.
const Type* memberType(const Class& type, const Text& name);
bool hasMember(const Object& object, const Text& name);

// What a field of references leads to: Ref<Label> or List<Ref<Label>>. Its class is null for other
// fields.
struct ReferenceType {
    const Class* target = nullptr;
    bool isList = false;
};
ReferenceType referenceType(const Type& type);

bool isA(const Class& type, const Class& base);
bool isA(const Class& type, const std::type_info& base);

}
