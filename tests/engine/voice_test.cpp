/*
 * Plays voice messages through the bridge's audio player and counts how often it tells its
 * listener that one has ended. play() waits for the open web requests and then steps three short
 * frames, so a refused file has been reported by the time a test looks at the count. The last test
 * reads a message directly and checks its length.
 */
#include "engine/base/files.h"
#include "engine/platform/bridge.h"
#include "engine/platform/voice_message.h"
#include "engine/platform/web.h"
#include "engine/scene/scene.h"
#include "tests/engine/silence.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

// The device's player of voice messages. `ended` counts the messages whose end it has told.
struct VoicePlayer : testing::Test {
    TemporaryFolder folder;
    const Ref<HostClass> player = Bridge::find("com.orvel.android.AudioPlayer");
    int ended = 0;

    VoicePlayer()
    {
        // With SDL's dummy driver the tests need no sound device. It has to be chosen before SDL
        // opens its audio.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        player->call("setListener", {Bridge::proxy("com.orvel.android.AudioPlayerListener",
                                                   [this](const Text& method, const ValueList&) {
                                                       // The comparison adds 1 for an end and 0 for other
                                                       // calls.
                                                       ended += method == "onComplete";
                                                       return Value();
                                                   })});
    }
    // The listener holds a pointer to this fixture, so the player has to let go of it first.
    ~VoicePlayer() override { player->call("setListener", {nullptr}); }

    void play(const Text& file) const
    {
        player->call("play", {file});
        // A failure here leaves play() but not the test that called it.
        ASSERT_TRUE(WebRequest::awaitAll(30));
        for (int frame = 0; frame < 3; ++frame)
            App::step(0.1);
    }
    void play(const Bytes& message) const { play(folder.write("message", asText(message))); }
};

TEST_F(VoicePlayer, TellsOnceThatAMessageHasEnded)
{
    play(makeSilence(60));
    EXPECT_EQ(ended, 0);
    // The second step shows that the end isn't told again.
    App::step(60);
    App::step(60);
    EXPECT_EQ(ended, 1);

    play(makeSilence(60));
    // A message that is stopped tells no end, whereas a file that can't be found tells one at
    // once.
    player->call("stop", {});
    App::step(60);
    EXPECT_EQ(ended, 1);
    play("/nothing/there");
    EXPECT_EQ(ended, 2);
}

// Returns more than an hour of silence, in a form that needs only two kilobytes for it.
Bytes makeLongSilence()
{
    // The lengths are given because the texts hold zero bytes, at which a view made from the
    // pointer alone would end.
    constexpr std::string_view head("Creative Voice File\x1a\x1a\0\x0a\x01\x29\x11", 26);
    constexpr std::string_view oneSample("\x01\x03\0\0\x01\0\x80", 7),
        silence("\x03\x03\0\0\xff\xff\x01", 7);
    Text file = Text(head) + Text(oneSample);
    // The file takes 26 + 7 + 290 * 7 + 1 = 2064 bytes.
    for (int i = 0; i < 290; ++i)
        file += silence;
    file += '\0';
    return {file.begin(), file.end()};
}

TEST_F(VoicePlayer, TakesNothingButWhatOurRecorderWrites)
{
    Bytes cut = makeSilence(60);
    cut.resize(cut.size() / 2);
    // Each file is refused for the reason in its name. A refused file still has to tell its end,
    // and within the 0.3 seconds of play(), when a message of a minute would still be running.
    const std::pair<const char*, Bytes> files[] = {
        {"100 samples a second", makeSilence(60, 100)},
        {"two channels", makeSilence(60, 16000, 2)},
        {"8 bits", makeSilence(60, 16000, 1, 8)},
        {"more than an hour", makeLongSilence()},
        {"half a file", cut},
    };
    for (const auto& [form, file] : files) {
        play(file);
        // Sets the count back to 0, so a wrong count for one file doesn't spoil the next.
        EXPECT_EQ(std::exchange(ended, 0), 1) << form;
    }
}

TEST_F(VoicePlayer, PlaysFiveMinutesAtMost)
{
    EXPECT_NEAR(readVoice(makeSilence(400))->length(), 300, 0.01);
}

}
