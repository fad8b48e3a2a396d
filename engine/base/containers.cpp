/*
 * Builds and throws the faults of the container templates in one place.
 */
#include "engine/base/containers.h"

namespace engine {

void throwRange(int64_t index, size_t size)
{
    throw RangeFault("index " + std::to_string(index) + " of " + std::to_string(size) + " items");
}

void throwKey(const char* problem)
{
    throw KeyFault(problem);
}

}
