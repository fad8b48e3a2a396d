/*
 * Checks tweens, sequences, easing shapes, springs and curves. Most tests start a movement of the
 * fixture's node, let time go by with pass(), which steps the application in frames of 0.05
 * seconds, and compare the position with a worked-out one. The time scale is shared by the whole
 * program, so a test that sets it to 0 sets it back to 1 before it ends.
 */
#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "engine/widgets/tweener.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

void pass(double seconds)
{
    // Rounds because a quotient may fall just short of a whole number: 0.15 / 0.05 gives slightly
    // less than 3, and cutting it off would lose a frame.
    for (int frame = 0; frame < int(std::lround(seconds / 0.05)); ++frame)
        App::step(0.05);
}

struct TweenTest : testing::Test {
    Ref<Node> node = Node::create("moved");

    float x() const { return node->localPosition().x; }
    void TearDown() override
    {
        destroyNow(node);
        pass(0.05);  // lets the tweens release the node
    }
};

TEST(Ease, GoesFromStartToEndInItsOwnShape)
{
    struct Case {
        Ease ease;
        float quarter, half;
    };
    // The values belong to a quarter and a half of the way. An Out shape is its In shape turned
    // round: OutQuad at 0.25 gives 1 - 0.75 * 0.75 = 0.4375. The Back and Elastic shapes leave the
    // range from 0 to 1, as InBack does with -0.0641.
    const Case cases[] = {
        {Ease::Linear, 0.25f, 0.5f},       {Ease::InSine, 0.0761f, 0.2929f},
        {Ease::OutSine, 0.3827f, 0.7071f}, {Ease::InOutSine, 0.1464f, 0.5f},
        {Ease::InQuad, 0.0625f, 0.25f},    {Ease::OutQuad, 0.4375f, 0.75f},
        {Ease::InOutQuad, 0.125f, 0.5f},   {Ease::InCubic, 0.0156f, 0.125f},
        {Ease::OutCubic, 0.5781f, 0.875f}, {Ease::InBack, -0.0641f, -0.0877f},
        {Ease::OutBack, 0.8174f, 1.0877f}, {Ease::OutElastic, 0.9116f, 1.0156f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.ease));
        // The ends must fit more closely than the values between them, which the table gives with
        // four digits.
        EXPECT_NEAR(eased(c.ease, 0), 0, 1e-5);
        EXPECT_NEAR(eased(c.ease, 0.25f), c.quarter, 1e-3);
        EXPECT_NEAR(eased(c.ease, 0.5f), c.half, 1e-3);
        EXPECT_NEAR(eased(c.ease, 1), 1, 1e-5);
    }
}

TEST_F(TweenTest, StartsFromTheValueAtItsFirstStep)
{
    Tweens::moveLocalX(node, 100, 1)->ease(Ease::Linear)->delay(0.5f);
    pass(0.4);
    node->setLocalPosition({50, 0});  // other code moves the node before the tween starts
    pass(0.6);
    // After one second the tween has run for half of its time, from 50 towards 100, which gives
    // 75. A start value taken at creation would give 50. One frame moves the node by 2.5, which
    // the tolerance covers.
    EXPECT_NEAR(x(), 75, 3);
    pass(0.6);
    EXPECT_FLOAT_EQ(x(), 100);
}

TEST_F(TweenTest, RunsOnGameTimeUnlessToldOtherwise)
{
    const auto game = Tweens::moveLocalX(node, 100, 1);
    const auto real = Tweens::moveLocalY(node, 100, 1)->realTime();
    Clock::setTimeScale(0);
    pass(1.1);
    Clock::setTimeScale(1);
    EXPECT_FLOAT_EQ(x(), 0);
    EXPECT_FLOAT_EQ(node->localPosition().y, 100);
    EXPECT_TRUE(game->playing());
    EXPECT_FALSE(real->playing());
}

TEST_F(TweenTest, CompletesOnlyWhenItReachesItsEnd)
{
    int completed = 0;
    const auto count = [&] { ++completed; };
    Tweens::moveLocalX(node, 100, 1)->onComplete(count);
    pass(0.2);
    // kill() leaves the node where it is and calls no handler, while complete() below jumps to the
    // end and calls it at once, even during the delay.
    Tweens::kill(node);
    pass(2);
    EXPECT_EQ(completed, 0);
    EXPECT_LT(x(), 60);

    Tweens::moveLocalX(node, 100, 1)->delay(5)->onComplete(count);
    Tweens::complete(node);
    EXPECT_EQ(completed, 1);
    EXPECT_FLOAT_EQ(x(), 100);
    // Goes past the delay and the duration, to show that the completed tween doesn't run again.
    pass(6);
    EXPECT_EQ(completed, 1);
}

// For example, a button that has slid out ends all tweens that still run on it.
TEST_F(TweenTest, ACompletionMayEndAllTweensOfItsTarget)
{
    int completed = 0;
    // Calls complete() from inside a completion of the same node. The short move ends first and
    // counts 1, its handler ends the scaling and counts 2, and the handler of the scaling calls
    // complete() once more. A tween that still counted as running during its own handler would be
    // completed again and again.
    const auto endAll = [&] {
        ++completed;
        Tweens::complete(node);
    };
    Tweens::moveLocalX(node, 100, 0.1f)->onComplete(endAll);
    Tweens::scale(node, {2, 2, 2}, 10)->onComplete(endAll);
    Tweens::moveLocalY(node, 7, 1)->loops(-1);
    pass(0.15);
    EXPECT_EQ(completed, 2);
    EXPECT_FLOAT_EQ(node->localScale().x, 2);
    EXPECT_LT(node->localPosition().y, 7);  // an endless tween stops where it is
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget)
{
    int completed = 0;
    const auto gone = Node::create("gone");
    const auto tween = Tweens::moveLocalX(gone, 100, 0.2f)->onComplete([&] { ++completed; });
    pass(0.1);
    // Comes halfway through the tween, so its end would lie in the next second if it outlived the
    // node.
    destroy(gone);
    pass(1);
    EXPECT_FALSE(tween->playing());
    EXPECT_EQ(completed, 0);
}

TEST_F(TweenTest, RepeatsAndTurnsBack)
{
    const auto tween =
        Tweens::moveLocalX(node, 100, 1)->ease(Ease::Linear)->loops(3, Loop::BackAndForth);
    // 1.5 seconds are one loop forward and half a loop back, so x is 50, and a quarter of a second
    // later 25. The third loop runs forward again, so the tween ends at 100.
    pass(1.5);
    EXPECT_NEAR(x(), 50, 1);
    pass(0.25);
    EXPECT_NEAR(x(), 25, 1);
    pass(1.5);
    EXPECT_FLOAT_EQ(x(), 100);

    // Puts the node back to the first start value at once, without waiting for a frame.
    tween->restart();
    EXPECT_FLOAT_EQ(x(), 0);
    pass(0.5);
    EXPECT_NEAR(x(), 50, 1);
}

TEST_F(TweenTest, ASequencePlaysItsPartsInOrderInEachLoop)
{
    Text said;
    // The inner function keeps its own copy of the pointer, since it is called long after say()
    // has returned, but writes to the shared text.
    const auto say = [&](const char* word) { return [&said, word] { said += word; }; };
    const auto sequence = Tweens::sequence()
                              ->call(say("go "))
                              ->append(Tweens::moveLocalX(node, 100, 1)->onComplete(say("there ")))
                              ->join(Tweens::moveLocalY(node, 10, 0.5f))
                              ->wait(0.5f)
                              ->append(Tweens::moveLocalX(node, 0, 1)->onComplete(say("back ")));
    sequence->loops(2)->onComplete(say("end"));
    // One loop takes 2.5 seconds: a second of moving, half a second of waiting, a second back. At
    // 1.25 the wait is on, with x and y both at their ends. The joined move starts together with
    // the one before it and adds no time.
    pass(1.25);
    EXPECT_FLOAT_EQ(x(), 100);
    EXPECT_FLOAT_EQ(node->localPosition().y, 10);
    EXPECT_EQ(said, "go there ");
    // At 5.25 both loops are over. The handlers of the parts have run once per loop, that of the
    // sequence once in all.
    pass(4);
    EXPECT_FLOAT_EQ(x(), 0);
    EXPECT_EQ(said, "go there back go there back end");
}

TEST_F(TweenTest, ATweenerIsReusedFromThePresentValue)
{
    int finished = 0;
    const auto tweener = PositionTween::begin(node, 1, {100, 0});
    tweener->finished.add([&] { ++finished; });
    pass(0.5);
    const float halfWay = x();
    EXPECT_NEAR(halfWay, 50, 6);
    // A second begin() on the node gives the same tweener and takes the present position as its
    // new start. The first run was cut off, so it doesn't count as finished.
    EXPECT_EQ(PositionTween::begin(node, 1, {0, 0}), tweener);
    EXPECT_FLOAT_EQ(tweener->from.x, halfWay);
    pass(1.1);
    EXPECT_FLOAT_EQ(x(), 0);
    EXPECT_FALSE(tweener->enabled());
    EXPECT_EQ(finished, 1);

    // Runs from the end back to the start of the second run, which is halfWay and not 0.
    tweener->playReverse();
    pass(1.1);
    EXPECT_FLOAT_EQ(x(), halfWay);
    EXPECT_EQ(finished, 2);
}

TEST_F(TweenTest, ASpringArrivesInRealTime)
{
    bool arrived = false;
    Clock::setTimeScale(0);
    SpringMove::begin(node, {100, 50}, 15)->finished.add([&] { arrived = true; });
    pass(0.1);
    EXPECT_GT(x(), 50);
    pass(1.5);
    Clock::setTimeScale(1);
    EXPECT_TRUE(arrived);
    // Compared exactly, so the spring has to end on its target and not just near it.
    EXPECT_EQ(node->localPosition(), Vec3(100, 50));
}

TEST(Curve, IsClampedAtBothEndsAndFollowsItsSlopes)
{
    // Each key has a time, a value and two slopes. At 0.5, a quarter of the way to the second key,
    // flat slopes give 1 + 2 * (3 * 0.0625 - 2 * 0.015625) = 1.3125. Beyond the last key the value
    // stays 3, though the slope there is 1, and a curve without keys gives 0.
    const Curve curve({{0, 1, 0, 0}, {2, 3, 0, 0}, {4, 3, 1, 1}});
    EXPECT_FLOAT_EQ(curve.at(-5), 1);
    EXPECT_FLOAT_EQ(curve.at(0.5f), 1.3125f);
    EXPECT_FLOAT_EQ(curve.at(1), 2);
    EXPECT_FLOAT_EQ(curve.at(9), 3);
    EXPECT_FLOAT_EQ(Curve().at(1), 0);
}

}
}
