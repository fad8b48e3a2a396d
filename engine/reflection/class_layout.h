#pragma once

#include "engine/reflection/registry.h"

#include <unordered_map>
#include <vector>

namespace engine {

// All that the registry knows about objects of one type, including what comes from its bases.
struct ClassLayout {
    struct Part {
        const Class* type;
        ptrdiff_t offset;
    };
    struct Copied {
        ptrdiff_t offset;
        size_t size;  // number of plain bytes; 0 if `copy` is needed
        void (*copy)(void* to, const void* from, const CopyScope&);
    };
    struct Cleared {
        ptrdiff_t offset;
        void (*clear)(void* field);
    };

    std::vector<Part> parts;  // the most derived one first
    std::vector<const Class*> bases;
    std::unordered_map<std::string_view, std::vector<Member<Method>>> methods;
    std::unordered_map<std::string_view, Member<Field>> fields;
    std::vector<Copied> copied;
    std::vector<Cleared> cleared;

    // Returns the layout of a type. A class that stands in a source file has no entry in the
    // registry, but what it inherits is known all the same.
    static const ClassLayout& of(const std::type_info& type);
    static void forgetAll();  // called when classes were added
};

}
