/*
 * Follows offers that are tied to payments, points or time, from the button or prompt the player
 * sees to the items he receives. The fixture opens a page by function number, credits a recharge
 * grade directly at the sandbox's till and reads the holdings from the session. Tests of whole
 * purchases let the sandbox answer, while those about a particular state deliver a made-up message
 * to the window. Several buttons are clicked twice in a row, since an award must be given once
 * however fast the player clicks.
 */
#include "actors/panel_models/player_sculpt_param.h"
#include "economy/cards/cash_points.h"
#include "economy/fashion/super_fashion_logic.h"
#include "economy/first_recharge/career_first_recharge.h"
#include "economy/offers/level_up_offer.h"
#include "economy/offers/push_panel.h"
#include "economy/offers/rebate_gift.h"
#include "economy/recharge/daily_recharge.h"
#include "engine/widgets/label.h"
#include "messages/CareerFirstRecharge.h"
#include "messages/CommonSpace.h"
#include "messages/Misc.h"
#include "messages/PushPanelNamespace.h"
#include "messages/tehui.h"
#include "sandbox/economy/offers/first_recharge_server.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/fashionsuitDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

using LogicLibrary::ChaoJiShiZhuangLogic;

namespace {

struct RechargeOffers : Playing {
    // The caller names the panel type that belongs to the function. param is handed on to the
    // opened panel, as the tests with PushModel need.
    template<class Panel>
    static Ref<Panel> visit(int32_t function, const Value& param = {})
    {
        SystemOpenUtil::OpenPanel(function, param);
        frames(20);
        return shown<Panel>();
    }
    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    // Credits the payment on the server side, so no recharge window has to be open; the frames
    // give the news time to reach the client.
    void pay(int32_t grade) const
    {
        part<sandbox::TillServer>().credit(session(), grade);
        frames(20);
    }
};

TEST_F(RechargeOffers, TheFirstRechargeOpensItsDaysAndEndsItsPromptWithTheExtraAward)
{
    visit<schlpanelData>(10003);
    EXPECT_GT(ChaoJiShiZhuangLogic::FirstTimer, 1700);
    // Before any payment this click must send nothing, which the empty list of requests proves.
    shown<schlpanelData>()->ClickGetExtarAward();
    EXPECT_TRUE(requests("CareerFirstRecharge", 500).empty());
    EXPECT_FALSE(RedPointTipsData::HasRedPoint(10003));
    pay(1);
    EXPECT_TRUE(RedPointTipsData::HasRedPoint(10003));
    const int64_t stones = held(5001), stars = held(5002);
    // Two clicks without a frame between them: the award of 5 must arrive once, not as 10.
    shown<schlpanelData>()->GetClick();
    shown<schlpanelData>()->GetClick();
    frames(10);
    EXPECT_EQ(held(5001), stones + 5);
    EXPECT_FALSE(RedPointTipsData::HasRedPoint(10003));
    shown<schlpanelData>()->ClickGetExtarAward();
    frames(10);
    EXPECT_EQ(held(5002), stars + 5);
    // With both awards taken the prompt has no purpose left: its timer, above 1700 at the start,
    // has to be 0 and its object gone.
    pass(3);
    EXPECT_EQ(ChaoJiShiZhuangLogic::FirstTimer, 0);
    EXPECT_FALSE(shown("ExtarAward_go"));
}

TEST_F(RechargeOffers, TheFirstRechargeLeavesWithItsThirdAward)
{
    pay(1);
    // Moves the recharge two days into the past, so that days 1, 2 and 3 can all be claimed in one
    // go.
    session().role->state<sandbox::FirstRechargeServer::FirstRecharge>().day -= 2;
    const auto wish = make<CareerFirstRecharge::c_s_get_award>();
    for (const int32_t day : {1, 2, 3}) {
        // Checked before each claim, so the function has to stay open after the first and the
        // second award and may close after the third.
        EXPECT_TRUE(SystemOpenUtil::CheckUIDOpen("10003")) << day;
        wish->id = day;
        Global::SendLuaMsg("CareerFirstRecharge", 200, wish);
        frames(10);
    }
    EXPECT_FALSE(SystemOpenUtil::CheckUIDOpen("10003"));
}

TEST_F(RechargeOffers, ADayOfTheFirstRechargeIsRefusedAloudBeforeItsTimeAndAfterItsAward)
{
    pay(1);
    const Ref<schlpanelData> panel = visit<schlpanelData>(10003);
    // Listening starts before the first click. That claim succeeds without a notice, so the two
    // texts below belong to the day that is too early and the day already claimed, in this order.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    panel->GetClick();
    frames(10);
    for (const char* const day : {"次日", "首日"}) {
        tap(Text("schlpanel/") + day);
        panel->GetClick();
        frames(10);
    }
    EXPECT_EQ(texts(notices), (Lines{"还没有到领取的日子", "这一天的奖励已经领取"}));
}

TEST_F(RechargeOffers, ADayOfTwelveItemsShowsThemAllAndIsClaimed)
{
    visit<schlpanelData>(10003);
    silenceServer();
    const auto days = make<CareerFirstRecharge::s_c_get_base_data>();
    days->infos.add(make<CareerFirstRecharge::dayAward>());
    days->infos[0]->id = 1;
    days->infos[0]->awardState = 1;
    // Every second item carries a label, which makes 12 with "featured" and 12 without. Each of
    // the two grids then has to be dragged to reach its last cell.
    for (int32_t item = 0; item < 24; ++item) {
        days->infos[0]->itemList.add(make<CareerFirstRecharge::itemInfo>());
        days->infos[0]->itemList.back()->info = make<CommonSpace::ItemNode>();
        days->infos[0]->itemList.back()->info->nItemID = 4001;
        days->infos[0]->itemList.back()->label = item % 2 ? "featured" : "";
    }
    replyToWindow(66, 1, days);
    frames(10);
    // Forgets the requests made while the page opened, so that the claim is what sent finds.
    requests();
    EXPECT_TRUE(dragToLast("fashionReward_grid/mQua", {-150, 0}));
    EXPECT_TRUE(dragToLast("itemReward_grid/mQua", {-150, 0}));
    tap("schlpanel/get_btn");
    EXPECT_EQ(sent<CareerFirstRecharge::c_s_get_award>("CareerFirstRecharge", 200)->id, 1);
}

TEST_F(RechargeOffers, EachAnswerToTheFirstRechargeChoosesTheDayToClaim)
{
    enum { ToCome, ToClaim, Claimed };
    const Ref<schlpanelData> panel = visit<schlpanelData>(10003);
    silenceServer();
    // Tells the window a list of day states and returns the button's text. Ids start at 1 and the
    // text contains the id, so "take 2" proves that the second day was chosen.
    const auto tell = [&](std::initializer_list<int32_t> states) {
        const auto told = make<CareerFirstRecharge::s_c_get_base_data>();
        for (const int32_t state : states) {
            const auto day = make<CareerFirstRecharge::dayAward>();
            day->id = told->infos.size() + 1;
            day->awardState = state;
            day->awardBtnName = "take " + std::to_string(day->id);
            told->infos.add(day);
        }
        replyToWindow(66, 1, told);
        return read(panel->get_lbl->node());
    };
    EXPECT_EQ(tell({ToClaim, ToCome, ToCome}), "take 1");
    // The first day is claimed now, so the choice has to move on to day 2 although the panel
    // stayed open.
    EXPECT_EQ(tell({Claimed, ToClaim, ToCome}), "take 2");
}

TEST_F(RechargeOffers, FashionIsOfferedWithoutTheHerosOwnWeapon)
{
    // Replacing the loader records its arguments, so the figure can be judged by what was asked
    // for instead of by its picture.
    const auto figures = replace("UI3DModel", "LoadClothModel");
    JsonDB::fashionsuitDBDict.at(102)->_param = "";
    openPanel("chaojishizhuangpanel");
    ASSERT_EQ(figures->made.size(), 1);
    const auto look = figures->arguments.back().to<Ref<PlayerSculptParam>>();
    // Makes sure that the hero does hold a weapon, as the comparison below would mean little
    // without one.
    EXPECT_GT(hero().mWeapon, 0);
    EXPECT_NE(look->lWeaponID, hero().mWeapon);
}

TEST_F(RechargeOffers, ASumOfTheDayIsClaimedOnceAndRefreshedInPlace)
{
    const Ref<MRCZData> panel = visit<MRCZData>(10000);
    EXPECT_EQ(read(panel->get_lbl->node()), "去充值");
    pay(1);
    EXPECT_EQ(read(panel->get_lbl->node()), "领取");
    const int64_t pills = held(4001);
    panel->LQ_Click();
    panel->LQ_Click();
    frames(10);
    EXPECT_EQ(held(4001), pills + 5);
    EXPECT_EQ(read(panel->get_lbl->node()), "已领取");
    // This sum hasn't been reached, so the same click leads to the recharge page instead of
    // claiming.
    tap("mrczpanel/充值￥98");
    panel->LQ_Click();
    frames(20);
    EXPECT_TRUE(shown("vipwelfareitem"));
}

TEST_F(RechargeOffers, WhatIsPaidIsClaimedWithTheSameButton)
{
    const Ref<FanLiData> bundle = visit<FanLiData>(10001);
    EXPECT_EQ(read(bundle->btn_text->node()), "立即购买");
    pay(401);
    EXPECT_EQ(read(bundle->btn_text->node()), "领取");
    const int64_t stars = held(5002);
    bundle->LQ_Click();
    frames(10);
    EXPECT_EQ(held(5002), stars + 10);
    // A further offer arrives in the open window with button state 1. It must be claimable too,
    // hence two requests in all: one for the paid bundle and one for this offer.
    const auto another = make<tehui::TeHuiInfo>();
    another->nButtonState = 1;
    replyToWindow(60, 1, another);
    bundle->LQ_Click();
    EXPECT_EQ(requests("tehui", 200).size(), 2);

    visit<ZSBJPanelData>(1338);
    pay(4301);
    const int64_t stones = held(5001);
    shown<ZSBJPanelData>()->GetRewardClick();
    frames(10);
    EXPECT_EQ(held(5001), stones + 10);
    EXPECT_FALSE(shown("zsbjpanel"));  // the panel has closed, as nothing is left to do there
}

TEST_F(RechargeOffers, TheSuitsIconGoesWithItsLastSecond)
{
    const auto offer = make<Misc::S_C_OnlineSuperFashionCountDown>();
    offer->nCountDown = 3;
    replyToWindow(2009, 17, offer);
    const auto logic = ModelManager::Get<ChaoJiShiZhuangLogic>();
    EXPECT_EQ(logic->timer, 3);
    // Listens after the offer has arrived, so the single event counted below is the one raised at
    // the end. The half second beyond 3 shows that it isn't raised again.
    const ValueList told = hear(ChaoJiShiZhuangLogic::ChaoJiShiZhuangPanelData);
    pass(3.5);
    EXPECT_EQ(logic->timer, 0);
    EXPECT_EQ(told.size(), 1);
}

TEST_F(RechargeOffers, ALentVipGradeIsTakenBackAfterTenSecondsAndALostOneStays)
{
    const auto news = make<PushPanelNamespace::PushModel>();
    news->nFunc = 2;
    news->nType = 1;
    visit<PushModeData>(993, news);
    EXPECT_TRUE(shown("VipObj"));
    pass(11);
    EXPECT_FALSE(shown("shizhuangvip"));

    // The same message is used again with type 2, which must not close by itself: after the same
    // 11 seconds the window is still there, until its button leads on to the recharge page.
    news->nType = 2;
    news->btEvent = "event:local_1108_panel";
    visit<PushModeData>(993, news);
    EXPECT_TRUE(shown("LostVipObj"));
    pass(11);
    ASSERT_TRUE(shown("shizhuangvip"));
    shown<PushModeData>()->LostBT_Click();
    frames(20);
    EXPECT_TRUE(shown("vipwelfareitem"));
}

TEST_F(RechargeOffers, CashPointsAreTakenOutAsOneSum)
{
    UIManager::Open("cashpointtaskpanel");
    frames(10);
    EXPECT_EQ(read("getNum_lbl"), "30");
    const int64_t points = held(19036);
    // The second click comes before any answer. The purse grows by 30 and the record has one line,
    // so the sum was taken out once.
    shown<CashPointTaskPanelData>()->GetCashClick();
    shown<CashPointTaskPanelData>()->GetCashClick();
    frames(10);
    EXPECT_EQ(held(19036), points + 30);
    EXPECT_EQ(read("getNum_lbl"), "0");
    EXPECT_EQ(read("record_lbl"), "云游取出了30现金点\n");
}

TEST_F(RechargeOffers, CashPointsAreToBeEarnedAgainOnANewDay)
{
    constexpr int32_t monthCard = 1011, forRecharge = 3;
    // Looks the row up anew on every call, as the rows may have been filled again after midnight.
    // Index 3 is the fourth row.
    const auto isEarned = [] {
        return shownRows<CashPointTaskItemData>(
                   shown<CashPointTaskPanelData>()->taskItem_grid)[forRecharge]
            ->hasFinish_go->active();
    };
    pay(monthCard);
    UIManager::Open("cashpointtaskpanel");
    frames(10);
    EXPECT_TRUE(isEarned());
    passMidnight();
    EXPECT_FALSE(isEarned());
}

}
