#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/platform/bridge.h"

namespace Orvel {

// Plays the chat's voice messages, one at a time.
class AudioPlayer {
public:
    // When a playback ends, `complete` runs on the main thread. It is always that of the latest
    // call, even if an earlier message has ended.
    static void Play(const Text& uri, Callback<> complete);
    static void Stop();

private:
    struct AudioPlayerListener final : HostClass {
        Value call(const Text& method, const ValueList& arguments) override;

        Callback<> CompleteDelegate;
    };

    static Ref<HostClass> GetAudioPlayer();  // the first call registers the listener

    static inline Ref<HostClass> audioPlayerClass;
    static inline Ref<AudioPlayerListener> audioPlayerListener;
};

class AudioRecorder {
public:
    static bool Start();
    static Text Stop();  // path of the recording; empty if there is none
};

}
