/*
 * Checks on the running main screen what a finger can really touch: what a picture or window
 * covers, and whether controls stay within reach when the screen changes its size.
 * Finger::reachable decides by touch, so a part that is shown but covered fails.
 */
#include "engine/platform/device.h"
#include "messages/Misc.h"
#include "sandbox/main_screen/crowding.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/help/pub_help.h"

namespace Finger = sandbox::Finger;

namespace {

struct OverTheMainScreen : Playing {
    // The screen size is kept in the shared device setup, so it is put back here, lest a later
    // test start with another shape.
    ~OverTheMainScreen() override { resize(1280, 720); }

    static void resize(int width, int height)
    {
        Device::setup().screenWidth = width;
        Device::setup().screenHeight = height;
        // The layout follows the new size only when frames run.
        frames();
    }
};

TEST_F(OverTheMainScreen, TheLoadingPictureHidesItAll)
{
    // Without this check the one below could pass for a button that was never reachable.
    EXPECT_TRUE(Finger::reachable("ChatButton"));
    MsgDispatch::SendMsg(LocalMsgType::OPENMAPLOADING, 0, true);
    pass(0.2);
    EXPECT_FALSE(Finger::reachable("ChatButton"));
}

TEST_F(OverTheMainScreen, HelpLiesWithItsFrameOverAnOpenWindow)
{
    SystemOpenUtil::OpenPanel(1041);
    pass(1);
    MsgDispatch::SendMsg("PubHelp_ShowHelp", 1, true);
    frames();
    const Ref<PubHelpData> help = shown<PubHelpData>();
    ASSERT_TRUE(help->mObj->activeInTree());
    // The tap goes to the button inside the help, so it also shows that the window beneath doesn't
    // catch it.
    tap(help->node()->find("mObj/close_btn"));
    frames();
    EXPECT_FALSE(help->mObj->activeInTree());
}

TEST_F(OverTheMainScreen, TheFirstRechargesOfferCoversNoButton)
{
    pass(2);
    const auto offer = make<Misc::FirstRechargePrompt>();
    offer->nCountDown = 600;
    MsgDispatch::SendMsg("FirstChargeTimerPanel_Tips", offer);
    frames();
    EXPECT_TRUE(Finger::reachable("firstchargepopuppanel(Clone)/Card"));
    // findCrowding answers with text; an empty one means that nothing overlaps.
    EXPECT_EQ(sandbox::findCrowding(), "");
}

TEST_F(OverTheMainScreen, ItsCornersFollowTheWindow)
{
    // Three shapes, 4:3, 20:9 and 16:9, the last being the usual size. The first pair names its
    // type because the bare braces after it give none to deduce.
    for (const auto& [width, height] : {std::pair(1024, 768), {1600, 720}, {1280, 720}}) {
        resize(width, height);
        for (const char* part : {"Attack", "labelPower", "MapButton", "ChatButton"})
            EXPECT_TRUE(Finger::reachable(part)) << part << " at " << width;
    }
}

}
