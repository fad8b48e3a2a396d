#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace engine {
class AudioClip;
class AudioSource;
}

// Plays all music and sounds, which features name on the event bus. Clips are loaded when they are
// first heard, and kept.
class AudioManager : public Component, public Listener {
public:
    static Ref<AudioManager> _instance();  // made on first use

    void InitUserConfig();    // called after a change of the settings
    void ReduceLoginMusic();  // lets the music fade away
    void PreLoadAudio();      // loads the clips of the table
    void AddClip2Dict();      // for scripts that bring clips of their own

protected:
    void onCreate() override;
    void onFrame() override;

private:
    // A sound id is the name of its clip, with or without "audio_".
    void PlaySound(const Value& id);
    void StopSound(const Value& id);
    void PlayBackgroundMusic(const Value& id);
    void StopBackgroundMusic();
    void PlayLoginMusic(const Value& id);
    void SetSoundVolume(int32_t value);  // 0 silences, anything else fades in
    void cNotifyMapEnter();
    void STOP_MAP_MUSIC();

    using Done = void (AudioManager::*)(const Value& clip);
    void load(const Text& name, Done done);
    void LoadAudioDone(const Value& clip);     // for the clip of an effect
    void PreLoadAudioDone(const Value& clip);  // for music, and for clips that may be needed later
    Text keep(const Ref<AudioClip>& clip);
    bool startWaitingMusic(const Text& key);

    void playEffect(const Ref<AudioClip>& clip);
    void playMusic(const Value& id, const Ref<AudioSource>& source, Text& waiting);
    Ref<AudioSource> addSource(const Text& name);
    Routine WarmingUpMusicGradually();
    Routine WarmingUpSoundGradually(Ref<AudioSource> source);

    static inline Ref<AudioManager> instance;

    Ref<AudioSource> loginSource, backgroundSource;
    List<Ref<AudioSource>> audioSourceList;  // for effects
    Map<Text, Ref<AudioClip>> audioDic;      // by name in lower case
    List<Text> hasLoadAudioIDList;  // the clips that were asked for; one that failed stays silent
    Text curLoginAudioID, curBgAudioID;  // music that waits for its clip, or to be switched on
    bool reduceLoginMusic = false;
};
