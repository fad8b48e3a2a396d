#pragma once

#include "core/events/event_bus.h"
#include "core/time/slots.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

struct UpLoadSoundInfo : Object {
    Text sound_name;  // of the file on the service, and the key of its line
    Text sound_url;
    Text sound_time;  // in seconds
    Bytes sound_data;
};

// Records the player's voice and sends it as a chat line, and fetches and plays those of others.
class VoiceController : public Component, public Listener {
public:
    void SoundRecording(const ValueMap& wish);  // "type", the channel as a text; "roleid" for 7
    void DragOut();                             // the release will cancel
    void EndSoundRecording();

    void GetSoundMsg_Key(const Text& key);
    static void StopAudioPlayer();
    static Text GetLocalSoundPath(const Text& key);
    static void DeleteAllSoundFile();

    static inline List<Text> record_download_list;  // the keys whose files are here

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
    static inline Text currentPlaySoundKey;  // of the line that is wanted now
    Ref<UpLoadSoundInfo> curUpLoadSoundInfo;
};
