#include "engine/sound.h"

#include "engine/scene.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

// A second and a half of silence: one channel, 8 bits, 8000 a second.
Bytes makeWave()
{
    Bytes wave = {'R', 'I', 'F', 'F', 0x04, 0x2f, 0,   0,   'W', 'A',  'V',  'E',  'f', 'm',  't',
                  ' ', 16,  0,   0,   0,    1,    0,   1,   0,   0x40, 0x1f, 0,    0,   0x40, 0x1f,
                  0,   0,   1,   0,   8,    0,    'd', 'a', 't', 'a',  0xe0, 0x2e, 0,   0};
    wave.resize(wave.size() + 12000, 0x80);
    return wave;
}

}

TEST(Sound, PlaysForTheLengthOfItsClip)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const auto clip = AudioClip::fromBytes(makeWave(), "silence");
    ASSERT_TRUE(clip);
    EXPECT_NEAR(clip->length(), 1.5f, 0.01f);

    const auto source = Node::create("sound")->add<AudioSource>();
    source->setVolume(3);
    EXPECT_EQ(source->volume(), 1);
    source->play();
    EXPECT_FALSE(source->playing());

    source->clip = clip;
    source->play();
    App::step(1);
    EXPECT_TRUE(source->playing());
    source->play();  // begins anew
    App::step(1);
    EXPECT_TRUE(source->playing());
    App::step(1);
    EXPECT_FALSE(source->playing());

    source->loop = true;
    source->play();
    App::step(100);
    EXPECT_TRUE(source->playing());
    source->stop();
    EXPECT_FALSE(source->playing());
}

TEST(Sound, GivesNoClipForDamagedBytes)
{
    Bytes cut = makeWave();
    cut.resize(30);
    EXPECT_FALSE(AudioClip::fromBytes(cut));
    EXPECT_FALSE(AudioClip::fromBytes({}));
}
