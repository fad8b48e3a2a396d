#pragma once

#include <array>
#include <cstddef>
#include <string>

namespace engine {

// The calls under way, nearest first. Taking them costs microseconds; a name takes a thousand times
// longer, so names are looked up when somebody writes them.
class CallStack {
public:
    CallStack() = default;
    [[gnu::noinline]] static CallStack here();  // from the function on that asks

    size_t size() const { return size_; }
    // "Shop::Buy", or the place in the program for a function that only its own file knows:
    // "libclient.so+0x1a2b3c", from which addr2line tells file and line. Empty behind the last
    // call.
    std::string name(size_t call) const;

    // A line for each of the nearest calls, without those that only pass a call or a fault on.
    std::string nearest() const;

private:
    std::array<void*, 48> places_;
    size_t size_ = 0;
};

}
