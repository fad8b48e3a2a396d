/*
 * Answers the client's calls to its audio recorder with a synthetic tone, and hands back the path
 * of the file that holds it.
 */
#include "sandbox/social/voice/file_microphone.h"

#include "core/game_config.h"
#include "core/helpers/file_helper.h"
#include "engine/platform/voice_message.h"

#include <cmath>

namespace sandbox {

Ref<FileMicrophone> FileMicrophone::plugIn()
{
    const auto microphone = make<FileMicrophone>();
    Bridge::add("com.orvel.android.AudioRecorder", microphone);
    return microphone;
}

Bytes FileMicrophone::recording()
{
    std::vector<int16_t> samples(voiceRate);
    // At 0.1 radians per sample a wave takes about 63 samples.
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = int16_t(10'000 * std::sin(double(i) * 0.1));
    return writeVoice({reinterpret_cast<const char*>(samples.data()), 2 * samples.size()});
}

Value FileMicrophone::call(const Text& method, const ValueList&)
{
    if (method == "start")
        return isOn = true;
    const Text path = GameConfigManager::APP_PATH_D + "recording.wav";
    // A stop without a start writes nothing; like a failed write, it returns an empty path.
    return std::exchange(isOn, false) && FileHelper::WriteBytes(path, recording()) ? path : "";
}

}
