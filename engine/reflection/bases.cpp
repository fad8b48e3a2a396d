/*
 * Walks a class's bases through the run-time type records that the compiler keeps, and answers
 * from that walk whether one type derives from another. Types are compared by mangled name.
 * isKindOf starts from an object's dynamic type and remembers answers per thread, since the walk
 * is recursive.
 */
#include "engine/reflection/bases.h"

#include "engine/base/object.h"

#include <cxxabi.h>

#include <array>
#include <cstring>

namespace engine {

static bool isOrDerivesFrom(const std::type_info& type, const char* wanted)
{
    bool found = std::strcmp(type.name(), wanted) == 0;
    if (!found)
        forEachBase(type, [&](const std::type_info& base, ptrdiff_t) {
            found = found || isOrDerivesFrom(base, wanted);
        });
    return found;
}

void forEachBase(const std::type_info& type,
                 const std::function<void(const std::type_info&, ptrdiff_t)>& visit)
{
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
        visit(*single->__base_type, 0);
    else if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
        for (unsigned i = 0; i < several->__base_count; ++i) {
            // A virtual base is skipped, as its record holds no fixed distance, only a place in
            // the vtable.
            const abi::__base_class_type_info& base = several->__base_info[i];
            if (!base.__is_virtual_p())
                visit(*base.__base_type, base.__offset());
        }
}

bool derivesFrom(const std::type_info& type, const std::type_info& base)
{
    return type != base && isOrDerivesFrom(type, base.name());
}

bool isKindOf(const Object& object, const std::type_info& pointerToWanted)
{
    struct Answer {
        const std::type_info* type;
        const std::type_info* wanted;
        bool isKind;
    };
    static thread_local std::array<Answer, 4096> answers;

    const std::type_info& type = typeid(object);
    const size_t slot = (reinterpret_cast<size_t>(&type) / 8 * 31 +
                         reinterpret_cast<size_t>(&pointerToWanted) / 8) %
                        answers.size();
    // Two pairs may share a slot. So the entry keeps both addresses, and a pair that finds
    // another's entry overwrites it.
    Answer& answer = answers[slot];
    // A pointer's mangled name is P and then the class's, so `+ 1` makes "N6engine6ObjectE" of
    // "PN6engine6ObjectE".
    if (answer.type != &type || answer.wanted != &pointerToWanted)
        answer = {&type, &pointerToWanted, isOrDerivesFrom(type, pointerToWanted.name() + 1)};
    return answer.isKind;
}

}
