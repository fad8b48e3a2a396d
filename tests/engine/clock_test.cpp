/*
 * Drives the static Clock by hand through advance() and checks game time, real time, fixed steps
 * and ticks. The clock is shared by the whole program and can't be set back, so the tests compare
 * with readings taken before.
 */
#include "engine/base/clock.h"

#include <gtest/gtest.h>

namespace engine {

class ClockTest : public testing::Test {
protected:
    // The scale would otherwise stay in force for later tests.
    ~ClockTest() override { Clock::setTimeScale(1); }

    // Takes the due steps until none is left, so the next call counts from less than one step.
    static int fixedStepsAfter(double seconds)
    {
        Clock::advance(seconds);
        int steps = 0;
        while (Clock::takeFixedStep())
            ++steps;
        return steps;
    }
};

TEST_F(ClockTest, AStepMovesAllClocksWithoutWaiting)
{
    Clock::advance(0);  // begins a frame, so that earlier real time doesn't count
    const double game = Clock::gameTime(), real = Clock::realTime();
    const int64_t ticks = Clock::utcTicks();
    Clock::advance(10);
    EXPECT_FLOAT_EQ(Clock::frameTime(), 1.f / 3);  // no frame counts longer, even after a long stop
    EXPECT_NEAR(Clock::gameTime() - game, 1.0 / 3, 1e-9);
    EXPECT_NEAR(Clock::realTime() - real, 10, 0.5);
    // A second has ten million ticks, so ten seconds are 10e7.
    EXPECT_NEAR(double(Clock::utcTicks() - ticks), 10e7, 0.5e7);
}

TEST_F(ClockTest, TheScaleSlowsTheGameOnly)
{
    fixedStepsAfter(0.1);
    Clock::setTimeScale(0.5);
    // 0.2 seconds at half speed are 0.1 of game time, which is five steps of 0.02.
    EXPECT_EQ(fixedStepsAfter(0.2), 5);
    EXPECT_FLOAT_EQ(Clock::frameTime(), 0.1f);
    EXPECT_FLOAT_EQ(Clock::unscaledFrameTime(), 0.2f);
    Clock::setTimeScale(0);
    EXPECT_EQ(fixedStepsAfter(0.2), 0);
    EXPECT_FLOAT_EQ(Clock::unscaledFrameTime(), 0.2f);
}

TEST_F(ClockTest, TicksCountFromTheYearOne)
{
    Clock::use({[] { return 0.0; }, [] { return int64_t(1'000'000); }});
    // Seconds by which earlier steps have put the clock forward.
    const int64_t ahead = Clock::unixSeconds() - 1;
    // From the start of the year 1 to 1970 are 62,135,596,800 seconds, and the fixed time source
    // adds one.
    EXPECT_EQ(Clock::utcTicks() / 10'000'000, 62'135'596'801 + ahead);
    Clock::use(Clock::systemTime());
}

}
