#pragma once

#include "engine/names.h"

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

    void writeByte(int32_t value);
    void writeShort(int32_t value);
    void writeInt(int32_t value);
    void writeUnsignedInt(uint32_t value);
    void writeInt64(int64_t value);
    void writeBytes(const Bytes& data);
    void writeBytes(const Bytes& data, int32_t offset, int32_t length);
    void writeBytesHead(const Bytes& data, int32_t offset, int32_t length);  // before the content
    void writeMultiByte(const Text& text, const Text& charSet);              // without a zero

    // Packs or unpacks a zlib stream; a Fault for a damaged one.
    static Bytes ZOutput(const Bytes& data, int32_t offset, int32_t count, bool compress);
    static Text ZOutput(const Bytes& data, int32_t offset, int32_t count);
    static Ref<Stream> BytesToStream(const Bytes& data, int32_t position, int32_t length);

private:
    template<class T>
    T read();
    template<class T>
    void write(T value);
};

}
