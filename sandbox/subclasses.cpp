#include "sandbox/subclasses.h"

namespace sandbox {

std::vector<const engine::Class*> subclassesOf(const std::type_info& base)
{
    using namespace engine::Registry;
    const engine::Class* const wanted = find(base);
    std::vector<const engine::Class*> derived;
    for (const engine::Class* type : classes())
        if (type != wanted && type->create && std::ranges::count(bases(*type), wanted) > 0)
            derived.push_back(type);
    return derived;
}

}
