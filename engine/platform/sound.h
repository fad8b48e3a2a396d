#pragma once

#include "engine/assets/asset.h"
#include "engine/scene/component.h"

namespace engine {

struct Samples;  // a decoded sound in memory

class AudioClip : public Asset {
public:
    // None, with a log line, for bytes that are no sound.
    static Ref<AudioClip> fromBytes(const Bytes& bytes, Text name = {});

    float length() const;  // seconds
    const std::shared_ptr<Samples>& samples() const { return samples_; }

private:
    std::shared_ptr<Samples> samples_;
};

// One playing of a clip, heard until the object goes. The clock tells its end, so that it comes
// without a sound device too.
class Playback : public Object {
public:
    Playback(Ref<AudioClip> clip, float volume, bool loop);
    ~Playback() override;

    bool ended() const;
    void setVolume(float volume);

private:
    Ref<AudioClip> clip_;
    double endsAt_;
    int channel_;
};

class AudioSource : public Component {
public:
    Ref<AudioClip> clip;
    bool loop = false;
    float spatialBlend = 0;  // stored only

    float volume() const { return volume_; }  // 0 to 1
    void setVolume(float volume);

    bool playing() const;
    void play();  // from the beginning
    void stop();

protected:
    void onDisable() override { stop(); }

private:
    float volume_ = 1;
    Fresh<Ref<Playback>> playback_;
};

}
