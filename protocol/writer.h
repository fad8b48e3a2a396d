#pragma once

#include "protocol/fault.h"
#include "protocol/message_type.h"

#include <memory>

namespace protocol {

// Writes messages as the server reads them: known fields by their numbers, lists one by one, then
// the unknown fields that came with the message.
class Writer {
public:
    void write(const void* message, const MessageType& type);
    // As field 1, which stands for a whole payload of its own.
    void write(std::string_view text);
    void writeEnum(int32_t value, int32_t size);

    engine::Bytes bytes() const { return {start_.get(), at_}; }

private:
    void writeField(const Field& field, const void* place);
    template<class T>
    void writeValues(const Field& field, const void* place);
    void writeTexts(const Field& field, const void* place);
    void writeMessages(const Field& field, const void* place);
    void writeRecords(const Field& field, const void* place);
    template<class K>
    void writeEntries(const Field& field, const void* place);

    template<class T>
    void value(const Field& field, T value);
    void text(uint32_t number, std::string_view text);
    template<class Function>
    void nested(uint32_t number, Function write);

    void varint(uint64_t value);
    void append(const void* bytes, size_t count);
    void reserve(size_t count);

    std::unique_ptr<uint8_t[]> start_;
    uint8_t* at_ = nullptr;
    uint8_t* end_ = nullptr;
    int depth_ = 0;
};

}
