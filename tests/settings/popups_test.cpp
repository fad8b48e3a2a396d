/*
 * Plays the game's popups the way a player meets them: announcements of unlocked features, panels
 * that must be downloaded first, the invitation to a big event, and movies. A test builds a
 * parameter or changes a table row, opens the panel, lets frames or seconds pass, then reads
 * labels and taps buttons. The button callbacks write into one list in the order of the presses,
 * so comparing the list reveals a missing press as well as a double one. Game functions that would
 * lead out of the test are replaced by recorders whose calls are checked afterwards.
 */
#include "assets/cache/assets_manager.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "guides/guide_manager_logic.h"
#include "items/cells/pub_item_init_data.h"
#include "messages/BigEvent.h"
#include "sandbox/settings/function_servers.h"
#include "settings/big_event/big_new_tip_panel_data.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "settings/movie/movie_screen.h"
#include "settings/unlock/unlock_panel.h"
#include "settings/unlock/unlock_param.h"
#include "tables/bigdealDB.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

namespace {

struct Popups : Playing {
    static constexpr int32_t forge = 1048, fox = 108701;  // shown as an icon, and as a model

    static void announce(const Value& param)
    {
        // Function 1186 is the one whose panel is the unlockpanel that isAnnounced asks for.
        SystemOpenUtil::OpenPanel(1186, param);
        frames();
    }
    static void tapBeside()
    {
        // The frame between the two phases lets the panel see the press before the release.
        Input::feed(Touch{.position = {200, 300}});
        frames(1);
        Input::feed(Touch{.phase = Phase::Ended, .position = {200, 300}});
        frames();
    }
    static bool isAnnounced() { return UIManager::IsPanelDisplay("unlockpanel"); }
    Callback<> notes(const char* button)
    {
        // The lambda keeps the pointer and not the text, so pass string literals. It also keeps
        // this, so it must not be called after the test has ended.
        return [this, button] { pressed.push_back(button); };
    }

    Lines pressed;
};

TEST_F(Popups, TheCountDownPressesItsButton)
{
    // The same parameter serves both announcements, and its callbacks tell which button was
    // pressed.
    const auto next =
        UnlockParam::BuildTwoButtonParam(forge, "走", "留{0}", notes("left"), notes("right"));
    next->countdownTime = 3;
    next->countdownButtonIndex = UnlockParam::right;
    announce(next);
    // After 2.5 of 3 seconds half a second is left, which is shown as 1 and not as 0. The three
    // labels are joined to check them in a single comparison.
    pass(2.5);
    EXPECT_EQ(read("lFont_lbl") + read("rFont_lbl") + read("rBtnTip_lbl"), "走留1秒");
    EXPECT_FALSE(shown("mButton_btn"));
    // 2.5 + 0.6 = 3.1 seconds, just past the end of the countdown.
    pass(0.6);
    EXPECT_THAT(pressed, ElementsAre("right"));
    EXPECT_FALSE(isAnnounced());

    announce(next);
    // Here the player is faster. The 4 seconds that follow outlast the countdown of 3, so one that
    // survived its panel would add a second "right" to the list.
    tap("lButton_btn");
    pass(4);
    EXPECT_THAT(pressed, ElementsAre("right", "left"));
}

TEST_F(Popups, TheOnlyButtonConfirmsUnlessItHasWordsOfItsOwn)
{
    announceUnlocked(forge);
    pass(1);
    EXPECT_EQ(read("mButton_btn"), "确定");
    tap("mButton_btn");
    // Without a countdown there is nothing to put in place of {0}, so it must vanish from the
    // button. The callback is empty, and the panel has to cope with that too.
    announce(UnlockParam::BuildOneButtonParam(forge, "离开{0}", {}));
    EXPECT_EQ(read("mButton_btn"), "离开");
}

TEST_F(Popups, InAGuideAPressEndsTheCountDown)
{
    const Ref<Calls> finished = replace("LogicLibrary.GuideManagerLogic", "GuideUnlockFinish");
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding = true;
    const auto one = UnlockParam::BuildOneButtonParam(forge, "好", notes("middle"));
    one->countdownTime = 2;
    announce(one);
    tap("好");
    // The countdown of 2 seconds would have run out by now. If the tap had not stopped it, both
    // the callback and GuideUnlockFinish would have been called twice.
    pass(3);
    EXPECT_THAT(pressed, ElementsAre("middle"));
    EXPECT_EQ(finished->made.size(), 1);
}

TEST_F(Popups, WhatIsWonAtOnceIsAnnouncedOneByOne)
{
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding = true;
    // The popups aren't part of this guide.
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->guideId = 700;
    // No frame passes between the two announcements, so the second one arrives before the first
    // can be closed and has to wait its turn.
    announceUnlocked(UnlockParam::BuildOneButtonParam(forge, "好", notes("forge")));
    announceUnlocked(UnlockParam::BuildOneButtonParam(1087, "好", notes("pet")));
    for (const char* function : {"锻造", "灵宠"}) {
        // The second gives the next announcement time to open after the tap on the one before.
        pass(1);
        EXPECT_EQ(read("iconName_lbl"), function);
        tap("好");
    }
    frames();
    EXPECT_FALSE(isAnnounced());
    EXPECT_THAT(pressed, ElementsAre("forge", "pet"));
}

TEST_F(Popups, WhileAnUpdatedPanelLoadsTheNextOneWaitsButNotForever)
{
    const auto newer = make<UnpackAssetsData>();
    // A digest that differs from the one at hand marks the panel as updated, so it must be
    // downloaded before it can be shown.
    newer->m = "another digest";
    AssetsManager::_instance()->ServerUnpackAssetsDataDic.set("ab/unlockpanel.assetbundle", newer);
    // The recorder has no result yet, so the request stays unanswered until the test calls the
    // callback itself.
    const Ref<Calls> downloads = replace("InterSource.NetLoadData", "LoadPanelAsset");
    for (const int32_t function : {1087, forge, 1087})
        announceUnlocked(UnlockParam::BuildOneButtonParam(function, "好", {}));
    // Three announcements are waiting, but only one request may be out. Between the 4th and the
    // 6th second the first one is given up and the second one asks again.
    pass(4);
    EXPECT_EQ(downloads->made.size(), 1);
    pass(2);
    EXPECT_EQ(downloads->made.size(), 2) << "the first one doesn't come";

    // The function that takes the answer is the fifth argument from the end.
    const ValueList asked = downloads->arguments.clone();
    downloads->result = builtin<Node>("unlockpanel");  // from now on the panel comes at once
    asked[asked.size() - 5].to<Callback<Value, Value>>()(downloads->result, {});
    // Only two of the three are left. The first 1087 was given up with its request, so forge comes
    // first and the later 1087 after it.
    for (const char* function : {"锻造", "灵宠"}) {
        pass(1);
        EXPECT_EQ(read("iconName_lbl"), function);
        tap("好");
    }
}

TEST_F(Popups, APanelThatComesAfterTheGameHasEndedStaysAway)
{
    const auto newer = make<UnpackAssetsData>();
    newer->m = "another digest";
    AssetsManager::_instance()->ServerUnpackAssetsDataDic.set("ab/recycletargetpanel.assetbundle",
                                                              newer);
    const Ref<Calls> downloads = replace("InterSource.NetLoadData", "LoadPanelAsset");
    // The first round is the control: the same late answer does open the panel while the game goes
    // on. Without it the second round would also pass if the answer never opened anything.
    for (const bool hasEnded : {false, true}) {
        // The first round leaves a result behind, with which the panel would come at once.
        // Clearing it makes the second request wait again.
        downloads->result = {};
        openFeaturePanel("recycletargetpanel");
        // The function that takes the answer is the fifth argument from the end.
        const ValueList asked = downloads->arguments.clone();
        if (hasEnded)
            MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, true, true);
        downloads->result = builtin<Node>("recycletargetpanel");
        asked[asked.size() - 5].to<Callback<Value, Value>>()(downloads->result, {});
        EXPECT_EQ(UIManager::IsPanelDisplay("recycletargetpanel"), !hasEnded);
        UIManager::CloseAll();
        frames();
    }
}

TEST_F(Popups, WhateverIsAnnouncedATapClosesIt)
{
    const auto lost = UnlockParam::BuildOneButtonParam(fox, "", {});
    lost->countdownButtonIndex = 3;
    // No parameter, a text instead of a parameter, a button index without a countdown, and an odd
    // function number: each must still give a panel that can be closed.
    for (const Value& param : {Value(), Value("text"), Value(lost),
                               Value(UnlockParam::BuildOneButtonParam(4242, "", {}))}) {
        announce(param);
        // None of these panels may close by itself, even after 5 seconds.
        pass(5);
        ASSERT_TRUE(isAnnounced());
        tapBeside();
        EXPECT_FALSE(isAnnounced());
    }

    announce(UnlockParam::BuildOneButtonParam(fox, "", notes("middle")));
    // This tap comes right after the opening and must be ignored. The one after 4 seconds counts
    // as a press of the middle button, so the list holds a single entry.
    tapBeside();
    pass(4);
    EXPECT_EQ(read("modelName_lbl") + read("power_tf/powerLabel"), "赤焰灵狐350");
    tapBeside();
    EXPECT_THAT(pressed, ElementsAre("middle")) << "the first tap came before the model";
}

TEST_F(Popups, ABigEventInvitesOnlyOnAFreeScreen)
{
    auto& events = part<sandbox::BigEventServer>();
    const auto invites = [&] {
        // Each call starts the event anew, so the same question can be asked for different states
        // of the screen.
        events.start(1, 600);
        frames();
        return bool(shown<BigNewTipPanelData>());
    };
    SystemOpenUtil::OpenPanel(1278);
    EXPECT_FALSE(invites());
    // The event is open although nobody was invited: a busy screen suppresses the panel, not the
    // feature.
    EXPECT_TRUE(SystemOpenUtil::CheckUIDOpen("995"));
    UIManager::CloseAll();
    // This is a reference into the table row of the current map, so each assignment below changes
    // what the game reads at the next invitation.
    int32_t& leaveButton = row(JsonDB::mapinfoDBDict, client->mMap->mMap_ID)._show_leave;
    leaveButton = 1;
    EXPECT_FALSE(invites()) << "in a dungeon";

    leaveButton = 2;
    // Of the three entries the middle one has no number after the item, so it is skipped and two
    // items are shown.
    row(JsonDB::bigdealDBDict, 1)._reward = "4001;2|4002|5005;3";
    ASSERT_TRUE(invites());
    EXPECT_EQ(shown<BigNewTipPanelData>()->node()->allBelow<PubItemInitData>().size(), 2);
    EXPECT_EQ(read("timeDownLabel"), "取消(14)");
    // Zero is still shown for a moment: the label reads 0 after 14.5 seconds, and the panel goes
    // away within the next one.
    pass(14.5);
    EXPECT_EQ(read("timeDownLabel"), "取消(0)");
    pass(1);
    EXPECT_FALSE(shown<BigNewTipPanelData>());

    const Ref<Calls> entered = replace("SystemOpenUtil", "EnterActivity");
    // With no panel to open, the button falls back on _npc, whose text turns up in the recorded
    // call.
    row(JsonDB::bigdealDBDict, 1)._panelID = 0;
    row(JsonDB::bigdealDBDict, 1)._npc = "link";
    ASSERT_TRUE(invites());
    tap("立即前往");
    EXPECT_THAT(entered->made, ElementsAre("101 link"));

    // The message alone doesn't close the feature. It stays open until the event itself has ended.
    replyToWindow(58, 2, make<BigEvent::CloseBigEvent>());
    EXPECT_TRUE(SystemOpenUtil::CheckUIDOpen("995"));
    events.end();
    frames();
    EXPECT_FALSE(SystemOpenUtil::CheckUIDOpen("995"));
}

TEST_F(Popups, AMovieIsPlayedFromItsFolderAndEndsOnce)
{
    Lines played;
    // The recorder refers to the local list, so the former player must be put back before the test
    // returns.
    const auto player =
        std::exchange(Device::setup().playMovie, [&](const Text& path, MovieMode mode) {
            played.push_back(path + (mode == MovieMode::EndsOnTouch ? " touch" : ""));
        });
    replace("LoginController", "PLAY_MOVIE_OVER");
    const ValueList ended = hear(LocalMsgType::PLAY_MOVIE_OVER);
    // The last name leads out of the movie folder. It must not reach the player, yet its end is
    // announced like the others, so that whoever waits for it can go on.
    for (const char* movie : {"movie1", "movie2000001", "../../secret"}) {
        MsgDispatch::SendMsg(LocalMsgType::PLAY_GAME_MOVIE, movie);
        frames();
        EXPECT_FALSE(shown<GameDespData>());
    }
    Device::setup().playMovie = player;
    // Only the end of each path is compared, as the folder before it depends on the device. A
    // touch may end movie1 but not movie2000001.
    EXPECT_THAT(played, ElementsAre(EndsWith("and/movie/movie1.mp4 touch"),
                                    EndsWith("and/movie/movie2000001.mp4")));
    EXPECT_THAT(texts(ended), ElementsAre("movie1", "movie2000001", "../../secret"));
}

}
