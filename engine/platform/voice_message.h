#pragma once

#include "engine/platform/sound.h"

namespace engine {

// A recorded voice message is a wave file with one channel of 16 bits.
constexpr int voiceRate = 16000;  // samples a second
Bytes writeVoice(std::string_view samples);

// Returns the first five minutes of a voice message, or none if the file hasn't the exact form that
// our own recorder writes. Another player has sent it, so it isn't given to the decoders of other
// forms, which a hostile file might break.
Ref<AudioClip> readVoice(const Bytes& file);

}
