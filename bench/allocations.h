#pragma once

#include <cstdint>
#include <cstdlib>
#include <new>

// The number of allocations on this thread. Each benchmark is a program of one source file, so this
// header may define `new` and `delete`.
static thread_local int64_t allocations = 0;

void* operator new(size_t size)
{
    ++allocations;
    return std::malloc(size);
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}
