/*
 * Builds a wave file in memory: a header of 44 bytes, then samples left at zero, so one second at
 * the defaults takes 32044 bytes.
 */
#pragma once

#include "engine/base/containers.h"

#include <cstring>

// Returns silence as a wave file. By default it has the form of a recorded voice message.
inline engine::Bytes makeSilence(double seconds, int32_t rate = 16000, int16_t channels = 1,
                                 int16_t bits = 16)
{
    constexpr size_t headSize = 44;
    const int32_t blockSize = channels * bits / 8, size = int32_t(seconds * rate) * blockSize;
    engine::Bytes wave(headSize + size_t(size));
    // Each call writes where the last one ended, so the calls must keep the header's order.
    auto put = [&wave, at = size_t(0)](const auto& value, size_t length) mutable {
        std::memcpy(&wave[at], &value, length);
        at += length;
    };
    // The size that the file states leaves out its first 8 bytes: one second gives 36 + 32000 =
    // 32036.
    const int32_t rest = int32_t(headSize) - 8 + size, formatSize = 16, plain = 1;
    put("RIFF", 4), put(rest, 4), put("WAVEfmt ", 8), put(formatSize, 4);
    put(plain, 2), put(channels, 2), put(rate, 4);
    put(rate * blockSize, 4), put(blockSize, 2), put(bits, 2);
    put("data", 4), put(size, 4);
    return wave;
}
