#pragma once

#include "engine/names.h"

#include <cstring>

namespace InterMsg {

// The bytes of a message of the game server, written or read field by field, lowest byte first.
// Reads past the end give 0: a short message reads as zeros and empty texts.
class ByteArray : public Object {
public:
    Bytes bytes;  // its size is the room for content, not the content's length
    int32_t rpos = 0;
    int32_t wpos = 0;  // also the length of the content

    ByteArray();
    explicit ByteArray(int32_t length);
    explicit ByteArray(Bytes content);  // ready to be read

    // Reads or writes fields in their order, each as wide as its variable; texts end with a zero.
    template<class... Fields>
    void read(Fields&... fields)
    {
        ((fields = read<Fields>()), ...);
    }
    template<class Field>
    Field read();
    template<class... Fields>
    void write(const Fields&... fields)
    {
        (writeField(fields), ...);
    }
    // Reads how many records follow, as 0 if the number is negative. Throws a Fault if the rest of
    // the message is too short for so many records of `leastSize` bytes.
    int32_t readCount(int32_t leastSize);
    Ref<Stream> readPayload();  // reads a length, then so many bytes; none if the length is below 1

    int32_t readByte();  // 0 to 255
    int32_t readShort();
    uint32_t readUnsignedShort();
    int32_t readInt();
    uint32_t readUnsignedInt();
    int64_t readInt64();
    uint64_t readUnsignedInt64();

    // Returns fewer bytes if no more are left.
    Bytes readBytes(int32_t length);
    Text readMultiByte(int32_t length, const Text& charSet);  // also skips the zero behind the text
    Text readText();                                          // reads up to a zero and skips it

    void writeByte(int32_t value);
    void writeShort(int32_t value);
    void writeInt(int32_t value);
    void writeUnsignedInt(uint32_t value);
    void writeInt64(int64_t value);
    void writeBytes(const Bytes& data);
    void writeBytes(const Bytes& data, int32_t offset, int32_t length);
    // Puts the bytes before the content.
    void writeBytesHead(const Bytes& data, int32_t offset, int32_t length);
    void writeMultiByte(const Text& text, const Text& charSet);  // adds no zero
    void writeText(std::string_view text);  // cuts the text at a zero in it, and adds one

    // Packs or unpacks a zlib stream. Throws a Fault if the stream is damaged.
    static Bytes ZOutput(const Bytes& data, int32_t offset, int32_t count, bool compress);
    static Text ZOutput(const Bytes& data, int32_t offset, int32_t count);
    static Ref<Stream> BytesToStream(const Bytes& data, int32_t position, int32_t length);

private:
    template<class Field>
    void writeField(const Field& field);
    void append(const void* value, size_t size);
};

template<class Field>
Field ByteArray::read()
{
    if constexpr (std::same_as<Field, Text>)
        return readText();
    else {
        Field value{};
        if (size_t(rpos) + sizeof(Field) <= bytes.size()) {
            std::memcpy(&value, bytes.data() + rpos, sizeof(Field));
            rpos += int32_t(sizeof(Field));
        }
        return value;
    }
}

template<class Field>
void ByteArray::writeField(const Field& field)
{
    if constexpr (std::convertible_to<const Field&, std::string_view>)
        writeText(field);
    else {
        static_assert(std::integral<Field> && !std::same_as<Field, bool>);
        append(&field, sizeof(Field));
    }
}

}
