/*
 * Drives the top left corner of the main screen from outside: a test writes to the hero record or
 * delivers server replies and client messages, lets frames or seconds pass, then reads labels,
 * visibility and sent requests. The TopLeft fixture holds the corner and the notices heard so far,
 * and YoungHero runs the same setup with a beginner. Writing to the hero changes nothing on screen
 * by itself. A refresh has to follow, through reactivation, a message or a direct update call.
 */
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/top_left/attribute_change_panel_data.h"
#include "main_screen/top_left/left_top_controller_logic.h"
#include "main_screen/top_left/power_animation.h"
#include "messages/Misc.h"
#include "messages/OnLineSendRechargeCard.h"
#include "messages/Vipwindow.h"
#include "messages/funcsystem.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/tour/finger.h"
#include "tests/kit/playing.h"
#include "tests/kit/power.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::IsSupersetOf;

namespace {

struct TopLeft : Playing {
    // The 1.5 seconds let whatever the entry sets off settle before a test's own steps begin.
    explicit TopLeft(Player player = Veteran) : Playing(player) { pass(1.5); }

    // Opens the mode list and taps one of its buttons. The frames after the first tap let the list
    // appear, and those after the second let the choice take effect before the caller looks.
    void choose(const char* button)
    {
        tap("spriteAttackMode");
        frames();
        tap(button);
        frames();
    }
    // Collecting the requests also uses them up, so a call whose result is dropped clears what was
    // sent so far.
    std::vector<int32_t> requestedModes()
    {
        std::vector<int32_t> modes;
        for (const sandbox::Request& request : requests(Id::cReqChangeAttackMode))
            modes.push_back(std::get<0>(request.as<int32_t>()));
        return modes;
    }

    // Members are initialised after the Playing base and before the constructor's body, so the
    // corner must exist once Playing is done, and notices already listens during the 1.5 seconds.
    const Ref<LeftTopControllerData> corner = LeftTopControllerData::Instance;
    const ValueList notices = hear(100052);
};

struct YoungHero : TopLeft {
    // The table is emptied after the base constructor has run, so its guides are absent from the
    // test body but not from the first 1.5 seconds.
    YoungHero() : TopLeft(Beginner) { empty(JsonDB::guide_configDBDict); }
};

TEST_F(TopLeft, ShowsTheHeroAsHeIsWhenItComesBack)
{
    // The fields change while the corner is off, so the new values can appear only if switching it
    // on reads the hero again.
    corner->node()->setActive(false);
    hero().mAllce = 987654;
    hero().mDiamond = 123456;
    hero().mDiamondBind = 77;
    hero().mAttackMode = 104;
    corner->node()->setActive(true);
    EXPECT_EQ(read("labelPower"), "987654");
    // 123456 is 12.3456万, which is cut to two decimals and not rounded up to 12.35.
    EXPECT_EQ(read("lblXianyu"), "12.34万");
    EXPECT_EQ(read("lblYuanbao"), "77");
    EXPECT_EQ(read("labelAttackMode"), "善恶");
    // A reply naming 106 must leave the label on the name it shows for 104.
    reply(Id::cResChangeAttackMode, 106);
    EXPECT_EQ(read("labelAttackMode"), "善恶");

    // 10000 is still written in full, while 10001 turns into 1.0万. The bar is health over maximum,
    // so 10001 / 123456 gives 0.081, and a maximum of 0 must give an empty bar instead of a
    // division by zero.
    const struct {
        int64_t health, most;
        const char* text;
        float fill;
    } cases[] = {
        {10000, 10000, "10000/10000", 1},
        {10001, 123456, "1.0万/12.3万", 0.081f},
        {5, 0, "5/0", 0},
    };
    for (const auto& [health, most, text, fill] : cases) {
        hero().mHp = health;
        hero().mMaxHp = most;
        corner->UpdateHpMp();
        EXPECT_EQ(read("labelHp"), text);
        EXPECT_NEAR(corner->spriteHp->fillAmount(), fill, 0.001);
    }
    // The maximum comes before the current value: 9000 and then 4500 are read back as 4500/9000.
    reply(Id::cNotifyActiveObjAttChange, hero().mID, int64_t(9000), int64_t(50), int64_t(4500),
          int64_t(50));
    EXPECT_EQ(read("labelHp"), "4500/9000");
}

TEST_F(YoungHero, AnAttackModeNeedsItsLevelItsMapAndItsTeam)
{
    // The beginner is below level 10 here, so this tap earns the level notice. The later taps need
    // level 11 to get as far as the map and team checks.
    choose("Button1");
    reachLevel(11);
    pass(3);
    // Button5 asks for the guild mode, so the hero needs a guild before it is tapped.
    part<sandbox::GuildServer>().found(hero().roleID, "归云阁");
    world::map()->pkMode = {101, 102, 103};
    choose("Button6");
    choose("Button2");
    // Other notices may arrive on the same channel, so neither their presence nor the order
    // matters.
    EXPECT_THAT(taken<Text>(notices), IsSupersetOf({"10级开启攻击模式", "当前地图不能使用该模式",
                                                    "加入队伍后才能使用队伍模式"}));
    choose("Button5");
    // Just the last choice reaches the server: the three refused ones must not send a request.
    EXPECT_THAT(requestedModes(), ElementsAre(103));
    EXPECT_EQ(read("labelAttackMode"), "帮会");
    EXPECT_FALSE(shown("otherpanel"));
}

TEST_F(TopLeft, LeavingATeamAsksOnceForTheFirstModeThatTheMapAllows)
{
    world::map()->pkMode = {100, 105};
    choose("Button4");
    choose("Button4");
    // Drops the requests made by the two choices, so that the final check sees just what leaving
    // the team causes.
    requestedModes();
    // Without an answer the hero stays in mode 102, so a corner that asked again on each frame
    // would show up as extra requests.
    silenceServer();
    hero().mAttackMode = 102;
    MsgDispatch::SendMsg(Id::S_C_Leave_Group);
    frames();
    EXPECT_THAT(requestedModes(), ElementsAre(105));
}

TEST_F(TopLeft, FreeVipRunsOutAndEndsWithTheSession)
{
    const auto loan = make<Vipwindow::S_C_Free_vip_Grade_Info>();
    loan->nIndex = 1;
    loan->nRemainTime = 2;
    replyToWindow(13, 5, loan);
    EXPECT_EQ(read("TiYanVip"), "00:00:02");
    pass(2);
    EXPECT_FALSE(shown("TiYanVip"));

    // The same loan starts the countdown afresh after it ran out. This time the reset has to hide
    // it with the two seconds still to go.
    replyToWindow(13, 5, loan);
    EXPECT_TRUE(shown("TiYanVip"));
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EXPECT_FALSE(shown("TiYanVip"));
}

TEST_F(TopLeft, OffersCountDownAlsoWhileItIsHidden)
{
    const auto levelUp = make<Misc::s_c_directLevelup_cd>();
    levelUp->cd = 5;
    replyToWindow(2009, 19, levelUp);
    const auto road = make<Misc::s_c_flyUpRoad_cd>();
    road->cd = 3661;
    replyToWindow(2009, 21, road);
    const auto recycle = make<itemRecycle::S_C_NotifyMultRecycle>();
    recycle->nMult = 25000;
    recycle->nMultCountDown = 4;
    replyToWindow(1011, 100, recycle);
    const auto card = make<OnLineSendRechargeCard::S_C_SendRewardIcon>();
    card->sDesc = "充值卡";
    card->nCountDown = 3;
    replyToWindow(2036, 1, card);

    // Two seconds pass while the corner is off. They must count all the same: 5 becomes 3, 3661
    // becomes 3659, which is 01:00:59, 4 becomes 2 and 3 becomes 1.
    corner->node()->setActive(false);
    pass(2);
    corner->node()->setActive(true);
    EXPECT_EQ(read("zsbjCountTimeLab"), "00:03");
    EXPECT_EQ(read("flyUpRodeCountTimeLab"), "01:00:59");
    // 25000 is shown as 2倍, so the half is dropped.
    EXPECT_EQ(read("recycleCountDownLbl"), "2倍回收\n00:00:02");
    EXPECT_EQ(corner->rechargeCardTime_lbl->text(), "00:01");
    // 5.1 seconds have now passed, which ends all but the 3661 second offer. The card doesn't
    // vanish at zero but turns claimable, and stays until the reset.
    pass(3.1);
    EXPECT_THAT(corner->huodongGrid->cells().view(), ElementsAre(corner->flyUpRodeBtn));
    EXPECT_EQ(corner->rechargeCardTime_lbl->text(), "可领取");
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EXPECT_FALSE(corner->rechargeCard_btn->active());
}

TEST_F(TopLeft, SoulDiscountsStandByTheirTimeLeft)
{
    const auto discounts = make<funcsystem::s_c_soul_discount>();
    // Each discount is the module number divided by 100, so a row's text tells which module it
    // belongs to. For module 9 the integer division gives 0.
    for (const auto& [module, seconds] : {std::pair{300, 30}, {409, 100}, {200, 100}, {9, 50}}) {
        discounts->list.add(make<funcsystem::SoulDiscountNode>());
        discounts->list.back()->moduleId = module;
        discounts->list.back()->discount = module / 100;
        discounts->list.back()->countdown = seconds;
    }
    replyToWindow(2009, 100, discounts);
    Lines rows;
    for (const Ref<Node>& row : corner->soulParent_grid->cells())
        rows.push_back(read(row->find("discount_spr/discount_lbl")));
    // The longest time left comes first. Of the two with 100 seconds, 200 stands before 409
    // although it was added later, and module 9 gets no row.
    EXPECT_THAT(rows, ElementsAre("2折", "4折", "3折"));

    // The spot is taken while the row exists, because the check after its end needs the same
    // place. 101 seconds outlast the longest discount.
    const Vec2 place = sandbox::Finger::middleOf(corner->soulParent_grid->cells()[0]);
    EXPECT_TRUE(Ui::nodeAt(place));
    pass(101);
    EXPECT_FALSE(Ui::nodeAt(place)) << "what has ended keeps taps from the world";
}

TEST_F(YoungHero, NoticesComeAndGoWithLevelAndRebirth)
{
    const Ref<Node> godSkill = corner->mSpecialNoticeBtn[4], rebirth = corner->mSpecialNoticeBtn[1];
    // Writes straight to the hero and refreshes the corner by hand, so a level can go down as well
    // as up without the server.
    const auto become = [&](int32_t level, int32_t rebirths = 0) {
        hero().mLevel = level;
        hero().mRebornLevel = rebirths;
        corner->UpdateLevelAndName();
    };
    EXPECT_FALSE(godSkill->active());
    become(30);
    become(50);
    // The notice from level 30 outlives the step to 50 for a while: it is still there after 6.5
    // seconds and gone by 7.5.
    pass(6.5);
    EXPECT_TRUE(godSkill->active());
    pass(1);
    EXPECT_FALSE(godSkill->active());

    become(30);
    ASSERT_TRUE(godSkill->active());
    // The notice's time must run on under a hidden parent, or it would be back when the grid
    // returns. The check therefore looks at the notice's own active flag.
    corner->specialNotice_grid->node()->setActive(false);  // a dungeon hides the notices like this
    become(50);
    pass(7.5);
    EXPECT_FALSE(godSkill->active());
    corner->specialNotice_grid->node()->setActive(true);

    // The first rebirth is announced at 90 and the second at 190, with 189 just short of it. After
    // three rebirths, or with a count of -1, even level 999 announces nothing.
    for (const auto& [level, rebirths, announced] : {std::tuple{90, 0, true},
                                                     {189, 1, false},
                                                     {190, 1, true},
                                                     {999, 3, false},
                                                     {999, -1, false}}) {
        become(level, rebirths);
        EXPECT_EQ(rebirth->active(), announced) << level;
    }

    become(90);
    ASSERT_TRUE(rebirth->active());
    reply(Id::cNotifyRebornAttributeChange, 100001, 0);
    EXPECT_FALSE(rebirth->active()) << "he has just been reborn";
}

TEST_F(TopLeft, PowerRollsToItsNewValueAndFades)
{
    const auto change = [](int64_t before, int64_t after) {
        MsgDispatch::SendMsg(LocalMsgType::PLAY_POWER_UP_ANIMATION,
                             ValueMap{{"oldAllce", before}, {"newAllce", after}}, true);
    };
    frames(1);
    change(1000, 1500);
    const auto banner = shown<PowerAnimation>();
    frames(10);
    // Ten frames into the roll from 1000 to 1500 the label should have covered a bit under half
    // the way. The tolerance of 25 allows for uneven frame times.
    EXPECT_NEAR(std::stoi(banner->Label1->text()), 1220, 25);
    EXPECT_EQ(banner->Label2->text(), "[0EFF43]500");

    // This fall arrives while the first roll is still running. The difference, 20000001, is odd
    // and above 2^24, so a 32 bit float on the way would lose its last digit.
    change(40'000'001, 20'000'000);
    pass(1.2);
    EXPECT_EQ(banner->Label1->text(), "20000000");
    EXPECT_EQ(banner->Label2->text(), "[F0451E]20000001");
    EXPECT_EQ(banner->mArrow->flip(), Flip::Vertical);
    pass(1.5);
    EXPECT_EQ(banner->mMyPanel->alpha(), 0);
}

// On a slow line the server tells the hero's power only after he has entered.
TEST_F(TopLeft, TheFirstPowerIsShownAndNotCelebrated)
{
    const ValueList celebrations = hear(LocalMsgType::PLAY_POWER_UP_ANIMATION);
    const auto become = [&](int64_t power) {
        reachPower(hero(), power);
        frames();
        return std::pair(read(corner->labelPower->node()), celebrations.size());
    };
    become(0);
    // Forgets what the drop to 0 announced, so that the counts below start at nothing. They add up
    // from here: 0 after the first power, 1 after the next rise.
    celebrations.clear();
    EXPECT_EQ(become(4000), std::pair(Text("4000"), 0));
    EXPECT_EQ(become(5000), std::pair(Text("5000"), 1));
}

TEST_F(TopLeft, PowerStaysBehindTipsAndEndsWithItsCharacter)
{
    const auto rise = [] {
        MsgDispatch::SendMsg(LocalMsgType::PLAY_POWER_UP_ANIMATION,
                             ValueMap{{"oldAllce", int64_t{10}}, {"newAllce", int64_t{15}}}, true);
    };
    frames(1);
    rise();
    // A second rise during the first keeps the banner busy when the reset comes.
    rise();
    const auto banner = shown<PowerAnimation>();
    const Ref<Node> tip = Node::create("tip", root);
    tip->add<Panel>();
    UIManager::ChangeSpecificLayer(tip, UILayerType::Foreground);
    EXPECT_LT(banner->mMyPanel->depth(), tip->component<Panel>()->depth());

    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    pass(1);
    EXPECT_FALSE(banner->node()->active());
}

TEST_F(TopLeft, MoneyMayComeInTheFrameInWhichThePlayerLeaves)
{
    // No frame passes between the two messages, so work that the first leaves for the next frame
    // meets a corner whose player has already left. It must not log an error.
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyGameMoneyChange, ValueMap());
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, true, true);
    frames(2);
    EXPECT_FALSE(corner->node()->activeInTree());
    EXPECT_THAT(errors(), ElementsAre());
}

TEST_F(TopLeft, RisenAttributesLineUpAndLeaveTogether)
{
    const Ref<Node> column = shown<AttributeChangePanelData>()->tran;
    MsgDispatch::SendMsg(LocalMsgType::SHOW_ATTRIBUTE_CHANGE,
                         ValueMap{{"gongju", 120}, {"shanbi", 5}});
    pass(1);
    // A late third row has to join the two that are already standing, below them, and still be
    // gone at the same check as they are.
    MsgDispatch::SendMsg(LocalMsgType::SHOW_ATTRIBUTE_CHANGE, ValueMap{{"xing", 9}});
    pass(0.5);
    ASSERT_EQ(column->childCount(), 3);
    EXPECT_EQ(read(column->child(1)->find("labelValue")), "5");
    EXPECT_EQ(column->child(2)->localPosition(), Vec3(500, -60));
    MsgDispatch::SendMsg(LocalMsgType::PLAY_POWER_UP_ANIMATION,
                         ValueMap{{"oldAllce", int64_t{10}}, {"newAllce", int64_t{15}}}, true);
    frames();
    // Compares the banner's lower edge with the upper edge of the first row.
    EXPECT_GT(shown("poweranimation/Banner")->component<Sprite>()->worldCorners()[0].y,
              column->child(0)->below<Label>()->worldCorners()[2].y)
        << "the banner covers them";
    pass(1.6);
    EXPECT_EQ(column->childCount(), 0);
}

}
