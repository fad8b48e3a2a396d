// Tells the fuzzer which branches the tested code has taken.

#include <cstdint>
#include <iterator>

static uint8_t counters[1 << 16];

extern "C" [[gnu::weak]] void __sanitizer_cov_8bit_counters_init(uint8_t* begin, uint8_t* end);

// The compiler adds a call of this function at each branch.
extern "C" [[gnu::no_sanitize_address]] void __sanitizer_cov_trace_pc()
{
    const auto place = reinterpret_cast<uintptr_t>(__builtin_return_address(0));
    ++counters[(place ^ place >> 16) % std::size(counters)];
}

[[gnu::constructor]] static void announceCounters()
{
    if (__sanitizer_cov_8bit_counters_init)  // the build's own tools run without the fuzzer
        __sanitizer_cov_8bit_counters_init(std::begin(counters), std::end(counters));
}
