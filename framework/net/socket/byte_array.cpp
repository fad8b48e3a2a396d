/*
 * Keeps a growing buffer with separate positions for reading and writing, and converts byte ranges
 * to and from zlib streams. Writes put data at wpos and enlarge `bytes` when needed, while reads
 * advance rpos. Numbers pass through the templates of the header, which copy them as they lie in
 * memory. After a text without its closing zero, rpos may stand one byte behind wpos, and the
 * methods that read bytes and texts allow for that. The static functions touch no object, only a
 * checked range of the bytes they are given.
 */
#include "net/socket/byte_array.h"

#include "core/text/encodings.h"

#include <fmt/format.h>
#include <zlib.h>

// Fields are copied to and from messages without swapping bytes, which gives the lowest byte first
// only on such a machine.
static_assert(std::endian::native == std::endian::little);

namespace InterMsg {

static constexpr size_t unpackedLimit = 256 << 20;  // bytes; no stream of the game comes near it

static std::span<const uint8_t> part(const Bytes& data, int32_t offset, int32_t length)
{
    // Negative values are ruled out before the casts, which would turn them into huge sizes. An
    // empty range right at the end is allowed.
    if (offset < 0 || length < 0 || size_t(offset) + size_t(length) > data.size())
        throwRange(int64_t(offset) + length, data.size());
    return std::span(data).subspan(size_t(offset), size_t(length));
}

ByteArray::ByteArray() : bytes(128) {}

ByteArray::ByteArray(int32_t length) : bytes(size_t(length)) {}

// `bytes` is declared before wpos and so is initialized first; its size is already that of the
// moved content.
ByteArray::ByteArray(Bytes content) : bytes(std::move(content)), wpos(int32_t(bytes.size())) {}

void ByteArray::append(const void* value, size_t size)
{
    // One step of 64 is enough because a field is a single integer. With 126 of 128 bytes used, a
    // field of 4 needs 130, and the room becomes 192.
    if (size_t(wpos) + size > bytes.size())
        bytes.resize(bytes.size() + 64);
    std::memcpy(&bytes[size_t(wpos)], value, size);
    wpos += int32_t(size);
}

int32_t ByteArray::readCount(int32_t leastSize)
{
    const int32_t count = std::max(readInt(), 0);
    // Dividing avoids the overflow that count * leastSize could have. With 12 bytes left and
    // records of at least 5, a count of 2 passes and 3 throws.
    if (count > (wpos - rpos) / leastSize)
        throw Fault(fmt::format("{} records can't lie in {} bytes", count, wpos - rpos));
    return count;
}

Ref<Stream> ByteArray::readPayload()
{
    const int32_t length = readCount(1);
    return length > 0 ? make<Stream>(readBytes(length)) : nullptr;
}

int32_t ByteArray::readByte()
{
    return read<uint8_t>();
}

int32_t ByteArray::readShort()
{
    return read<int16_t>();
}

uint32_t ByteArray::readUnsignedShort()
{
    return read<uint16_t>();
}

int32_t ByteArray::readInt()
{
    return read<int32_t>();
}

uint32_t ByteArray::readUnsignedInt()
{
    return read<uint32_t>();
}

int64_t ByteArray::readInt64()
{
    return read<int64_t>();
}

uint64_t ByteArray::readUnsignedInt64()
{
    return read<uint64_t>();
}

Bytes ByteArray::readBytes(int32_t length)
{
    // The inner max() keeps the upper bound from falling below 0 when rpos has passed wpos, as
    // clamp() requires.
    const int32_t count = std::clamp(length, 0, std::max(wpos - rpos, 0));
    const auto begin = bytes.begin() + rpos;
    rpos += count;
    return {begin, begin + count};
}

Text ByteArray::readMultiByte(int32_t length, const Text& charSet)
{
    const Text text = decodeText(readBytes(length), charSet);
    // Adds 1 for the zero, which `length` doesn't count. Once rpos is behind wpos, it stays there.
    rpos += rpos <= wpos;
    return text;
}

Text ByteArray::readText()
{
    constexpr int32_t longest = 65536;
    // Limits the search to the content, since unused room may follow it in `bytes`.
    const int32_t room = std::clamp(wpos - rpos, 0, longest);
    const auto begin = bytes.begin() + std::min(rpos, wpos);
    const auto end = std::find(begin, begin + room, 0);
    // Also skips the zero behind the text, which may be missing.
    rpos += int32_t(end - begin) + (rpos <= wpos);
    return decodeText(std::span(begin, end));
}

void ByteArray::writeByte(int32_t value)
{
    // Keeps the lowest 8 bits: 300 is written as 44.
    write(uint8_t(value));
}

void ByteArray::writeShort(int32_t value)
{
    write(int16_t(value));
}

void ByteArray::writeInt(int32_t value)
{
    write(value);
}

void ByteArray::writeUnsignedInt(uint32_t value)
{
    write(value);
}

void ByteArray::writeInt64(int64_t value)
{
    write(value);
}

void ByteArray::writeBytes(const Bytes& data)
{
    writeBytes(data, 0, int32_t(data.size()));
}

void ByteArray::writeBytes(const Bytes& data, int32_t offset, int32_t length)
{
    // This is a view, not a copy. `data` mustn't be this object's own `bytes`, because the resize
    // below may move them.
    const auto added = part(data, offset, length);
    if (size_t(wpos) + added.size() > bytes.size())
        bytes.resize(size_t(wpos) + added.size());
    std::ranges::copy(added, bytes.begin() + wpos);
    wpos += length;
}

void ByteArray::writeBytesHead(const Bytes& data, int32_t offset, int32_t length)
{
    const auto added = part(data, offset, length);
    if (size_t(wpos) + added.size() > bytes.size())
        bytes.resize(size_t(wpos) + added.size());
    // The ranges overlap, so the last byte must move first. With 10 bytes of content and 4 new
    // ones, bytes 0 to 9 move to 4 to 13.
    std::copy_backward(bytes.begin(), bytes.begin() + wpos, bytes.begin() + wpos + length);
    std::ranges::copy(added, bytes.begin());
    wpos += length;
}

void ByteArray::writeMultiByte(const Text& text, const Text& charSet)
{
    writeBytes(encodeText(text, charSet));
}

void ByteArray::writeText(std::string_view text)
{
    // readText() stops at the first zero, so anything written behind one would be read as the next
    // field.
    const std::string_view whole = text.substr(0, text.find('\0'));
    writeBytes(Bytes(whole.begin(), whole.end()));
    writeByte(0);
}

static Bytes pack(std::span<const uint8_t> data)
{
    // compressBound() gives the largest possible result; compress() then sets `size` to the real
    // length, to which the array is cut.
    uLongf size = compressBound(data.size());
    Bytes packed(size);
    if (compress(packed.data(), &size, data.data(), data.size()) != Z_OK)
        throw Fault("can't compress");
    packed.resize(size);
    return packed;
}

static Bytes unpack(std::span<const uint8_t> data)
{
    z_stream stream{};
    stream.next_in = const_cast<uint8_t*>(data.data());
    stream.avail_in = uInt(data.size());
    if (inflateInit(&stream) != Z_OK)
        throw Fault("can't decompress");
    // Releases the state of zlib on every way out, including the throw below.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> ended(&stream, inflateEnd);
    Bytes unpacked;
    int state = Z_OK;
    while (state == Z_OK && unpacked.size() < unpackedLimit) {
        std::array<uint8_t, 4096> block;
        stream.next_out = block.data();
        stream.avail_out = uInt(block.size());
        state = inflate(&stream, Z_NO_FLUSH);
        unpacked.insert(unpacked.end(), block.data(), stream.next_out);
    }
    // Reached with another state if the data is damaged, breaks off early or unpacks to the limit
    // without ending.
    if (state != Z_STREAM_END)
        throw Fault("damaged compressed data");
    return unpacked;
}

Bytes ByteArray::ZOutput(const Bytes& data, int32_t offset, int32_t count, bool compress)
{
    const auto range = part(data, offset, count);
    return compress ? pack(range) : unpack(range);
}

Text ByteArray::ZOutput(const Bytes& data, int32_t offset, int32_t count)
{
    return decodeText(unpack(part(data, offset, count)));
}

Ref<Stream> ByteArray::BytesToStream(const Bytes& data, int32_t position, int32_t length)
{
    const auto range = part(data, position, length);
    // Copies the range, so the stream doesn't depend on how long `data` lives.
    return make<Stream>(Bytes(range.begin(), range.end()));
}

}
