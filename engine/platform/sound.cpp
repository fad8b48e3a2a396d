#include "engine/platform/sound.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine {

struct Samples {
    Mix_Chunk* chunk;
    float length;

    explicit Samples(Mix_Chunk* chunk, float length) : chunk(chunk), length(length) {}
    Samples(const Samples&) = delete;
    ~Samples() { Mix_FreeChunk(chunk); }
};

namespace {

// The sound device; without one, a silent stand-in that decodes all the same.
class Mixer {
public:
    static constexpr int rate = 44100, channels = 2, voices = 64;

    Mixer()
    {
        if (!open()) {
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
            open();
        }
        Mix_AllocateChannels(voices);
    }

    int play(const Playback& playback, const Samples& samples, float volume, bool loop)
    {
        const int channel = Mix_PlayChannel(-1, samples.chunk, loop ? -1 : 0);
        if (channel >= 0) {
            players_[size_t(channel)] = &playback;
            Mix_Volume(channel, loudness(volume));
        }
        return channel;
    }
    void setVolume(const Playback& playback, int channel, float volume)
    {
        if (isPlaying(playback, channel))
            Mix_Volume(channel, loudness(volume));
    }
    void stop(const Playback& playback, int channel)
    {
        if (isPlaying(playback, channel)) {
            Mix_HaltChannel(channel);
            players_[size_t(channel)] = nullptr;
        }
    }

private:
    static bool open() { return Mix_OpenAudio(rate, AUDIO_S16SYS, channels, 2048) == 0; }
    static int loudness(float volume) { return int(volume * MIX_MAX_VOLUME); }
    // A channel that has ended goes to the next one who plays.
    bool isPlaying(const Playback& playback, int channel) const
    {
        return channel >= 0 && players_[size_t(channel)] == &playback;
    }

    std::array<const Playback*, voices> players_{};
};

Mixer& mixer()
{
    static Mixer& mixer = *new Mixer;  // clips may outlive everything else
    return mixer;
}

}

Ref<AudioClip> AudioClip::fromBytes(const Bytes& bytes, Text name)
{
    mixer();
    Mix_Chunk* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
    if (!chunk) {
        Log::error((name.empty() ? "A sound" : name) + ": can't read the sound: " + Mix_GetError());
        return nullptr;
    }
    constexpr float bytesPerSecond = Mixer::rate * Mixer::channels * sizeof(int16_t);
    auto clip = make<AudioClip>();
    clip->samples_ = std::make_shared<Samples>(chunk, float(chunk->alen) / bytesPerSecond);
    clip->setName(std::move(name));
    return clip;
}

float AudioClip::length() const
{
    return samples_ ? samples_->length : 0;
}

Playback::Playback(Ref<AudioClip> clip, float volume, bool loop)
    : clip_(std::move(clip)),
      endsAt_(loop ? std::numeric_limits<double>::infinity() : Clock::realTime() + clip_->length()),
      channel_(clip_->samples() ? mixer().play(*this, *clip_->samples(), volume, loop) : -1)
{
}

Playback::~Playback()
{
    mixer().stop(*this, channel_);
}

bool Playback::ended() const
{
    return Clock::realTime() >= endsAt_;
}

void Playback::setVolume(float volume)
{
    mixer().setVolume(*this, channel_, volume);
}

void AudioSource::setVolume(float volume)
{
    volume_ = std::clamp(volume, 0.0f, 1.0f);
    if (*playback_)
        playback_.value->setVolume(volume_);
}

bool AudioSource::playing() const
{
    return *playback_ && !playback_.value->ended();
}

void AudioSource::play()
{
    stop();
    if (clip)
        *playback_ = make<Playback>(clip, volume_, loop);
}

void AudioSource::stop()
{
    *playback_ = nullptr;
}

}
