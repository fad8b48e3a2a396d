/*
 * Checks the replies that control the game's windows: which are enabled, which icons are open and
 * which countdowns run. Each test sends a reply and reads the client's maps. Later replies build
 * on earlier ones, so the order within a test matters.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/model_manager.h"
#include "engine/base/clock.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

struct WindowReplies : ClientTest {
    std::vector<int32_t> enabled() const
    {
        const auto windows = client->mEnable_Window.at("windownid").to<List<int32_t>>();
        return {windows.view().begin(), windows.view().end()};
    }
};

TEST_F(WindowReplies, WindowsAreSetTogetherAndSwitchedOneByOne)
{
    constexpr int32_t Switched = 0, All = 1;
    receive(Id::cNotifyEnableWindown, Switched, 1, 0, 9);
    EXPECT_THAT(enabled(), ElementsAre(9));
    receive(Id::cNotifyEnableWindown, All, 2, 1, 3, 5);
    EXPECT_THAT(enabled(), ElementsAre(3, 5));
    EXPECT_EQ(client->mEnable_Window.at("texiao"), Value(1));
    // Starting from 3 and 5, the reply switches 5 off and 7 on. 8 is named twice, so it goes on
    // and off again, which leaves 3 and 7.
    receive(Id::cNotifyEnableWindown, Switched, 4, 0, 5, 7, 8, 8);
    EXPECT_THAT(enabled(), ElementsAre(3, 7));
}

struct IconListener : ModelBase {
    int closed = 0;
    IconListener() { listen(LocalMsgType::ICON_OPEN_EFFECT, &IconListener::Close); }
    void Close() { ++closed; }
};

TEST_F(WindowReplies, AClosedIconLosesItsOpeningEffect)
{
    const auto listener = make<IconListener>();
    client->serverOpenEffectDic = {{11, 1}, {12, 1}};
    // Three pairs of icon and state. 11 is closed and loses its effect, and 12 stays open. 139 is
    // closed too but had no effect, so the listener hears one event, and the icon isn't entered in
    // serverSystemOpenDic.
    receive(Id::cNotifyWindowIcon, 3, 11, 0, 12, 1, 139, 0);
    EXPECT_EQ(listener->closed, 1);
    EXPECT_THAT(client->serverOpenEffectDic.keys().view(), ElementsAre(12));
    EXPECT_THAT(client->serverSystemOpenDic.keys().view(), ElementsAre(11, 12));
    EXPECT_EQ(raised, (std::vector<Raised>{{Id::cNotifyWindowIcon, {}}}));
}

TEST_F(WindowReplies, ACountDownKnowsWhenItCame)
{
    receive(Id::cNotifyCountDown, 10, "soon", 4);
    // Has the same key, 4, as the first, so it replaces that countdown.
    receive(Id::cNotifyCountDown, 20, "later", 4);
    ASSERT_EQ(client->mCountDownTime.size(), 1);
    EXPECT_EQ(lastFields(), client->mCountDownTime.at(4).to<ValueMap>());
    EXPECT_EQ(lastFields().at("delay"), Value(20));
    // A tick is 100 nanoseconds, so dividing by 1e7 gives seconds. The two seconds of tolerance
    // cover the time between the reply and the check.
    EXPECT_NEAR(double(lastFields().at("NowTime").to<int64_t>()), Clock::utcTicks() / 1e7, 2);
}

}
