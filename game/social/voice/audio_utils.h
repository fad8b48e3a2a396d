#pragma once

#include "engine/names.h"

// Makes the headers of a voice recording: Speex in an Ogg stream (RFC 3533). Numbers are written
// with their lowest byte first. The `write` methods need enough room in `target`. Those for whole
// headers return how many bytes they have written.
class AudioUtils {
public:
    // The checksum stays 0. It covers the whole page, so whoever writes the page has to fill it in.
    static Bytes buildOggPageHeader(int32_t headerType, int64_t granule, int32_t serial,
                                    int32_t page, int32_t segments, const Bytes& segmentTable);
    static Bytes buildSpeexHeader(int32_t sampleRate, int32_t mode, int32_t channels, bool vbr,
                                  int32_t framesPerPacket);
    static Bytes buildSpeexComment(const Text& comment);

    static int32_t writeOggPageHeader(Bytes& target, int32_t offset, int32_t headerType,
                                      int64_t granule, int32_t serial, int32_t page,
                                      int32_t segments, const Bytes& segmentTable);
    static int32_t writeSpeexHeader(Bytes& target, int32_t offset, int32_t sampleRate, int32_t mode,
                                    int32_t channels, bool vbr, int32_t framesPerPacket);
    static int32_t writeSpeexComment(Bytes& target, int32_t offset, const Text& comment);
    static void writeString(Bytes& target, int32_t offset, const Text& text);
    static void writeInt(Bytes& target, int32_t offset, int32_t value);
    static void writeLong(Bytes& target, int32_t offset, int64_t value);

    static Text GetBytesHex(const Bytes& bytes);  // such as "{0x4f, 0xa, }"
};
