#pragma once

#include "protocol/fault.h"
#include "protocol/message_type.h"

#include <span>

namespace protocol {

// How many messages may lie in one another, both in reading and in writing.
inline constexpr int deepest = 100;

enum class Wire : uint8_t { Varint, Fixed64, Bytes, StartGroup, EndGroup, Fixed32 };

// Reads the fields of a payload into messages. Newer and older servers may send them a little
// differently: fields come in any order, lists packed or one by one, and unknown fields are kept.
// For bytes that are no message it throws a CodecFault.
class Reader {
public:
    explicit Reader(std::span<const uint8_t> bytes);

    // Reads all fields of the payload into the message. Other fields keep their values.
    void read(void* message, const MessageType& type);

    // Goes to the next field and returns its number, or 0 at the end.
    uint32_t nextField();
    // Reads the value of the field to which nextField() has gone.
    int32_t readEnum(int32_t size);

private:
    void readFields(void* message, const MessageType& type, uint32_t group);
    const Field* readIntegers(const Field* next, const Field* last, std::byte* message);
    void readField(const Field& field, void* place);
    template<class T>
    void readValues(const Field& field, void* place);
    void readText(const Field& field, void* place);
    void readMessages(const Field& field, void* place);
    void readRecords(const Field& field, void* place);
    template<class K>
    void readEntries(const Field& field, void* place);
    void readNested(void* message, const MessageType& type);
    template<class Function>
    void readInside(Function read);

    bool openField(uint32_t group);
    bool isRepeated();
    int countRepeated() const;
    template<class T>
    T value(const Field& field);
    std::string_view bytes();
    void keepUnknown(void* message, const MessageType& type);
    void skipValue(int depth);

    // Reads a number. Most numbers take one byte or two.
    uint64_t varint()
    {
        const ptrdiff_t left = end_ - at_;
        if (left >= 1 && at_[0] >= 0) [[likely]]
            return uint64_t(*at_++);
        if (left >= 2 && at_[1] >= 0) {
            at_ += 2;
            return (uint64_t(at_[-2]) & 0x7F) | uint64_t(at_[-1]) << 7;
        }
        return longVarint();
    }
    uint64_t longVarint();
    template<class T>
    T fixed();
    [[noreturn]] void fail(Problem problem, const char* text) const;

    const char* const start_;
    const char* at_;
    const char* end_;
    const char* fieldStart_ = nullptr;
    uint32_t number_ = 0;
    Wire wire_ = Wire::Varint;
    int depth_ = 0;
};

}
