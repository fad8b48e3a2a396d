/*
 * Opens the two loading bars by their layout names and follows them through simulated time. The
 * login bar is judged by its texts and its filling, the reconnect bar by the messages it sends and
 * by its calls that set the camera size. Time goes on only through App::step() and pass(), so the
 * moment at which something happens can be pinned down to one step.
 */
#include "boot/loading/loading_panel_data.h"
#include "boot/loading/progress_ui_panel.h"
#include "boot/loading/running_dots.h"
#include "core/events/event_ids.h"
#include "core/text/preload_text.h"
#include "engine/base/clock.h"
#include "engine/scene/camera.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "tests/kit/screen.h"

using testing::ElementsAre;

namespace {

struct LoadingScreens : Screen {
    template<class View>
    Ref<View> open(const Text& name)
    {
        UIManager::Open(name);
        return root->below<View>(true);
    }
};

TEST_F(LoadingScreens, TheLoginsBarTellsOfOneStageAfterAnother)
{
    const auto bar = open<ProgressUIPanel>("progressuipanel");
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
    bar->ShowProgressUI();
    std::vector<Text> shown;
    // Goes through the stages and back: 30 and 40 share one text, -1 empties the label, and the
    // final 10 must bring the first text again.
    for (const int progress : {10, 20, 30, 40, 100, -1, 10}) {
        bar->UpdateProgress(progress);
        App::step(0.02);
        shown.push_back(bar->labelProgress->text());
    }
    // The blank at the end of the second key belongs to it. The check for an empty text makes sure
    // that the key was found, as otherwise the comparison could hold with nothing shown.
    const Text first = preloadText("Initializing_Environment"),
               last = preloadText("Entering_World ");
    ASSERT_NE(last, "");
    EXPECT_THAT(shown, ElementsAre(first, preloadText("Map_Being_Created"), last, last,
                                   Global::GetTip("P_UIP_11513"), "", first));
    pass(2);
    EXPECT_EQ(bar->labelProgress->text(), first + "..");
    // An empty text is contained in any other, hence the separate check that the tip is not empty.
    EXPECT_THAT(Global::GetGlobalConfig("TIPS_RANDOM_LOADING"),
                testing::HasSubstr(bar->ProgressTextAutoPoint->label->text()));
    EXPECT_NE(bar->ProgressTextAutoPoint->label->text(), "");
}

TEST_F(LoadingScreens, TheLoginsBarRunsInAPausedGameAndBeginsAnewWhenShownAgain)
{
    const auto bar = open<ProgressUIPanel>("progressuipanel");
    Clock::setTimeScale(0);
    bar->ShowProgressUI();
    // The time scale is 0 here, so the bar must run on time that the scale does not touch. The
    // filling is read before the scale is set back.
    pass(5);
    const float filled = bar->progressSprite->fillAmount();
    Clock::setTimeScale(1);
    EXPECT_GT(filled, 0.5f);
    EXPECT_LT(filled, 1) << "in its second round";
    EXPECT_FLOAT_EQ(bar->progressEffect->localPosition().x, filled * 1000);

    bar->HideProgressUI();
    bar->ShowProgressUI();
    App::step(0.02);
    EXPECT_GT(bar->progressSprite->fillAmount(), 0);
    EXPECT_LT(bar->progressSprite->fillAmount(), 0.1f);
}

TEST_F(LoadingScreens, TheReconnectBarGivesUpOnceAndGivesTheZoomBack)
{
    std::vector<Text> heard;
    const EventHandler connect(Callback<Value>([&] { heard.push_back("connect"); }));
    const EventHandler gone(Callback<Value>([&] { heard.push_back("no network"); }));
    MsgDispatch::AddListener(LocalMsgType::CONNECTSERVER, connect);
    MsgDispatch::AddListener(LocalMsgType::SHOWNONETWORKTIPS, gone);
    // The size is set before the function is replaced, so the record holds only what the bar asks
    // for: 1 at its start and 1.5 when it gives up.
    Global::SetUICameraSize(1.5f);
    const auto zooms = replace("Global", "SetUICameraSize");

    open<LoadingPanelData>("reconnectbar")->StartLoadProcess(0, false);
    EXPECT_THAT(std::exchange(zooms->made, {}), ElementsAre("1"));
    // 247 steps of 0.05 seconds make 12.35 seconds, in which only the first message may come; the
    // step to 12.4 brings the second.
    for (int step = 0; step < 247; ++step)
        App::step(0.05);
    EXPECT_THAT(heard, ElementsAre("connect"));
    App::step(0.05);
    EXPECT_THAT(heard, ElementsAre("connect", "no network"));
    EXPECT_THAT(zooms->made, testing::Contains("1.5"));
    pass(1);
    EXPECT_EQ(heard.size(), 2);

    // The handlers write into a local vector, so they must be taken off before it goes out of
    // scope.
    MsgDispatch::RemoveListener(LocalMsgType::CONNECTSERVER, connect);
    MsgDispatch::RemoveListener(LocalMsgType::SHOWNONETWORKTIPS, gone);
}

}
