#include "engine/platform/sound.h"

#include "engine/assets/voucher.h"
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
    source->play();  // plays from the start again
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

// A hostile wave file could become larger than the decoder can count. The decoder would then write
// past the end of its memory.
TEST(Sound, FromTheNetworkCannotOverflowTheDecoder)
{
    EXPECT_FALSE(AudioClip::fromBytes(makeSilence(35'000, 7)));
    EXPECT_FALSE(AudioClip::fromBytes(makeSilence(310, 44'100, 8, 8)));

    // The length of other forms isn't known before they are decoded, so somebody has to vouch for
    // them. This file holds 64 samples at 8000 Hz.
    Text other("Creative Voice File\x1A\x1A\0\x0A\x01\x29\x11\x01\x42\0\0\x83\0", 32);
    other.append(64, '\x80').append(1, '\0');
    const Bytes file(other.begin(), other.end());
    EXPECT_TRUE(AudioClip::fromBytes(file)) << "the package may bring it";
    const Voucher none(false);
    EXPECT_FALSE(AudioClip::fromBytes(file));

    constexpr std::string_view remark("LIST\4\0\0\0INFO", 12);  // sound programs add such remarks
    Bytes wave = makeSilence(1);
    wave[4] += remark.size();
    wave.insert(wave.begin() + 36, remark.begin(), remark.end());
    ASSERT_TRUE(AudioClip::fromBytes(wave));
    EXPECT_NEAR(AudioClip::fromBytes(wave)->length(), 1, 0.01);
}
