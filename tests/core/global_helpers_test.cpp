/*
 * Checks helpers that work on plain values, callbacks and a few texts, at the edges where they are
 * easily broken: half-written links, shifts beyond 31, clicks too close together and callbacks
 * whose owner is gone. The cases mostly stand in tables, so that a new one takes a single row. The
 * click test puts its own time into the shared Clock and has to give the system's back.
 */
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/base/clock.h"
#include "engine/scene/scene.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(ChatLinks, GiveTheEventOfTheLastOne)
{
    const std::pair<const char*, const char*> cases[] = {
        {"see [url=item#1]剑[/url] or [url=map#2]here[/url]", "map#2"},
        {"no link", "no link"},
        {"[url=open]never closed", "[url=open]never closed"},
        {"never opened[/url]", "never opened[/url]"},
    };
    for (const auto& [line, event] : cases)
        EXPECT_EQ(Global::GetURLEvent(line), event);
}

TEST(Bits, AreListedFromHexadecimalTexts)
{
    // The last digit comes first, and each digit gives four entries from its lowest bit up: 1
    // gives 1, 0, 0, 0 and then A gives 0, 1, 0, 1.
    const List<int32_t> bits = Global::ControlList("A1");
    EXPECT_THAT(bits.view(), ElementsAre(1, 0, 0, 0, 0, 1, 0, 1));
    // A group is read with its first entry as the highest bit, so 0, 1, 0, 1 makes 5 and not 10.
    EXPECT_EQ(Global::getControlList(bits, 4, 4), 5);
    // A character that is no hexadecimal digit counts as four zeros.
    EXPECT_THAT(Global::ControlList("e-").view(), ElementsAre(0, 0, 0, 0, 0, 1, 1, 1));
}

TEST(Bits, AreCountedInThirtyTwo)
{
    // Shift counts wrap at 32: 33 moves by 1, and -1 by 31. CheckBinary counts its positions from
    // 1 and has no position 33.
    struct {
        int32_t result, expected;
    } const cases[] = {
        {Global::GetBit(5, 2), 1},
        {Global::GetBit(5, 1), 0},
        {Global::GetBit(INT32_MIN, 31), 0},  // the sign doesn't count as a flag
        {Global::GetBit(int64_t(1), 32), 1},
        {Global::GetBit(int64_t(1) << 31, 31), 1},
        {Global::MoveLeftOperation(3, 33), 6},
        {Global::MoveLeftOperation(3, -1), INT32_MIN},
        {Global::MoveRightOperation(-8, 34), -2},
        {CheckFuncHelper::CheckBinary(5, 1), true},
        {CheckFuncHelper::CheckBinary(5, 2), false},
        {CheckFuncHelper::CheckBinary(-1, 32), true},
        {CheckFuncHelper::CheckBinary(-1, 33), false},
    };
    for (const auto& row : cases)
        EXPECT_EQ(row.result, row.expected) << "row " << &row - cases;
}

TEST(Clicks, ThatComeTooSoonAreRefusedAndDontProlongTheWait)
{
    static double now = 0;
    Clock::use({[] { return now; }, Clock::systemTime().unixMicroseconds});
    float last = 0;
    std::vector<bool> passed;
    // The clicks come at 1.0, 1.2, 1.4 and 1.6. The third passes because it is measured from 1.0;
    // if the refused click at 1.2 had changed last, it would come too soon as well.
    for (const double pause : {1.0, 0.2, 0.2, 0.2}) {
        now += pause;
        passed.push_back(CheckFuncHelper::CheckClickTime(last));
    }
    Clock::use(Clock::systemTime());
    EXPECT_THAT(passed, ElementsAre(true, false, true, false));

    for (const bool isSame : {false, true})
        EXPECT_EQ(Global::Auction_IsSameClick("sword"), isSame);
    EXPECT_FALSE(Global::Auction_IsSameClick(""));
}

TEST(LoadCallbacks, NeedAResultAndALivingOwner)
{
    const Ref<Node> owner = Node::create("owner");
    // This still refers to the node after destroyNow, so the check has to tell a destroyed object
    // from a living one.
    const Value param = owner;
    int calls = 0;
    const Callback<Value, Value> callback(owner, [&] { ++calls; });
    CheckFuncHelper::SafeCallBack(callback, "loaded", {});
    CheckFuncHelper::SafeCallBack(callback, {}, {});
    EXPECT_TRUE(CheckFuncHelper::ShouldParamNotBeDestroyed(param));

    destroyNow(owner);
    CheckFuncHelper::SafeCallBack(callback, "loaded", {});
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(CheckFuncHelper::ShouldParamNotBeDestroyed(param));
    for (const Value& other : {Value(), Value(1), Value(Vec2())})
        EXPECT_TRUE(CheckFuncHelper::ShouldParamNotBeDestroyed(other));
}

}
