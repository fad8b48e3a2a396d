#include "engine/script/code_patch.h"

#include <atomic>
#include <bit>
#include <cerrno>
#include <cstring>
#include <dlfcn.h>
#include <string>
#include <sys/mman.h>
#include <unistd.h>
#include <unordered_map>

#ifndef __x86_64__
#error "This file writes x86-64 instructions."
#endif

namespace reflect {
namespace {

constexpr size_t entrySize = 5;
// Covers the low five bytes of a word, which come first in memory on this little-endian processor.
constexpr uint64_t entryMask = 0xFF'FFFF'FFFF;
constexpr uint64_t noOps = 0x90'9090'9090;
constexpr uint64_t jump = 0xE9;  // the distance from the instruction's end follows in 32 bits

int64_t distance(const void* from, const void* to)
{
    return std::bit_cast<int64_t>(to) - std::bit_cast<int64_t>(from);
}

// Runs `write` while the page of `code` may be written.
template<class Write>
void change(void* code, Write&& write)
{
    const size_t pageSize = size_t(sysconf(_SC_PAGESIZE));
    // Negating a power of two gives a mask that clears the offset: with pages of 4096 bytes,
    // 0x12345 becomes 0x12000. Only this one page is unlocked, which suffices because entries are
    // aligned to 8 bytes and stubs to 32, so neither crosses a page boundary.
    void* const page = reinterpret_cast<void*>(std::bit_cast<uintptr_t>(code) & -pageSize);
    if (mprotect(page, pageSize, PROT_READ | PROT_WRITE | PROT_EXEC) != 0)
        throw PatchFault(std::string("methods can't be replaced here: ") + std::strerror(errno));
    write();
    mprotect(page, pageSize, PROT_READ | PROT_EXEC);
}

void writeEntry(void* function, uint64_t instruction)
{
    change(function, [&] {
        const std::atomic_ref word(*static_cast<uint64_t*>(function));
        // Replaces all eight bytes in one store, keeping the last three, which belong to the
        // function's body.
        word.store((word.load() & ~entryMask) | instruction);
    });
}

}

// The code to which a replaced function jumps. It stores in `arrivingAt` for which replacement the
// call is, and goes on to the stand-in. The five bytes in the function itself have no room for
// this.
struct [[gnu::packed]] alignas(32) CodePatch::Stub {
    uint16_t loadReplacement = 0xBB49;  // mov r11, replacement
    engine::Replacement* replacement;
    uint32_t storeToThread = 0x1C894C64;  // mov fs:[arrivingAt], r11
    uint8_t storeAddress = 0x25;
    int32_t arrivingAt;
    uint16_t loadStandIn = 0xBB49;  // mov r11, standIn
    void* standIn;
    uint8_t jumpToStandIn[3] = {0x41, 0xFF, 0xE3};  // jmp r11
};

std::vector<CodePatch::Stub*>& CodePatch::freeStubsNear(void* function)
{
    static std::unordered_map<void*, std::vector<Stub*>> freeStubs;  // by program file
    static constexpr size_t count = 4096;

    Dl_info file;
    if (!dladdr(function, &file))
        throw PatchFault("this is no function of the program");
    auto& stubs = freeStubs[file.dli_fbase];
    if (stubs.empty()) {
        // Asks for the 128 KiB just below the file. The address is only a hint that the kernel may
        // ignore, so the constructor checks the distance itself.
        char* const wanted = static_cast<char*>(file.dli_fbase) - count * sizeof(Stub);
        void* const area = mmap(wanted, count * sizeof(Stub), PROT_READ | PROT_EXEC,
                                MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
        if (area == MAP_FAILED)
            throw PatchFault(std::string("no memory for patches: ") + std::strerror(errno));
        for (size_t i = 0; i < count; ++i)
            stubs.push_back(static_cast<Stub*>(area) + i);
    }
    return stubs;
}

CodePatch::CodePatch(void* function, void* standIn, engine::Replacement& replacement)
    : function_(function)
{
    const uint64_t& entry = *static_cast<const uint64_t*>(function);
    if (std::bit_cast<uintptr_t>(function) % sizeof(entry) || (entry & entryMask) != noOps)
        throw PatchFault("the function has no room for a jump, or is replaced already");

    std::vector<Stub*>& stubs = freeStubsNear(function);
    // The stub leaves the pool only in the last step, so an exception before that doesn't lose it.
    stub_ = stubs.back();
    // The processor counts the distance from the end of the jump, which is where the body begins.
    const int64_t toStub = distance(bodyOf(function), stub_);
    if (toStub != int32_t(toStub))
        throw PatchFault("no memory for patches near the program");

    // The stub adds this offset to fs, so it writes the variable of whichever thread makes the
    // call.
    const int64_t arrivingAt = distance(__builtin_thread_pointer(), &engine::arrivingAt);
    const Stub stub{
        .replacement = &replacement, .arrivingAt = int32_t(arrivingAt), .standIn = standIn};
    change(stub_, [&] { std::memcpy(static_cast<void*>(stub_), &stub, sizeof(stub)); });
    // The opcode takes the lowest byte and the distance the next four: -0x100 gives 0xFFFFFF00E9.
    // Without the cast to 32 bits, the sign of a negative distance would spill into the three
    // bytes to be kept.
    writeEntry(function, jump | uint64_t(uint32_t(toStub)) << 8);
    stubs.pop_back();
}

CodePatch::~CodePatch()
{
    writeEntry(function_, noOps);
    freeStubsNear(function_).push_back(stub_);
}

void* bodyOf(void* function)
{
    return static_cast<char*>(function) + entrySize;
}

}
