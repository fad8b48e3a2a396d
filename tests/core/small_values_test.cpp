/*
 * Checks small values that need no screen: integer vectors, weighted draws and timers. The draws
 * run from a fixed seed and the timers on a clock that the Clocks fixture moves by hand, so that
 * results don't depend on chance or on the speed of the machine.
 */
#include "core/helpers/random.h"
#include "core/helpers/vector2i.h"
#include "core/time/timers.h"

#include <gmock/gmock.h>

using Codes::Maren::IntVectors::Vector2i;
using testing::ElementsAre;

namespace {

TEST(Vectors, CountInWholeSteps)
{
    const Vector2i v(3, -4);
    EXPECT_EQ(v.ToString(), "(3, -4)");
    EXPECT_EQ(v.magnitude(), 5);
    // Division cuts towards zero, and dividing by 0 gives the zero vector. INT32_MIN / -1 has no
    // 32-bit result and stays INT32_MIN instead of overflowing.
    EXPECT_EQ(Vector2i(7, -7) / 2, Vector2i(3, -3));
    EXPECT_EQ(v / 0, Vector2i::zero);
    EXPECT_EQ(Vector2i(INT32_MIN, 2) / -1, Vector2i(INT32_MIN, -2));
    EXPECT_EQ(Vector2i::RotateCW(v), Vector2i(-4, -3));
    EXPECT_EQ(Vector2i::RotateCCW(Vector2i::RotateCW(v)), v);
    EXPECT_EQ(Vector2i(Vec2{2.9f, -2.9f}), Vector2i(2, -2));
    EXPECT_TRUE(Vector2i(3, 3).IsWithinBounds({0, 0}, {4, 4}));
    // The upper bound is outside, so 4 is not within 0 to 4.
    EXPECT_FALSE(Vector2i(4, 0).IsWithinBounds({0, 0}, {4, 4}));
    EXPECT_THROW(v[2], RangeFault);
}

TEST(Vectors, WalkARectangleColumnByColumn)
{
    std::vector<Text> cells;
    const Callback<Vector2i> note = [&](Vector2i cell) { cells.push_back(cell.ToString()); };
    Vector2i::RectLoop({0, 0}, {2, 2}, note);
    // From 2 to 2 there is no column, so this adds no cell.
    Vector2i::RectLoop({2, 0}, {2, 2}, note);
    EXPECT_THAT(cells, ElementsAre("(0, 0)", "(0, 1)", "(1, 0)", "(1, 1)"));
    EXPECT_THROW(Vector2i::RectLoop({0, 0}, {1, 1}, {}), NoneFault);
}

TEST(Draws, FollowTheWeights)
{
    Random::seed(7);
    struct {
        std::vector<int32_t> weights;
        // Weights 1 and 3 should give 1000 and 3000 draws, and 150 either way is allowed. If the
        // weights are all 0, the first entry is drawn.
        std::vector<int> least, most;  // of 4000 draws
    } const cases[] = {
        {{1, 3}, {850, 2850}, {1150, 3150}},
        {{0, 0, 5}, {0, 0, 4000}, {0, 0, 4000}},
        {{0, 0}, {4000, 0}, {4000, 0}},
    };
    for (const auto& [weights, least, most] : cases) {
        BQRandom random;
        for (size_t i = 0; i < weights.size(); ++i)
            random.Add(weights[i], int(i));
        std::vector<int> counts(weights.size());
        for (int draw = 0; draw < 4000; ++draw)
            ++counts[size_t(random.MakeResult().exact<int>())];
        for (size_t i = 0; i < weights.size(); ++i) {
            EXPECT_GE(counts[i], least[i]);
            EXPECT_LE(counts[i], most[i]);
        }
    }
    EXPECT_EQ(BQRandom().MakeResult(), Value());
}

// Clocks that stand still until a test moves them.
struct Clocks : testing::Test {
    int64_t microseconds = 1'700'000'000'000'000;

    void SetUp() override
    {
        // Both readings come from one field, and the lambdas hold `this`, so TearDown must put the
        // system clock back before the fixture goes.
        Clock::use(
            {[this] { return double(microseconds) / 1e6; }, [this] { return microseconds; }});
    }
    void TearDown() override { Clock::use(Clock::systemTime()); }
};

TEST_F(Clocks, SayWhenAnIntervalIsOver)
{
    TimeInterval interval;
    interval.StartTime();
    microseconds += 499'999;
    EXPECT_FALSE(interval.IsUpdateTime(500));
    microseconds += 1;
    EXPECT_TRUE(interval.IsUpdateTime(500));
    // The true answer began a new interval, so asking again at the same moment gives false.
    EXPECT_FALSE(interval.IsUpdateTime(500));
    EXPECT_EQ(interval.GetTime(), 500);
}

TEST_F(Clocks, KnowHowFarTheServerIsAhead)
{
    const int32_t before = TimerManager::GetCurrentTime();
    microseconds += 5'000'000;
    EXPECT_EQ(TimerManager::GetCurrentTime(), before + 5);
    const LocalTime own = TimerManager::serverNowTime();
    // In seconds, so one hour; % 24 lets 23 o'clock turn to 0. The field is static and has to be
    // put back.
    TimerManager::mServerTimeDiff = 3600;
    EXPECT_EQ((own.hour + 1) % 24, TimerManager::serverNowTime().hour);
    TimerManager::mServerTimeDiff = 0;
}

}
