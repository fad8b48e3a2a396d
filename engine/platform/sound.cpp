#include "engine/platform/sound.h"

#include "engine/assets/voucher.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine {

namespace {

// The sound device. A machine without one gets a silent stand-in, which decodes sounds all the
// same.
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

    int play(const Playback& playback, Mix_Chunk* chunk, float volume, bool loop)
    {
        const int channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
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
    // Returns whether the channel still plays this sound. Once a sound has ended, its channel is
    // given to the next one.
    bool isPlaying(const Playback& playback, int channel) const
    {
        return channel >= 0 && players_[size_t(channel)] == &playback;
    }

    std::array<const Playback*, voices> players_{};
};

Mixer& mixer()
{
    static Mixer& mixer = *new Mixer;  // never destroyed, as clips may outlive all else
    return mixer;
}

}

static constexpr int deviceBytesPerSecond = Mixer::rate * Mixer::channels * sizeof(int16_t);
static constexpr float longestWave = 600;  // seconds; the decoder counts bytes in an int

// Returns the seconds that a wave file lasts, without converting it. A file of another form gives
// 0, and one that is too large to convert gives infinity.
static float waveLength(const Bytes& file)
{
    SDL_AudioSpec form;
    uint8_t* wave = nullptr;
    uint32_t size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, &form, &wave, &size))
        return 0;
    SDL_FreeWAV(wave);
    if (float(size) > longestWave * deviceBytesPerSecond)
        return std::numeric_limits<float>::infinity();
    const int bytesPerSecond = form.freq * form.channels * SDL_AUDIO_BITSIZE(form.format) / 8;
    return float(size) / float(bytesPerSecond);
}

// The samples of a sound. A wave file is converted to the form of the sound device when it is first
// played. Other files are decoded at once. Nobody knows how large they become, so somebody has to
// vouch for them.
struct Samples {
    explicit Samples(const Bytes& file) : length_(waveLength(file))
    {
        if (length_ > longestWave)
            SDL_SetError("it is too long");
        else if (length_ > 0)
            file_ = file;
        else if (!Voucher::isThere())
            SDL_SetError("it is no wave file, and nobody vouches for it");
        else if ((chunk_ = decoded(file)))
            length_ = float(chunk_->alen) / deviceBytesPerSecond;
    }
    Samples(const Samples&) = delete;
    ~Samples() { Mix_FreeChunk(chunk_); }

    explicit operator bool() const { return chunk_ || !file_.empty(); }
    float length() const { return length_; }
    Mix_Chunk* chunk()
    {
        if (!chunk_)
            chunk_ = decoded(std::exchange(file_, {}));
        return chunk_;
    }

private:
    static Mix_Chunk* decoded(const Bytes& file)
    {
        mixer();  // opens the device, whose form the decoder needs
        return Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1);
    }

    Bytes file_;  // kept until it is decoded
    Mix_Chunk* chunk_ = nullptr;
    float length_;
};

Ref<AudioClip> AudioClip::fromBytes(const Bytes& bytes, Text name)
{
    auto samples = std::make_shared<Samples>(bytes);
    if (!*samples) {
        Log::error((name.empty() ? "A sound" : name) + ": can't read the sound: " + Mix_GetError());
        return nullptr;
    }
    auto clip = make<AudioClip>();
    clip->samples_ = std::move(samples);
    clip->setName(std::move(name));
    return clip;
}

float AudioClip::length() const
{
    return samples_ ? samples_->length() : 0;
}

Playback::Playback(Ref<AudioClip> clip, float volume, bool loop)
    : clip_(std::move(clip)),
      endsAt_(loop ? std::numeric_limits<double>::infinity() : Clock::realTime() + clip_->length()),
      channel_(clip_->samples() ? mixer().play(*this, clip_->samples()->chunk(), volume, loop) : -1)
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
