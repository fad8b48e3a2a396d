/*
 * Checks when a new day begins and how the daily requests of a page follow it. A NewDay component
 * announces the day by the server's clock, and requestEachDay keeps the last request of a page to
 * send it again. Held time and passMidnight() stand for waiting.
 */
#include "core/time/new_day.h"

#include "core/time/timers.h"
#include "tests/kit/kit_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct NewDays : KitTest {};

TEST_F(NewDays, BeginAtMidnightOfTheServerNotOfTheDevice)
{
    constexpr int32_t hour = 60 * 60;
    const ValueList begun = hear(NewDay::begins);
    TimerManager::mServerTimeDiff = hour;
    // The server is an hour ahead, so its clock shows 23:59:55. Five seconds later it is exactly
    // midnight, which is still too early, and the event comes within the next five.
    sandbox::HeldClock::turnTo(22, 59, 55);
    Node::create("Calendar")->add<NewDay>();
    pass(5);
    EXPECT_EQ(begun.size(), 0) << "a second too early, the server would tell of yesterday";
    pass(5);
    EXPECT_EQ(begun.size(), 1);

    passMidnight();
    EXPECT_EQ(begun.size(), 1);
}

// `page` is made before the constructor body adds the NewDay, as member initializers run first.
struct DailyRequests : NewDays {
    DailyRequests() { Node::create("Calendar")->add<NewDay>(); }

    void ask(const Text& question)
    {
        // Sends the question at once and keeps it for later days in place of the page's former
        // one.
        requestEachDay(page, [this, question] { asked.push_back(question); });
    }

    const Ref<Component> page = Node::create("Page")->add<Component>();
    Lines asked;
};

TEST_F(DailyRequests, FollowWhatThePageHasAskedForLast)
{
    ask("swords");
    ask("shields");
    EXPECT_THAT(std::exchange(asked, {}), ElementsAre("swords", "shields"));
    passMidnight();
    passMidnight();
    EXPECT_THAT(asked, ElementsAre("shields", "shields"));

    destroyNow(page->node());
    passMidnight();
    EXPECT_EQ(asked.size(), 2);
}

TEST_F(DailyRequests, TellWhichAnswersThePageHasAskedForByItself)
{
    const auto answer = [this] { return hasAskedByItself(page); };
    repeatRequest(page);  // the player gains a level before the page has asked
    EXPECT_THAT(asked, IsEmpty());
    ask("swords");
    EXPECT_FALSE(answer());

    repeatRequest(page);
    repeatRequest(page);
    passMidnight();
    // One question of the page, two repeats and one midnight make four.
    EXPECT_THAT(std::exchange(asked, {}), ElementsAre("swords", "swords", "swords", "swords"));
    // Each answer uses up one of the three repeated requests.
    for (int answers = 0; answers < 3; ++answers)
        EXPECT_TRUE(answer()) << answers;
    EXPECT_FALSE(answer()) << "nobody has asked for this one";

    passMidnight();
    // The page's own question clears the count that midnight has just raised.
    ask("shields");
    EXPECT_FALSE(answer()) << "he has asked since";
}

TEST_F(DailyRequests, OfAHiddenPageWaitUntilItIsSeen)
{
    ask("swords");
    page->node()->setActive(false);
    asked.clear();
    passMidnight();
    EXPECT_THAT(asked, IsEmpty());
    page->node()->setActive(true);
    frames(2);
    EXPECT_THAT(std::exchange(asked, {}), ElementsAre("swords"));

    page->node()->setActive(false);
    passMidnight();
    page->node()->setActive(true);
    // The new question replaces the one held back, so only one is sent.
    ask("shields");  // most pages ask when they are shown
    frames(2);
    EXPECT_THAT(asked, ElementsAre("shields"));
}

}
