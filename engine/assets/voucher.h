#pragma once

#include <utility>

namespace engine {

// Tells whether somebody vouches for the files that are opened while this object lives. They are
// vouched for if they come from the package, or surely from the operator. Whatever a hostile file
// could abuse, such as scripts and some decoders, asks isThere() first.
class Voucher {
public:
    explicit Voucher(bool isThere) : before_(std::exchange(isThere_, isThere)) {}
    Voucher(const Voucher&) = delete;
    ~Voucher() { isThere_ = before_; }

    static bool isThere() { return isThere_; }

private:
    static inline bool isThere_ = true;
    bool before_;
};

}
