#pragma once

#include <cstddef>
#include <functional>
#include <typeinfo>

namespace engine {

// Calls `visit` for each direct base of a class, with the place where the base begins in an object.
// The compiler keeps these places for its casts.
void forEachBase(const std::type_info& type,
                 const std::function<void(const std::type_info& base, ptrdiff_t offset)>& visit);
bool derivesFrom(const std::type_info& type, const std::type_info& base);

}
