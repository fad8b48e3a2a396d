// A voice message of another player is refused, or played.

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/voice_message.h"

using namespace engine;

static void play(const Bytes& file)
{
    if (const Ref<AudioClip> clip = readVoice(file))
        make<Playback>(clip, 1, false);
}

// Plays the bytes as a whole file, as the samples of a file, and then with damage to that file.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const Bytes bytes(data, data + size);
    play(bytes);
    Bytes message = writeVoice(asText(bytes));
    play(message);
    if (size > 0)
        message[bytes[0] % message.size()] ^= bytes[size / 2];
    play(message);
    Log::deliver();  // otherwise the log of refused files would fill the memory
    return 0;
}
