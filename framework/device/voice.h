#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/platform/bridge.h"

namespace Orvel {

// Plays the chat's voice messages, one at a time.
class AudioPlayer {
public:
    // Whichever playback ends, it is the latest one's `complete` that runs, on the main thread.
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
    static Text Stop();  // the path of the recording; empty when there is none
};

}
