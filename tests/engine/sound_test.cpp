#include "engine/platform/sound.h"

#include "engine/scene/scene.h"
#include "tests/engine/silence.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Sound, PlaysForTheLengthOfItsClip)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const auto clip = AudioClip::fromBytes(makeSilence(30), "silence");
    ASSERT_TRUE(clip);
    EXPECT_NEAR(clip->length(), 30, 0.01);

    const auto source = Node::create("sound")->add<AudioSource>();
    source->setVolume(3);
    EXPECT_EQ(source->volume(), 1);
    source->play();
    EXPECT_FALSE(source->playing());

    source->clip = clip;
    source->play();
    App::step(20);
    EXPECT_TRUE(source->playing());
    source->play();  // begins anew
    App::step(20);
    EXPECT_TRUE(source->playing());
    App::step(20);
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
    Bytes cut = makeSilence(1);
    cut.resize(30);
    EXPECT_FALSE(AudioClip::fromBytes(cut));
    EXPECT_FALSE(AudioClip::fromBytes({}));
}
