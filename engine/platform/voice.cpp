/*
 * Plays and records voice messages for callers that reach the two host classes by method names.
 * The player fetches a message with a web request, turns it into a clip and plays it; a step at
 * the input stage of each frame moves it from one state to the next. The recorder lets SDL queue
 * the microphone's samples and writes them to a file when it is stopped.
 */
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "engine/platform/host_classes.h"
#include "engine/platform/voice_message.h"
#include "engine/platform/web.h"
#include "engine/scene/scene.h"

#include <SDL.h>

namespace engine {

namespace {

// Plays one voice message at a time, from the web or a file, and tells its listener of the end.
class VoicePlayer final : public HostClass {
public:
    Value call(const Text& method, const ValueList& arguments) override
    {
        if (method == "setListener")
            listener_ = arguments[0].to<Ref<HostClass>>();
        else {
            // Every method but "setListener" first drops what is loading or playing. The listener
            // hears nothing of a message that is cut off in this way.
            request_ = nullptr;
            playback_ = nullptr;
            if (method == "play")
                request_ = WebRequest::get(arguments[0].to<Text>());
        }
        return {};
    }

    void watch()
    {
        if (request_ && request_->done()) {
            const auto clip = readVoice(request_->bytes());
            request_ = nullptr;
            // After a failed transfer or an unreadable message, an empty clip takes its place, so
            // the listener is still told through the same path below.
            playback_ = make<Playback>(clip ? clip : make<AudioClip>(), 1, false);
        }
        if (playback_ && playback_->ended()) {
            // Cleared before the call, because the listener may ask for the next message from
            // within it. Clearing afterwards would drop that message's state.
            playback_ = nullptr;
            if (listener_)
                listener_->call("onComplete", {});
        }
    }

private:
    Ref<HostClass> listener_;
    Ref<WebRequest> request_;
    Ref<Playback> playback_;
};

class VoiceRecorder final : public HostClass {
public:
    ~VoiceRecorder() override { close(); }

    Value call(const Text& method, const ValueList&) override
    {
        return method == "start" ? Value(start()) : Value(stop());
    }

private:
    bool start()
    {
        // A second start discards what was recorded so far.
        close();
        // The callback stays null, which makes SDL queue the samples until stop() fetches them.
        SDL_AudioSpec wanted{}, got{};
        wanted.freq = voiceRate;
        wanted.format = AUDIO_S16LSB;
        wanted.channels = 1;
        wanted.samples = 1024;
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
            device_ = SDL_OpenAudioDevice(nullptr, true, &wanted, &got, 0);
        if (device_)
            SDL_PauseAudioDevice(device_, false);
        return device_ != 0;
    }

    // Returns the path of the recording, or an empty text if there is none.
    Text stop()
    {
        if (!device_)
            return {};
        // The queue may grow between these two calls. The second takes at most the size asked for,
        // and the text shrinks to what really came.
        Text samples(SDL_GetQueuedAudioSize(device_), '\0');
        samples.resize(SDL_DequeueAudio(device_, samples.data(), Uint32(samples.size())));
        close();
        const Text path = Device::dataPath() + "/recording.wav";
        return replaceFile(path, asText(writeVoice(samples))) ? path : Text();
    }

    void close()
    {
        if (device_)
            SDL_CloseAudioDevice(std::exchange(device_, 0));
    }

    SDL_AudioDeviceID device_ = 0;
};

}

Ref<HostClass> makeVoicePlayer()
{
    auto player = make<VoicePlayer>();
    // The step holds a reference, so the player lives at least as long as the step does.
    App::addToFrame(App::Stage::Input, [player] { player->watch(); });
    return player;
}

Ref<HostClass> makeVoiceRecorder()
{
    return make<VoiceRecorder>();
}

}
