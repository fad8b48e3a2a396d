/*
 * Plays and records voice messages through two host classes, and brings the end of a playback to
 * the main thread through the Scheduler.
 */
#include "device/voice.h"

#include "core/text/format_text.h"
#include "device/scheduler.h"

namespace Orvel {

void AudioPlayer::Play(const Text& uri, Callback<> complete)
{
    // Has to come first, because this call creates the audioPlayerListener that the next line
    // uses.
    const Ref<HostClass> player = GetAudioPlayer();
    audioPlayerListener->CompleteDelegate = std::move(complete);
    player->call("play", {uri});
}

void AudioPlayer::Stop()
{
    GetAudioPlayer()->call("stop", {});
}

Ref<HostClass> AudioPlayer::GetAudioPlayer()
{
    if (!audioPlayerClass) {
        audioPlayerClass = Bridge::find("com.orvel.android.AudioPlayer");
        audioPlayerListener = make<AudioPlayerListener>();
        audioPlayerClass->call("setListener", {audioPlayerListener});
    }
    return audioPlayerClass;
}

Value AudioPlayer::AudioPlayerListener::call(const Text& method, const ValueList&)
{
    // The task reads CompleteDelegate when it runs, not when it is posted, so a Play in between
    // replaces the callback.
    if (method == "onComplete")
        Scheduler::PostTask({this, [this] { CompleteDelegate(); }});
    return {};
}

static Ref<HostClass> GetAudioRecorder()
{
    return Bridge::find("com.orvel.android.AudioRecorder");
}

bool AudioRecorder::Start()
{
    return GetAudioRecorder()->call("start", {}).to<bool>();
}

Text AudioRecorder::Stop()
{
    return textOf(GetAudioRecorder()->call("stop", {}));
}

}
