#pragma once

#include "protocol/fault.h"
#include "protocol/message_type.h"

#include <memory>

namespace protocol {

// Writes messages as the server reads them: known fields in the order of their numbers, each item
// of a list as a field of its own, then the unknown fields that came with the message.
class Writer {
public:
    Writer() = default;
    Writer(const Writer&) = delete;

    void write(const void* message, const MessageType& type);
    // Writes a payload that is only a text, as field 1.
    void write(std::string_view text);
    void writeEnum(int32_t value, int32_t size);

    engine::Bytes bytes() const { return {start_, at_}; }

private:
    // The place where the next byte goes. All these functions take it and return it, so that it
    // stays in a register.
    using At = uint8_t*;
    At fields(At at, const void* message, const MessageType& type);
    At field(At at, const Field& field, const void* place);
    template<class T>
    At numbers(At at, const Field& field, const void* place);
    At texts(At at, const Field& field, const void* place);
    At messages(At at, const Field& field, const void* place);
    At records(At at, const Field& field, const void* place);
    template<class K>
    At entries(At at, const Field& field, const void* place);

    template<class T>
    At number(At at, const Field& field, T value);
    At text(At at, uint32_t number, std::string_view text);
    template<class Function>
    At nested(At at, uint32_t number, Function write);
    At room(At at, size_t count) { return size_t(end_ - at) < count ? grow(at, count) : at; }
    At grow(At at, size_t count);

    std::array<uint8_t, 4096> small_;  // enough for nearly all requests
    std::unique_ptr<uint8_t[]> large_;
    At start_ = small_.data();
    At at_ = start_;
    At end_ = start_ + small_.size();
    int depth_ = 0;
};

}
