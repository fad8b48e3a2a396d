/*
 * Checks how the effect fades a particle system's alpha out and in again, on a clock that pass
 * moves on. The arrays are set before time runs, and each system's maximum stands at its own place
 * in the second array.
 */
#include "growth/systems/breathing_light.h"

#include "tests/kit/client_test.h"

namespace {

struct Breathing : ClientTest {
    const Ref<Node> array = Node::create("array");
    const Ref<ParticleSystem> sparks = array->add<ParticleSystem>();
    const Ref<FaZhenAlphaEffect> effect = array->add<FaZhenAlphaEffect>();
};

}

TEST_F(Breathing, FadesAfterThreeSecondsAndComesBackAfterFive)
{
    // The null entry must be passed over without harm.
    effect->startColorArray = {sparks, nullptr};
    effect->maxValueArrayForStartColor = {128, 255, 255};
    const float full = 128.f / 255;
    pass(2.9);
    EXPECT_FLOAT_EQ(sparks->startColor.a, 1) << "untouched before it fades";
    // At 3.5 seconds half of a one-second fade is over; at 4.2 and 8.9 it is dark, and at 10.3 it
    // is back at 128/255.
    pass(0.6);
    EXPECT_NEAR(sparks->startColor.a, full / 2, 0.05);
    pass(0.7);
    EXPECT_FLOAT_EQ(sparks->startColor.a, 0);
    pass(4.7);
    EXPECT_FLOAT_EQ(sparks->startColor.a, 0);
    pass(1.4);
    EXPECT_FLOAT_EQ(sparks->startColor.a, full);
}

TEST_F(Breathing, ChangesAtOnceWhereAFadeTakesNoTime)
{
    effect->startColorArray = {sparks};
    effect->maxValueArrayForStartColor = {255};
    effect->timeDown = effect->timeUp = 0;
    pass(3.5);
    EXPECT_FLOAT_EQ(sparks->startColor.a, 0);
    pass(5.5);
    EXPECT_FLOAT_EQ(sparks->startColor.a, 1);
}
