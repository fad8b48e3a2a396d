#pragma once

#include "engine/base/outline.h"
#include "engine/reflection/registry.h"

namespace engine {

// Returns what a layout says as a value of the wanted type. Without one, the value is what it looks
// like, such as a number or a text. Throws a Fault for a value that doesn't fit.
Value toValue(const Outline& said, const Type* wanted);

// Returns the type of the field `name`, or of `name_`, which is the field behind a property. Null
// if there is neither.
const Type* memberType(const Class& type, const Text& name);
bool hasMember(const Object& object, const Text& name);

// The class to which a field refers whose type is Ref<Label> or List<Ref<Label>>. For other fields,
// `target` is null.
struct ReferenceType {
    const Class* target = nullptr;
    bool isList = false;
};
ReferenceType referenceType(const Type& type);

bool isA(const Class& type, const Class& base);
bool isA(const Class& type, const std::type_info& base);

}
