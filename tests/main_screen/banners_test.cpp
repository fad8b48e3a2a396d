/*
 * Checks the texts that come and go over the main screen: scrolling banners, countdowns, warnings,
 * invitations and suggestions, and which parts of the screen give way to others. A test sends a
 * message or a server reply, lets game time run in measured steps and reads what is on view just
 * before and just after a limit. Calls with outside effects are replaced by recorders, so a tap on
 * a link is noted instead of carried out. The fixture keeps no state of its own besides a
 * reference to the countdown panel, which the base class must have built before.
 */
#include "actors/animation/player3d_animator.h"
#include "config/json_db.h"
#include "engine/widgets/label.h"
#include "main_screen/root/controller_show_ui_fun.h"
#include "main_screen/root/game_panel_controller.h"
#include "main_screen/root/main_panel.h"
#include "main_screen/tips/activity_tips.h"
#include "main_screen/tips/friendly_tips_panel_data.h"
#include "main_screen/tips/top_tips.h"
#include "messages/AutoPushFunction.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/Mount.h"
#include "sandbox/main_screen/notice_server.h"
#include "tables/auto_push_functionDB.h"
#include "tables/mapinfoDB.h"
#include "tests/main_screen/controlling.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

struct Banners : Controlling {
    void broadcast(const Text& words, int32_t flag = 0) const
    {
        tell(LocalMsgType::ADDACTIVITYTIPS, ValueMap{{"msg", words}, {"flag", flag}});
    }
    // Works only while a system banner is on view, since the panel's reference is followed without
    // asking. After the last line has ended, check the reference itself, as the first test does.
    ActivityTips& banner() const
    {
        return *ui.activityTipsPanelForSystem->component<ActivityTips>();
    }
    Text line() const { return read(banner().curShowLabGo); }

    // Lets the sandbox server announce the countdown, so the notice takes the way through the
    // session. The frames afterwards deliver it.
    void topTip(int32_t kind, int32_t seconds) const
    {
        sandbox::NoticeServer::countDown(session(), kind, seconds);
        frames();
    }
    TopTips& top = *ui._GamePanelController->mTopTips;
};

TEST_F(Banners, LinesFollowOneAnotherAndTheBannerEndsAfterTheLast)
{
    for (const char* words : {"一", "<font color='#ff0000'>二</font>", "三"})
        broadcast(words);
    // The other flag leads to a panel of its own, so this text must not queue up among the three
    // system lines.
    broadcast("玩家", 1);
    EXPECT_EQ(ui.activityTipsPanelForPlayer->component<ActivityTips>()->content->localPosition().y,
              -40);
    // Each line makes room for the next within 0.6 seconds. The markup of the second is gone from
    // what is read.
    for (const char* words : {"一", "二", "三"}) {
        EXPECT_EQ(line(), words);
        pass(0.6);
    }
    pass(2.5);
    broadcast("四");  // the banner already waits for its end
    // Three seconds are longer than what was left of the old wait. That the line still stands
    // proves that it began the wait anew, which then ends within the fourth second.
    pass(3);
    EXPECT_EQ(line(), "四");
    // Four lines have passed by now, and those that are gone must not pile up beside the current
    // one.
    EXPECT_EQ(banner().label->node()->parent()->childCount(), 2);
    pass(1);
    EXPECT_FALSE(ui.activityTipsPanelForSystem);

    broadcast("五");
    broadcast("六");
    // One line is on view and one is waiting. A change of map drops both, otherwise the second
    // would bring the banner back.
    tell(LocalMsgType::ChANGEMAP);
    frames();
    EXPECT_FALSE(ui.activityTipsPanelForSystem);
}

TEST_F(Banners, AWideLineScrollsToItsEnd)
{
    broadcast(Text(90, 'W'));
    const Ref<Label> wide = banner().label;
    ASSERT_GT(wide->width(), 700);
    // The window reaches from -350 to 350. A label 1000 wide starts with its left end at -350 and
    // has to move 300, to -650, until its right end stands at 350.
    EXPECT_EQ(wide->node()->localPosition().x, -350);
    ASSERT_TRUE(until([&] { return banner().leftMoveLength <= 0; }));
    EXPECT_NEAR(wide->node()->localPosition().x + float(wide->width()), 350, 2);
}

TEST_F(Banners, TheButtonRunsOnlyALinkThatStaysInTheClient)
{
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    // Both texts give a button, but only the link that begins with local_ may reach the recorder.
    // The other tap must leave no trace.
    for (const char* words :
         {"[url=event:local_openui_boss]去[/url]", "[url=event:lua_pay_1]去[/url]"}) {
        broadcast(words);
        pass(0.7);
        EXPECT_EQ(line(), "去");
        tap("objButton");
    }
    EXPECT_THAT(links->made, ElementsAre(StartsWith("local_openui_boss ")));
    // A link without its closing mark counts as no link, just like plain text, so neither brings
    // up the button.
    broadcast("[url=event:local_没有结尾");
    pass(0.7);
    broadcast("没有链接");
    pass(0.7);
    EXPECT_FALSE(shown("objButton"));
}

TEST_F(Banners, TheButtonRunsNothingThatStandsInAName)
{
    // Both ways on which a tap could run something are recorded, the local link and the order in a
    // talk.
    const Ref<Calls> links = replace("XmlDataParse", "Link_local"),
                     orders = replace("XmlDataParse", "Link_clienttalk");
    // A name may look like a link or an order and may end in two ways, which makes four cases. In
    // each the name has to stay readable.
    for (const char* name : {"[url local_shop_1]甲", "甲:clienttalk_gift"})
        for (const char* closing : {"[/name]", "[#]"}) {
            reply(Id::cNotifyAlert, 10000, 0, Text("恭喜[name]") + name + closing);
            pass(0.7);
            EXPECT_THAT(line(), testing::HasSubstr("甲"));
            // Whether a button appears is left open; what counts is that tapping it runs nothing.
            if (shown("objButton"))
                tap("objButton");
        }
    EXPECT_THAT(links->made, IsEmpty());
    EXPECT_THAT(orders->made, IsEmpty());
}

TEST_F(Banners, ACountDownShowsMinutesAboveSixtySecondsAndItsEndStartsTheFight)
{
    // After one second 61 are left, written as 1 and 01. At 60 the minutes vanish and the seconds
    // stand alone, so the limit is above sixty, not from sixty on.
    topTip(TopTips::BossComes, 62);
    pass(1);
    EXPECT_EQ(read("m_minuteNumLab") + ":" + read("m_secondNumLab"), "1:01");
    pass(1);
    EXPECT_FALSE(shown("m_minuteNumLab"));
    EXPECT_EQ(read("m_secondNumLab"), "60");

    world::mapRow()->_automatic_fighting = 2;
    const ValueList fights = hear("OnStorylineStartFight"), hooks = hear("hook");
    topTip(TopTips::ActivityBegins, 6);
    pass(2);
    EXPECT_EQ(read("m_secondNumLab"), "04");
    // Takes over from a count that has 4 seconds left. This kind shows pictures in place of
    // digits, and with 1 of 2 seconds left it is countdown1.
    topTip(TopTips::FightBegins, 2);
    pass(1);
    EXPECT_EQ(top.FBStartCountDown->spriteName(), "countdown1");
    EXPECT_FALSE(shown("m_secondNumLab"));
    // Long enough for the replaced count to have ended as well, had it gone on. The fight must
    // nevertheless start only once.
    pass(5);
    EXPECT_FALSE(shown("TopTips"));
    EXPECT_EQ(fights.size(), 1);
    EXPECT_THAT(taken<bool>(hooks), ElementsAre(true));
}

TEST_F(Banners, TheFloorAndTheWarningOfADangerousMapGoByThemselves)
{
    tell(LocalMsgType::TOPTIPS_SHOW, ValueMap{{"key", 0}, {"floor", 12}});
    EXPECT_EQ(read("m_fracturecaveFloorLab"), "12");
    pass(2.1);
    EXPECT_FALSE(shown("TopTips"));

    world::mapRow()->_map_if_showpk = 1;
    ui._GamePanelController->QuitMapLoading();
    // The warning lasts 5 seconds: it is still there at 4.8 and gone at 5.1.
    pass(4.8);
    EXPECT_TRUE(shown("PKTipGo"));
    EXPECT_EQ(top.node()->parent()->localPosition().y, 0) << "it stands beyond the screen";
    EXPECT_FALSE(shown("m_fracturecaveFloorLab"));
    pass(0.3);
    EXPECT_FALSE(shown("PKTipGo"));
}

TEST_F(Banners, TheScreenSlidesBackOnceAfterABossHasArrivedEvenIfItWasHiddenMeanwhile)
{
    const ValueList slidesIn = hear(LocalMsgType::NPCTALK_SLIDE_IN);
    topTip(TopTips::BossArrives, 1);
    pass(0.5);
    // The second arrival comes while the first is running. At 2 seconds in all the first would
    // long be over, yet the picture stays until the second ends, and the screen slides back once
    // for both.
    topTip(TopTips::BossArrives, 2);
    pass(1.5);
    EXPECT_TRUE(shown("bosscome(Clone)"));
    pass(1);
    EXPECT_FALSE(shown("bosscome(Clone)"));
    EXPECT_EQ(slidesIn.size(), 1);

    topTip(TopTips::BossArrives, 30);
    // Hiding the screen cuts the 30 seconds short. The slide back has to happen then, or the
    // screen would stay pushed aside.
    ui.showMainScreen(false);
    ui.showMainScreen(true);
    EXPECT_FALSE(shown("bosscome(Clone)"));
    EXPECT_EQ(slidesIn.size(), 2);
}

TEST_F(Banners, AnInvitationToRideAlongIsRefusedUnlessThePlayerAgrees)
{
    const auto invitation = with<Mount::Msg_S2C_Mount_Be_Notify_Love>([](auto& rider) {
        rider.strSrcRoleID = "41";
        rider.strSrcRoleName = "【二区】甲";
    });
    replyToWindow(2012, 1, invitation);
    pass(0.3);
    // The zone in brackets before the name is left out of the text shown.
    EXPECT_THAT(read("content_lbl"), StartsWith("甲"));
    tap("RButton_btn");
    frames();
    EXPECT_EQ(sent<Mount::Msg_C2S_Mount_Agree_Love>("mount", 201)->strInviteRoleID, "41");

    replyToWindow(2012, 1, invitation);
    // No answer within 11 seconds counts as a refusal, and the client sends it by itself.
    pass(11);
    EXPECT_EQ(sent<Mount::Msg_C2S_Mount_Forbid_Love>("mount", 203)->strInviteRoleID, "41");
}

TEST_F(Banners, SuggestionsLeaveOutUnknownRowsAndWaitUntilTheLastOnesAreClosed)
{
    // Keys and words belong together by their position in the two lists, which needn't be equally
    // long.
    const auto suggest = [&](List<int32_t> keys, List<Text> words) {
        const auto push = make<AutoPushFunction::Msg_S2C_Apf_Main_PanelInfo>();
        push->nKey = keys;
        push->strDisNum = words;
        replyToWindow(92, 1, push);
    };
    const auto items = [] {
        Lines lines;
        for (const auto& item :
             shownRows<FriendlyTipsItemData>(shown<FriendlyTipsPanelData>()->mItemGrid))
            lines.push_back(item->mNameLab->text() + " " + item->mTImesLab->text());
        return lines;
    };
    // Suggestions that arrive during a fight are not shown. The five seconds afterwards let the
    // fight end.
    DisplayMap::mTarget->playerAnimator->EnterFight();
    suggest({4}, {"丁"});
    EXPECT_FALSE(shown("G_Panel")) << "they came too late: he fights again";
    pass(5);
    suggest({1, 2, 3}, {"甲", "乙", "丙"});
    // Arrives while three are on view and must neither replace nor lengthen them.
    suggest({4}, {"丁"});
    EXPECT_THAT(items(), ElementsAre("锻造装备 甲", "培养灵宠 乙", "结识好友 丙"));

    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    tap(shownRows(shown<FriendlyTipsPanelData>()->mItemGrid)[1]);
    EXPECT_THAT(links->made,
                ElementsAre(StartsWith(JsonDB::Get_auto_push_functionDB(2)->_t_event)));
    EXPECT_FALSE(shown("G_Panel"));

    allowError("auto_push_function");
    // Key 99 has no row and is skipped together with its word, so 4 still gets the second word.
    // Key 1 has no word and shows an empty one.
    suggest({99, 4, 1}, {"戊", "己"});
    EXPECT_THAT(items(), ElementsAre("领取福利 己", "锻造装备 "));

    links->made.clear();
    tap("G_Panel/close_btn");
    // More keys than before and no words at all still have to give rows that can be tapped.
    suggest({4, 3, 2, 1, 2, 3}, {});
    tap(shownRows(shown<FriendlyTipsPanelData>()->mItemGrid)[0]);
    EXPECT_THAT(links->made,
                ElementsAre(StartsWith(JsonDB::Get_auto_push_functionDB(4)->_t_event)));
}

TEST_F(Banners, AnArenaHidesTheWholeScreenAndADuelLeavesTheControls)
{
    using Group = ControllerShowData::EventType;
    const auto showGroup = [](Group group, bool isShown) {
        tell("ControllerShowUIFun", ControllerShowData{group, isShown});
        return std::pair(bool(shown("ChatButton")), bool(shown("joystickoffset(Clone)")));
    };
    // The steps build on one another, as nothing is shown again until the last. The first group
    // touches neither part, the second takes the chat, the arena also the joystick.
    EXPECT_EQ(showGroup(Group::type2, false), std::pair(true, true));
    EXPECT_EQ(showGroup(Group::type1, false), std::pair(false, true));
    EXPECT_EQ(showGroup(Group::Arena, false), std::pair(false, false));
    EXPECT_EQ(showGroup(Group::All, true), std::pair(true, true));
}

TEST_F(Banners, TheScreensLayoutFollowsItsSetting)
{
    // An empty setting stands for a player who has chosen nothing, and it is the one case of the
    // three with a joystick.
    for (const auto& [type, isPc, hasJoystick] :
         {std::tuple("1", true, false), {"2", false, false}, {"", false, true}}) {
        setting("SceneUIType", type);
        const Ref<Node> screen = instantiate(builtin<Node>("mainpanel"), ui.outputPanel);
        const auto parts = screen->component<MainPanel>();
        EXPECT_EQ(parts->pcTypeUI->active(), isPc) << type;
        EXPECT_EQ(ui.littleChatPanel->parent(), isPc ? parts->centerPanel : parts->bottomPanel);
        EXPECT_EQ(bool(parts->gamePanelController->Joystick), hasJoystick) << type;
        // The screen is removed at once, so that the next round doesn't find two of them.
        destroyNow(screen);
    }
}

}
