#pragma once

#include "engine/assets/asset.h"
#include "engine/scene/component.h"

namespace engine {

struct Samples;  // the samples of a sound

class AudioClip : public Asset {
public:
    // Returns none, with a log line, for bytes that are no sound.
    static Ref<AudioClip> fromBytes(const Bytes& bytes, Text name = {});

    float length() const;  // seconds
    const std::shared_ptr<Samples>& samples() const { return samples_; }

private:
    std::shared_ptr<Samples> samples_;
};

// A clip that is being played. It falls silent when this object is destroyed. The clock tells when
// it has ended, so that it also ends on a machine without a sound device.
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
    float spatialBlend = 0;  // has no effect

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
