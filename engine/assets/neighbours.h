#pragma once

#include "engine/assets/resource.h"

namespace engine {

// Finds the files that another file names: first those beside it, then those of the package's
// folder "builtin".
class Neighbours {
public:
    explicit Neighbours(std::span<const ResourceFile> beside) : beside_(beside) {}

    // Returns the resource of that name, which is made only once. Throws a Fault if there is no
    // such file, or if it holds something else. A damaged file gives none, with a log line.
    Ref<Object> find(const Text& name, const std::type_info& type) const;
    template<class T>
    Ref<T> get(const Text& name) const
    {
        const Ref<Object> found = find(name, typeid(T));
        if (found && !found.as<T>())
            throw Fault("'" + name + "' is no " + typeName(typeid(T)));
        return found.as<T>();
    }

private:
    std::span<const ResourceFile> beside_;
    Map<Text, Ref<Object>> made_;
};

}
