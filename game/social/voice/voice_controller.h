#pragma once

#include "core/events/event_bus.h"
#include "core/time/slots.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

struct UpLoadSoundInfo : Object {
    Text sound_name;  // the name of the file on the service, which is also its key in the chat line
    Text sound_url;
    Text sound_time;  // in seconds
    Bytes sound_data;
};

// Records the player's voice and sends it as a chat line. It also fetches and plays the voice
// messages of others.
class VoiceController : public Component, public Listener {
public:
    // "type" is the channel as a text. For 7, a private chat, "roleid" tells who gets the message.
    void SoundRecording(const ValueMap& wish);
    void DragOut();  // if the button is let go now, nothing is sent
    void EndSoundRecording();

    void GetSoundMsg_Key(const Text& key);
    static void StopAudioPlayer();
    static Text GetLocalSoundPath(const Text& key);
    static void DeleteAllSoundFile();

    static inline List<Text> record_download_list;  // the keys of the files that are on the device

    Ref<Node> mLuYunLoge, mTiaos;
    Ref<Sprite> mMai, mFanHui;
    Ref<Label> mTile;
    List<Ref<Sprite>> mTiaoList;

    bool mIsRecording = false, mIsOut = false, uploadingSound = false;

protected:
    void onCreate() override;
    void onFocus(bool hasFocus) override;

private:
    Routine animateBars();
    void showCancelling(bool isCancelling);
    void SetUpLoadSoundInfo(const Text& length, const Text& path);
    void UploadFile();
    void UpSoundCallBack(const Value& result, const Value& url);
    void sendLine(const Text& line) const;

    void DownloadSoundCallBack(const Value& result, const Value& key);
    static void SaveSoundFile(const Text& key, const Bytes& bytes);
    void play(const Text& key);
    void AudioPlayFinish();

    double startTime = 0;
    int32_t type = 0;
    int64_t friendID = 0;
    RoutineSlot effectCor{this};
    static inline Text currentPlaySoundKey;  // the key of the message that is to play now
    Ref<UpLoadSoundInfo> curUpLoadSoundInfo;
};
