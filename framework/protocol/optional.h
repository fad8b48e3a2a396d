#pragma once

#include "engine/base/containers.h"

namespace protocol {

// A message field that may be absent. It reads as its value, or as the default while absent;
// assigning a value, even the default, makes it present.
template<class T, auto... absent>
class Optional {
public:
    using PassesAs = T;

    Optional() = default;
    explicit Optional(T value) : value_(value), specified_(true) {}
    Optional& operator=(T value) { return *this = Optional(value); }
    Optional& operator+=(T amount) { return *this = T(value_ + amount); }
    Optional& operator-=(T amount) { return *this = T(value_ - amount); }

    operator T() const { return value_; }
    bool specified() const { return specified_; }
    void clear() { *this = Optional(); }

private:
    T value_{absent...};
    bool specified_ = false;
};

// A text that may be absent. For the server, that isn't the same as an empty text.
template<>
class Optional<engine::Text> : public engine::Text {
public:
    using PassesAs = engine::Text;

    Optional() = default;
    explicit Optional(engine::Text text) : engine::Text(std::move(text)), specified_(true) {}
    Optional& operator=(engine::Text text) { return *this = Optional(std::move(text)); }

    bool specified() const { return specified_ || !empty(); }
    void clear() { *this = Optional(); }

private:
    bool specified_ = false;
};

}
