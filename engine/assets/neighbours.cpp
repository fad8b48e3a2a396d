/*
 * Turns a name into a resource by recursion: making a file may search for further names, so a
 * depth count that all searches share ends a circle with a Fault.
 */
#include "engine/assets/neighbours.h"

#include <algorithm>
#include <filesystem>

namespace engine {

static constexpr int deepestNaming = 8;  // files may name each other in a circle

Ref<Object> Neighbours::find(const Text& name, const std::type_info& type) const
{
    // A damaged file is found here too, as none, so it is logged only once.
    if (const Ref<Object>* made = made_.find(name))
        return *made;
    static int depth = 0;
    if (depth == deepestNaming)
        throw Fault("'" + name + "' names itself");
    const struct Deeper {
        Deeper() { ++depth; }
        ~Deeper() { --depth; }
    } deeper;

    if (const auto file = std::ranges::find(beside_, name, &ResourceFile::name);
        file != beside_.end())
        return made_[name] = makeResource(*file, beside_);
    if (const Ref<Object> shared = findBuiltin(name, type))
        return shared;
    throw Fault("there is no " + typeName(type) + " '" + name + "' in the package");
}

}
