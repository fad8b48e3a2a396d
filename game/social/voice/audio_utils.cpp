/*
 * Builds the binary headers at the start of a Speex recording and the page headers around its
 * data. Each build method returns a new buffer, and the matching write method copies that buffer
 * into a larger target at an offset. All numbers pass through writeInt, which fixes the byte order
 * whatever the machine's own is.
 */
#include "social/voice/audio_utils.h"

#include <fmt/format.h>

// Overwrites bytes in place and doesn't extend the target. The returned length lets a caller move
// its offset on to the next part.
static int32_t writeAll(Bytes& target, int32_t offset, const Bytes& bytes)
{
    for (size_t at = 0; at < bytes.size(); ++at)
        target.at(size_t(offset) + at) = bytes[at];
    return int32_t(bytes.size());
}

// The result has 27 bytes plus one for each segment, so 29 for two. The count is stored in a
// single byte, so segments must be from 0 to 255, and segmentTable needs at least that many
// entries. Byte 4, the format's version, stays 0.
Bytes AudioUtils::buildOggPageHeader(int32_t headerType, int64_t granule, int32_t serial,
                                     int32_t page, int32_t segments, const Bytes& segmentTable)
{
    Bytes header(27);
    writeString(header, 0, "OggS");
    header[5] = uint8_t(headerType);
    writeLong(header, 6, granule);
    writeInt(header, 14, serial);
    writeInt(header, 18, page);
    header[26] = uint8_t(segments);
    for (int32_t segment = 0; segment < segments; ++segment)
        header.push_back(segmentTable.at(size_t(segment)));
    return header;
}

Bytes AudioUtils::buildSpeexHeader(int32_t sampleRate, int32_t mode, int32_t channels, bool vbr,
                                   int32_t framesPerPacket)
{
    constexpr int32_t version = 1, size = 80, bitstreamVersion = 4, noBitRate = -1;
    // Samples in a frame: 160 for mode 0, 320 for mode 1 and 640 for mode 2. The mask keeps the
    // shift within the width of the number.
    const auto frameSize = int32_t(160u << (mode & 31));
    Bytes header(size);
    // The name is padded to 8 bytes, and the version text after it has 20, so the numbers begin at
    // 28.
    writeString(header, 0, "Speex   speex-1.2rc");
    int32_t offset = 24;
    // The order of the fields is the format's own. The offset grows before each write, so the ten
    // numbers fill bytes 28 to 67. The last 12 of the 80 bytes stay 0.
    for (const int32_t field : {version, size, sampleRate, mode, bitstreamVersion, channels,
                                noBitRate, frameSize, int32_t(vbr), framesPerPacket})
        writeInt(header, offset += 4, field);
    return header;
}

Bytes AudioUtils::buildSpeexComment(const Text& comment)
{
    // Four bytes of length come first, and the last four stay 0 as the count of further entries.
    // "abc" gives 11 bytes: 3, 0, 0, 0, the letters, then four zeros.
    Bytes packet(comment.size() + 8);
    writeInt(packet, 0, int32_t(comment.size()));
    writeString(packet, 4, comment);
    return packet;
}

int32_t AudioUtils::writeOggPageHeader(Bytes& target, int32_t offset, int32_t headerType,
                                       int64_t granule, int32_t serial, int32_t page,
                                       int32_t segments, const Bytes& segmentTable)
{
    return writeAll(target, offset,
                    buildOggPageHeader(headerType, granule, serial, page, segments, segmentTable));
}

int32_t AudioUtils::writeSpeexHeader(Bytes& target, int32_t offset, int32_t sampleRate,
                                     int32_t mode, int32_t channels, bool vbr,
                                     int32_t framesPerPacket)
{
    return writeAll(target, offset,
                    buildSpeexHeader(sampleRate, mode, channels, vbr, framesPerPacket));
}

int32_t AudioUtils::writeSpeexComment(Bytes& target, int32_t offset, const Text& comment)
{
    return writeAll(target, offset, buildSpeexComment(comment));
}

// Writes neither a length nor a closing zero. Callers that need them must provide them.
void AudioUtils::writeString(Bytes& target, int32_t offset, const Text& text)
{
    writeAll(target, offset, Bytes(text.begin(), text.end()));
}

void AudioUtils::writeInt(Bytes& target, int32_t offset, int32_t value)
{
    // Each cast keeps the lowest 8 bits of the shifted value: 640 becomes 0x80, 0x02, 0, 0.
    writeAll(target, offset,
             {uint8_t(value), uint8_t(value >> 8), uint8_t(value >> 16), uint8_t(value >> 24)});
}

// The low half goes first, so all eight bytes run from lowest to highest.
void AudioUtils::writeLong(Bytes& target, int32_t offset, int64_t value)
{
    writeInt(target, offset, int32_t(value));
    writeInt(target, offset + 4, int32_t(value >> 32));
}

// Bytes aren't padded to two digits, and empty input gives "{}".
Text AudioUtils::GetBytesHex(const Bytes& bytes)
{
    Text list = "{";
    for (const uint8_t byte : bytes)
        list += fmt::format("{:#x}, ", byte);
    return list + "}";
}
