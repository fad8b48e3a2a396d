#include "settings/notifications/new_notification.h"

#include "core/text/json.h"
#include "engine/platform/bridge.h"
#include "engine/platform/device.h"
#include "engine/platform/host_classes.h"
#include "engine/scene/scene.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A device that writes down what it is asked. There it is Friday, 30 January 2026, 10 o'clock.
struct Reminders : testing::Test {
    static constexpr int64_t now = 1769738400, hour = 3600, day = 24 * hour;

    TemporaryFolder settings;
    std::vector<Text> asked;
    Ref<Node> node = Node::create("Notification");

    struct Phone : HostClass {
        // Refers to the list of the test, which must therefore replace this object in the bridge
        // before the list is gone.
        std::vector<Text>& asked;

        explicit Phone(std::vector<Text>& asked) : asked(asked) {}
        Value call(const Text& method, const ValueList& arguments) override
        {
            Text line = std::to_string(arguments[0].to<int32_t>());
            if (method == "SetRepeatingNotification") {
                // The device gets milliseconds since 1970; the line shows the whole hours from
                // `now` until the first reminder.
                const int64_t first = arguments[1].to<int64_t>() / 1000 - now;
                line += " after " + std::to_string(first / hour) + "h, each " +
                        std::to_string(arguments[2].to<int64_t>() / 1000 / day) +
                        "d: " + arguments[3].to<Text>() + ", " + arguments[4].to<Text>();
            } else
                line += " " + method;
            asked.push_back(line);
            return {};
        }
    };

    Reminders()
    {
        // In this notation the sign is reversed: the zone is 8 hours ahead of UTC, so 2 o'clock
        // UTC is 10 o'clock here.
        setTimeZone("CST-8");
        const double before = Clock::realTime();  // frames of other tests have moved the clock on
        // The offset is in microseconds. The extra 1000 keep rounding from ending up just before
        // 10 o'clock, where a reminder for 10 would still be due today.
        Clock::use({[] { return 0.0; },
                    [=] { return int64_t((double(now) - before) * 1'000'000) + 1000; }});
        Bridge::add("com.orvel.android.LocalNotification", make<Phone>(asked));
        node->add<NewNotification>();
    }
    ~Reminders() override
    {
        destroyNow(node);
        Bridge::add("com.orvel.android.LocalNotification",
                    makeHostClasses().at("com.orvel.android.LocalNotification"));
        Clock::use(Clock::systemTime());
        setTimeZone("UTC0");
    }
    static void setTimeZone(const char* zone)
    {
        setenv("TZ", zone, 1);
        tzset();
    }
    std::vector<Text> whenFocusIs(bool focused)
    {
        // Keeps only the calls that this change of focus causes.
        asked.clear();
        App::setFocus(focused);
        return asked;
    }
};

TEST_F(Reminders, AreShownWhileTheGameIsNotInFront)
{
    const auto daily = [](int32_t id, int32_t hour, bool enabled = true) {
        const auto notify = make<NotifyDaily>();
        notify->id = id;
        notify->title = "boss";
        notify->content = "soon";
        notify->hour = hour;
        notify->enabled = enabled;
        return notify;
    };
    // Sets no title and no content, which is why the lines of weekly reminders end in ": , ".
    const auto weekly = [](int32_t id, int32_t day, int32_t hour) {
        const auto notify = make<NotifyWeekly>();
        notify->id = id;
        notify->dayOfWeek = day;
        notify->hour = hour;
        notify->enabled = true;
        return notify;
    };
    Settings::set(NewNotification::NOTIFY_DAILY_KEY,
                  JsonHelper::ToJson(List<Ref<NotifyDaily>>{daily(1, 9), daily(2, 11), daily(3, 10),
                                                            daily(4, 11, false)}));
    Settings::set(NewNotification::NOTIFY_WEEKLY_KEY,
                  JsonHelper::ToJson(
                      List<Ref<NotifyWeekly>>{weekly(5, 1, 9), weekly(6, 5, 9), weekly(7, 5, 12)}));
    // Number 4 is disabled and therefore missing. From Friday 10 o'clock to Monday 9 o'clock it is
    // 3 days less an hour, which is 71 hours; Friday 9 o'clock has just passed, so number 6 waits
    // a week less an hour, which is 167.
    EXPECT_THAT(whenFocusIs(false),
                ElementsAre("1 after 23h, each 1d: boss, soon", "2 after 1h, each 1d: boss, soon",
                            // For 10 o'clock it is too late today.
                            "3 after 24h, each 1d: boss, soon",
                            "5 after 71h, each 7d: , ",  // the next Monday is in February
                            "6 after 167h, each 7d: , ", "7 after 2h, each 7d: , "));
    // The disabled number 4 is cancelled as well.
    EXPECT_THAT(whenFocusIs(true),
                ElementsAre("1 CancelNotification", "2 CancelNotification", "3 CancelNotification",
                            "4 CancelNotification", "5 CancelNotification", "6 CancelNotification",
                            "7 CancelNotification"));
}

TEST_F(Reminders, OfDamagedSettingsAreNone)
{
    EXPECT_THAT(whenFocusIs(false), IsEmpty());
    // Text that is no JSON, a list in place of an object, a number in place of the list, and a
    // list with an empty entry.
    for (const char* stored : {"{", "[]", "{\"Items\": 5}", "{\"Items\": [null]}"}) {
        Settings::set(NewNotification::NOTIFY_DAILY_KEY, stored);
        EXPECT_THAT(whenFocusIs(true), IsEmpty()) << stored;
        EXPECT_THAT(whenFocusIs(false), IsEmpty()) << stored;
    }
    // The loop ends without focus, so it is given back for the tests that follow.
    App::setFocus(true);
}

TEST_F(Reminders, KnowHowLongItIsUntilTheNextTime)
{
    EXPECT_EQ(NewNotification::GetDiffTimeDialy(10, 0, 0), 0);
    // This time passed 30 seconds ago, so it comes again in a day less 30 seconds, whereas a time
    // that is right now gives 0.
    EXPECT_EQ(NewNotification::GetDiffTimeDialy(9, 59, 30), day - 30);
    EXPECT_EQ(NewNotification::GetDiffTimeWeekly(5, 9, 0, 0), 7 * day - hour);
    // Day 0 is Sunday, two days after this Friday.
    EXPECT_EQ(NewNotification::GetDiffTimeWeekly(0, 10, 0, 0), 2 * day);
}

}

TEST(NextWeekday, MayLieInTheNextMonthOrYear)
{
    const LocalTime thursday{.year = 2026, .month = 12, .day = 31, .weekDay = 4};
    const LocalTime saturday = NewNotification::GetNextWeekday(thursday, 6);
    EXPECT_EQ(std::tuple(saturday.year, saturday.month, saturday.day), std::tuple(2027, 1, 2));
}
