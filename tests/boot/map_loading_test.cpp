/*
 * Drives the loading screen between maps by the messages that open and end it, and reads the
 * outcome from its widgets. The fixture supplies pictures and two tips before its first frame.
 * Each frame lasts 0.02 seconds, so 50 of them make a second and the expected bar values follow
 * from frame counts. The last test checks a label whose trailing dots run by the same clock.
 */
#include "boot/loading/map_loading.h"

#include "boot/loading/running_dots.h"
#include "boot/login/login_controller.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "tests/boot/test_package.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

struct BetweenMaps : ClientTest {
    Ref<MapLoading> screen =
        instantiate(builtin<Node>("maploading"), node)->component<MapLoading>();
    TestPackage package;

    BetweenMaps()
    {
        for (const Text& name : LoginController::bgNames)
            package.addFile("data/CommonTex/" + name + ".bytes",
                            R"(<svg width="16" height="9"></svg>)");
        setting("MapLoadingTips", "A##B");
        pass(1);
    }

    static void pass(int frames)
    {
        while (frames-- > 0)
            App::step(0.02);
    }
    // With a nonzero isSameMapData the screen stays closed.
    static void leaveMap(int32_t isSameMapData = 0)
    {
        MsgDispatch::SendMsg(LocalMsgType::OPENMAPLOADING, isSameMapData, true);
    }
    static void showMap() { MsgDispatch::SendMsg(LocalMsgType::END_MAP_LOADING, {}, true); }
    bool isOpen() const
    {
        EXPECT_EQ(screen->mObj->active(), MapLoading::IsActiveLoading);
        return MapLoading::IsActiveLoading;
    }
    float progress() const { return screen->progressSpr->fillAmount(); }
};

TEST_F(BetweenMaps, TheBarCreepsUntilTheMapIsOnShow)
{
    leaveMap(1);
    EXPECT_FALSE(isOpen());
    leaveMap();
    pass(50);
    leaveMap();  // changes nothing
    // Half is reached after one second; had the second leaveMap restarted the bar, it would stand
    // near 0 here.
    EXPECT_NEAR(progress(), 0.5, 0.015);
    EXPECT_NEAR(screen->effect->localPosition().x, screen->progressSpr->width() / 2, 25);
    pass(200);
    EXPECT_NEAR(progress(), 0.98, 0.006);
    EXPECT_TRUE(screen->BG->mainTexture());

    showMap();
    // After 0.4 seconds the bar is full but the screen still covers the map; after 0.6 it has
    // closed and let go of its picture.
    pass(20);
    EXPECT_EQ(progress(), 1);
    EXPECT_TRUE(isOpen());
    pass(10);
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(screen->BG->mainTexture());
}

TEST_F(BetweenMaps, AMapLeftAtOnceIsCoveredTooAndGetsTheNextTip)
{
    // Only 10 frames follow showMap, so the next round begins before the screen has closed. A
    // close still pending from the round before would show up within the 30 frames that follow.
    // The third round wraps to the first tip.
    for (const char* tip : {"A", "B", "A"}) {
        leaveMap();
        pass(30);
        EXPECT_TRUE(isOpen());
        EXPECT_LT(progress(), 0.5);
        EXPECT_EQ(screen->loading_lbl->text(), tip);
        showMap();
        pass(10);
    }
}

TEST_F(BetweenMaps, ThePicturesCoverScreensOfOtherShapes)
{
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
    package.load();
    // 1600 / 1280 is 1.25 and 1280 / 960 is 4/3, so the picture grows on wider and on narrower
    // screens.
    for (const auto& [width, scale] : {std::pair(1600, 1.25), {960, 4. / 3}, {1280, 1}}) {
        Device::setup().screenWidth = width;
        leaveMap();
        showMap();
        for (const Ref<TextureWidget>& picture : {screen->BG, screen->defaultLoadingTex}) {
            EXPECT_EQ(picture->width(), 16);
            EXPECT_NEAR(picture->node()->localScale().x, scale, 0.001) << width;
        }
    }

    leaveMap();
    Device::setup().screenWidth = 1600;
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_UI_SIZE, {}, true);
    // The width goes back before the check, so 1.25 can only stem from the moment of the message.
    Device::setup().screenWidth = 1280;
    EXPECT_NEAR(screen->BG->node()->localScale().x, 1.25, 0.001) << "he has widened the window";
}

TEST_F(BetweenMaps, DotsRunOnlyBehindTextsThatHaveSome)
{
    const auto dots = node->add<AutoPointPointPoint>();
    dots->label = node->add<Label>();
    const auto eachSecond = [&](const Text& text, int seconds) {
        dots->SetText(text);
        std::vector<Text> shown{dots->label->text()};
        while (seconds-- > 0) {
            // 51 frames are 1.02 seconds, a little over one, so rounding cannot hold a dot back.
            pass(51);
            shown.push_back(dots->label->text());
        }
        return shown;
    };
    EXPECT_THAT(eachSecond("Wait...", 4),
                ElementsAre("Wait", "Wait.", "Wait..", "Wait...", "Wait."));
    EXPECT_THAT(eachSecond("12.5MB", 1), ElementsAre("12.5MB", "12.5MB"));
    EXPECT_THAT(eachSecond("Done", 1), ElementsAre("Done", "Done"));
    // The count runs on across texts: "Wait." left it at one, and the texts without trailing dots
    // did not move it, so two dots come next.
    EXPECT_THAT(eachSecond("More.", 1), ElementsAre("More", "More.."));
    dots->setEnabled(false);
    dots->setEnabled(true);
    EXPECT_THAT(eachSecond("", 1), ElementsAre("", ""));
}

}
