#pragma once

#include "engine/assets/resource.h"

namespace engine {

// The files that a file may name: those beside it, then those of the package's folder "builtin".
class Neighbours {
public:
    explicit Neighbours(std::span<const ResourceFile> beside) : beside_(beside) {}

    // Each is made once. A Fault where there is no such file, or it holds something else; none for
    // a damaged one, which the log has told.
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
