#pragma once

#include "engine/names.h"

#include <cstring>

namespace InterMsg {

// The bytes of a message of the game server, written or read field by field, lowest byte first.
// Reads past the end give 0: a short message reads as zeros and empty texts.
class ByteArray : public Object {
public:
    Bytes bytes;  // its size is the room, not the length of the content
    int32_t rpos = 0;
    int32_t wpos = 0;  // also the length of the content

    ByteArray();
    explicit ByteArray(int32_t length);
    explicit ByteArray(Bytes content);  // ready to be read

    // Fields in their order, each as wide as the variable that takes it; texts end with a zero.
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
    // How many records follow, none for a negative number. A Fault where what is left can't hold so
    // many of the least size.
    int32_t readCount(int32_t leastSize);
    Ref<Stream> readPayload();  // a length and so many bytes; none for a length below 1

    int32_t readByte();  // 0 to 255
    int32_t readShort();
    uint32_t readUnsignedShort();
    int32_t readInt();
    uint32_t readUnsignedInt();
    int64_t readInt64();
    uint64_t readUnsignedInt64();

    // At most what is left of the content.
    Bytes readBytes(int32_t length);
    Text readMultiByte(int32_t length, const Text& charSet);  // and steps over the zero behind it
    Text readText();                                          // up to a zero

    void writeByte(int32_t value);
    void writeShort(int32_t value);
    void writeInt(int32_t value);
    void writeUnsignedInt(uint32_t value);
    void writeInt64(int64_t value);
    void writeBytes(const Bytes& data);
    void writeBytes(const Bytes& data, int32_t offset, int32_t length);
    void writeBytesHead(const Bytes& data, int32_t offset, int32_t length);  // before the content
    void writeMultiByte(const Text& text, const Text& charSet);              // without a zero
    void writeText(std::string_view text);  // up to a zero in it, and a zero

    // Packs or unpacks a zlib stream; a Fault for a damaged one.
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
