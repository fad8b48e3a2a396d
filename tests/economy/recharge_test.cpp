/*
 * Follows a payment from the tap to the diamonds, and checks what the recharge panel, its grades
 * and the VIP bar show. The fixture directs payments to a web service of its own that works on the
 * accounts of the sandbox; what is paid there is credited to the role a few frames later. Tests
 * therefore let frames run before they look at the holdings, and let seconds pass where an earlier
 * order could still block the next. The first purchase of a grade gives double diamonds, which
 * most of the sums below rest on.
 */
#include "core/time/timers.h"
#include "economy/payment/paid_offer.h"
#include "economy/recharge/vip_panel3d_data.h"
#include "economy/recharge/vip_welfare_item_data.h"
#include "economy/vip/vip_data.h"
#include "economy/vip/vip_top_data.h"
#include "economy/vip/vip_ui_def.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/Vipwindow.h"
#include "sandbox/economy/recharge_server.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/web_service.h"
#include "settings/functions/system_open_util.h"
#include "tables/RechargeGradeDB.h"
#include "tables/rechargewindowDB.h"
#include "tables/vip_levelDB.h"
#include "tables/vipuiDB.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using RechargePanelNamespace::MoneyInfo;
using sandbox::ItemType::diamonds;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A beginner, whose payments go to the till of the operator's service.
struct Recharging : Playing {
    Recharging() : Playing(Beginner)
    {
        Device::setup().channel.info.set("till", web.url() + "/till");
        requests();
    }

    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    // Counts every order that has reached the till, even one whose answer was lost. The count
    // grows through a whole test, as reading it takes nothing away.
    size_t paid() const { return web.requests("/till").size(); }

    // Built after the base, whose accounts it needs, and before the constructor's body, which asks
    // for its url.
    sandbox::WebService web{accounts};
};

// A panel with two offers, as any feature may have.
class GiftPanel : public Component, public Listener {
public:
    void Ask() { ++asked; }

    int32_t asked = 0;
    // Both offers name the same method, so a payment that each reported for itself would raise
    // asked by two.
    PaidOffer first{this, &GiftPanel::Ask}, second{this, &GiftPanel::Ask};
};

TEST_F(Recharging, AnOfferIsPaidByTheTapAndAskedAboutWhenThePaymentIsTold)
{
    const auto panel = Node::create("gifts", root)->add<GiftPanel>();
    const auto price = Node::create("price", panel->node())->add<Label>();
    panel->first.pay();
    EXPECT_EQ(paid(), 0) << "nothing is on offer yet";

    panel->first.show(1);
    panel->second.show(3, price);
    EXPECT_EQ(price->text(), "￥88") << "what he pays, not what the grade once cost";
    pass(3);
    EXPECT_EQ(paid(), 0);

    // Two presses in a row must make one order.
    panel->second.pay();
    panel->second.pay();
    frames(10);
    EXPECT_EQ(paid(), 1);
    // Grade 3 gives 980 diamonds, doubled for the first time.
    EXPECT_EQ(held(diamonds), 2 * 980);
    EXPECT_EQ(panel->asked, 1) << "for both offers at once";
}

TEST_F(Recharging, WhatHasBeenBoughtMeanwhileIsNotPaidAgain)
{
    constexpr int32_t cashPoints = 19036;
    const auto panel = Node::create("gifts", root)->add<GiftPanel>();
    // Changes the offer while the question is still open, then agrees to it. Grade 0 means that
    // there is nothing left to sell; the question must close in either case.
    const auto payUnlessBought = [&](bool isBought) {
        panel->first.show(isBought ? 0 : 1);
        tap("commtip/确定");
        frames(10);
        EXPECT_FALSE(shown("commtip/content_lbl"));
    };
    // The bought case comes first because paid() adds up: it stays at 0 in the first round and
    // reaches 1 in the second.
    for (const bool isBought : {true, false}) {
        panel->first.show(1);
        panel->first.ask("Buy?");
        frames();
        payUnlessBought(isBought);
        EXPECT_EQ(paid(), !isBought);
    }
    // With cash points in hand, pay() asks first whether to use them, and agreeing spends points
    // instead of calling the till.
    give(cashPoints, 100);
    for (const bool isBought : {true, false}) {
        // Leaves time for the hold of the payment before to end, or the next press might be
        // ignored.
        pass(3);
        panel->first.show(1);
        panel->first.pay();
        frames();
        EXPECT_TRUE(shown("commtip/直接充值"));
        payUnlessBought(isBought);
        EXPECT_EQ(held(cashPoints) == 100, isBought);
    }
}

TEST_F(Recharging, OneOrderAtATimeHoweverLateOrLostItsAnswer)
{
    using Trouble = sandbox::WebService::Trouble;
    const auto panel = Node::create("gifts", root)->add<GiftPanel>();
    panel->first.show(1);
    panel->second.show(3);
    // The till holds its answer back, so the press on the second offer falls into the wait and is
    // dropped for good: after the mending only grade 1 has been credited, 2 * 60.
    web.spoil("/till", Trouble::Stalls);
    panel->first.pay();
    frames();
    panel->second.pay();
    web.mend();
    frames(10);
    EXPECT_EQ(held(diamonds), 2 * 60) << "another press waits for the answer";

    pass(2.1);
    // Now the answer is lost, but the order has arrived and is credited: 120 + 60, without the
    // bonus of the first time.
    web.spoil("/till", Trouble::Cut);
    panel->first.pay();
    frames(10);
    EXPECT_EQ(held(diamonds), 3 * 60);
    // A lost answer ends the wait, so this press works at once and adds 2 * 980.
    panel->second.pay();
    frames(10);
    EXPECT_EQ(held(diamonds), 3 * 60 + 2 * 980);
}

TEST_F(Recharging, AnOrderThatIsToldTwiceIsCreditedOnce)
{
    const int64_t role = session().role->id;
    // Orders are told apart by their name. Of these four only "a" and "b" count: 120 for the first
    // and 60 for the second make 180.
    for (const char* order : {"a", "a", "b", "a"})
        accounts.pay({order, role, 1});
    // This payment belongs to another role, so it must neither be credited here nor vanish from
    // the accounts.
    accounts.pay({"c", role + 1, 1});
    frames();
    EXPECT_EQ(held(diamonds), 3 * 60);
    EXPECT_EQ(accounts.takePayments(role + 1).size(), 1) << "it waits for its buyer";
}

TEST_F(Recharging, ATapOnAGradeBuysIt)
{
    SystemOpenUtil::OpenPanel(1108);
    frames(10);
    const auto grades = shownRows<VIPWelfareItemData>(shown<VIPPanel3DData>()->welfareItemGrid);
    ASSERT_EQ(grades.size(), 6);
    EXPECT_EQ(read(grades[0]->labelNumber->node()), "60钻石");
    EXPECT_EQ(read(grades[0]->shouchong_lbl->node()), "首充2倍");

    tap(grades[0]->labelPrice->node());
    // The second tap finds the first order still under way and adds nothing.
    tap(grades[0]->labelPrice->node());
    frames(10);
    EXPECT_EQ(held(diamonds), 2 * 60) << "for the first time";
    EXPECT_EQ(hero().mVip, 1);
    EXPECT_EQ(read("vippanel3d/money_lbl"), "120");
    // Experience counts the 60 diamonds paid for, not the 60 given on top.
    EXPECT_EQ(read("nowExp_f"), "60/300");
    EXPECT_EQ(read("vipLvl"), "VIP1");
    EXPECT_FALSE(grades[0]->objFirstFlag->active());
}

TEST_F(Recharging, AGradeShowsWhatItCostsAndGives)
{
    auto& plain = row(JsonDB::rechargewindowDBDict, 70);
    plain._id = 70;
    plain._discount_id = 77;
    // Pairs of item and count, parted by a bar. The first purchase shows 2000 and 3 from here;
    // later ones show the 50 of _backExtra.
    plain._addExtra = "19009;2000|1170;3";
    plain._backExtra = "19009;50";
    const struct {
        int32_t id, price, before, isFirst;
        // The number of diamonds is ten times the price before the discount, so 60 instead of 100
        // still gives 1000. The discount is told in tenths: 60 / 100 is 6, and 68 / 98 is 6.9.
        // Grade 77 takes its extras from row 70, which names it as its discount. "3倍" fits the
        // 1000 bought and 2000 added. Grade 78 has no extras and shows its number alone.
        const char *number, *original, *discount, *gift, *more, *times;
    } cases[] = {
        {70, 100, 0, 1, "1000钻石", "", "", "2000", "3", "首充3倍"},
        {70, 100, 0, 0, "1000钻石", "", "", "50", "", ""},
        {77, 60, 100, 1, "1000钻石", "￥100", "6折", "2000", "3", "首充3倍"},
        {77, 68, 98, 0, "980钻石", "￥88", "6.9折", "50", "", ""},
        {78, 25, 0, 1, "250钻石", "", "", "", "", ""},
    };
    const auto grade = open<VIPWelfareItemData>("vipwelfareitem");
    // A hidden label counts as empty whatever text it still holds. As one grade is filled again
    // for each case, this also proves that Init hides what the case before had shown.
    const auto textOrNone = [](const Ref<Label>& label) {
        return label->node()->activeInTree() ? label->text() : Text();
    };
    for (const auto& one : cases) {
        const auto info = make<MoneyInfo>();
        info->nID = one.id;
        info->nMoney = one.price;
        info->nFirstFlag = one.isFirst;
        info->nDiscountFlag = one.before > 0;
        info->nDiscountMoney = one.before;
        info->strPic = "zuan1";
        grade->Init(info);
        EXPECT_EQ(textOrNone(grade->labelNumber), one.number);
        EXPECT_EQ(textOrNone(grade->oriPrice_lbl), one.original);
        EXPECT_EQ(textOrNone(grade->discount_lbl), one.discount);
        EXPECT_EQ(textOrNone(grade->labelGift), one.gift);
        EXPECT_EQ(textOrNone(grade->yuanbaoNum_lbl), one.more);
        EXPECT_EQ(textOrNone(grade->shouchong_lbl), one.times);
    }
}

TEST_F(Recharging, GradesStandByPriceAndNameTheMembershipThatComesWithThem)
{
    // Leaves grade 2 as the only one of the three with a title.
    for (const int32_t plain : {1, 3})
        row(JsonDB::rechargewindowDBDict, plain)._tex_name = "";
    SystemOpenUtil::OpenPanel(1108);
    frames(10);
    // From here on only the reply made by hand fills the list.
    silenceServer();
    const auto panel = make<RechargePanelNamespace::RechargePanel>();
    // The grades arrive out of order, with prices of 20, 10 and 30, and must be sorted by price
    // when shown.
    for (const int32_t grade : {2, 1, 3}) {
        panel->listDisplayInfo.add(make<MoneyInfo>());
        panel->listDisplayInfo.back()->nID = grade;
        panel->listDisplayInfo.back()->nMoney = grade * 10;
        panel->listDisplayInfo.back()->strPic = "zuan1";
    }
    replyToWindow(65, 1, panel);
    const auto grades = shownRows<VIPWelfareItemData>(shown<VIPPanel3DData>()->welfareItemGrid);
    std::vector<Text> numbers;
    std::vector<bool> titles;
    for (const auto& grade : grades) {
        numbers.push_back(grade->labelNumber->text());
        titles.push_back(grade->title_tex->node()->active());
    }
    EXPECT_THAT(numbers, ElementsAre("100钻石", "200钻石", "300钻石"));
    EXPECT_THAT(titles, ElementsAre(false, true, false)) << "though the VIP came before them";
}

TEST_F(Recharging, TheVipBarLeadsFromGradeToGrade)
{
    const auto bar = open<VIPTopData>("viptop");
    const auto tell = [&](int32_t grade, int32_t experience) {
        const auto info = make<Vipwindow::VipGradeInfo>();
        info->nGrade = grade;
        info->nVipExp = experience;
        bar->InitInfo(info);
    };
    // The first filling is set at once: 30 of 60 is one half, and 30 points are missing.
    tell(0, 30);
    EXPECT_EQ(read("nowExp_f"), "30/60");
    EXPECT_EQ(read("vipTypeName"), "VIP") << "silver is still to be reached";
    EXPECT_EQ(read("descLab"), "再获得30点经验升至白银VIP");
    EXPECT_FLOAT_EQ(bar->nowExpSpr->fillAmount(), 0.5f);

    // 240 of 300 is 0.8, which the bar reaches only after about a second.
    tell(1, 240);
    EXPECT_EQ(read("vipTypeName"), "白银");
    EXPECT_LT(bar->nowExpSpr->fillAmount(), 0.6f) << "it glides";
    pass(1.2);
    EXPECT_FLOAT_EQ(bar->nowExpSpr->fillAmount(), 0.8f);

    // There is no grade beyond this one, so the bar is full and no next step is named.
    tell(3, 5000);
    pass(1.2);
    EXPECT_EQ(read("nowExp_f"), "已满级");
    EXPECT_FLOAT_EQ(bar->nowExpSpr->fillAmount(), 1);
    EXPECT_FALSE(shown("descLab"));
}

TEST_F(Recharging, CashPointsAndTheOtherCurrencyPayTheSamePrice)
{
    constexpr int32_t cashPoints = 19036, otherCurrency = 19034;
    give(cashPoints, 100);
    SystemOpenUtil::OpenPanel(1108);
    frames(10);
    const auto panel = shown<VIPPanel3DData>();
    shownRows<VIPWelfareItemData>(panel->welfareItemGrid)[2]->OnBuy();
    frames();
    EXPECT_THAT(read("commtip/content_lbl"), testing::StartsWith("是否使用88现金点支付"));
    tap("确定");
    frames(10);
    // 100 points less the price of 88.
    EXPECT_EQ(held(cashPoints), 12);
    EXPECT_EQ(held(diamonds), 2 * 980);

    setting("OpenOtherMoneyFlag", "1");
    give(otherCurrency, 30);
    shownRows<VIPWelfareItemData>(panel->welfareItemGrid)[1]->OnBuy();
    frames();
    tap("确定");
    frames(10);
    EXPECT_EQ(held(otherCurrency), 0);
    // The 2 * 980 from before and 2 * 300 for this grade make the same sum as 2 * 1280.
    EXPECT_EQ(held(diamonds), 2 * 1280);
    EXPECT_EQ(paid(), 0);
}

TEST_F(Recharging, FiveQuickTapsPayOnceThoughAnotherPriceLiesBehindTheQuestion)
{
    constexpr int32_t cashPoints = 19036;
    give(cashPoints, 10000);
    SystemOpenUtil::OpenPanel(1108);
    frames(10);
    const auto grades = shownRows<VIPWelfareItemData>(shown<VIPPanel3DData>()->welfareItemGrid);
    size_t payments = 0;
    // Each of the six rounds taps five times and may add one payment only.
    for (const double pause : {0.05, 0.2, 0.29})
        for (const double work : {0.02, 0.5}) {
            tap(grades[1]->labelPrice->node());
            // The question must be open before its button can be looked up.
            pass(0.5);
            tapFiveTimes(shown("commtip/直接充值"), pause, work);
            EXPECT_EQ(paid(), ++payments) << pause << " " << work;
            EXPECT_FALSE(shown("commtip/直接充值")) << pause << " " << work;
            pass(3);
        }
}

TEST_F(Recharging, TheTimeAsAVipIsThatOfTheNotice)
{
    // Logged in 100 seconds ago, at ten million ticks a second. Of the 3600 in the notice, the 600
    // of mLoadtime and these 100 are taken off, which leaves 2900; the tolerance of one covers the
    // clock moving on during the test.
    TimerManager::LoginTime = Clock::utcTicks() - 100 * int64_t(10'000'000);
    hero().mLoadtime = 600;
    reply(Id::cNotifyVipChange, 3600, 2);
    EXPECT_NEAR(VIPData::VIPTIME, 2900, 1);
    EXPECT_EQ(read("vipLvl"), "黄金VIP");
}

TEST_F(Recharging, EachYuanAlsoBringsTokens)
{
    constexpr int32_t tokens = 19035;
    // Credits grade 2 directly, without the till. It costs 30 yuan, so each yuan brings 100
    // tokens.
    part<sandbox::TillServer>().credit(session(), 2);
    EXPECT_EQ(held(tokens), 3000);
}

}
