/*
 * Filters the engine's registry of classes by their base type.
 */
#include "sandbox/subclasses.h"

#include "engine/reflection/bases.h"

namespace sandbox {

std::vector<const engine::Class*> subclassesOf(const std::type_info& base)
{
    std::vector<const engine::Class*> derived;
    // A class without `create` can't be made, so it is skipped.
    for (const engine::Class* type : engine::Registry::classes())
        if (type->create && engine::derivesFrom(*type->info, base))
            derived.push_back(type);
    return derived;
}

}
