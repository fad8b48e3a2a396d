/*
 * Plays login and background music through a source each, and effects through a pool of sources
 * that grows on demand. Requests arrive over the event bus as ids, which become clip names and, in
 * lower case, keys of audioDic. A clip that isn't there yet is requested once: an effect is played
 * when it arrives, while music starts only if its key is still noted as waiting. Volumes and
 * switches come from Setting3DStatic, so InitUserConfig has to run after they change.
 */
#include "settings/sound/audio_manager.h"

#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/time/timers.h"
#include "engine/base/clock.h"
#include "engine/base/letter_case.h"
#include "engine/platform/sound.h"
#include "protocol/inter_protocol.h"
#include "settings/setting3d_static.h"
#include "tables/mapinfoDB.h"
#include "tables/preload_audioDB.h"

// The id 12 becomes "audio_12", and "audio_12" stays as it is, so both lead to the same clip.
static Text clipName(const Value& id)
{
    const Text name = textOf(id);
    return name.find("audio_") == Text::npos ? "audio_" + name : name;
}

Ref<AudioManager> AudioManager::_instance()
{
    return instance ? instance : Node::create("AudioManager")->add<AudioManager>();
}

void AudioManager::onCreate()
{
    instance = this;
    // The handlers use these two sources without a null check, so they are made before listening
    // starts.
    loginSource = addSource("login");
    backgroundSource = addSource("background");
    AddClip2Dict();

    using Id = LocalMsgType;
    listen(InterMsg::InterProtocol::cNotifyMapEnter, &AudioManager::cNotifyMapEnter);
    listen(Id::STOP_MAP_MUSIC, &AudioManager::STOP_MAP_MUSIC);
    listen(Id::PLAY_SOUND, &AudioManager::PlaySound);
    listen(Id::STOP_SOUND, &AudioManager::StopSound);
    listen(Id::PLAY_BACKGROUND_SOUND, &AudioManager::PlayBackgroundMusic);
    listen(Id::STOP_BACKGROUND_SOUND, &AudioManager::StopBackgroundMusic);
    listen(Id::SET_SOUND_VOLUME, &AudioManager::SetSoundVolume);
    listen(Id::PLAY_LOGIN_SOUND, &AudioManager::PlayLoginMusic);
}

Ref<AudioSource> AudioManager::addSource(const Text& name)
{
    return Node::create(name, node())->add<AudioSource>();
}

void AudioManager::AddClip2Dict() {}

// The sound effects.

void AudioManager::PlaySound(const Value& id)
{
    const Text name = clipName(id);
    if (const Ref<AudioClip> clip = audioDic.get(lowerCase(name)))
        playEffect(clip);
    else
        load(name, &AudioManager::LoadAudioDone);
}

void AudioManager::playEffect(const Ref<AudioClip>& clip)
{
    if (!Setting3DStatic::openSound)
        return;
    Ref<AudioSource> chosen;
    // A source that is already playing this clip is preferred, so the sound restarts instead of
    // overlapping itself. Otherwise the first idle source is taken. If the first is idle and the
    // third plays the clip, the third replaces the first as the choice.
    for (const Ref<AudioSource>& source : audioSourceList)
        if (source->playing() ? source->clip == clip : !chosen)
            chosen = source;
    if (!chosen) {
        chosen = addSource("effect");
        audioSourceList.add(chosen);
    }
    chosen->clip = clip;
    chosen->setVolume(Setting3DStatic::soundValue);
    chosen->play();
}

void AudioManager::StopSound(const Value& id)
{
    if (const Ref<AudioClip> clip = audioDic.get(lowerCase(clipName(id))))
        for (const Ref<AudioSource>& source : audioSourceList)
            if (source->clip == clip)
                source->stop();
}

// The music.

void AudioManager::cNotifyMapEnter()
{
    if (const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(Global::GetMapID()))
        MsgDispatch::SendMsg(LocalMsgType::PLAY_BACKGROUND_SOUND, std::to_string(map->_musicid));
}

void AudioManager::PlayBackgroundMusic(const Value& id)
{
    playMusic(id, backgroundSource, curBgAudioID);
}

void AudioManager::PlayLoginMusic(const Value& id)
{
    reduceLoginMusic = false;
    // playMusic leaves a clip alone that is already playing, so volume lost in a fade has to be
    // restored here.
    loginSource->setVolume(Setting3DStatic::musicValue);
    playMusic(id, loginSource, curLoginAudioID);
}

void AudioManager::playMusic(const Value& id, const Ref<AudioSource>& source, Text& waiting)
{
    const Text name = clipName(id);
    const Ref<AudioClip> clip = audioDic.get(lowerCase(name));
    if (!clip) {
        // Only the latest request for this source is remembered. If another track is asked for
        // before this clip arrives, this one no longer starts as its music.
        waiting = lowerCase(name);
        load(name, &AudioManager::PreLoadAudioDone);
        return;
    }
    // While music is off, the key stays noted, so that InitUserConfig can start a background track
    // once music is switched on.
    waiting = Setting3DStatic::openMusic ? Text() : lowerCase(name);
    if (!Setting3DStatic::openMusic || (source->playing() && source->clip == clip))
        return;
    source->clip = clip;
    source->spatialBlend = 0;
    source->setVolume(Setting3DStatic::musicValue);
    source->loop = true;
    source->play();
}

void AudioManager::StopBackgroundMusic()
{
    // Without this, a track that is still loading would start after the stop.
    curBgAudioID.clear();
    backgroundSource->stop();
}

void AudioManager::STOP_MAP_MUSIC()
{
    StopBackgroundMusic();
}

void AudioManager::ReduceLoginMusic()
{
    reduceLoginMusic = true;
}

void AudioManager::onFrame()
{
    // The request to fade stays set until the music plays, so it also takes effect on a clip that
    // arrives late.
    if (!reduceLoginMusic || !loginSource->playing())
        return;
    constexpr float lossPerSecond = 0.5f;
    loginSource->setVolume(loginSource->volume() - lossPerSecond * Clock::frameTime());
    if (loginSource->volume() > 0)
        return;
    reduceLoginMusic = false;
    loginSource->stop();
    loginSource->setVolume(1);
}

// The volumes.

void AudioManager::InitUserConfig()
{
    // A fade that is still running would go on changing the volumes set below.
    stopRoutines();
    if (audioDic.has(curBgAudioID))
        PlayBackgroundMusic(curBgAudioID);
    backgroundSource->setVolume(Setting3DStatic::openMusic ? Setting3DStatic::musicValue : 0);
    for (const Ref<AudioSource>& source : audioSourceList)
        source->setVolume(Setting3DStatic::openSound ? Setting3DStatic::soundValue : 0);
}

void AudioManager::SetSoundVolume(int32_t value)
{
    stopRoutines();
    if (value == 0) {
        backgroundSource->setVolume(0);
        for (const Ref<AudioSource>& source : audioSourceList)
            source->setVolume(0);
        return;
    }
    // The value isn't used as a volume: the fades end at the volumes of the settings.
    if (Setting3DStatic::openMusic)
        startRoutine(WarmingUpMusicGradually());
    if (Setting3DStatic::openSound)
        for (const Ref<AudioSource>& source : audioSourceList)
            startRoutine(WarmingUpSoundGradually(source));
}

// Raises the volume step by step to that of the setting, which may change meanwhile.
static Routine warmUp(Ref<AudioSource> source, const float& setting)
{
    // From 0 to a setting of 0.5 the volume goes 0.15, 0.3, 0.45, 0.5, with a wait after each step
    // but the last. A volume at or above the setting is left alone.
    constexpr float step = 0.15f;
    while (source->volume() < setting) {
        source->setVolume(std::min(source->volume() + step, setting));
        if (source->volume() < setting)
            co_await LullCache::Lull_05;
    }
}

Routine AudioManager::WarmingUpMusicGradually()
{
    co_await warmUp(backgroundSource, Setting3DStatic::musicValue);
}

// The source is taken by value, because the routine can go on after the loop that started it has
// ended.
Routine AudioManager::WarmingUpSoundGradually(Ref<AudioSource> source)
{
    co_await warmUp(source, Setting3DStatic::soundValue);
}

// The clips.

void AudioManager::PreLoadAudio()
{
    for (const Ref<preload_audioDB>& row : JsonDB::preload_audioDBDict.values())
        if (const Text name = clipName(row->_audio_name); !audioDic.has(lowerCase(name)))
            load(name, &AudioManager::PreLoadAudioDone);
}

void AudioManager::load(const Text& name, Done done)
{
    // Names are never taken off the list, so a sound that is asked for again while it loads is
    // still played just once on arrival.
    if (hasLoadAudioIDList.contains(name))
        return;
    hasLoadAudioIDList.add(name);
    Global::netload->LoadGameAudioAsset(name, {this, done}, {}, "audio", true, true,
                                        InterSource::NetLoadData::SourceLoderType::STREAM);
}

void AudioManager::LoadAudioDone(const Value& clip)
{
    const auto loaded = clip.to<Ref<AudioClip>>();
    // A clip requested as an effect may be wanted as music by the time it arrives. It is then not
    // played as an effect too.
    if (loaded && !startWaitingMusic(keep(loaded)))
        playEffect(loaded);
}

void AudioManager::PreLoadAudioDone(const Value& clip)
{
    if (const auto loaded = clip.to<Ref<AudioClip>>())
        startWaitingMusic(keep(loaded));
}

Text AudioManager::keep(const Ref<AudioClip>& clip)
{
    // The key comes from the clip's own name, which has to match the requested name apart from
    // case, or waiting music won't be found.
    Text key = lowerCase(clip->name());
    if (!audioDic.has(key))
        audioDic.set(key, clip);
    return key;
}

bool AudioManager::startWaitingMusic(const Text& key)
{
    // PlayLoginMusic would cancel a fade that was requested during loading, so playMusic is called
    // directly.
    if (curLoginAudioID == key)
        playMusic(key, loginSource, curLoginAudioID);  // fades if the player is in the game by now
    else if (curBgAudioID == key)
        PlayBackgroundMusic(key);
    else
        return false;
    return true;
}
