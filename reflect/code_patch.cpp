#include "reflect/code_patch.h"

#include <atomic>
#include <bit>
#include <cerrno>
#include <cstdint>
#include <cstring>
#include <string>
#include <sys/mman.h>
#include <unistd.h>

#ifndef __x86_64__
#error "The entry of a method is rewritten with x86-64 instructions."
#endif

namespace reflect {
namespace {

constexpr size_t entrySize = 5;
constexpr uint64_t entryMask = 0xFF'FFFF'FFFF;
constexpr uint64_t noOps = 0x90'9090'9090;
constexpr uint64_t jumpOpcode = 0xE9;  // followed by a signed 32-bit distance from the next byte

// The aligned eight bytes that begin with a function's entry.
using EntryWord = std::atomic_ref<uint64_t>;

uint64_t& wordAt(void* function)
{
    if (reinterpret_cast<uintptr_t>(function) % EntryWord::required_alignment)
        throw PatchFault("the function isn't aligned for patches");
    return *static_cast<uint64_t*>(function);
}

uint64_t jumpTo(const void* from, const void* to)
{
    const int64_t distance = std::bit_cast<int64_t>(to) - std::bit_cast<int64_t>(from) - int64_t(entrySize);
    if (distance != int32_t(distance))
        throw PatchFault("the replacement is too far away");
    return jumpOpcode | uint64_t(uint32_t(distance)) << 8;
}

void writeEntry(void* function, uint64_t instructions)
{
    const size_t pageSize = size_t(sysconf(_SC_PAGESIZE));
    void* const page = reinterpret_cast<void*>(std::bit_cast<uintptr_t>(function) & ~(pageSize - 1));
    if (mprotect(page, pageSize, PROT_READ | PROT_WRITE | PROT_EXEC) != 0)
        throw PatchFault(std::string("code can't be changed here: ") + std::strerror(errno));
    const EntryWord word(wordAt(function));
    word.store((word.load() & ~entryMask) | instructions);
    mprotect(page, pageSize, PROT_READ | PROT_EXEC);
}

}

void redirect(void* function, void* replacement)
{
    const uint64_t present = wordAt(function) & entryMask;
    if (present != noOps && (present & 0xFF) != jumpOpcode)
        throw PatchFault("the function was compiled without room for patches");
    writeEntry(function, jumpTo(function, replacement));
}

void restore(void* function)
{
    writeEntry(function, noOps);
}

void* bodyOf(void* function)
{
    return static_cast<char*>(function) + entrySize;
}

}
