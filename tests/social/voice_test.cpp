/*
 * Checks voice chat from the record button to the kept sound, against a sandbox web service and
 * microphone. A recording is uploaded when it ends, and the chat entry that follows carries a key;
 * sending that key as GetSoundMsg_Key fetches the sound and plays it. Counting the web service's
 * requests tells a fresh fetch from a sound that was kept. Answers arrive as time is moved on with
 * pass and frames, so checks on them come after one of these or inside until.
 */
#include "assets/config.h"
#include "engine/platform/input.h"
#include "engine/platform/window_events.h"
#include "engine/scene/collider.h"
#include "engine/scene/scene.h"
#include "sandbox/server/web_service.h"
#include "sandbox/social/voice/file_microphone.h"
#include "sandbox/tour/finger.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/voice/audio_utils.h"
#include "social/voice/voice_controller.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(VoiceHeaders, HaveTheirFieldsInPlace)
{
    // The 64-bit position shows the byte order: 0x100000003 comes out as 3, 0, 0, 0, 1, 0, 0, 0.
    // The count 2 limits the segment table, so the 8 is left out, and the four zeros before the
    // count are the checksum, not yet filled in.
    EXPECT_EQ(AudioUtils::buildOggPageHeader(2, 0x100000003, 4, 5, 2, {6, 7, 8}),
              (Bytes{'O', 'g', 'g', 'S', 0, 2, 3, 0, 0, 0, 1, 0, 0, 0, 4,
                     0,   0,   0,   5,   0, 0, 0, 0, 0, 0, 0, 2, 6, 7}));
    const Bytes speex = AudioUtils::buildSpeexHeader(16000, 1, 2, true, 3);
    std::array<int32_t, 13> fields;
    ASSERT_EQ(speex.size(), 80);
    // The numbers begin after the text fields and fill the header to its end: 28 + 13 * 4 = 80.
    std::memcpy(fields.data(), &speex[28], sizeof fields);
    EXPECT_THAT(fields, ElementsAre(1, 80, 16000, 1, 4, 2, -1, 320, 1, 3, 0, 0, 0));
    EXPECT_EQ(AudioUtils::GetBytesHex(AudioUtils::buildSpeexComment("O")),
              "{0x1, 0x0, 0x0, 0x0, 0x4f, 0x0, 0x0, 0x0, 0x0, }");
}

struct Voice : Playing {
    // Members are built before this body runs, so web already has its address here.
    Voice() { config::uploadUrl = web.url() + "/voice/"; }

    void openPanel()
    {
        panel = open<ChatPanelData>("chatpanel", ValueMap{{"way", "4"}});
        pass(0.5);
    }
    void record(double length)
    {
        panel->SoundRecording();
        pass(length);
        panel->EndSoundRecording();
        frames();
    }
    void play(const Text& key)
    {
        MsgDispatch::SendMsg("GetSoundMsg_Key", key);
        frames();
    }

    Ref<ChatPanelData> panel;
    sandbox::WebService web{accounts};
    const Ref<sandbox::FileMicrophone> microphone = sandbox::FileMicrophone::plugIn();
};

TEST_F(Voice, AFailedUploadSaysSoAndAFailedDownloadIsNotKept)
{
    allowError("Sound");
    openPanel();
    web.spoil("/voice/", sandbox::WebService::Trouble::Fails);
    record(1);
    EXPECT_TRUE(shown(Global::GetTip("V_C_4")));
    EXPECT_THAT(requests(Id::cReqNormalChat), IsEmpty());

    // The trouble set above hit one request, so this upload succeeds without being repaired. Its
    // 4.7 seconds are told as 5.
    record(4.7);
    ASSERT_TRUE(until([] { return !Global::FuJinChatList.empty(); }));
    const Text key = Global::FuJinChatList.back()->soundKey;
    EXPECT_EQ(Global::FuJinChatList.back()->soundTime, 5);
    web.spoil("/voice/", sandbox::WebService::Trouble::Fails);
    play(key);
    EXPECT_TRUE(VoiceController::record_download_list.empty());
    play(key);
    play(key);
    EXPECT_THAT(VoiceController::record_download_list.view(), ElementsAre(key));
    // Two uploads and two downloads, one of each failed. The third play found the sound in the
    // list and asked for nothing.
    EXPECT_EQ(web.requests("/voice/").size(), 4);
}

TEST_F(Voice, AFingerThatLeavesTheButtonCancelsOnlyThatRecording)
{
    openPanel();
    panel->SoundRecording();
    panel->DragOut();
    pass(1);
    panel->EndSoundRecording();
    frames();
    EXPECT_FALSE(microphone->isOn);
    EXPECT_THAT(web.requests(), IsEmpty());
    // The drag out must not leave a mark that would cancel the next recording too.
    record(1);
    EXPECT_TRUE(until([] { return !Global::FuJinChatList.empty(); }));
}

TEST_F(Voice, IsntSentWhenAnotherProgramTakesTheDevicesMeanwhile)
{
    openPanel();
    tap("mIconType");
    const Vec2 button = sandbox::Finger::middleOf(panel->mSoundButtonBgCol->node());
    // The first round loses input and focus before the finger lifts. The second lifts it
    // undisturbed and must upload, which shows that the interruption is what held the first one
    // back.
    for (const bool isCalled : {true, false}) {
        Input::feed(Touch{0, Phase::Began, button});
        pass(1);
        EXPECT_TRUE(microphone->isOn);
        if (isCalled) {
            letGoOfInput();
            App::setFocus(false);
        }
        Input::feed(Touch{0, Phase::Ended, button});
        pass(1);
        EXPECT_FALSE(microphone->isOn);
        EXPECT_EQ(web.requests("/voice/").empty(), isCalled);
        App::setFocus(true);
    }
}

TEST_F(Voice, OneWhoseFileComesAfterItWasStoppedIsSilent)
{
    const Ref<Calls> played = replace("VoiceController", "play");
    for (const char* const key : {"stopped", "wanted"})
        web.answer(Text("/voice/") + key, "voice");
    MsgDispatch::SendMsg("GetSoundMsg_Key", "stopped", true);
    // The stop comes while the file is still on its way, so its arrival in the next half second
    // must not start it.
    VoiceController::StopAudioPlayer();
    pass(0.5);
    EXPECT_THAT(played->made, IsEmpty());
    play("wanted");
    EXPECT_THAT(played->made, ElementsAre("wanted"));
}

TEST_F(Voice, AFileTooBigForAVoiceIsNotFetched)
{
    allowError("Download");
    // 20 << 20 is 20 MiB. The request does go out once, but nothing is kept.
    web.answer("/voice/huge", Text(20 << 20, 'x'));
    play("huge");
    EXPECT_THAT(web.requests("/voice/"), testing::SizeIs(1));
    EXPECT_TRUE(VoiceController::record_download_list.empty());
}

TEST_F(Voice, NoKeyLeavesItsFolderAndAClosedPanelEndsTheRecording)
{
    // As part of a path or an address these could lead elsewhere than to a file in the folder; %2e
    // is an encoded dot. The check for no requests at the end covers them and the broken-off
    // recording alike.
    for (const char* key : {"../settings", "a/b", "..", ".", "a?b", "a\\b", "%2e"})
        play(key);
    openPanel();
    panel->SoundRecording();
    EXPECT_TRUE(microphone->isOn);
    UIManager::CloseAll();
    frames();
    EXPECT_FALSE(microphone->isOn);
    EXPECT_THAT(web.requests(), IsEmpty());
}

}
