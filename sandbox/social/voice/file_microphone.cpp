#include "sandbox/social/voice/file_microphone.h"

#include "core/game_config.h"
#include "core/helpers/file_helper.h"
#include "social/voice/audio_utils.h"

#include <cmath>

namespace sandbox {

Ref<FileMicrophone> FileMicrophone::plugIn()
{
    const auto microphone = make<FileMicrophone>();
    Bridge::add("com.orvel.android.AudioRecorder", microphone);
    return microphone;
}

// A wave file of one second: one channel of 8 bits.
Bytes FileMicrophone::recording()
{
    constexpr int32_t rate = 8000, head = 44;
    Bytes wave(head + rate);
    AudioUtils::writeString(wave, 0, "RIFF....WAVEfmt ");
    AudioUtils::writeInt(wave, 4, head + rate - 8);
    int32_t offset = 12;
    for (const int32_t field : {16, 0x10001, rate, rate, 0x80001})
        AudioUtils::writeInt(wave, offset += 4, field);
    AudioUtils::writeString(wave, 36, "data");
    AudioUtils::writeInt(wave, 40, rate);
    for (int32_t sample = 0; sample < rate; ++sample)
        wave[size_t(head + sample)] = uint8_t(128 + 40 * std::sin(sample * 0.2));
    return wave;
}

Value FileMicrophone::call(const Text& method, const ValueList&)
{
    if (method == "start")
        return isOn = true;
    const Text path = GameConfigManager::APP_PATH_D + "recording.wav";
    return std::exchange(isOn, false) && FileHelper::WriteBytes(path, recording()) ? path : "";
}

}
