#pragma once

#include <cstddef>
#include <functional>
#include <typeinfo>

namespace engine {

// The direct bases of a class and where they begin in it, as the compiler keeps them for casts.
void forEachBase(const std::type_info& type,
                 const std::function<void(const std::type_info& base, ptrdiff_t offset)>& visit);
bool derivesFrom(const std::type_info& type, const std::type_info& base);

}
