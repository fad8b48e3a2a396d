#pragma once

#include "engine/assets/asset.h"
#include "engine/scene/component.h"

namespace engine {

// What a clip or a whole track does while it plays. It is made when the timeline is first played,
// and anew after a stop().
class ClipBehaviour : public Object {
public:
    double duration() const { return duration_; }
    double time() const { return time_; }  // seconds since its start

    virtual void onPlay() {}
    virtual void onPause() {}  // at its end, and when the timeline pauses or ends
    virtual void onFrame(Ref<Object> /*bound*/) {}  // in every frame while it plays

    // These are for the behaviour of a whole track: the behaviours of its clips, and how much each
    // of them counts now, 0 or 1.
    int inputCount() const { return int(inputs_.size()); }
    Ref<ClipBehaviour> input(int index) const { return inputs_[index]; }
    float weight(int index) const { return inputs_[index]->playing_ ? 1 : 0; }

private:
    friend class TimelinePlayer;

    void setPlaying(bool playing);

    double start_ = 0, duration_ = 0, time_ = 0;
    bool playing_ = false;
    List<Ref<ClipBehaviour>> inputs_;
};

class ClipAsset : public Asset {
public:
    virtual Ref<ClipBehaviour> createBehaviour() { return make<ClipBehaviour>(); }
};

class Track : public Asset {
public:
    struct Clip {
        double start = 0, duration = 0;  // seconds
        Text displayName;
        Ref<ClipAsset> asset;
    };
    List<Clip> clips;

    virtual Ref<ClipBehaviour> createMixer(int /*inputs*/) { return make<ClipBehaviour>(); }
};

// Shows the node that is bound to it during its clips, and hides it between them.
class ActivationTrack : public Track {
public:
    Ref<ClipBehaviour> createMixer(int inputs) override;
};

class Timeline : public Asset {
public:
    struct Output {
        Text streamName;
        Ref<Track> track;
    };
    List<Output> outputs;

    double duration() const;  // to the end of the last clip
};

// Plays a timeline in game time, each track for the object that is bound to it, or else
// for the node of its name below the player.
class TimelinePlayer : public Component {
public:
    Ref<Timeline> timeline;

    double duration() const { return timeline ? timeline->duration() : 0; }
    double time() const { return *time_; }
    void setTime(double seconds);
    bool playing() const { return *playing_; }

    void play();
    void pause();
    void stop();

    List<Timeline::Output> outputs() const;
    void bind(Ref<Track> track, Ref<Object> object);

protected:
    void onDisable() override { stop(); }

private:
    struct Binding {
        Ref<Track> track;
        Ref<Object> object;
    };
    struct Running {
        Ref<Track> track;
        Ref<ClipBehaviour> mixer;
        Ref<Node> named;
    };

    static void stepAll();
    void build();
    void step(double seconds);
    void passClips(double from, double to);
    void showFrame();
    Ref<Object> boundTo(const Ref<Track>& track) const;

    List<Binding> bindings_;
    Fresh<List<Running>> tracks_;
    Fresh<double> time_;
    Fresh<bool> playing_;
};

}
