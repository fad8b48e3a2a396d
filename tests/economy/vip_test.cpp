/*
 * Plays the VIP, membership and card windows, mostly against a sandbox server whose state the
 * tests read and change directly. An action on a window travels to the server and back within the
 * frames that follow it, after which both the server's counts and the texts on the screen are
 * compared. Some tests silence the server and send its messages by hand, to hold an answer back or
 * to give it an exact content. Several repeat a click before an answer can arrive, or change the
 * state while a question is open, to show that nothing is paid or given twice.
 */
#include "core/events/event_ids.h"
#include "economy/cards/month_cards.h"
#include "economy/cards/privilege_card.h"
#include "economy/vip/buy_vip_panel.h"
#include "economy/vip/legend_panel.h"
#include "economy/vip/vip_data.h"
#include "economy/vip/vip_level_types.h"
#include "economy/vip/vip_rows.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "messages/PrivilegeCard.h"
#include "messages/PushPanelNamespace.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/Vipwindow.h"
#include "protocol/records/item_def.h"
#include "sandbox/economy/shop_server.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/economy/vip_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/vip_levelDB.h"
#include "tables/vipuiDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using sandbox::ItemType::diamonds;

namespace {

struct Vip : Playing {
    // Opens a window by the number of its function, as the game's own links do, and lets 20 frames
    // pass for it to load and for the server to answer. The result is whatever page of this type
    // is on the screen afterwards.
    template<class Page>
    static Ref<Page> visit(int32_t function)
    {
        SystemOpenUtil::OpenPanel(function);
        frames(20);
        return shown<Page>();
    }
    // Counts what the server holds for the role and not what the client shows, so a change proves
    // that the server has really taken or given something.
    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    // Credits a payment at the sandbox's till, past the buttons and the payment kit. The frames
    // let the news of it reach the windows.
    void pay(int32_t grade) const
    {
        part<sandbox::TillServer>().credit(session(), grade);
        frames(10);
    }
    // Begins a new day on the server for this session, which renews daily awards and counts
    // memberships down, then lets the client hear of it.
    void nextDay() const
    {
        part<sandbox::CalendarServer>().beginDay(session());
        frames(10);
    }
};

TEST_F(Vip, AMembershipIsBoughtOnceAndClaimedOnceADay)
{
    visit<VIPLevelTypePanelData>(1220);
    tap("viplevelpanel/中级会员");
    // Taken before the purchase: the price of 300 and the award of 3 pills are both checked
    // against these counts.
    const int64_t purse = held(diamonds), pills = held(4002);
    tap("active_btn");
    frames();
    EXPECT_EQ(read("content_lbl"), "是否花费300钻石开通会员？");
    tap("确定");
    frames(10);
    EXPECT_EQ(held(diamonds), purse - 300);
    EXPECT_EQ(read(shown<VIPLevelTypePanelData>()->time_lbl->node()), "剩余30天");
    // Three claims within one frame, before any answer has come. The pills may grow by 3 and not
    // by 9.
    for (int i = 0; i < 3; ++i)
        shown<VIPLevelTypePanelData>()->ActiveClick();
    frames(10);
    EXPECT_EQ(held(4002), pills + 3);
    EXPECT_EQ(read("active_btn"), "今日已领取");
}

// He may buy a membership or a card on another device while the question is open on this one.
TEST_F(Vip, WhatHasBeenBoughtMeanwhileIsNotBoughtAgain)
{
    auto& vip = session().role->state<sandbox::VipServer::Vip>();
    const int64_t purse = held(diamonds);
    visit<VIPLevelTypePanelData>(1220);
    tap("viplevelpanel/中级会员");
    tap("active_btn");
    frames();
    // Key 2 is the middle membership that the open question is about. Writing the days into the
    // server's state and telling the client stands for a purchase made elsewhere, with no diamonds
    // taken here.
    vip.days[2] = 30;
    part<sandbox::VipServer>().tell(session());
    frames();
    // Agreeing to the outdated question must leave the purse alone, and no further question may
    // open in its place.
    tap("commtip/确定");
    frames(10);
    EXPECT_EQ(held(diamonds), purse);
    EXPECT_FALSE(shown("commtip/content_lbl"));

    visit<VIPPrivilegeCardPanelData>(1008604)->GotoClick();
    frames();
    const auto card = make<PrivilegeCard::S_C_UpdateData>();
    card->data = make<PrivilegeCard::PrivilegeCardNode>();
    card->data->nId = 1;
    // Thirty days in seconds, 2592000, so the card counts as active by the time he agrees to buy
    // it.
    card->data->nActTime = 30 * 86400;
    replyToWindow(122, 2, card);
    tap("commtip/确定");
    frames(10);
    EXPECT_EQ(held(diamonds), purse);
    EXPECT_FALSE(shown("commtip/content_lbl"));
}

// While the question is open, the answer to his claim of the daily award may come late.
TEST_F(Vip, ARenewalIsPaidOnceThoughAnAnswerComesWhileHeIsAsked)
{
    // Takes the place of the payment call and records it, so the payments asked for can be counted
    // without a payment kit.
    const auto payments = replace("GameSdkManager", "SDK_Pay");
    int32_t& days = session().role->state<sandbox::VipServer::Vip>().days[3];
    days = 5;
    const Ref<VIPLevelTypePanelData> page = visit<VIPLevelTypePanelData>(1220);
    tap("viplevelpanel/高级会员");
    // In the first round the answer changes nothing, the 5 days stay, and agreeing must still ask
    // for a payment. In the second the days rise from 5 to 35 while he is asked, so the renewal
    // has already happened and agreeing must not pay again. The count is therefore 1 after both
    // rounds.
    for (const int32_t bought : {0, 30}) {
        page->ClickBuyAgain();
        frames();
        days += bought;
        part<sandbox::VipServer>().tell(session());
        frames();
        tap("commtip/确定");
        pass(3);
        EXPECT_EQ(payments->made.size(), 1);
    }
}

TEST_F(Vip, AnyPaymentBringsTheFirstMembershipForGood)
{
    constexpr int32_t monthCard = 1011, ordinary = 1;
    const auto& days = session().role->state<sandbox::VipServer::Vip>().days;
    pay(monthCard);
    nextDay();
    // The membership with key 1 is the sole entry, and its -1 stands for no end: the day that has
    // passed hasn't counted it down.
    EXPECT_THAT(days, testing::ElementsAre(testing::Pair(ordinary, -1)));
}

TEST_F(Vip, AMembershipGivesItsAwardEachDayUntilItRunsOut)
{
    auto& vip = session().role->state<sandbox::VipServer::Vip>();
    // The first membership never ends, and the second has two days left. It gives its award on
    // both days and runs out when the second of them is over.
    vip.days = {{1, -1}, {2, 2}};
    part<sandbox::VipServer>().tell(session());
    const int64_t pills = held(4002);
    for (int32_t day = 1; day <= 2; ++day) {
        visit<VIPLevelTypePanelData>(1220);
        tap("viplevelpanel/中级会员");
        tap("active_btn");
        frames(10);
        // The award is 3 pills a day, so the sum grows to 3 and then to 6. A claim lost or doubled
        // on either day would show.
        EXPECT_EQ(held(4002), pills + 3 * day);
        EXPECT_TRUE(shown("active_btn/ClaimedStamp"));
        tap("viplevelpanel/高级会员");  // a membership that he doesn't have
        EXPECT_FALSE(shown("active_btn/ClaimedStamp"));
        // The warning belongs to the day after the last one, so it must not appear while the
        // membership still runs, not even on its final day.
        EXPECT_FALSE(shown("vipalertpanel"));
        nextDay();
    }
    tap("vipalertpanel/取消");
    frames(10);
    EXPECT_FALSE(shown("vipalertpanel"));
    nextDay();
    EXPECT_FALSE(shown("vipalertpanel")) << "it is told once, and the other one is for good";
}

TEST_F(Vip, TheGradeThatABeginnerIsLentIsTakenBack)
{
    enum { OfVip = 2, HasEnded = 2 };
    const auto news = make<PushPanelNamespace::PushModel>();
    news->nFunc = OfVip;
    news->nType = HasEnded;
    replyToWindow(67, 2, news);
    // The notice has to travel and open its window first, hence the seconds before the check and
    // again after the button.
    pass(2);
    EXPECT_TRUE(shown("LostVipObj"));
    tap("shizhuangvip/知道了");
    pass(2);
    EXPECT_FALSE(shown("shizhuangvip"));
}

TEST_F(Vip, WhatIsTappedBeforeTheAnswerShowsWithIt)
{
    silenceServer();
    const Ref<VIPLevelTypePanelData> page = visit<VIPLevelTypePanelData>(1220);
    // He chooses a membership while the page has no data. The choice must be kept, because the
    // answer below is shown for this one.
    tap("viplevelpanel/高级会员");
    // Without data there is no price to ask about, so the click must not open a question.
    page->ActiveClick();
    EXPECT_FALSE(shown("content_lbl"));
    const auto info = make<Vipwindow::s_c_vip_level_info_res>();
    info->commonInfo = make<Vipwindow::VipGradeInfo>();
    info->levelList.add(make<Vipwindow::VipLevelInfo>());
    // The answer tells of the advanced membership alone, the one already chosen, so its button and
    // price can show at once.
    info->levelList[0]->nType = Vipwindow::enAdvanced;
    EXPECT_FALSE(shown("active_btn"));
    replyToWindow(13, 1, info);
    EXPECT_TRUE(shown("active_btn"));
    EXPECT_EQ(read("active_btn"), "购买");
    EXPECT_EQ(read("activeTips_lbl"), "￥68");
}

TEST_F(Vip, AGradesAwardAndGiftAreForThoseWhoReachedIt)
{
    const Ref<LegendPanelData> page = visit<LegendPanelData>(1222);
    // No grade has been reached yet, so claiming must not even send a request.
    page->ClickGetAwardBtn();
    page->BuyClick();
    EXPECT_TRUE(requests("vip", 105).empty());
    pay(2);  // this payment of 30 yuan brings the second VIP grade
    const int64_t stones = held(1170);
    page->ClickGetAwardBtn();
    frames(10);
    // The next award to claim is in sight.
    EXPECT_EQ(read("legendpanel/grade_lbl"), "黄金VIP奖励");

    // He buys the gift that the question names, though he has chosen another grade meanwhile.
    tap("legendpanel/buy_btn");
    frames();
    // Chooses another row while the question is open. The request must still carry grade 2, the
    // one he was asked about.
    shownRows<LegendVIPItemData>(shown<LegendPanelData>()->item_grid)[0]->ClickItem();
    tap("确定");
    frames(10);
    EXPECT_EQ(sent<Vipwindow::c_s_vip_buy_grade_award_req>("vip", 107)->grade, 2);
    EXPECT_EQ(held(1170), stones);
}

TEST_F(Vip, EachGradeOpensTheSlotsThatItPromises)
{
    using InterMsg::InterItemDef;
    // The payments add up, since the loop stays with one role: the last pair, 30 and 190, is what
    // he has after all three payments and not what the last one brings by itself.
    for (const auto& [payment, ofBag, ofDepot] :
         {std::tuple(1, 20, 0), std::tuple(2, 20, 20), std::tuple(4, 30, 190)}) {
        pay(payment);
        EXPECT_EQ(std::pair(hero().mBagSlotAdd, hero().mDepotSlotAdd), std::pair(ofBag, ofDepot));
    }
    // With the slots of the last step added, the number of open slots reaches the full size of
    // both the bag and the depot.
    EXPECT_EQ(InterItemDef::GetBagSlotNum(), InterItemDef::BagSize());
    EXPECT_EQ(InterItemDef::GetDepotSlotNum(), InterItemDef::DepotSize());
}

TEST_F(Vip, EachListChoosesTheFirstGradeToClaim)
{
    silenceServer();
    const Ref<LegendPanelData> page = visit<LegendPanelData>(1222);
    row(JsonDB::vipuiDBDict, 300)._sprite_name = "";
    row(JsonDB::vipuiDBDict, 300)._buy_cost = "";
    // Sends an answer in which one grade has an award to claim, state 1, and returns the heading
    // of the grade that the page then chooses.
    const auto tell = [this](int32_t toClaim) {
        const auto awards = make<Vipwindow::s_c_vip_grade_award_Info_res>();
        awards->commonInfo = make<Vipwindow::VipGradeInfo>();
        awards->stateList.add(make<Vipwindow::GradeAwardInfo>());
        awards->stateList.back()->nGrade = toClaim;
        awards->stateList.back()->nState = 1;
        replyToWindow(13, 4, awards);
        return read("legendpanel/grade_lbl");
    };
    EXPECT_EQ(tell(2), "黄金VIP奖励");
    EXPECT_TRUE(page->left_tex->mainTexture());
    EXPECT_NE(read("price_lbl"), "");
    // The same widgets now serve another grade, so the picture and the price drawn for the
    // previous one must be cleared and not merely left as they were.
    EXPECT_EQ(tell(3), "钻石VIP奖励");
    EXPECT_FALSE(page->left_tex->mainTexture()) << "it has none";
    EXPECT_EQ(read("price_lbl"), "");
}

TEST_F(Vip, ALentGradeShowsItsTimeInThePlaceOfItsAward)
{
    silenceServer();
    visit<LegendPanelData>(1222);
    const auto loan = make<Vipwindow::S_C_Free_vip_Grade_Info>();
    loan->nIndex = 1;
    // In seconds: 90 reads as 00:01:30.
    loan->nRemainTime = 90;
    replyToWindow(13, 5, loan);
    EXPECT_EQ(read("free_btn"), "体验中 00:01:30");
    EXPECT_FALSE(shown("legendpanel/get_btn"));
    // One second more than the loan lasts. The page must bring the award's button back by its own
    // clock, as no further message comes.
    pass(91);
    EXPECT_TRUE(shown("legendpanel/get_btn"));
}

TEST_F(Vip, APrivilegeCardIsActivatedAndItsAwardsAreClaimed)
{
    const Ref<VIPPrivilegeCardPanelData> page = visit<VIPPrivilegeCardPanelData>(1008604);
    // The card isn't active yet, so the claim must stop on the client and send nothing.
    page->DailyAwardGetClick();
    EXPECT_TRUE(requests("PrivilegeCard", 101).empty());
    const int64_t purse = held(diamonds), stones = held(5001);
    page->GotoClick();
    frames();
    tap("确定");
    frames(10);
    EXPECT_EQ(held(diamonds), purse - 680);
    // The client's value and the rate that the server applies are kept apart, so both are checked:
    // if they differed, he would see one price and pay another.
    EXPECT_EQ(Global::GetPrivilegeValue(PrivilegeType(1)), 9000);
    EXPECT_EQ(session().role->state<sandbox::ShopServer::Discount>().rate, 9000);
    page->ActiveAwardGetClick();
    // The second click comes before the answer to the first, and the 5 stones may be given just
    // once.
    page->ActiveAwardGetClick();
    frames(10);
    EXPECT_EQ(held(5001), stones + 5);

    // News of another card changes nothing here.
    const auto other = make<PrivilegeCard::S_C_UpdateData>();
    other->data = make<PrivilegeCard::PrivilegeCardNode>();
    other->data->nId = 2;
    replyToWindow(122, 2, other);
    EXPECT_EQ(read("vipprivilegecardpanel/time_lbl"), "剩余30天");
}

TEST_F(Vip, MonthCardsComeInTheOrderOfTheirIds)
{
    const Ref<YueKaData> panel = visit<YueKaData>(1128);
    EXPECT_EQ(panel->yueka1->id(), 1011);
    EXPECT_EQ(panel->yueka2->id(), 1012);
    pay(1011);
    EXPECT_EQ(read(panel->yueka1->time_lbl->node()), "剩余30天");
    const int64_t purse = held(diamonds);
    panel->yueka1->Click();
    // Again two clicks in one frame, for a single award of 50 diamonds.
    panel->yueka1->Click();
    frames(10);
    EXPECT_EQ(held(diamonds), purse + 50);
    EXPECT_EQ(read(panel->yueka1->button_lbl->node()), "已领取");
}

TEST_F(Vip, ADragTurnsTheInvitationsPages)
{
    const Ref<VIPData> view = open<VIPData>("vippanel");
    const auto drag = view->node()->below<VipDrag>(true);
    // This drag to the left leaves the first page in place; the further one of -0.6 brings the
    // second.
    drag->OnDrag({-0.5f, 0});
    EXPECT_TRUE(shown("VIPTip"));
    drag->OnDrag({-0.6f, 0});
    EXPECT_FALSE(shown("VIPTip"));
    EXPECT_TRUE(shown("TipPanel"));
    view->Cancel_Click();
    frames();
    EXPECT_FALSE(shown("vippanel"));
}

TEST_F(Vip, RowsDrawDigitsAndNameTheStateOfACard)
{
    const auto grade = open<VIP3DDownItemData>("vipgraderow");
    // Each digit has a sprite of its own, so 12 takes v1 and v2, and the third sprite, left
    // without a digit, must be hidden.
    grade->SetLevel(12);
    EXPECT_EQ(grade->spriteLevelList[0]->spriteName(), "v1");
    EXPECT_EQ(grade->spriteLevelList[1]->spriteName(), "v2");
    EXPECT_FALSE(grade->spriteLevelList[2]->node()->active());

    const auto row = open<VIP3DRechargeItemData>("viprechargerow");
    const auto card = make<RechargePanelNamespace::NotifyYueKa>();
    card->nID = 1011;
    // State 0 offers the price, 1 the claim and 2 says that today's award is taken. A count as
    // large as 20000 days is worded as lasting for good, while 3 is written out.
    for (const auto& [state, days, says] : {std::tuple(0, 0, "尚未购买/30元"),
                                            {1, 20000, "永久有效/领取"},
                                            {2, 3, "剩余3天/已领取"}}) {
        card->nState = state;
        card->leftTime = days;
        row->InitYueKaInfo(card);
        EXPECT_EQ(row->labelYueKaDay->text() + "/" + row->labelPrice->text(), says);
    }
}

TEST_F(Vip, TheQuestionBecomesAWordForWhoHasTooLittle)
{
    // Leaves him exactly 679 diamonds, one less than the price of 680, to test the edge of what is
    // enough.
    part<sandbox::BelongingsServer>().subtract(session(), diamonds, held(diamonds) - 679);
    frames();
    MsgDispatch::SendMsg(LocalMsgType::BUYVIPPANEL, 2, true);
    frames();
    tap("buyvip/buy_btn");
    EXPECT_EQ(read("buyvip/mLabel"), "成为VIP需要680钻石");
    // The first tap has turned the question into a statement of the price, so the second has
    // nothing to buy and just closes the window.
    tap("buyvip/buy_btn");
    frames();
    EXPECT_FALSE(shown("buyvip"));
}

}
