#pragma once

#include <array>
#include <cstddef>
#include <string>

namespace engine {

// The functions that were running at one moment, the innermost first. Recording them costs
// microseconds. Finding a name takes a thousand times longer, so names are only looked up when
// somebody writes them.
class CallStack {
public:
    CallStack() = default;
    [[gnu::noinline]] static CallStack here();  // begins with the function that calls here()

    size_t size() const { return size_; }
    // Returns the name of a function, such as "Shop::Buy". A function that only its own file knows
    // has no name, but a place in the program, such as "libclient.so+0x1a2b3c", for which addr2line
    // tells file and line. An index behind the last call gives an empty text.
    std::string name(size_t call) const;

    // Returns a line for each of the innermost functions, without those that only pass on a call or
    // a fault.
    std::string nearest() const;

private:
    std::array<void*, 48> places_;
    size_t size_ = 0;
};

}
