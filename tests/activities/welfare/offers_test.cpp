/*
 * Plays the panels of offers, investment plans, funds and red packets against hand-made server
 * answers and checks what they show, send and pay. A typical test opens a panel, calls
 * silenceServer(), feeds messages in through replyToWindow() or talk(), and then taps widgets that
 * it finds by name. Outgoing messages gather in a record that sent() and requests() read and
 * empty, so a bare requests() before a tap throws away what came earlier. Where a tap would pay or
 * open another panel, replace() must come before it, so that the call is recorded and can be
 * checked. The table rows that a test needs are mostly set before the panel opens.
 */
#include "activities/welfare/investment/investments.h"
#include "activities/welfare/investment/seven_day_investment.h"
#include "activities/welfare/offers/red_packets.h"
#include "activities/welfare/offers/rush_purchase.h"
#include "activities/welfare/offers/suit_offer.h"
#include "activities/welfare/offers/token_ladder.h"
#include "activities/welfare/offers/tomorrow_gift.h"
#include "activities/welfare/talks/event_page.h"
#include "activities/welfare/talks/funds.h"
#include "activities/welfare/talks/recharge_activities.h"
#include "activities/welfare/talks/seven_day_shells.h"
#include "core/ask_game.h"
#include "economy/fashion/super_fashion.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"
#include "guides/new_player_tips_data.h"
#include "messages/DaiBiFuLi.h"
#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "messages/Misc.h"
#include "messages/SevenDayPacket.h"
#include "sandbox/activities/welfare/offer_server.h"
#include "sandbox/activities/welfare/seven_day_logic.h"
#include "settings/functions/system_open_util.h"
#include "tables/DaiBiFuLiDB.h"
#include "tables/bigdealDB.h"
#include "tables/chaojishizhuangDB.h"
#include "tests/kit/guides.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace GameActivity;
using testing::Each;
using testing::ElementsAre;

// Builds the messages that several tests share. An activity is known by its id throughout: the
// list gives it a button, the page gives it steps, and a claim names it again.
struct Offers : Playing {
    // Sends the list of activities, which has to come before any page of them. Each gets a script
    // name made of "System" and its id, and a claim from the investment panel is addressed to that
    // name: activity 5 is asked through "System5".
    void tellActivities(std::initializer_list<int32_t> ids)
    {
        const auto list = make<NotifyActivitybt>();
        for (const int32_t id : ids) {
            list->btList.add(make<NotifybtInfo>());
            list->btList.back()->strLua = "System" + std::to_string(id);
            list->btList.back()->btID = id;
            list->btList.back()->btPic = "";
        }
        replyToWindow(61, 1, list);
    }
    // Builds one step of a plan. The number is both the day in the text and the nSubID by which
    // claims and changes name the step; the tests use number 0 for buying the plan itself. State 1
    // is ready to claim and 2 is claimed. Price and coin are the same for all, so a test that
    // needs another coin changes it afterwards.
    static Ref<NotifyRewardInfo> step(int32_t number, int32_t state)
    {
        const auto told = make<NotifyRewardInfo>();
        told->despText = "day " + std::to_string(number) + ",gains";
        told->coinType = "1";
        told->coinNum = "68";
        told->changeInfo = make<NotifyActivityChange>();
        told->changeInfo->nSubID = number;
        told->changeInfo->nState = state;
        return told;
    }
    // Wraps steps into the page of one activity. The steps keep the order in which they are given,
    // so that a test can check how a panel sorts them, and an empty list makes a page without any
    // step.
    static Ref<NotifyPanelInfo> page(int32_t activity, const List<Ref<NotifyRewardInfo>>& steps)
    {
        const auto told = make<NotifyPanelInfo>();
        told->nInfo = make<NotifyActivityInfo>();
        told->nInfo->nID = activity;
        told->rewardInfo = steps;
        return told;
    }
    // Sends a talk as one raw text. Separators such as #, $ and _ are left in it, because
    // splitting them is the work of the panel under test.
    void talk(int32_t window, int32_t talk, const Text& words)
    {
        reply(Id::cResNPCTalkWindow, int32_t(0), window, talk, words);
    }
    // Returns what is sent by two quick taps on a widget.
    Lines sentByTapping(const Text& widget)
    {
        requests();
        tap(widget);
        // The first tap may already have closed the panel, so the widget is looked up again and
        // tapped a second time only if it is still there. Frames are run explicitly only after
        // both taps, which makes them as quick as an impatient finger.
        if (const Ref<Node> again = shown(widget))
            tap(again);
        frames();
        return sent();
    }
};

// Each case tells a ladder of a single reward, that of level 2, and checks the caption, the claim
// and the notice. Without the privilege the free state decides in these cases; with it the extra
// state does: 0 is refused, 1 is claimed, 2 was claimed before, and the unknown 9 is treated like
// 0.
TEST_F(Offers, TheLaddersButtonGoesByTheLevelAndThePrivilege)
{
    empty(JsonDB::DaiBiFuLiDBDict);
    for (int32_t id = 1; id <= 4; ++id) {
        row(JsonDB::DaiBiFuLiDBDict, id)._id = id;
        row(JsonDB::DaiBiFuLiDBDict, id)._buyPrice = 30;
    }
    open<TokenFuLiPanelData>("tokenfulipanel");
    silenceServer();
    const struct {
        int32_t isPrivileged, freeState, extraState;
        const char* button;
        bool isClaimed;       // whether a tap claims the reward
        const char* refusal;  // the notice that comes instead, or none
    } cases[] = {
        {0, 0, 0, "免费领取", false, "等级不足，无法领取"},
        {0, 1, 0, "免费领取", true, ""},
        {0, 2, 0, "特权领取", false, ""},  // he is asked whether to buy the privilege
        {1, 1, 0, "一键领取", false, "等级不足，无法领取"},
        {1, 2, 1, "一键领取", true, ""},
        {1, 2, 2, "已领取", false, "奖励已经领取"},
        {1, 2, 9, "一键领取", false, "等级不足，无法领取"},
    };
    for (const auto& [isPrivileged, freeState, extraState, button, isClaimed, refusal] : cases) {
        const auto ladder = make<DaiBiFuLi::S_C_PanelData>();
        ladder->nBuyFlag = isPrivileged;
        ladder->list.add(make<DaiBiFuLi::AwardsData>());
        ladder->list.back()->nId = 2;
        ladder->list.back()->nFreeState = freeState;
        ladder->list.back()->nExtraState = extraState;
        replyToWindow(1014, 1, ladder);
        EXPECT_EQ(read("2/btnName_lbl"), button);
        // Listening begins anew in each case, so that a notice of the case before can't be counted
        // again.
        const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
        requests();
        tap("2/btnBg_spr");
        frames();
        EXPECT_EQ(requests("DaiBiFuLi", 101).size(), isClaimed ? 1 : 0) << button;
        // The answer repeats the reward as the ladder told it, and it is sent only in the cases
        // where a claim has gone out.
        const auto claimed = make<DaiBiFuLi::S_C_GetAwardsSucc>();
        claimed->awardsData = ladder->list.back();
        if (isClaimed)
            replyToWindow(1014, 2, claimed);
        // The dereference asks whether the refusal has a first character. Without one, hearing any
        // notice at all fails the case.
        EXPECT_EQ(texts(notices), *refusal ? Lines{refusal} : Lines{});
        // The case {0, 2, 0} leaves its question about the privilege open. It has to be dismissed,
        // since the next case taps the same button again.
        if (shown("取消"))
            tap("取消");
        frames();
    }
}

// The first answer scrolls the list to the reward that can be claimed. Later answers leave the
// list alone, even after the hero has gained a level, until a payment makes the next answer scroll
// once more.
TEST_F(Offers, TheLadderBeginsAtTheFirstRewardAndThenStaysWhereHeReads)
{
    empty(JsonDB::DaiBiFuLiDBDict);
    // Twenty rows make the list so long that rewards 8 and 9 don't stand where the list begins;
    // otherwise scrolling to them couldn't be told from staying.
    for (int32_t id = 1; id <= 20; ++id)
        row(JsonDB::DaiBiFuLiDBDict, id)._id = id;
    open<TokenFuLiPanelData>("tokenfulipanel");
    silenceServer();
    const auto tellReward = [this](int32_t level) {
        constexpr int32_t toClaim = 1;
        const auto ladder = make<DaiBiFuLi::S_C_PanelData>();
        ladder->list.add(make<DaiBiFuLi::AwardsData>());
        ladder->list.back()->nId = level;
        ladder->list.back()->nFreeState = toClaim;
        replyToWindow(1014, 1, ladder);
    };
    tellReward(8);
    EXPECT_TRUE(shown("8/btnBg_spr"));
    const Ref<ScrollView> list = shown<TokenFuLiPanelData>()->itemSV_sv;
    // Takes the list away from the reward to which the panel has just scrolled. If the panel
    // scrolled by itself again, the position would differ from the one noted here, as the last
    // expectation shows.
    list->resetPosition();
    const Vec3 place = list->node()->localPosition();
    reachLevel(hero().mLevel + 1);
    tellReward(9);
    EXPECT_EQ(list->node()->localPosition(), place);
    replyToWindow(65, 4);  // tells that he has paid
    tellReward(9);
    EXPECT_NE(list->node()->localPosition(), place);
}

TEST_F(Offers, TheGuideToTheSuitLeadsOnToTheLaddersSecondReward)
{
    silenceServer();
    // Sets where the suit's button leads. The guide goes on only if the tap opens the ladder,
    // which its third step, 13371003, points into; the next test leaves this row as it is and sees
    // the guide end.
    row(JsonDB::chaojishizhuangDBDict, 1)._tiaozhuanyemian = "133708";
    const auto guide = beginGuide("13371001|13371002|13371003|13371004", 133710);
    pass(2);
    tap(shown("chaojishizhuangpanel")->below<ChaoJiShiZhuangItemData>()->btn_bg->node());
    frames();
    const auto ladder = make<DaiBiFuLi::S_C_PanelData>();
    for (int32_t level = 1; level <= 12; ++level) {
        ladder->list.add(make<DaiBiFuLi::AwardsData>());
        ladder->list.back()->nId = level;
        // Level 1 is already claimed and the others are ready, so the second reward is the first
        // one that the guide can point at.
        ladder->list.back()->nFreeState = level == 1 ? 2 : 1;
    }
    replyToWindow(1014, 1, ladder);
    pass(1.5);
    // Stops the test if the guide stands at another step, because the target that is read below
    // would then say nothing about the ladder.
    ASSERT_EQ(guide->guideStep, 13371003);
    EXPECT_EQ(guide->allBtnDic.at(13371003)->target, shown("2/btnBg_spr"));
}

// Begins like the test above but keeps the table's own target for the suit's button, so the third
// step doesn't find its window open. The check for closed windows then has to end the guide
// instead of leaving it waiting.
TEST_F(Offers, AGuideToTheSuitThatLeadsElsewhereEnds)
{
    silenceServer();
    const auto guide = beginGuide("13371001|13371002|13371003|13371004", 133710);
    pass(2);
    tap(shown("chaojishizhuangpanel")->below<ChaoJiShiZhuangItemData>()->btn_bg->node());
    pass(2);
    Game::endGuideOfClosedWindow();
    EXPECT_FALSE(guide->isGuiding);
}

// Every level has two strips of rewards that can be scrolled sideways. Refreshing a level after a
// claim must leave them where they were, while a row that is used again for another level has to
// show its strips from the start.
TEST_F(Offers, OnlyAnotherLevelsRewardsBeginAtTheirStart)
{
    empty(JsonDB::DaiBiFuLiDBDict);
    for (int32_t id = 1; id <= 20; ++id) {
        row(JsonDB::DaiBiFuLiDBDict, id)._id = id;
        row(JsonDB::DaiBiFuLiDBDict, id)._freeAwards = "1170;1|1170;2|1170;3|1170;4|1170;5";
        row(JsonDB::DaiBiFuLiDBDict, id)._buyAwards = "1170;1|1170;2|1170;3|1170;4|1170;5";
    }
    const auto panel = open<TokenFuLiPanelData>("tokenfulipanel");
    silenceServer();
    // Collects the strips of the row widgets that exist now. The panel uses these same widgets for
    // other levels when the list scrolls, so the handles stay good for both checks.
    const List<Ref<Grid>> strips;
    for (const auto& level : panel->node()->allBelow<TokenFuLiItemData>()) {
        strips.add(level->freeAwardGrid_grid);
        strips.add(level->awardGrid_grid);
    }
    moveLists(strips);
    const auto claimed = make<DaiBiFuLi::S_C_GetAwardsSucc>();
    claimed->awardsData = make<DaiBiFuLi::AwardsData>();
    claimed->awardsData->nId = 1;
    replyToWindow(1014, 2, claimed);
    EXPECT_THAT(waysOf(strips), Each(Vec2(50, 0)));
    // Scrolls to the far end of the twenty levels, so that every row widget collected above gets
    // another level and has to put its strips back to zero.
    panel->itemSV_sv->setOffset({0, 1});
    frames();
    EXPECT_THAT(waysOf(strips), Each(Vec2()));
}

// The offer has two parts that the messages tell apart by nType: 1 is the suit, which is paid for
// and then claimed, and 2 is the free box. The suit's button goes from the price to a claim only
// when the server reports state 1 for it.
TEST_F(Offers, ASuitIsPaidForThenClaimedAndItsBoxIsFree)
{
    const auto pay = replace("GameSdkManager", "SDK_Pay");
    silenceServer();
    open<ZzzgPanelData>("zzzgpanel");
    EXPECT_FALSE(shown("zzzgpanel/buy_btn"));  // nothing is known yet
    const auto offer = make<GameActivity2::S_C_PerferpDirectPurchasingPanel>();
    // No field that is set here holds the 88 that the button shows, so the panel has to find the
    // price through these ids.
    offer->nSuitId = 201;
    offer->nRechargeId = 72;
    offer->nFreeRewardState = 1;
    offer->nCountdown = 3;
    replyToWindow(61, 153, offer);
    EXPECT_EQ(read("buyBtn_lbl"), "￥88购买");
    tap("zzzgpanel/buy_btn");
    frames();
    EXPECT_EQ(pay->made.size(), 1);
    // Four seconds outlast the countdown of three, yet the label still reads one second: it stops
    // at 00:01 and never gets to zero here.
    pass(4);
    EXPECT_EQ(read("time_lbl"), "剩余时间：00:01");

    requests();
    tap("boxClick_btn");
    frames();
    EXPECT_EQ(sent<GameActivity2::C_S_ClickButton>("GameActivity", 1045)->nType, 2);
    const auto change = make<GameActivity2::S_C_ClickButton>();
    change->nType = 2;
    change->nState = 2;
    replyToWindow(61, 154, change);
    EXPECT_TRUE(shown("boxHasGet_go"));
    change->nType = 1;
    change->nState = 1;
    replyToWindow(61, 154, change);
    EXPECT_EQ(read("buyBtn_lbl"), "领取");
    // A type that is neither the suit nor the box has to be taken without harm to the panel; the
    // test ends right after it.
    change->nType = 77;
    replyToWindow(61, 154, change);
}

TEST_F(Offers, RedPacketsLeadToTheShopOrAreTaken)
{
    // Opens the panel and answers its question. Without a state the answer has no nButton at all,
    // and the panel must then keep its button hidden.
    const auto open = [&](std::optional<int32_t> state) {
        UIManager::Open("qitianhongbao");
        const auto info = make<SevenDayPacket::PanelInfo>();
        info->tabDiamond = {20, -1};
        if (state) {
            info->nButton = make<SevenDayPacket::ButtonState>();
            info->nButton->nState = *state;
        }
        replyToWindow(75, 1, info);
    };
    // Announces function 10011 with a final 1, which means that it is open; the investment tests
    // announce 10016 in the same way before they open its panel.
    reply(Id::cNotifyWindowIcon, int32_t(1), int32_t(10011), int32_t(1));
    silenceServer();
    open({});
    EXPECT_EQ(read("daypacket/num"), "20");
    EXPECT_FALSE(shown("go_Btn_btn"));
    replyToWindow(75, 2);  // a reply without a state
    EXPECT_TRUE(shown("qitianhongbao"));
    requests();
    passMidnight();
    EXPECT_EQ(requests("SevenDayRedPacket", 100).size(), 1);
    open(2);
    const auto state = make<SevenDayPacket::ButtonState>();
    state->nState = 2;
    // State 2 comes back twice, which means that the packet is still to be taken. Each round then
    // has to send exactly one request for two quick taps, and the answer has to free the button
    // for the next round.
    for (int32_t refusal = 0; refusal < 2; ++refusal) {
        EXPECT_EQ(sentByTapping("go_Btn_btn"), Lines{"SevenDayRedPacket 200 "});
        replyToWindow(75, 2, state);
    }
    // Any answer that no longer says 2 ends the matter: with 7 the panel closes by itself.
    state->nState = 7;
    replyToWindow(75, 2, state);
    EXPECT_FALSE(shown("qitianhongbao"));
    // In state 1 the button doesn't ask the server but opens function 1157. Only the start of the
    // recorded call is compared, since further arguments may follow the id.
    const auto opened = replace("SystemOpenUtil", "OpenPanel");
    open(1);
    tap("go_Btn_btn");
    frames();
    EXPECT_THAT(opened->made, ElementsAre(testing::StartsWith("1157")));
}

// Runs against the sandbox server, which isn't silenced here. The seven packets add up to 20 + 40
// + 60 + 60 + 80 + 80 + 120 = 460, shown at the first opening; the tap closes the finished week,
// and the second opening counts from 0.
TEST_F(Offers, ANewWeekOfRedPacketsBeginsOnceTheLastWasTaken)
{
    session().role->state<sandbox::RedPacketServer::Packets>() = {
        .diamonds = {20, 40, 60, 60, 80, 80, 120}, .isOver = true};
    for (const char* gathered : {"460", "0"}) {
        UIManager::Open("qitianhongbao");
        pass(0.5);
        EXPECT_EQ(read("leijinum_lbl"), gathered);
        tap("go_Btn_btn");
        pass(0.5);
        EXPECT_FALSE(shown("qitianhongbao"));
    }
}

TEST_F(Offers, TheRushShowsItsOwnGoodsOnly)
{
    open<xsqgpanelData>("xsqgpanel");
    silenceServer();
    constexpr int32_t unnamed = 0;
    // Tells one article, number 5, at the given prices. An activity of 0 clears the id from the
    // page, and such a page counts as one for the panel that is open.
    const auto tell = [&](int32_t activity, int32_t price, int32_t oldPrice) {
        const auto rush = page(activity, {});
        if (activity == unnamed)
            rush->nInfo->nID.clear();
        rush->goodInfo = make<NotifyGoodInfo>();
        rush->goodInfo->goodList.add(make<NotifyGoodCount>());
        rush->goodInfo->goodList.back()->nID = 5;
        rush->goodInfo->goodList.back()->nItemID = 4001;
        rush->goodInfo->goodList.back()->nPrice = price;
        rush->goodInfo->goodList.back()->nOriPrice = oldPrice;
        replyToWindow(61, 2, rush);
    };
    tell(20002, 28, 100);
    // 28 of 100 is 2.8 tenths of the old price, which the label rounds to 3.
    EXPECT_EQ(read("5/discount_lbl"), "3折");
    // 20003 is a different activity, so its page must not touch this panel: the price stays 28 and
    // doesn't become 50.
    tell(20003, 50, 100);
    EXPECT_EQ(read("5/nowPric_lbl"), "28");
    tell(unnamed, 60, 100);
    EXPECT_EQ(read("5/nowPric_lbl"), "60");
    // With an old price of 0 there is no ratio to work out, so the discount label has to vanish.
    tell(20002, 50, 0);
    EXPECT_FALSE(shown("5/discount_lbl"));
    const auto sold = make<NotifyGoodCount>();
    replyToWindow(61, 5, sold);  // this reply names no goods
    sold->nID = 5;
    sold->nPrice = 70;
    replyToWindow(61, 5, sold);
    EXPECT_EQ(read("5/nowPric_lbl"), "70");
}

TEST_F(Offers, APlanIsBoughtAndItsStepsAreClaimedFromItsOwnSystem)
{
    reply(Id::cNotifyWindowIcon, int32_t(1), int32_t(10016), int32_t(1));
    silenceServer();
    requests();
    SystemOpenUtil::OpenPanel(10016);
    frames();
    EXPECT_THAT(sent(), testing::Contains("GameActivity 100 10016"));
    tellActivities({5, 20096});
    replyToWindow(
        61, 2, page(5, {step(3, 2), step(0, 15), step(2, 1), step(6, 9), step(7, 0), step(1, 1)}));
    Lines order;
    // The rows are sorted by state and then by number. Steps 1 and 2 are ready, 7 is still to come
    // with state 0, 6 has the unknown state 9 and 3 is claimed, which puts it last. Step 0 is the
    // purchase and gets no row.
    for (const auto& row : shownRows<ActivityGoal>(shown<InvestmentPanelData>()->awardItem_grid))
        order.push_back(row->node()->name());
    EXPECT_THAT(order, ElementsAre("1", "2", "7", "6", "3"));
    requests();
    tap("1/claim_spr");
    frames();
    EXPECT_EQ(sent<C2S_ButtonClick>("System5", 300)->nSubID, 1);
    tap("investBtn_spr");
    frames();
    EXPECT_EQ(sent<C2S_ButtonClick>("System5", 300)->nSubID, 0);
    // A change for step 0 reports that the plan has been bought, which takes the button away
    // without a new page.
    replyToWindow(61, 4, step(0, 1)->changeInfo);
    EXPECT_FALSE(shown("investBtn_spr"));
    // Two entries for the purchase may come in one page. Whichever stands first, the claimed one
    // decides, so both orders have to hide the button.
    for (const auto& [first, second] : {std::pair(2, 15), {15, 2}}) {
        replyToWindow(61, 2, page(5, {step(0, first), step(0, second)}));
        EXPECT_FALSE(shown("investBtn_spr")) << "claimed ones stand last";
    }

    replyToWindow(61, 2, page(20096, {step(0, 15)}));
    // For activity 20096 the same button sends no purchase but leads to function 1108.
    const auto opened = replace("SystemOpenUtil", "OpenPanel");
    tap("investBtn_spr");
    frames();
    EXPECT_THAT(opened->made, ElementsAre(testing::StartsWith("1108")));
}

TEST_F(Offers, APlanWithoutAPictureAsksForNone)
{
    reply(Id::cNotifyWindowIcon, int32_t(1), int32_t(10016), int32_t(1));
    silenceServer();
    SystemOpenUtil::OpenPanel(10016);
    frames();
    // Builds the list by hand because tellActivities() would set the picture's name and the
    // script's name, and here both have to stay unset.
    const auto plans = make<NotifyActivitybt>();
    plans->btList.add(make<NotifybtInfo>());
    plans->btList.back()->btID = 5;
    replyToWindow(61, 1, plans);
    replyToWindow(61, 2, page(5, {step(1, 0)}));
    // Several frames leave time for a picture that was asked for after all to fail and log its
    // error.
    frames(10);
    EXPECT_THAT(errors(), testing::IsEmpty());
}

// The page asks anew at midnight, and the answer to that question must keep the place where he
// reads. The permission is used up by one answer: the next one, though its steps are the same,
// goes back to the first step.
TEST_F(Offers, APlanIsShownFromItsFirstStepUnlessADayBeginsWhileHeReads)
{
    reply(Id::cNotifyWindowIcon, int32_t(1), int32_t(10016), int32_t(1));
    silenceServer();
    SystemOpenUtil::OpenPanel(10016);
    frames();
    tellActivities({5});
    const List<Ref<NotifyRewardInfo>> steps;
    for (int32_t day = 1; day <= 12; ++day)
        steps.add(step(day, 0));
    replyToWindow(61, 2, page(5, steps));
    const Ref<ScrollView> list = shown<InvestmentPanelData>()->awardItem_sv;
    const float top = list->node()->localPosition().y;
    list->moveBy({0, 100});
    passMidnight();
    tellActivities({5});
    replyToWindow(61, 2, page(5, steps));
    EXPECT_NEAR(list->node()->localPosition().y, top + 100, 0.1);
    replyToWindow(61, 2, page(5, steps));  // an answer for which the page hasn't asked
    EXPECT_NEAR(list->node()->localPosition().y, top, 0.1);
}

TEST_F(Offers, AnInvestmentForMoneyHasAPageOfItsOwn)
{
    // Entries are split by | and each holds an activity and the panel for it after a semicolon.
    // Activity 8 names no panel, so its page has to close the one that 7 or 9 has opened.
    setting("SUPINVERPANEL_INFO", "7;sevendayinvestpanel|8|9;sevendayinvestpanel");
    const auto pay = replace("GameSdkManager", "SDK_Pay");
    silenceServer();
    UIManager::Open("superinvestpanel");
    frames();
    tellActivities({7, 8, 9});
    replyToWindow(61, 2, page(7, {step(0, 2), step(1, 0), step(2, 0), step(0, 15)}));
    // The inner panel appears some time after the page is told, so the test waits for its text
    // instead of counting frames.
    EXPECT_TRUE(until([] { return read("1/name_lbl") == "day 1"; }));
    tap("superinvestpanel/buy_btn");
    frames();
    tap("确定");
    frames();
    EXPECT_EQ(pay->made.size(), 1);
    // Step 1 has become ready to claim, which can only be so once the plan is paid for; the button
    // to buy has to go although no change came for step 0.
    replyToWindow(61, 4, step(1, 1)->changeInfo);
    EXPECT_FALSE(shown("superinvestpanel/buy_btn"));
    requests();
    tap("1/bg_btn");
    frames();
    // Claims of this window go to "GameActivity" and carry the activity in nActType, unlike those
    // of the investment panel, which go to the script of the activity.
    EXPECT_EQ(sent<C2S_ButtonClick>("GameActivity", 300)->nActType, 7);

    replyToWindow(61, 2, page(9, {step(5, 1)}));
    EXPECT_TRUE(until([] { return bool(shown("5/redPoint_go")); }));
    EXPECT_FALSE(shown("1/name_lbl"));
    replyToWindow(61, 2, page(8, {}));
    EXPECT_FALSE(shown("sevendayinvestpanel"));
}

// Taps the name label of card 5 instead of the button that the test above uses, so the whole card
// has to react and not just its lower part.
TEST_F(Offers, ATallCardOfAnInvestmentIsClaimedAtItsHead)
{
    setting("SUPINVERPANEL_INFO", "7;sevendayinvestpanel");
    silenceServer();
    UIManager::Open("superinvestpanel");
    frames();
    tellActivities({7});
    const List<Ref<NotifyRewardInfo>> steps;
    for (int32_t day = 1; day <= 7; ++day)
        steps.add(step(day, 1));
    replyToWindow(61, 2, page(7, steps));
    ASSERT_TRUE(until([] { return bool(shown("5/name_lbl")); }));
    requests();
    tap("5/name_lbl");
    frames();
    EXPECT_EQ(sent<C2S_ButtonClick>("GameActivity", 300)->nSubID, 5);
}

TEST_F(Offers, APageWithoutANameIsThatOfTheTappedPlan)
{
    reply(Id::cNotifyWindowIcon, int32_t(1), int32_t(10016), int32_t(1));
    silenceServer();
    SystemOpenUtil::OpenPanel(10016);
    frames();
    tellActivities({5, 6});
    // The answer loses its activity id, so the panel can't match it against the plans 5 and 6; its
    // single step has to appear all the same.
    const auto unnamed = page(5, {step(1, 0)});
    unnamed->nInfo->nID.clear();
    replyToWindow(61, 2, unnamed);
    EXPECT_EQ(shownRows(shown<InvestmentPanelData>()->awardItem_grid).size(), 1);
}

TEST_F(Offers, AnInvestmentIsPaidAtThePriceOfItsOwnPage)
{
    setting("OpenOtherMoneyFlag", "1");  // so that he pays without a question
    const auto pay = replace("GameSdkManager", "SDK_Pay");
    silenceServer();
    UIManager::Open("superinvestpanel");
    frames();
    tellActivities({7, 8, 9});
    replyToWindow(61, 2, page(7, {step(0, 15)}));
    // Only its coin type, 2, sets this plan apart from the page of activity 7, whose entries have
    // 1. The payment must begin with 2, so it can't have kept the terms of the page shown before.
    const auto plan = step(5, 1);  // the purchase itself isn't among the steps
    plan->coinType = "2";
    replyToWindow(61, 2, page(9, {plan}));
    pass(1);
    tap("superinvestpanel/buy_btn");
    frames();
    EXPECT_THAT(pay->made, ElementsAre(testing::StartsWith("2")));

    // This page has no steps, and the change that follows brings none with a price. The count of
    // payments must stay at the one made above, so the terms of activity 9 mustn't be used here.
    replyToWindow(61, 2, page(8, {}));
    replyToWindow(61, 4, step(1, 0)->changeInfo);
    pass(1);
    tap("superinvestpanel/buy_btn");
    frames();
    EXPECT_EQ(pay->made.size(), 1) << "its price is unknown";
}

// Talk 0 of window 40 opens the panel, which then asks once for its contents; talk 1 fills it. The
// words stand before the $, the rows after it are split by #, and a talk without a $ clears the
// rows of the one before.
TEST_F(Offers, TalksListRechargeActivitiesAndTheirRows)
{
    silenceServer();
    requests();
    talk(40, 0, "title$ first |4##second|x?rest");
    EXPECT_TRUE(shown("rechargeactivitypanel"));
    EXPECT_EQ(requests(Id::cReqIconTalk).size(), 1);
    talk(41, 1, "other$row*1&1");
    talk(40, 1, "words$one*4001&5|4002&2万#two");
    EXPECT_TRUE(shown("rechargeactivitypanel/2万"));
    EXPECT_EQ(read("rechargeactivitypanel/labelText"), "words");
    const auto panel = shown<RechargeActivityData>();
    EXPECT_EQ(shownRows<RechargeRow>(panel->rechargeRowTran).size(), 2);
    talk(40, 1, "words");
    EXPECT_EQ(shownRows<RechargeRow>(panel->rechargeRowTran).size(), 0);

    // Text this long must not be squeezed to fit: its characters stay at least 16 high and the
    // label is scrolled instead. Telling it again has to bring the scrolled label back to its
    // start.
    const Text manyWords(600, 'x');
    talk(40, 1, manyWords);
    EXPECT_GE(panel->labelText->charBoxes()[0].box.height, 16);
    const auto place = [&] { return panel->labelText->node()->position(); };
    const Vec3 start = place();
    panel->labelText->node()->above<ScrollView>()->moveBy({0, 50});
    talk(40, 1, manyWords);
    EXPECT_EQ(place(), start);
}

TEST_F(Offers, AnEventShowsOnlyRewardsOfTwoFields)
{
    // The first entry has two fields and becomes a row. The second has a third field and is left
    // out, which makes one row of two entries.
    row(JsonDB::bigdealDBDict, 8)._reward = "4001;2|4002;3;1";
    const auto page = open<StakingClaimPanelData>("stakingclaimpanel");
    EXPECT_EQ(shownRows(page->reward_grid).size(), 1);
}

TEST_F(Offers, AFundSaysHowManyTimesItPaysBack)
{
    open<JiJin>("jijinpanel");
    silenceServer();
    // The factor is the third field divided by the second. A divisor of 0 gives 0, 250 / 100 is
    // cut to 2, and -2147483648 / -1 is 2147483648, one more than an int32_t can hold, so it has
    // to be worked out in a wider type. The letter D marks a fund that is bought.
    talk(33, 0, "E_0_500_a#D_100_250_b#E_-1_-2147483648_c?rest");
    EXPECT_EQ(read("silver/times_lbl"), "0倍");
    EXPECT_EQ(read("gold/times_lbl"), "2倍");
    EXPECT_EQ(read("jade/times_lbl"), "2147483648倍");
    EXPECT_TRUE(shown("gold/bought_go"));
    // One part has too few fields, and the talk is then dropped as a whole: the first fund would
    // otherwise show 2 / 1 = 2 and not the old 0.
    talk(33, 0, "E_1_2_a#short");
    EXPECT_EQ(read("silver/times_lbl"), "0倍");
    talk(33, 1, "");
    talk(33, 1, "c?");
    // This talk names the fund by the last field of its entry, here c, and marks just that one as
    // bought.
    EXPECT_TRUE(shown("jade/bought_go"));
    EXPECT_TRUE(shown("silver/buy_btn"));
}

TEST_F(Offers, TomorrowsGiftClosesWithItsIcon)
{
    const ValueList icon = hear(LocalMsgType::IF_SHOW_FIFTEENDAYNOTIC_BTN);
    open<fifteenDayNoticeData>("fifteendaynotice", 99);  // a day without a gift
    tap("fifteendaynotice/sure_btn");
    frames();
    EXPECT_EQ(icon.size(), 1);
    EXPECT_FALSE(shown("fifteendaynotice"));
    // Day 99 has no row in the table, and the error that tells of it is expected here.
    allowError("seven_days_rewardDB");
}

// The gift has to be asked for once per greeting, however the panel closes: by a tap, by two quick
// ones, or from outside without any tap.
TEST_F(Offers, TheGreetingSendsItsGiftOnceHoweverImpatientHeIs)
{
    silenceServer();
    replyToWindow(2009, 13);
    requests();
    for (int taps = 0; taps < 2; ++taps)
        tap("btnewplayerpanel/begin_btn");
    pass(2);
    EXPECT_EQ(requests("misc", 109).size(), 1);
    EXPECT_FALSE(shown("btnewplayerpanel"));

    replyToWindow(2009, 13);
    UIManager::CloseAll();  // another panel may close all panels like this
    frames();
    EXPECT_EQ(requests("misc", 109).size(), 1);

    const auto popUp = make<Misc::s_c_IsPopPanel>();
    // Only the value 1 opens the panel. It comes last because the panel would stay open and spoil
    // the checks of the other two.
    for (const int32_t wanted : {0, 2, 1}) {
        popUp->nPop = wanted;
        replyToWindow(2009, 23, popUp);
        EXPECT_EQ(bool(shown("zhuanshufulipanel")), wanted == 1);
    }
}

TEST_F(Offers, ARechargeRowClaimsOnlyWhatIsReady)
{
    const auto row = open<SevenDayCzObj>("sevendayrecharge");
    silenceServer();
    requests();
    for (const auto& [state, claims] : {std::pair("1", 0), {"4", 1}, {"5", 0}, {"9", 0}}) {
        // The last two fields are the state and a key, and those before them are rewards, of which
        // the x has no amount. State 4 alone is ready to claim.
        row->SetData("4001*5_x_4002*1_" + Text(state) + "_key", 3, "day");
        row->LingQu();
        frames();
        EXPECT_EQ(requests(Id::cReqIconTalk).size(), claims) << state;
    }
    row->SetData("short", 2, "day");

    const Ref<Node> rewards = row->m_ItemTransform;
    // Fills the row with equal rewards and returns where the last one stands, measured from the
    // row itself so that its place on the screen doesn't matter.
    const auto endOfRewards = [&](int32_t count) {
        Text told;
        for (int32_t item = 0; item < count; ++item)
            told += "4001*5_";
        row->SetData(told + "4_key", 1, "day");
        frames();
        const auto last = rewards->allBelow<PubItemInitData>().back()->node();
        return row->node()->toLocal(last->position()).x;
    };
    // Five rewards fit at their normal distance and the last stands at 148. From six on they have
    // to move closer together, so that the last stays short of 200.
    EXPECT_FLOAT_EQ(endOfRewards(5), 148);
    for (const int32_t many : {6, 7, 8})
        EXPECT_LT(endOfRewards(many), 200) << many;
}

TEST_F(Offers, ScriptsHearWhatHappensToTheCellsOfTheFirstSevenDays)
{
    const ValueList awake = hear("SevenDayTarget_Awake");
    const Ref<Node> panel = Node::create("panel");
    panel->add<SevenDayTargetData>();
    const auto cell = panel->add<SevenDayItemData>();
    // The components are woken and started by the engine's frames, not by add(), so the click has
    // to wait for them.
    frames();
    cell->OnClick();
    EXPECT_EQ(awake.size(), 1);
    const auto logic = Value(cell->typeObj).to<Ref<LogicLibrary::SevenDayItemLogic>>();
    EXPECT_THAT(logic->said.view(), ElementsAre("OnAwake", "OnStart", "On_Click"));
    cell->Selected();  // the cell's logic has no such method
    destroy(panel);
}

}
