/*
 * Checks the lower part of the main screen: the corner that turns between skills and functions,
 * the potion button, the joystick, the caption of automatic actions and the experience bar. Tests
 * tap or feed touches, let time run and then ask whether a button can be reached, which is
 * stricter than being active. Guides, panels and mounting are replaced by recorders whose result
 * can be changed halfway through. The fixture shares the corner's data object, its logic object
 * and the list of notices, and much of the state behind them is static in DisplayMap.
 */
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/platform/window_events.h"
#include "main_screen/bottom/auto_act_tip.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/bottom/down_controller_logic.h"
#include "main_screen/bottom/exp_controller.h"
#include "main_screen/bottom/quick_hp_button.h"
#include "main_screen/bottom/ui_joystick.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CashPoint.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/playing.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_effect.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <gmock/gmock.h>

using sandbox::Finger::reachable;
using testing::ElementsAre, testing::IsEmpty, testing::StartsWith;

namespace {

struct BottomCorner : Playing {
    // The members below are set after the base class but before this body runs. The corner must
    // therefore exist as soon as the base is built, and notices are collected during these 1.5
    // seconds too.
    explicit BottomCorner(Player player = Veteran) : Playing(player) { pass(1.5); }

    // The count is stored first, because the message carries only the function's number and leaves
    // the count to be looked up. A count of zero takes the red point away.
    void redden(int32_t function, int32_t count)
    {
        client->mRedPointDic.set(function, count);
        MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, function, true);
    }

    const Ref<DownControllerData> corner = DownControllerData::Instance;
    const Ref<LogicLibrary::DownControllerLogic> logic =
        LogicLibrary::DownControllerLogic::_instance;
    const ValueList notices = hear(100052);
};

struct FirstButtons : BottomCorner {
    FirstButtons() : BottomCorner(Beginner) {}
};

TEST_F(BottomCorner, ShowsOneFaceAtATimeAndIgnoresAHastyTap)
{
    EXPECT_TRUE(reachable("Attack"));
    EXPECT_FALSE(reachable("Row1/角色"));
    tap("Switch");
    // A second tap during the turn is dropped. If it counted, the corner would be back at the
    // skills after 0.7 seconds.
    tap("Switch");
    pass(0.7);
    EXPECT_FALSE(reachable("Attack"));
    EXPECT_TRUE(reachable("Row1/角色"));
    tap("headIcon_spr");
    pass(0.7);
    EXPECT_TRUE(reachable("Attack"));
}

TEST_F(BottomCorner, FunctionsThatAGuideHoldsGiveWayAfterIt)
{
    const Ref<Calls> isHeld =
        replace("LogicLibrary.GuideManagerLogic", "NeedLockRightDownSwitch", false);
    tap("Switch");
    pass(0.7);
    isHeld->result = true;
    tap("Switch");
    // Longer than the thirty seconds after which functions give way by themselves. While the guide
    // holds them, neither the tap nor the time may turn the corner.
    pass(31);
    EXPECT_FALSE(reachable("Attack"));
    isHeld->result = false;
    tap("Switch");
    pass(0.7);
    EXPECT_TRUE(reachable("Attack"));
}

TEST_F(BottomCorner, FunctionsGiveWayThirtySecondsAfterTheirLastUse)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap("Switch");
    pass(25);
    // Using a function starts the thirty seconds again. After another 29 the functions have been
    // open for 54 seconds in all and still stay; 2 more make 31 since the last use.
    tap("Row2/帮会");
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("1058")));
    pass(29);
    EXPECT_TRUE(logic->IsButtonShow());
    pass(2);
    EXPECT_TRUE(reachable("Attack"));
}

TEST_F(BottomCorner, IsBackAtTheSkillsAfterALoginThatItDidNotSee)
{
    tap("Switch");
    // Leaves the turn unfinished, so the corner is hidden between its two faces when the login
    // resets the logic.
    pass(0.2);
    corner->node()->setActive(false);
    logic->OnBackLogin();
    corner->node()->setActive(true);
    pass(1);
    EXPECT_TRUE(reachable("Attack"));
    EXPECT_FALSE(reachable("Row1/角色"));
    // One more turn shows that the interrupted one has left nothing behind that blocks the switch.
    tap("Switch");
    pass(0.7);
    EXPECT_TRUE(reachable("Row1/角色"));
}

TEST_F(BottomCorner, ShowsTheNextHerosSkillsAlthoughAGuideHeldTheFunctions)
{
    const Ref<Calls> isHeld =
        replace("LogicLibrary.GuideManagerLogic", "NeedLockRightDownSwitch", true);
    tap("Switch");
    pass(0.7);
    // The return to the login comes while the guide still holds the functions, so the corner can't
    // turn then. The next hero's arrival has to make up for it.
    logic->OnBackLogin();
    isHeld->result = false;
    MsgDispatch::SendMsg(Id::cNotifyCharacterLoad, client->mMainCharacter, true);
    pass(0.7);
    EXPECT_TRUE(reachable("Attack"));
}

TEST_F(FirstButtons, AFunctionTellsItsLevelUntilItsButtonComes)
{
    // Pressed below the required level, the function answers with a notice naming that level, and
    // its button stays away.
    corner->OnDownBtn(1038);
    frames();
    EXPECT_THAT(taken<Text>(notices), ElementsAre("20级开启"));
    EXPECT_FALSE(logic->ALLButtons.at(1038)->active());
    reachLevel(21);
    pass(1.5);
    EXPECT_TRUE(logic->ALLButtons.at(1038)->active());
    EXPECT_NE(corner->buttonList[21]->node()->parent(), corner->hide_tf);
}

TEST_F(BottomCorner, ARedFunctionReddensTheArrowAndIsAWayToGrowStronger)
{
    redden(1087, 1);
    // The arrow is not refreshed at once but gathered with other requests, hence the generous
    // wait.
    pass(2.5);
    EXPECT_TRUE(corner->arrowRedPoint->active());

    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    MsgDispatch::SendMsg("ZaiXianJiangLi_ICON_Click", {}, true);
    EXPECT_TRUE(shown("onlinereward/PanelObj"));
    tap("BecomeStrongButton");
    EXPECT_TRUE(shown("becomestrong/灵宠培养"));
    EXPECT_FALSE(shown("onlinereward/PanelObj")) << "it hangs in the menu's place";
    tap("becomestrong/Face");
    frames();
    EXPECT_EQ(opened->made.size(), 1);

    // A single page that is still red could keep the entry in the menu, so the whole group is set
    // to zero.
    for (const int32_t page : {1087, 1088, 1089, 1091, 1175, 1239})
        redden(page, 0);
    pass(2.5);
    tap("BecomeStrongButton");
    EXPECT_FALSE(shown("becomestrong/灵宠培养"));
}

TEST_F(BottomCorner, ManyRequestsMakeOneRefreshNowAndOneASecondLater)
{
    // Lets refreshes that are still due from the start run out, so that only those caused here are
    // counted.
    pass(3);
    const Ref<Calls> refreshes =
        replace("LogicLibrary.DownControllerLogic", "HotluaAddSetStrongDicState");
    for (int i = 0; i < 5; ++i)
        logic->ShowBecomeStrBtn(true);
    // The first of the five requests acts at once. The other four are gathered into a single
    // refresh, which makes two in the end, not five.
    EXPECT_EQ(refreshes->made.size(), 1);
    pass(3);
    EXPECT_EQ(refreshes->made.size(), 2);
}

TEST_F(BottomCorner, CashPointsCountDown)
{
    const auto online = make<CashPoint::S_C_OnlineCountdown>();
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds.
    online->nCountdown = 3725;
    replyToWindow(1015, 4, online);
    EXPECT_EQ(read("cashPointTime_lbl"), "01:02:05");
    pass(1);
    EXPECT_EQ(read("cashPointTime_lbl"), "01:02:04");
    // Zero empties the label instead of writing a row of zeros.
    online->nCountdown = 0;
    replyToWindow(1015, 4, online);
    EXPECT_EQ(corner->cashPointTime_lbl->text(), "");
}

TEST_F(FirstButtons, ThePotionButtonDrinksTheWeakestAtHandUnlessSomethingIsAgainstIt)
{
    const auto button = shown<QuickHPButton>();
    // Taps the potion and gives back the latest notice, or an empty text if nobody objected. An
    // empty result thus stands for a potion that was asked for.
    const auto refusal = [&] {
        tap("Potion/Frame");
        frames();
        const Lines told = taken<Text>(notices);
        return told.empty() ? "" : told.back();
    };
    EXPECT_EQ(button->labelNumber->text(), "[FF0000]0[-]");
    give(2001, 4);
    EXPECT_EQ(button->labelNumber->text(), "[FFFFFF]4[-]") << "his first ones";
    // The number belongs to the chosen potion alone. Seven of the stronger kind change nothing:
    // the label shows neither 7 nor 11.
    give(2002, 7);
    EXPECT_EQ(button->labelNumber->text(), "[FFFFFF]4[-]");
    // Without answers the stock and the hero's health stay as they are set here, so each refusal
    // below has only one cause.
    silenceServer();
    notices.clear();

    hero().mHp = hero().mMaxHp;
    EXPECT_EQ(refusal(), Global::GetTip("Q_HPB_11433"));
    hero().mHp = 0;
    EXPECT_EQ(refusal(), Global::GetTip("TIP_USE_ITEM_REBORN_ALERT"));
    // Neither dead nor at full health, which leaves the map's list as the only thing against it.
    hero().mHp = 1;
    world::mapRow()->_di = "200|2001";
    EXPECT_EQ(refusal(), Global::GetTip("TIP_USE_ITEM_MAPALERT", "金创药"));
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());

    // The number 20011 contains 2001 but is another item. A plain search through the text would
    // wrongly forbid the potion here.
    world::mapRow()->_di = "200|20011";
    EXPECT_EQ(refusal(), "");
    const auto [position, type, count] =
        requests(Id::cReqBagUseItem).at(0).as<int32_t, int32_t, int32_t>();
    EXPECT_EQ(std::pair(type, count), std::pair(2001, 1));
    // The second tap follows directly on the accepted one and is refused because of the cool-down.
    EXPECT_EQ(refusal(), Global::GetTip("Q_HPB_11432"));

    pass(3);
    // With this at zero the potion has no cool-down, so two uses in direct succession both go
    // through.
    button->itemDef->DB->_vitality = 0;
    EXPECT_EQ(refusal(), "");
    EXPECT_EQ(refusal(), "") << "no cool-down is one that is over";
}

TEST_F(BottomCorner, ThePotionListChoosesAndSpendsItsTenSecondsOnlyWhileOpen)
{
    const auto button = shown<QuickHPButton>();
    tap("btnMore");
    // Spends 6 of the list's 10 seconds. The 20 seconds after the choice pass with the list closed
    // and cost nothing, so it still stands after 3 more, at 9, and is gone at 10.2.
    pass(6);
    tap(button->itemGrid->cells()[0]);
    EXPECT_EQ(button->itemDef->DB->_item_id, 2002);
    pass(20);
    tap("btnMore");
    pass(3);
    EXPECT_TRUE(button->objMoreContent->active());
    pass(1.2);
    EXPECT_FALSE(button->objMoreContent->active());
}

struct Joystick : BottomCorner {
    // The offset counts from the middle of the ring, in pixels. One frame per call keeps the
    // phases apart.
    void touch(Phase phase, Vec2 offset = {})
    {
        Input::feed(
            Touch{0, phase, sandbox::Finger::middleOf(stick->JoystickRing->node()) + offset});
        frames(1);
    }

    const Ref<UIJoystick> stick = shown<UIJoystick>();
};

TEST_F(Joystick, TakesOverFromAutoCombatAndPointsWithinItsRing)
{
    // Set by hand, as only the press that ends auto combat is of interest here.
    DisplayMap::mAutoFightState = DisplayMap::hooking;
    touch(Phase::Began);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting);

    // Directions go clockwise in eighths from 0 at the top, so right is 2, down 4 and left 6. The
    // angle starts at the left and goes the other way round, with 720 to the full circle: down
    // 180, right 360, up 540.
    const struct {
        Vec2 finger;
        int32_t angle, direction;
    } cases[] = {
        {{0, 50}, 540, 0},  {{-50, 0}, 0, 6},  {{-40, 41}, 630, 7},
        {{0, -50}, 180, 4}, {{50, 0}, 360, 2},
    };
    for (const auto& [finger, angle, direction] : cases) {
        touch(Phase::Moved, finger);
        // The finger at (-40, 41) is about 44.3 degrees left of the top. Doubled and added to 540
        // this gives 628.6, within 2 of 630.
        EXPECT_NEAR(stick->angle_Num % 720, angle, 2);
        EXPECT_EQ(stick->direction, direction);
    }
    // The finger runs far out of the ring, up to 280 pixels, while the knob stops at the greatest
    // radius.
    for (float x = 60; x < 300; x += 20)
        touch(Phase::Moved, {x, 0});
    EXPECT_NEAR(length(stick->Target->localPosition()), stick->maxDragRadius, 0.01);

    touch(Phase::Ended, {280, 0});
    EXPECT_FALSE(UIJoystick::isDrag);
    EXPECT_EQ(stick->Target->localPosition(), Vec3());
}

TEST_F(Joystick, CostsTheOtherThumbNoTap)
{
    touch(Phase::Began);
    touch(Phase::Moved, {0, 50});
    touch(Phase::Ended, {0, 50});
    // The tap follows the release without a pause and must not be swallowed by the joystick.
    tap("Switch");
    pass(0.7);
    EXPECT_TRUE(reachable("Row1/角色"));
    // Taking hold of the joystick also brings the skills back, without a tap on the switch.
    touch(Phase::Began);
    pass(0.7);
    EXPECT_TRUE(reachable("Attack"));
}

TEST_F(Joystick, TellsAFollowerOnceForEachPressThatHeIsLed)
{
    DisplayMap::mFollowTargetID = 5;
    const Text notice = Global::GetTip("UIJ_11420");
    // Three moves within a press give one notice, and the second press gives one again, so the
    // mark that he was told must be cleared between presses.
    for (int press = 0; press < 2; ++press) {
        touch(Phase::Began);
        for (const float y : {30.f, 40.f, 50.f})
            touch(Phase::Moved, {0, y});
        touch(Phase::Ended, {0, 50});
        frames();
        EXPECT_THAT(taken<Text>(notices), ElementsAre(notice));
    }
    Global::uiMsgReceive->GameCameraEffect->showLoading = true;
    frames();
    EXPECT_THAT(taken<Text>(notices), IsEmpty()) << "he has touched nothing";
}

TEST_F(Joystick, MountsOnATapButNotForALoadingScreen)
{
    const Ref<Calls> mounted = replace("Player3D", "UpMount3D", true);
    replace("Player3D", "CheckInSwim", true);
    // While he swims the tap gives the notice without trying to mount, which is why the recorder
    // is still empty further down.
    DisplayMap::mTarget->isSwim = true;
    tap(stick->node());
    frames();
    EXPECT_THAT(taken<Text>(notices), ElementsAre(Global::GetTip("ALERT_COMMON_MOUNT_FAUILRE")));
    DisplayMap::mTarget->isSwim = false;

    touch(Phase::Began);
    // The loading screen takes the touch away from the joystick. The release that follows is then
    // no tap and mounts nobody.
    Global::uiMsgReceive->GameCameraEffect->showLoading = true;
    frames(1);
    EXPECT_FALSE(stick->isTouch);
    touch(Phase::Ended);
    EXPECT_THAT(mounted->made, IsEmpty());

    Global::uiMsgReceive->GameCameraEffect->showLoading = false;
    frames(1);
    touch(Phase::Began);
    letGoOfInput();  // another program takes the devices while the finger rests there
    frames(1);
    EXPECT_FALSE(stick->isTouch);
    EXPECT_THAT(mounted->made, IsEmpty());
    tap(stick->node());
    EXPECT_EQ(mounted->made.size(), 1);

    // When mounting itself fails, the player gets the same notice as while swimming.
    mounted->result = false;
    tap(stick->node());
    frames();
    EXPECT_THAT(taken<Text>(notices), ElementsAre(Global::GetTip("ALERT_COMMON_MOUNT_FAUILRE")));
}

TEST_F(Joystick, OffersToMountAgainWhenTheHeroHasComeToAnotherMapOnFoot)
{
    const Ref<Player3DMain> rider = DisplayMap::mTarget;
    // The condition itself tries to mount and is repeated until it succeeds.
    ASSERT_TRUE(until([&] { return rider->UpMount3D(); }));
    frames();
    EXPECT_EQ(stick->mountState_spr->spriteName(), "img_xiama");
    part<sandbox::MapServer>().travel(session(), "field", 10, 30, 1);
    // A new hero object comes with the other map. Waiting for the old one to go keeps the checks
    // from reading the wrong hero.
    ASSERT_TRUE(until([&] { return !rider && DisplayMap::mTarget; }));
    frames();
    EXPECT_FALSE(DisplayMap::mTarget->IsOnMount());
    EXPECT_EQ(stick->mountState_spr->spriteName(), "img_shangma");
}

TEST_F(BottomCorner, TheCaptionSaysWhatTheHeroDoesByHimself)
{
    const Ref<AutoActTip> tip = Global::uiMsgReceive->_AutoActTip;
    const auto caption = [&] {
        // Runs the caption's own step directly, so no frame passes in which the game could change
        // the flags set by hand.
        Registry::call(*tip, "onFrame", {});
        const auto letters = tip->Content->below<AutoActTipAnimation>();
        return letters ? letters->node()->name() : "";
    };
    EXPECT_EQ(caption(), "");
    // The flags are never taken back, so each step shows that the newest outranks those before it.
    // Stopping empties the caption, and following still wins over that.
    DisplayMap::mIsCrossAuto = true;
    EXPECT_EQ(caption(), "objAutoGo");
    DisplayMap::DigDic = ValueMap{{"x", 1}};
    EXPECT_EQ(caption(), "objDigGo");
    DisplayMap::mIsCollecting = true;
    EXPECT_EQ(caption(), "objDigCollect");
    DisplayMap::mAutoFightState = DisplayMap::hooking;
    EXPECT_EQ(caption(), "objAutoFight");
    DisplayMap::mIsStopDoingSth = true;
    EXPECT_EQ(caption(), "");
    DisplayMap::mFollowTargetID = 5;
    EXPECT_EQ(caption(), "objAutoFollow");
}

TEST_F(BottomCorner, ExperienceOnlyRunsUpwardsAlsoAfterItWasHidden)
{
    const auto bar = shown<ExpController>();
    const auto gain = [&](int64_t held) {
        reply(Id::cNotifyExpChange, held, int64_t(1000), int64_t(1), 0);
    };
    gain(800);
    // The bar is hidden while it is still running up to 0.8, and it must reach that value once it
    // is back.
    bar->node()->setActive(false);
    bar->node()->setActive(true);
    frames(100);
    EXPECT_FLOAT_EQ(bar->expSlider->value(), 0.8f);
    // Less experience than before means a new level: the bar first climbs on from 0.8 and then
    // starts from the bottom up to 0.1, instead of falling back.
    gain(100);
    EXPECT_GT(bar->expSlider->value(), 0.8f);
    frames(40);
    EXPECT_FLOAT_EQ(bar->expSlider->value(), 0.1f);
    // A negative amount is drawn as an empty bar.
    gain(-500);
    frames(100);
    EXPECT_EQ(bar->expSlider->value(), 0);
}

}
