#pragma once

#include "engine/reflection/registry.h"

#include <unordered_map>
#include <vector>

namespace engine {

// Everything the registry knows about objects of one type, bases included, ready for use.
struct ClassLayout {
    struct Part {
        const Class* type;
        ptrdiff_t offset;
    };
    struct Copied {
        ptrdiff_t offset;
        size_t size;  // of plain bytes; 0 for what its type copies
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

    // Also for types that have no entry themselves: those made in source files.
    static const ClassLayout& of(const std::type_info& type);
    static void forgetAll();  // after new entries have come
};

}
