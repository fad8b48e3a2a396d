/*
 * Checks the short notices about the connection and the choice of the server address. The fixture
 * supplies what the notices look for: a corner of the screen, a node to sit on and a network state
 * that a test can choose. Time moves in steps of a tenth of a second through pass(). The notices
 * destroy their own node when they are done, so an empty `tip` means that the notice has gone.
 */
#include "core/global.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "engine/widgets/panel.h"
#include "net/socket/network_helper.h"
#include "ui/connection/connect_tips.h"
#include "ui/connection/network_banner.h"

#include <gmock/gmock.h>

#include <cmath>

namespace {

struct ConnectionTips : testing::Test {
    // A copy of the shared device setup, taken before a test changes it. The destructor puts it
    // back, so that the chosen network does not reach other tests.
    const Device::Setup usual = Device::setup();
    Ref<Node> corner = Node::create("TopRight");
    Ref<Node> tip = Node::create("Tip");

    ConnectionTips()
    {
        Global::mRTAnchor = corner->add<ScreenAnchor>();
        // The anchor is switched off so that it does not move the corner away from the position
        // set next.
        Global::mRTAnchor->setEnabled(false);
        corner->setLocalPosition({640, 360, 0});
    }
    ~ConnectionTips() override
    {
        Device::setup() = usual;
        destroyNow(corner);
        destroyNow(tip);
    }
    static void use(Network network)
    {
        // The value is captured by copy, because the function is called long after use() has
        // returned.
        Device::setup().network = [network] { return network; };
    }
    static void pass(double seconds)
    {
        // Rounding keeps a product that falls slightly below a whole number from losing a step:
        // 1.5 s are 15 steps.
        for (int i = 0; i < std::lround(seconds * 10); ++i)
            App::step(0.1);
    }
    Ref<checkNetSta> makeBanner()
    {
        const auto banner = tip->add<checkNetSta>();
        banner->NetStateLabel = Node::create("label", tip)->add<Label>();
        banner->NetStateBG = Node::create("back", tip)->add<Sprite>();
        return banner;
    }
};

TEST_F(ConnectionTips, TheBannerSlidesInAndLeavesAfterTenSeconds)
{
    use(Network::Carrier);
    const auto banner = makeBanner();
    pass(1);
    EXPECT_EQ(banner->NetStateLabel->color(), (Color{1, 1, 1, 1}));
    // The corner is at a height of 360, and the banner ends up its own height below it.
    EXPECT_NEAR(tip->localPosition().y, 360 - banner->NetStateBG->height(), 0.01);
    // Ten seconds have passed in all and the banner is still there; after 11.5 it is gone.
    pass(9);
    EXPECT_TRUE(tip);
    pass(1.5);
    EXPECT_FALSE(tip);
}

TEST_F(ConnectionTips, TheBannerIsRedWithoutANetworkAndStaysAwayOnWifi)
{
    use(Network::None);
    const auto banner = makeBanner();
    pass(0.2);
    EXPECT_LT(banner->NetStateLabel->color().g, 0.1f);
    // The old banner is removed with its node, so the next one starts on a fresh node under the
    // new network state.
    destroyNow(tip);

    use(Network::Local);
    tip = Node::create("Tip");
    makeBanner();
    pass(0.2);
    EXPECT_FALSE(tip);
}

TEST_F(ConnectionTips, AFailureIsToldForAMoment)
{
    const auto failure = tip->add<ConnectFailTips>();
    failure->mTipLabel = Node::create("label", tip)->add<Label>();
    // Without data no time starts to run, and the notice is still there after 2 s. With data it
    // lasts longer than 1.3 s and is gone by 1.6 s.
    failure->SetData(nullptr);
    pass(2);
    ASSERT_TRUE(tip);
    const auto param = make<UnusualTipParam>();
    param->Tips = "the server is full";
    failure->SetData(param);
    EXPECT_EQ(failure->mTipLabel->text(), "the server is full");
    pass(1.3);
    EXPECT_TRUE(tip);
    pass(0.3);
    EXPECT_FALSE(tip);
}

TEST_F(ConnectionTips, TheBestServerIsTheStoredOneOrTheConfiguredOne)
{
    EXPECT_EQ(NetworkHelper::GetBestIP(), "127.0.0.1:80");
    // The stored address is used even without a stored port, which then stays at 80. Both settings
    // are removed at the end, because they would otherwise outlive the test.
    Settings::set("the_best_ip", "10.0.0.7");
    EXPECT_EQ(NetworkHelper::GetBestIP(), "10.0.0.7:80");
    Settings::set("the_best_port", "8080");
    EXPECT_EQ(NetworkHelper::GetBestIP(), "10.0.0.7:8080");
    Settings::remove("the_best_ip");
    Settings::remove("the_best_port");
}

}
