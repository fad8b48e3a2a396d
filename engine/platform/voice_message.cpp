/*
 * Writes voice messages as a fixed head of 44 bytes with the samples behind it, and reads back
 * only files of that very form. The reader builds the head that the writer would have made for as
 * many samples and compares it byte for byte.
 */
#include "engine/platform/voice_message.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <bit>
#include <cstring>

namespace engine {

namespace {

constexpr int bytesPerSample = 2;

struct WaveHead {
    // One second of sound has 32000 bytes of samples, so `rest` is 44 - 8 + 32000 = 32036.
    explicit WaveHead(size_t samples)
        : rest(uint32_t(sizeof(WaveHead) - 8 + samples)), size(uint32_t(samples))
    {
    }

    std::array<char, 4> riff{'R', 'I', 'F', 'F'};
    uint32_t rest;  // bytes of the file behind this number
    std::array<char, 8> wave{'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    uint32_t formatSize = 16;
    uint16_t uncompressed = 1, channels = 1;
    uint32_t rate = voiceRate, bytesPerSecond = voiceRate * bytesPerSample;
    uint16_t blockSize = bytesPerSample, bits = 16;
    std::array<char, 4> data{'d', 'a', 't', 'a'};
    uint32_t size;
};
// The struct is copied to the file as it lies in memory, so it may have no padding, and its
// numbers must be little-endian.
static_assert(sizeof(WaveHead) == 44 && std::endian::native == std::endian::little);

}

Bytes writeVoice(std::string_view samples)
{
    const WaveHead head(samples.size());
    Bytes file(sizeof head + samples.size());
    std::memcpy(file.data(), &head, sizeof head);
    std::ranges::copy(samples, file.begin() + sizeof head);
    return file;
}

Ref<AudioClip> readVoice(const Bytes& file)
{
    // 300 seconds make 9,600,000 bytes.
    constexpr size_t longest = 300 * voiceRate * bytesPerSample;
    // For a file shorter than the head, the minimum keeps substr() from throwing. The samples are
    // then empty, and the test below refuses the file before memcmp() could read past its end.
    const std::string_view samples = asText(file).substr(std::min(sizeof(WaveHead), file.size()));
    const WaveHead head(samples.size());
    if (samples.empty() || samples.size() % bytesPerSample != 0 ||
        std::memcmp(file.data(), &head, sizeof head) != 0) {
        Log::error("a voice message has another form than our recorder's");
        return nullptr;
    }
    // The head is written anew because its sizes must match the samples that are left after the
    // cut.
    return AudioClip::fromBytes(writeVoice(samples.substr(0, longest)), "voice message");
}

}
