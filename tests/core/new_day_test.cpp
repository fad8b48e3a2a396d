#include "core/time/new_day.h"

#include "core/time/timers.h"
#include "tests/kit/kit_test.h"

namespace {

struct NewDays : KitTest {};

TEST_F(NewDays, BeginAtMidnightOfTheServerNotOfTheDevice)
{
    constexpr int32_t hour = 60 * 60;
    const ValueList begun = hear(NewDay::begins);
    TimerManager::mServerTimeDiff = hour;
    sandbox::HeldClock::turnTo(22, 59, 55);
    Node::create("Calendar")->add<NewDay>();
    pass(5);
    EXPECT_EQ(begun.size(), 0) << "a second too early, the server would tell of yesterday";
    pass(5);
    EXPECT_EQ(begun.size(), 1);

    passMidnight();
    EXPECT_EQ(begun.size(), 1);
}

}
