#pragma once

#include <utility>

namespace engine {

// While it lives, files are opened for which somebody vouches, or nobody: they are the package's or
// surely the operator's, or anybody's. Ask it before whatever can do harm, as scripts and readers
// that fail at hostile bytes.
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
