#pragma once

#include "engine/platform/sound.h"

namespace engine {

// A recorded message is a wave file with one channel of 16 bits.
constexpr int voiceRate = 16000;  // samples a second
Bytes writeVoice(std::string_view samples);

// Its first five minutes. Another player has sent the file, and whoever opens sounds of any kind
// trusts them: so there is none for a file that our recorder wouldn't write.
Ref<AudioClip> readVoice(const Bytes& file);

}
