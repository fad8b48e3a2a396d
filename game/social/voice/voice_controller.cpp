/*
 * Records a voice message, uploads it and sends its key as a chat line, and on the other side
 * fetches, stores and plays messages by key. Both halves are driven by the messages that onCreate
 * listens to. A recording runs from SoundRecording through EndSoundRecording and UploadFile to
 * UpSoundCallBack, which sends the line to the channel stored at the start. For playing,
 * currentPlaySoundKey holds the message wanted last, and record_download_list tells which ones
 * need no download.
 */
#include "social/voice/voice_controller.h"

#include "assets/config.h"
#include "assets/loader/game_kiln_web_request.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/query.h"
#include "core/time/timers.h"
#include "device/voice.h"
#include "engine/base/clock.h"
#include "engine/platform/web.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "social/chat/chat_markup.h"
#include "social/voice/voice_bubble.h"
#include "ui/panels/ui_manager.h"

void VoiceController::onCreate()
{
    listen("SoundRecording", &VoiceController::SoundRecording);
    listen("EndSoundRecording", &VoiceController::EndSoundRecording);
    listen("VoiceController_DragOut", &VoiceController::DragOut);
    listen("GetSoundMsg_Key", &VoiceController::GetSoundMsg_Key);
}

// Recording.

void VoiceController::SoundRecording(const ValueMap& wish)
{
    // The channel, the friend and curUpLoadSoundInfo are read only when the upload is answered. A
    // new recording before that would overwrite them and send the earlier message to the wrong
    // place.
    if (uploadingSound)
        return Global::Alert("V_C_2", true);
    MsgDispatch::SendMsg("ChatMessage_DownBgSound");
    type = BQUtil::ParseInt(textOf(wish.get("type")));
    // Without a "roleid" the friend of the last recording is kept.
    friendID = wish.get("roleid", friendID).to<int64_t>();
    startTime = Clock::realTime();
    Orvel::AudioRecorder::Stop();
    if (!Orvel::AudioRecorder::Start())
        return Global::Alert("V_C_3", true);

    mIsOut = false;
    // Must be true before animateBars first tests it, or the bars would stop at once.
    mIsRecording = true;
    UIManager::AddOtherPanelLayer(mLuYunLoge, false, 1000);
    mLuYunLoge->setActive(true);
    showCancelling(false);
    effectCor.start(animateBars());
}

// Leaves the recorder running. Only EndSoundRecording stops it, and mIsOut tells it to do so
// although mIsRecording is already false.
void VoiceController::DragOut()
{
    mIsOut = true;
    mIsRecording = false;
    showCancelling(true);
}

// Cancels the recording if the player leaves the app. He hasn't let the button go, and may be
// speaking to somebody else.
void VoiceController::onFocus(bool hasFocus)
{
    if (!hasFocus && mIsRecording)
        DragOut();
}

void VoiceController::EndSoundRecording()
{
    // Reads the flag and clears it in one step, which also ends animateBars after its current
    // pass.
    const bool isWanted = std::exchange(mIsRecording, false);
    // After a drag out the recorder is stopped too, but its path is dropped below because the
    // recording isn't wanted.
    const Text path = isWanted || mIsOut ? Orvel::AudioRecorder::Stop() : "";
    MsgDispatch::SendMsg(LocalMsgType::SET_SOUND_VOLUME, 1);
    mLuYunLoge->setActive(false);
    UIManager::RemoveOtherPanelLayer(mLuYunLoge);
    showCancelling(false);
    if (!isWanted || path.empty())
        return;
    // Cuts off the fraction and adds one, so 3.4 seconds count as 4 and the length is never 0.
    SetUpLoadSoundInfo(std::to_string(int32_t(Clock::realTime() - startTime) + 1), path);
    UploadFile();
}

Routine VoiceController::animateBars()
{
    // The flag is tested between passes, not between bars. With an empty list the loop would spin
    // without ever waiting.
    while (mIsRecording && !mTiaoList.empty()) {
        chat::showWaves(mTiaoList, false);
        for (int bar = 0; bar < mTiaoList.size(); ++bar) {
            mTiaoList[bar]->node()->setActive(true);
            co_await seconds(0.2);
        }
    }
}

void VoiceController::showCancelling(bool isCancelling)
{
    mMai->node()->setActive(!isCancelling);
    mTiaos->setActive(!isCancelling);
    mFanHui->node()->setActive(isCancelling);
    mTile->setText(
        Global::GetTip(isCancelling ? "audio_finger_out_tip2" : "audio_finger_out_tip1"));
}

void VoiceController::SetUpLoadSoundInfo(const Text& length, const Text& path)
{
    UpLoadSoundInfo& upload = *(curUpLoadSoundInfo = make<UpLoadSoundInfo>());
    // A file that can't be read gives empty data, which UploadFile then refuses with an alert.
    upload.sound_data = FileHelper::ReadBytes(path).value_or(Bytes());
    upload.sound_time = length;
    // The name goes into the chat line as the key, and receivers append it to the same base
    // address to fetch the file. For role 42 and length 4 it ends in "_42_4.amr".
    upload.sound_name = "sound_" + std::to_string(TimerManager::GetCurrentTime()) + "_" +
                        std::to_string(GameSdkManager::GetRoleID()) + "_" + length + ".amr";
    upload.sound_url = config::uploadUrl + upload.sound_name;
}

void VoiceController::UploadFile()
{
    if (!curUpLoadSoundInfo)
        return;
    if (config::uploadUrl.empty() || curUpLoadSoundInfo->sound_data.empty())
        return Global::Alert("V_C_4", true);
    // Set before the request, since a callback that ran within the call would otherwise be undone
    // and recording would stay blocked.
    uploadingSound = true;
    GameKilnWebRequest::_instance()->UploadFile(curUpLoadSoundInfo->sound_url,
                                                {this, &VoiceController::UpSoundCallBack},
                                                curUpLoadSoundInfo->sound_data);
}

void VoiceController::UpSoundCallBack(const Value& result, const Value& url)
{
    // Cleared on success and on failure alike, or no further recording could start.
    uploadingSound = false;
    if (result)
        return sendLine(
            chat::voiceMarker(curUpLoadSoundInfo->sound_time, curUpLoadSoundInfo->sound_name));
    LoggerHelper::Error("UpSoundCallBack error:" + urlForLog(textOf(url)));
    Global::Alert("V_C_4", true);
}

void VoiceController::sendLine(const Text& line) const
{
    // The values are the channel numbers that arrive as "type", counted from 0. A number without a
    // case, such as 6, sends nothing.
    enum { General, World, Guild, Team, Nearby, Anchor, Private = 7 };
    if (!Global::mInterClient)
        return;  // the player has left the game meanwhile
    InterClient& client = *Global::mInterClient;
    switch (type) {
    case General:
    case World:
    case Anchor: return client.WorldChat(line, chat::noPosition);
    case Guild: return client.GuildChat(line, chat::noPosition);
    case Team: return client.GroupChat(line, chat::noPosition);
    case Nearby: return client.NormalChat(line, chat::noPosition);
    case Private: return client.PrivateChat(friendID, line, chat::noPosition);
    }
}

// Playing.

void VoiceController::GetSoundMsg_Key(const Text& key)
{
    // The key becomes part of a URL and of a file path, so one that fails this check goes no
    // further.
    if (!chat::isVoiceKey(key))
        return;
    // Has to come before the assignment, because it clears currentPlaySoundKey.
    StopAudioPlayer();
    currentPlaySoundKey = key;
    if (record_download_list.contains(key))
        play(key);
    else if (!config::uploadUrl.empty())
        GameKilnWebRequest::_instance()->DownloadFile(
            config::uploadUrl + key, {this, &VoiceController::DownloadSoundCallBack}, key);
}

void VoiceController::DownloadSoundCallBack(const Value& result, const Value& fetched)
{
    const auto transfer = result.to<Ref<WebRequest>>();
    const auto key = fetched.to<Text>();
    if (!transfer || !transfer->error().empty())
        return LoggerHelper::Error("DownloadSoundCallBack error:" + key);
    // The file is stored even if the player has asked for another message meanwhile. If he taps A
    // and then B, A is kept for later when it arrives, but only B plays.
    SaveSoundFile(key, transfer->bytes());
    if (key == currentPlaySoundKey)
        play(key);
}

void VoiceController::SaveSoundFile(const Text& key, const Bytes& bytes)
{
    // A key is listed only once its file is written. The second test matters when the same message
    // was asked for twice before the first download ended.
    if (FileHelper::WriteBytes(GetLocalSoundPath(key), bytes) &&
        !record_download_list.contains(key))
        record_download_list.add(key);
}

void VoiceController::play(const Text& key)
{
    Orvel::AudioPlayer::Play(GetLocalSoundPath(key), {this, &VoiceController::AudioPlayFinish});
}

// Doesn't call StopAudioPlayer, because that would also forget the next message, which may be on
// its way.
void VoiceController::AudioPlayFinish()
{
    Orvel::AudioPlayer::Stop();
}

void VoiceController::StopAudioPlayer()
{
    // With the key gone, a download still on its way is stored but doesn't start to play.
    currentPlaySoundKey.clear();
    Orvel::AudioPlayer::Stop();
}

Text VoiceController::GetLocalSoundPath(const Text& key)
{
    return GameConfigManager::APP_PATH_D + "cache/sound/" + key;
}

void VoiceController::DeleteAllSoundFile()
{
    LoggerHelper::Debug("开始删除语音文件！");
    for (const Text& key : record_download_list)
        FileHelper::DeleteFile(GetLocalSoundPath(key));
    LoggerHelper::Debug("完成删除语音文件！");
}
