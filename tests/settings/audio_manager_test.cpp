/*
 * Plays music and effects through the game's messages and measures how loud the mixer's output is.
 * The clips lie in a test package and arrive when a test calls `package.load()`, so a test decides
 * what happens between the request for a clip and its arrival. Switches and volumes are static and
 * shared with other tests, which is why the destructor puts them back. A change of them reaches
 * what is already playing through `InitUserConfig`.
 */
#include "settings/sound/audio_manager.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/scene/scene.h"
#include "protocol/inter_protocol.h"
#include "settings/setting3d_static.h"
#include "tables/mapinfoDB.h"
#include "tables/preload_audioDB.h"
#include "tests/boot/test_package.h"
#include "tests/kit/client_test.h"
#include "tests/settings/mixed_sound.h"

namespace {

// The clips have the levels 16, 32 and 64, so the sum that is heard tells which of them play.
struct Sounds : ClientTest {
    static const MixedSound& mixed()
    {
        // One object serves all tests, because its destructor removes the file to which the sound
        // device goes on writing.
        static const MixedSound mixed;
        return mixed;
    }

    TestPackage package;
    Ref<AudioManager> audio;

    Sounds()
    {
        // Comes first, since the environment variables that turn the device into a file must be
        // set before any sound starts.
        mixed();
        package.add("audio_16", {{"audio_16.wav", makeSound(16, 60)}});
        package.add("audio_32", {{"audio_32.wav", makeSound(32, 60)}});
        package.add("audio_Click", {{"audio_Click.wav", makeSound(64, 60)}});
        // At full volume a clip is heard at its own level, which the expected sums rely on.
        Setting3DStatic::musicValue = Setting3DStatic::soundValue = 1;
        audio = AudioManager::_instance();
    }
    ~Sounds() override
    {
        destroyNow(audio->node());
        Setting3DStatic::openMusic = Setting3DStatic::openSound = true;
        Setting3DStatic::musicValue = Setting3DStatic::soundValue = 0.5f;
    }

    static void send(int32_t id, const Value& param = {}) { MsgDispatch::SendMsg(id, param, true); }
    static void pass(double seconds)
    {
        // Ten times 0.1 adds up to a little less than 1, so without the margin `pass(1)` would
        // take an eleventh step.
        for (double step = 0; step < seconds - 0.01; step += 0.1)
            App::step(0.1);
    }
    static float heard() { return mixed().level(); }
};

TEST_F(Sounds, MusicPlaysOverAndOverUntilItIsStopped)
{
    // Music can be named by a short text, a number or the full name of its clip. The second
    // request replaces the first, so 32 is heard and not 48.
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "16");
    send(LocalMsgType::PLAY_BACKGROUND_SOUND,
         32);  // the map changes before the first clip comes
    package.load();
    EXPECT_NEAR(heard(), 32, 1);
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "audio_16");
    EXPECT_NEAR(heard(), 16, 1);
    pass(100);  // longer than the clip
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "16");
    EXPECT_NEAR(heard(), 16, 1);
    send(LocalMsgType::STOP_BACKGROUND_SOUND);
    EXPECT_EQ(heard(), 0);
}

TEST_F(Sounds, MusicStartsWhenItsClipWasBeingLoadedForAnotherReason)
{
    // The preload asks for clip 16 first, so the login's request finds it on its way and has to
    // wait for the same arrival.
    row(JsonDB::preload_audioDBDict, 1)._audio_name = "16";
    audio->PreLoadAudio();
    send(LocalMsgType::PLAY_LOGIN_SOUND, "16");
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "32");
    send(LocalMsgType::STOP_MAP_MUSIC);  // the map's music is stopped before it could begin
    package.load();
    EXPECT_NEAR(heard(), 16, 1);
}

TEST_F(Sounds, EachMapHasItsMusic)
{
    // The table knows the map as "town", so what follows the `#` must not take part in the search.
    map->mMap_ID = "town#2";
    row(JsonDB::mapinfoDBDict, "town")._musicid = 32;
    send(InterMsg::InterProtocol::cNotifyMapEnter);
    package.load();
    EXPECT_NEAR(heard(), 32, 1);
}

TEST_F(Sounds, EffectsAddUpAndBeginAgain)
{
    send(LocalMsgType::PLAY_SOUND, "Click");
    // Two requests before the clip arrives make one effect, heard at 64 and not at twice that. A
    // request while it plays starts it again and adds nothing either.
    send(LocalMsgType::PLAY_SOUND, "Click");  // its clip is still on the way
    package.load();
    EXPECT_NEAR(heard(), 64, 1);
    send(LocalMsgType::PLAY_SOUND, "Click");
    EXPECT_NEAR(heard(), 64, 1);
    send(LocalMsgType::PLAY_SOUND, "16");
    package.load();
    EXPECT_NEAR(heard(), 80, 1);
    EXPECT_EQ(audio->node()->childCount(), 4) << "login, map and two effects";

    // The stopped effect leaves its place to the next one: 16 and 32 make 48, and the node still
    // has four children.
    send(LocalMsgType::STOP_SOUND, "Click");
    EXPECT_NEAR(heard(), 16, 1);
    send(LocalMsgType::PLAY_SOUND, "32");
    package.load();
    EXPECT_NEAR(heard(), 48, 1);
    EXPECT_EQ(audio->node()->childCount(), 4);
}

TEST_F(Sounds, PlayOnlyWhatThePlayerWantsToHear)
{
    Setting3DStatic::openSound = Setting3DStatic::openMusic = false;
    send(LocalMsgType::PLAY_SOUND, "Click");
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "16");
    package.load();
    EXPECT_EQ(heard(), 0);
    // Setting the switches starts nothing by itself, so both sounds are requested again: 64 and 16
    // make 80.
    Setting3DStatic::openSound = Setting3DStatic::openMusic = true;
    send(LocalMsgType::PLAY_SOUND, "Click");
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "16");
    EXPECT_NEAR(heard(), 80, 1);
    Setting3DStatic::soundValue = 0.5f;
    Setting3DStatic::openMusic = false;
    // Applies both changes to what is playing: the music's 16 vanish and the effect's 64 are
    // halved to 32.
    audio->InitUserConfig();
    EXPECT_NEAR(heard(), 32, 1);
}

TEST_F(Sounds, MusicThatIsSwitchedOnIsThatOfTheMap)
{
    const auto switchMusic = [&](bool on) {
        Setting3DStatic::openMusic = on;
        audio->InitUserConfig();
    };
    // The first time no music was playing. The second time it was that of the map before.
    for (const int level : {16, 32}) {
        switchMusic(false);
        // A request made while music is off is silent but remembered, and `switchMusic(true)` then
        // starts it.
        send(LocalMsgType::PLAY_BACKGROUND_SOUND, level);
        package.load();
        EXPECT_EQ(heard(), 0);
        switchMusic(true);
        EXPECT_NEAR(heard(), level, 1);
    }
    switchMusic(false);
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, 16);
    // Also forgets the remembered music, so switching on finds nothing to play.
    send(LocalMsgType::STOP_MAP_MUSIC);
    switchMusic(true);
    EXPECT_EQ(heard(), 0);
}

TEST_F(Sounds, FallSilentAndComeBackByAndBy)
{
    send(LocalMsgType::PLAY_BACKGROUND_SOUND, "32");
    send(LocalMsgType::PLAY_SOUND, "Click");
    package.load();
    send(LocalMsgType::SET_SOUND_VOLUME, 0);
    EXPECT_EQ(heard(), 0);

    // Without effects only the music's 32 count below. They come back at 0.15 of their level,
    // which is 4.8, and reach 0.3, which is 9.6, after 0.6 seconds.
    Setting3DStatic::openSound = false;
    send(LocalMsgType::SET_SOUND_VOLUME, 1);
    EXPECT_NEAR(heard(), 32 * 0.15, 0.5);
    pass(0.6);
    EXPECT_NEAR(heard(), 32 * 0.3, 0.5);
    pass(3);
    EXPECT_NEAR(heard(), 32, 0.5);

    send(LocalMsgType::SET_SOUND_VOLUME, 0);
    send(LocalMsgType::SET_SOUND_VOLUME, 1);
    send(LocalMsgType::SET_SOUND_VOLUME, 0);
    pass(1);
    EXPECT_EQ(heard(), 0) << "the fade-in has ended too";

    send(LocalMsgType::SET_SOUND_VOLUME, 1);
    Setting3DStatic::openMusic = false;
    audio->InitUserConfig();
    pass(1);
    EXPECT_EQ(heard(), 0) << "he has switched it off meanwhile";
}

TEST_F(Sounds, LoginMusicFadesAway)
{
    send(LocalMsgType::PLAY_LOGIN_SOUND, "32");
    package.load();
    audio->ReduceLoginMusic();
    pass(1);
    // The fade takes about two seconds: 32 has come down to 16 after one, and is gone after 2.2.
    EXPECT_NEAR(heard(), 16, 2);
    pass(1.2);
    EXPECT_EQ(heard(), 0);

    // The login's music may still be fading when the player comes back.
    for (const double inTheGame : {3, 1}) {
        audio->ReduceLoginMusic();
        pass(inTheGame);
        send(LocalMsgType::PLAY_LOGIN_SOUND, "32");
        pass(2);
        EXPECT_NEAR(heard(), 32, 1) << inTheGame;
    }

    send(LocalMsgType::PLAY_LOGIN_SOUND, "16");
    audio->ReduceLoginMusic();
    package.load();  // the clip comes when the player is in the game
    pass(2.2);
    EXPECT_EQ(heard(), 0);
}

}
