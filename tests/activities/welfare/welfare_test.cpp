/*
 * Plays the welfare window with its pages for sign-in, gifts and missed activities, and the icon
 * of the gifts for time online, and checks which page or gift is chosen and what is sent. Most
 * tests silence the server and tell each state themselves through the helpers of the fixture; the
 * tests that don't silence it rely on the answers of the sandbox server. Tables are rewritten
 * before a page opens, since the rows are built from them. Reading the sent messages also empties
 * their record, so each check covers only what came after the one before it.
 */
#include "activities/welfare/find_back/experience_find_back.h"
#include "activities/welfare/find_back/find_back_dialogs.h"
#include "activities/welfare/gifts/day_gifts.h"
#include "activities/welfare/gifts/gift_code.h"
#include "activities/welfare/gifts/gift_list.h"
#include "activities/welfare/gifts/hero_rewards.h"
#include "activities/welfare/gifts/sign_in.h"
#include "activities/welfare/offers/tomorrow_gift.h"
#include "activities/welfare/online/online_icon.h"
#include "activities/welfare/window/welfare_window.h"
#include "core/ask_game.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/reflection/registry.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "messages/Activitywindow.h"
#include "messages/JingYanFuBen.h"
#include "messages/OnLineReward.h"
#include "messages/WeekSignSpace.h"
#include "messages/djlb.h"
#include "messages/qrhl.h"
#include "sandbox/main_screen/red_point_server.h"
#include "tables/ActivitywindowDB.h"
#include "tables/level_rewardDB.h"
#include "tables/seven_days_rewardDB.h"
#include "tables/system_openDB.h"
#include "tables/week_sign_inDB.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

using testing::ElementsAre;

struct Welfare : Playing {
    // Returns the names of the rows that a grid shows.
    template<class Row>
    static Lines rows(const AnyNode& grid)
    {
        Lines names;
        for (const Ref<Row>& row : shownRows<Row>(grid))
            names.push_back(row->node()->name());
        return names;
    }
    // Leaves only the given days in the table, so a test can have gaps between them. The server is
    // silenced after the page has opened, and from then on the states come from tellDays() and
    // tellDay().
    void openGiftsOfDays(std::initializer_list<int32_t> days)
    {
        empty(JsonDB::seven_days_rewardDBDict);
        for (const int32_t day : days) {
            auto& gift = row(JsonDB::seven_days_rewardDBDict, day);
            gift._day = day;
            gift._down_text = "day " + std::to_string(day);
            gift._effect_day = "null";
            gift._small_icon = "box1";
        }
        open<QiRiHaoLiData>("welfaredaygifts");
        silenceServer();
    }
    // Tells all days at once, in the order given, which needn't be that of the days. State 2 is
    // claimed, 1 is ready and 0 is still to come.
    void tellDays(std::initializer_list<std::pair<int32_t, int32_t>> states)
    {
        const auto told = make<qrhl::SevenStateInfo>();
        for (const auto& [day, state] : states) {
            told->vecStateInfo.add(make<qrhl::OneStateInfo>());
            told->vecStateInfo.back()->nID = day;
            told->vecStateInfo.back()->nState = state;
        }
        replyToWindow(50, 1, told);
    }
    // Tells the new state of a single day, as the answer to a claim does.
    void tellDay(int32_t day, int32_t state)
    {
        const auto told = make<qrhl::OneStateInfo>();
        told->nID = day;
        told->nState = state;
        replyToWindow(50, 2, told);
    }
    // Tells a week in which day 4 is today and making up for a missed day costs 70 diamonds. The
    // states belong to the days by their position.
    void tellWeek(std::initializer_list<int32_t> states)
    {
        const auto week = make<WeekSignSpace::WeekSignInfo>();
        week->nChoiceWeek = 2;
        week->nSignWeek = 4;
        week->tabNeed = make<WeekSignSpace::RemedySignDiamond>();
        week->tabNeed->nNeedDiamond = 70;
        for (const int32_t state : states) {
            week->vecWeekInfo.add(make<WeekSignSpace::SignState>());
            // The size is read after the entry was added, so the days count from 1.
            week->vecWeekInfo.back()->nWeekIndex = week->vecWeekInfo.size();
            week->vecWeekInfo.back()->nState = state;
        }
        replyToWindow(49, 1, week);
    }
    // Tells which activities were missed and how many times each. The total prices stay the same
    // whatever is missed; the price of a single activity comes from the table.
    void tellMissed(std::initializer_list<std::pair<int32_t, int32_t>> missed)
    {
        const auto list = make<Activitywindow::FindBack_panel>();
        list->nNeedMoney = 900;
        list->nDiamond = 80;
        for (const auto& [id, times] : missed) {
            list->listFindBack.add(make<Activitywindow::FindBackData>());
            list->listFindBack.back()->nId = id;
            list->listFindBack.back()->nUnDoneNum = times;
        }
        replyToWindow(5, 2, list);
    }
    void putRedPoint(int32_t id, int32_t count)
    {
        part<sandbox::RedPointServer>().set(session(), id, count);
        frames();
    }
};

// A page that is asked for by its own id wins over a red point elsewhere, as 1116 does over 1297.
// For 1031 and 1096 the window lands on the page whose point is lit, and the missing page 1196
// falls back to the gifts of the days.
TEST_F(Welfare, OpensWhereItIsAskedToAndElseWhereThereIsSomethingToTake)
{
    const struct {
        int32_t asked, inviting;
        const char* page;
    } cases[] = {
        {1116, 1297, "welfareonlinegifts"}, {1031, 1297, "welfaresignin"},
        {1096, 1116, "welfareonlinegifts"}, {1118, 1297, "welfaredaygifts"},
        {1196, 0, "welfaredaygifts"},  // the server's version lacks this page
    };
    silenceServer();
    for (const auto& [asked, inviting, page] : cases) {
        // All five points are set in every round, four of them to 0, so that the point of the
        // round before doesn't invite any longer.
        for (const int32_t point : {1116, 1117, 1119, 1120, 1297})
            putRedPoint(point, point == inviting);
        const ValueList chosen = hear(FuLiPanelData::FULIPANELDATA_LEFT_CLICK);
        UIManager::Open("fulipanel", asked);
        frames();
        EXPECT_TRUE(shown(page)) << asked;
        // The choice has to be announced once: a window that first showed a default page and then
        // switched would announce it twice.
        EXPECT_EQ(chosen.size(), 1);
        UIManager::Close("fulipanel");
        frames();
    }
}

TEST_F(Welfare, ALinkToItsGiftsShowsThem)
{
    // Closing the window first makes sure that what is shown afterwards comes from this link and
    // not from the one before.
    const auto follow = [](const char* link) {
        UIManager::Close("fulipanel");
        Game::runLink(link);
        frames();
    };
    follow("event:local_djlb_panel");
    EXPECT_TRUE(shown("welfarelevelgifts"));
    follow("event:local_meiriqiandao_panel");
    EXPECT_TRUE(shown("welfaresignin"));
    JsonDB::system_openDBDict.remove(1297);  // an operator may not know it as a function
    follow("event:local_meiriqiandao_panel");
    EXPECT_TRUE(shown("fulipanel"));
}

TEST_F(Welfare, TheTabOfTheChosenPageIsInSight)
{
    constexpr int32_t invitations = 1196;
    silenceServer();
    // Version 0 lets the page of invitations exist, which is missing by default. Its tab stands
    // beyond the visible part of the list, so the window has to scroll to it by itself.
    row(JsonDB::system_openDBDict, invitations)._version = 0;
    UIManager::Open("fulipanel", invitations);
    pass(1);
    EXPECT_TRUE(sandbox::Finger::reachable("fulipanel/邀请好友"));
}

TEST_F(Welfare, AGiftOfTwelveRewardsShowsThemAllAndIsClaimed)
{
    empty(JsonDB::level_rewardDBDict);
    level_rewardDB& gift = row(JsonDB::level_rewardDBDict, 1);
    gift._id = 1;
    // The separator also follows the twelfth reward, which leaves an empty entry at the end of the
    // list.
    for (int32_t reward = 0; reward < 12; ++reward)
        gift._reward += "4001;1|";
    open<DengJiLiBaoData>("welfarelevelgifts");
    silenceServer();
    const auto all = make<djlb::LevelStateInfo>();
    all->vecStateInfo.add(make<djlb::OneLevelStateInfo>());
    all->vecStateInfo.back()->nID = 1;
    replyToWindow(51, 1, all);
    requests();
    // Drags the strip sideways until the last reward comes into sight, which shows that none of
    // the twelve is cut off. The claim afterwards proves that the dragging hasn't cost the button
    // its tap.
    EXPECT_TRUE(dragToLast("m_Grid/mQua", {-150, 0}));
    tap("m_Grid/claim_btn");
    EXPECT_EQ(sent(), Lines{"djlb 101 1"});
}

TEST_F(Welfare, GiftsToClaimComeFirstAndClaimedOnesLast)
{
    empty(JsonDB::level_rewardDBDict);
    for (int32_t id = 1; id <= 4; ++id)
        row(JsonDB::level_rewardDBDict, id)._id = id;
    const auto page = open<DengJiLiBaoData>("welfarelevelgifts");
    silenceServer();
    const auto all = make<djlb::LevelStateInfo>();
    // Gifts 1 to 4 get these states in turn. 0 is ready to claim, 1 isn't ready yet and 2 is
    // claimed, and equal states go by id, hence the order 2, 4, 3, 1.
    for (const int32_t state : {2, 0, 1, 0}) {
        all->vecStateInfo.add(make<djlb::OneLevelStateInfo>());
        all->vecStateInfo.back()->nID = all->vecStateInfo.size();
        all->vecStateInfo.back()->nState = state;
    }
    replyToWindow(51, 1, all);
    EXPECT_THAT(rows<GiftRow>(page->m_Grid), ElementsAre("2", "4", "3", "1"));

    requests();
    for (int taps = 0; taps < 2; ++taps)
        tap("2/claim_btn");
    frames();
    EXPECT_EQ(sent(), Lines{"djlb 101 2"});
    // The gift comes back with its state unchanged, which is a refusal. The button was locked
    // after the first of the two taps and has to work again now.
    replyToWindow(51, 2, all->vecStateInfo[1]);  // it was a moment too early
    tap("2/claim_btn");
    frames();
    EXPECT_EQ(sent(), Lines{"djlb 101 2"});
    all->vecStateInfo[1]->nState = 2;
    // With state 2 the gift leaves the front and goes behind gift 1, which was claimed earlier but
    // has the smaller id.
    replyToWindow(51, 2, all->vecStateInfo[1]);
    EXPECT_THAT(rows<GiftRow>(page->m_Grid), ElementsAre("4", "3", "1", "2"));
    EXPECT_FALSE(shown("2/claim_btn"));
    EXPECT_TRUE(shown("2/ylq_spr"));
}

TEST_F(Welfare, ARewardIsForTheJobThatItNamesOrForThatOfTheOneBefore)
{
    const auto seenBy = [this](int32_t job, const Text& list) {
        hero().mJob = job;
        std::vector<int32_t> types;
        for (const Rewards::Entry& entry : rewardsForHero(list).entries)
            types.push_back(entry.typeId);
        return types;
    };
    // The third field names a job and 0 means everyone; an entry without it takes over the job of
    // the entry before. So 102 is for job 1 like 101, and 104 is for all like 103. The last two
    // entries have no amount and are dropped.
    const Text list = "101;1;1|102;1|103;1;0|104;1|x|105";
    EXPECT_THAT(seenBy(2, list), ElementsAre(103, 104));
    EXPECT_THAT(seenBy(1, list), ElementsAre(101, 102, 103, 104));
}

// The page picks the earliest day that is ready, whatever the order of the list, and moves on
// after each claim. Once nothing is ready it shows the next day to come, without a red point.
TEST_F(Welfare, TheDayWithSomethingToClaimIsChosenAndThenTheNext)
{
    openGiftsOfDays({1, 2, 3, 5});
    // Day 3 is told before day 2, and yet 2 is chosen. Day 4 is ready but has no row, so after day
    // 3 the page has to go on to 5.
    tellDays({{1, 2}, {3, 1}, {2, 1}, {4, 1}, {5, 0}});  // the table has no day 4
    EXPECT_EQ(read("rewardname"), "day 2");
    requests();
    for (int taps = 0; taps < 2; ++taps)
        tap("buttonBG");
    frames();
    EXPECT_EQ(sent(), Lines{"qrhl 101 2"});
    tellDay(2, 2);
    EXPECT_EQ(read("rewardname"), "day 3");
    tellDay(3, 2);
    EXPECT_EQ(read("rewardname"), "day 5");
    EXPECT_FALSE(shown("buttonBG/redPoint_go"));
    tellDay(5, 2);
    EXPECT_EQ(read("rewardname"), "day 5");  // nothing is left to claim
    EXPECT_FALSE(shown("buttonBG"));
    tellDays({{1, 2}, {2, 2}, {3, 2}, {5, 2}});
    EXPECT_EQ(read("rewardname"), "day 5");
}

TEST_F(Welfare, ADayStillToComeIsRefusedWhereHeLooksAtIt)
{
    // The link's argument to_day picks the fifth gift, and Ask() fetches the states. The server
    // isn't silenced here, so it is the sandbox that refuses the claim.
    open<QiRiHaoLiData>("welfaredaygifts", ValueMap{{"to_day", "5"}})->Ask();
    frames(10);
    requests();
    for (int taps = 0; taps < 2; ++taps) {
        tap("buttonBG");
        // The refusal arrives within these frames. It has to unlock the button, so that the second
        // tap sends the claim again, and the page must not jump to another day.
        frames(10);
        EXPECT_EQ(read("rewardname"), "神兵在手");
    }
    EXPECT_THAT(sent(), testing::Contains("qrhl 101 5").Times(2));
}

// A list that the page has asked for, at midnight or through Ask(), leaves the chosen gift alone.
// A list that comes unasked chooses again and goes to the gift that is ready.
TEST_F(Welfare, ADayThatBeginsLeavesHimAtTheGiftThatHeLooksAt)
{
    openGiftsOfDays({1, 2, 3});
    shown<QiRiHaoLiData>()->Ask();
    // Rows count from 0 and days from 1. This fits only while the table has no gaps, as with the
    // three days here.
    const auto lookAt = [](int32_t day) {
        tap(shownRows<QiRiHaoLiUpItemData>(shown<QiRiHaoLiData>()->itemGrid)[day - 1]
                ->bgsize->node());
    };
    tellDays({{1, 2}, {2, 0}, {3, 0}});
    EXPECT_EQ(read("rewardname"), "day 2");
    lookAt(3);
    passMidnight();
    tellDays({{1, 2}, {2, 1}, {3, 0}});
    EXPECT_EQ(read("rewardname"), "day 3");
    EXPECT_FALSE(shown("buttonBG/redPoint_go"));
    shown<QiRiHaoLiData>()->Ask();  // he is back from another tab
    tellDays({{1, 2}, {2, 1}, {3, 0}});
    EXPECT_EQ(read("rewardname"), "day 3");

    lookAt(2);
    passMidnight();
    tellDays({{1, 2}, {2, 1}, {3, 0}});
    EXPECT_TRUE(shown("buttonBG/redPoint_go")) << "he has waited for it";

    lookAt(3);
    tellDays({{1, 2}, {2, 1}, {3, 0}});
    EXPECT_EQ(read("rewardname"), "day 2") << "to claim, as an unasked list tells";
}

TEST_F(Welfare, AGiftForTimeOnlineComesDueByItself)
{
    open<OnLineRewardspanelData>("welfareonlinegifts");
    silenceServer();
    const auto states = make<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>();
    // Gift 99 has no row and must be skipped although it comes first. 360000 seconds are 100
    // hours, and the label shows them as such instead of turning them into days.
    for (const auto& [id, state, seconds] :
         {std::tuple(99, 1, 0), {1, 3, 3}, {2, 3, 360000}, {3, 0, 0}}) {
        const auto told = make<OnLineReward::sOnLineRewardInfo>();
        told->nIndex = id;
        told->nState = state;
        told->nCountTime = seconds;
        states->OnLineRewardAllInfo.add(told);
    }
    replyToWindow(56, 1, states);
    EXPECT_EQ(read("1/timer_lbl"), "00:00:03后可领取");
    EXPECT_EQ(read("2/timer_lbl"), "100:00:00后可领取");
    EXPECT_TRUE(shown("3/redPoint_go")) << "any other state is ready";
    EXPECT_FALSE(shown("1/claim_btn"));
    // The countdown of gift 1 runs out and the page itself puts the claim button in place of the
    // timer; no further answer is sent.
    pass(3);
    EXPECT_FALSE(shown("1/timer_lbl"));
    tap("1/claim_btn");
    frames();
    EXPECT_THAT(sent(), testing::Contains("OnLineReward 101 1"));
}

// Starts without a hero in the game, so that a test can watch the login itself, which the other
// fixture has already behind it.
struct Entering : Playing {
    Entering() : Playing(Nobody) {}
};

TEST_F(Entering, AsksForTheGiftsForTimeOnlineOnce)
{
    enterAs(createRole(Veteran));
    // Counts over the whole login: whatever needs the states of these gifts has to make do with a
    // single question.
    EXPECT_EQ(requests("OnLineReward", 100).size(), 1);
}

TEST_F(Entering, MidnightAtTheLoginIsNoError)
{
    // Midnight passes while nobody has entered yet, so whatever refreshes itself each day has no
    // hero to work with.
    passMidnight();
    EXPECT_THAT(errors(), testing::IsEmpty());
}

TEST_F(Welfare, ADayIsSignedMadeUpForOrStillToCome)
{
    const auto page = open<QianDaoData>("welfaresignin");
    silenceServer();
    // State 2 is signed, 4 was missed and can be made up for, 1 can be signed and 3 is still to
    // come.
    tellWeek({2, 4, 1, 3, 9, 3, 1});
    // Seven days are told but the grid holds six, since the seventh has a place of its own outside
    // it. It still answers taps by its number, as the list below checks.
    EXPECT_EQ(shownRows<SignInDay>(page->ItemGrid).size(), 6);
    EXPECT_TRUE(shown("4/today_go"));
    const struct {
        const char *day, *request;
    } taps[] = {{"3", "WeekSignIn 200 3"},
                {"4", ""},
                {"5", "WeekSignIn 200 5"},  // the client doesn't know state 9, but the server may
                {"7", "WeekSignIn 200 7"}};
    for (const auto& [day, request] : taps) {
        requests();
        for (int times = 0; times < 2; ++times)
            tap(Text(day) + "/button_btn");
        frames();
        EXPECT_EQ(sent(), *request ? Lines{request} : Lines{}) << day;
    }

    // Taps the missed day 2 and confirms the question about the price. The two taps need frames
    // between them, because the question has to appear first.
    const auto makeUp = [&] {
        requests();
        tap("2/button_btn");
        frames();
        tap("确定");
        frames();
        return sent();
    };
    EXPECT_EQ(makeUp(), Lines{"WeekSignIn 300 2"});
    pass(3);
    // One diamond less than the 70 that tellWeek() asks for. Confirming must then send nothing and
    // open a panel instead.
    hero().mDiamond = 69;
    const auto opened = replace("SystemOpenUtil", "OpenPanel");
    EXPECT_EQ(makeUp(), Lines{});
    EXPECT_EQ(opened->made.size(), 1);

    const auto signedDay = make<WeekSignSpace::SignState>();
    signedDay->nWeekIndex = 3;
    signedDay->nState = 1;  // the state in this reply doesn't matter
    replyToWindow(49, 2, signedDay);
    EXPECT_TRUE(shown("3/ylq"));
    // A week has no day 12, so this answer has to be passed over.
    signedDay->nWeekIndex = 12;
    replyToWindow(49, 2, signedDay);
    // A week may also come with fewer days than the page has places; the two that are told have to
    // be shown correctly.
    tellWeek({2, 2});
    EXPECT_TRUE(shown("2/ylq"));
}

TEST_F(Welfare, WhatWasMissedIsPaidForAsItIsShown)
{
    empty(JsonDB::ActivitywindowDBDict);
    for (const int32_t id : {399, 400, 412}) {
        auto& missed = row(JsonDB::ActivitywindowDBDict, id);
        missed._id = id;
        missed._name = "missed";
        // Three missed times cost 6000000000, which no longer fits into 32 bits, so the product
        // has to be worked out in a wider type.
        missed._need_gold = 2000000000;
        missed._need_diamond = 50;
        missed._perc_70_resource = "19001#1000|19011#20|x";
    }
    silenceServer();
    UIManager::Open("fulipanel", 1120);
    frames();
    const auto page = shown<ZhaoHuiPanelData>();
    // Four activities are told and two are shown: 7 has no row in the table and 399 is left out as
    // well. The price in the next check is that of 412, three times 2000000000.
    tellMissed({{399, 1}, {412, 3}, {400, 1}, {7, 1}});
    EXPECT_EQ(shownRows<TaskZhaoHuiItemData>(page->m_ItemGrid).size(), 2);
    EXPECT_EQ(read("ylLab"), "60.00亿");
    requests();
    shownRows<TaskZhaoHuiItemData>(page->m_ItemGrid)[0]->ZhaoHui();
    EXPECT_TRUE(shownRows<Node>(page->backItem->iconGird).empty())
        << "each way brings another part";
    // The first tap opens the dialog with the price, and the second must not fall through to its
    // confirmation.
    doubleTap("ways_go/gold_btn");
    frames();
    EXPECT_EQ(sent(), Lines{}) << "he reads the price first";
    EXPECT_THAT(read("backItem/jinB"), testing::HasSubstr("6000000000"));
    tap("backItem/close_btn");
    tap("findbackrow/gold_btn");
    frames();
    EXPECT_THAT(read("backItem/jinB"), testing::HasSubstr("6000000000"));
    tellMissed({{412, 2}, {400, 1}});
    EXPECT_THAT(read("backItem/jinB"), testing::HasSubstr("4000000000")) << "it has got cheaper";
    tap("backItem/OK_Btn");
    // The second tap goes straight to the button that the page holds, since a search by name might
    // fail once the dialog has closed. Still only one request may go out.
    tap(page->backItem->OK_Btn);
    frames();
    // The argument joins the activity and the way: 412 followed by 2, the way that the gold button
    // stands for.
    EXPECT_EQ(sent(), Lines{"activitywindow 200 4122"});

    const auto award = make<Activitywindow::FindBackAward>();
    award->nNeedMoney = 900;
    // Two items but only one amount are told, so just the first item can be shown.
    award->nItemId = {4001, 4002};
    award->nCount = {3.9};
    const auto goods = [&] { return shownRows<Node>(page->ReBackPanel->GoodsParent).size(); };
    tap("allGold_btn");
    frames();
    replyToWindow(5, 3, award);
    EXPECT_EQ(goods(), 1);
    // 412 was missed twice and 400 once, and each time brings 1000, which makes 3000.
    EXPECT_EQ(read("resources/first/amount"), "3000");  // for all missed times of both activities
    tap("ReBackPanel/close_btn");
    frames();
    replyToWindow(5, 3, award);  // the answer comes after he has closed the dialog

    tap("allGold_btn");
    frames();
    tap("ReBackPanel/close_btn");
    frames();
    tap("allDiamonds_btn");
    frames();
    // Answers don't say which question they belong to, so the page has to match them by their
    // order. The first belongs to the dialog that was closed and shows nothing; the second fills
    // the one that is open.
    for (const int32_t shownGoods : {0, 1}) {  // the first answer is the one for silver
        replyToWindow(5, 3, award);
        EXPECT_EQ(goods(), shownGoods);
    }
    tap("ReBackPanel/close_btn");
    frames();
    EXPECT_EQ(sent(),
              (Lines{"activitywindow 400 2", "activitywindow 400 2", "activitywindow 400 3"}));

    tap("allFree_btn");
    // After this wait the page gives up on the answer and asks again by itself, which is the
    // second of the three requests counted below.
    pass(2.5);  // the answer is lost
    replyToWindow(5, 3, award);
    EXPECT_EQ(goods(), 1);
    tap("ReBackPanel/sure_btn");
    frames();
    EXPECT_EQ(requests("activitywindow", 400).size(), 3) << "asked twice, and confirmed";
    tellMissed({});
    EXPECT_TRUE(shown("wuZhaoHui"));
}

TEST_F(Welfare, ExperienceComesBackInTheWayThatWasConfirmed)
{
    const auto dialog = open<BackJingYanTipData>("backjingyantip");
    List<Ref<JingYanFuBen::SaoDang>> ways;
    for (const double experience : {10000, 25000, 30000}) {
        ways.add(make<JingYanFuBen::SaoDang>());
        ways.back()->nExp = experience;
        ways.back()->nPrice = 50;
        ways.back()->nRate = 1.5f;
    }
    dialog->SetNum(ways);
    // 10000 is still written out, while 25000 is shortened to 2.5 times ten thousand.
    EXPECT_EQ(read("plain/amount_lbl"), "10000");
    EXPECT_EQ(read("better/amount_lbl"), "2.5万");
    requests();
    // Choosing a way closes this dialog and only raises a question; the request goes out after
    // that is confirmed. The ways are numbered from 1, so the best one is sent as 3.
    tap("best/way_btn");
    frames();
    EXPECT_FALSE(shown("backjingyantip"));
    tap("确定");
    frames();
    EXPECT_EQ(sent(), Lines{"jyfb 400 3"});
}

TEST_F(Welfare, TheIconCountsInMinutesAndClaimsWhatItShows)
{
    const auto icon = shown<ZaiXianJiangLiData>();
    const auto logic = icon->GetLogic<LogicLibrary::ZaiXianJiangLiLogic>();
    silenceServer();
    // Minutes aren't carried over into hours: 3725 seconds are 62 minutes and 5 seconds. At 0 the
    // text turns into the word for claiming.
    for (const auto& [seconds, text] :
         {std::pair(59, "00:59"), {60, "01:00"}, {600, "10:00"}, {3725, "62:05"}, {0, "领取"}}) {
        Registry::set(*logic, "mTime", seconds);  // scripts set the time like this
        EXPECT_EQ(icon->TimeLabel->text(), text);
    }
    logic->setMID(2);
    requests();
    // Tapping the icon asks for the states, and tapping its button claims gift 2. The two quick
    // taps on the button may send just one claim.
    tap(icon->ICONObj);
    frames();
    for (int taps = 0; taps < 2; ++taps)
        tap(icon->ButtonBG->node());
    frames();
    EXPECT_EQ(sent(), (Lines{"OnLineReward 100 ", "OnLineReward 101 2"}));
    logic->SetButton(logic->Ready);  // the server's answer, which leaves the gift to be claimed
    tap(icon->ButtonBG->node());
    frames();
    EXPECT_EQ(sent(), Lines{"OnLineReward 101 2"});
}

TEST_F(Welfare, TheIconTellsOfTheFirstGiftThatIsReadyOrElseOfTheNext)
{
    using Icon = LogicLibrary::ZaiXianJiangLiLogic;
    using States = std::initializer_list<std::pair<int32_t, int32_t>>;
    constexpr int32_t withoutRow = 99;
    const auto logic = shown<ZaiXianJiangLiData>()->GetLogic<Icon>();
    silenceServer();
    // Tells the given states and returns the id of the gift that the icon has chosen from them.
    const auto shownOf = [&](States states) {
        const auto all = make<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>();
        for (const auto& [id, state] : states) {
            all->OnLineRewardAllInfo.add(make<OnLineReward::sOnLineRewardInfo>());
            all->OnLineRewardAllInfo.back()->nIndex = id;
            all->OnLineRewardAllInfo.back()->nState = state;
        }
        replyToWindow(56, 1, all);
        return logic->mID();
    };
    // A gift that is ready goes before one that still counts, though that has the smaller id;
    // among the ready ones the smallest id wins, so 3 is chosen over 4.
    EXPECT_EQ(shownOf({{1, Icon::Counting}, {4, Icon::Ready}, {3, Icon::Ready}}), 3);
    // The gift without a row is passed over even though it alone is ready, and of the two that are
    // counting the smaller id is chosen.
    EXPECT_EQ(shownOf({{withoutRow, Icon::Ready}, {4, Icon::Counting}, {2, Icon::Counting}}), 2);
}

TEST_F(Welfare, TheIconComesWithItsFunctionAndAsksAnewEachDay)
{
    const Ref<Node> icon = shown<ZaiXianJiangLiData>()->ICONObj;
    silenceServer();
    // Announces whether function 1116, to which the icon belongs, is open to the hero.
    const auto open = [this](bool isOpen) {
        reply(Id::cNotifyWindowIcon, int32_t(1), int32_t(1116), int32_t(isOpen));
    };
    open(false);
    const auto states = make<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>();
    states->OnLineRewardAllInfo.add(make<OnLineReward::sOnLineRewardInfo>());
    states->OnLineRewardAllInfo.back()->nIndex = 1;
    replyToWindow(56, 1, states);
    // A gift is waiting, but while the function is closed its news must not bring the icon back.
    EXPECT_FALSE(icon->active());
    open(true);
    EXPECT_TRUE(icon->active());

    // Nothing is left to claim today. The icon still has to ask again at midnight, because the new
    // day brings new gifts.
    states->OnLineRewardAllInfo.back()->nState = LogicLibrary::ZaiXianJiangLiLogic::Claimed;
    replyToWindow(56, 1, states);
    requests();
    passMidnight();
    EXPECT_EQ(requests("OnLineReward", 100).size(), 1);
}

TEST_F(Welfare, TheOpenWindowShowsTheNextDay)
{
    UIManager::Open("fulipanel", 1297);
    frames();
    EXPECT_TRUE(shown("4/today_go"));
    // Turns the clock just past midnight while the window stays open; today moves from day 4 to
    // day 5 without the window being opened again.
    sandbox::HeldClock::turnTo(0, 0, 1);
    frames();
    EXPECT_TRUE(shown("5/today_go"));
    EXPECT_EQ(read("4/button_lbl"), "补签");  // he didn't sign in yesterday
    tap("登录豪礼");
    frames();
    EXPECT_EQ(read("rewardname"), "仙羽初现");  // yesterday's gift is still to be claimed
    tap("buttonBG");
    frames();
    // After the claim the page moves on to today's gift, which has become ready with the new day
    // and so has a red point.
    EXPECT_EQ(read("rewardname"), "行囊渐丰");
    EXPECT_TRUE(shown("buttonBG/redPoint_go"));
}

}

// The icon disappears once the notice has been confirmed and has to be back after midnight, as the
// second round taps it again. Each round expects the notice to name the day after the current one.
TEST_F(Welfare, EachDayTellsWhatTheNextWillBring)
{
    for (const int32_t tomorrow : {4, 5}) {  // he begins on the third
        tap("mFifteenDayNoticeBtn");
        frames();
        EXPECT_EQ(shown<fifteenDayNoticeData>()->mDay, tomorrow);
        tap("fifteendaynotice/sure_btn");
        frames();
        EXPECT_FALSE(shown("mFifteenDayNoticeBtn"));
        passMidnight();
    }
}

TEST_F(Welfare, EnterRedeemsTheCodeOfAGift)
{
    const auto page = open<CDKeyData>("welfaregiftcode");
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // The key counts only for a field that has the focus. Nothing has been typed, so Enter must
    // bring the same notice that redeeming without a code brings.
    page->mInput->setSelected(true);
    Input::feed(KeyChange{Key::Return, true});
    Input::feed(KeyChange{Key::Return, false});
    frames();
    EXPECT_THAT(notices.view(), ElementsAre("请输入礼包码"));
}

TEST_F(Welfare, ADoubleTapRedeemsACodeOnce)
{
    DisplayMap::mServerId = "1";  // the hero is on his own server
    open<CDKeyData>("welfaregiftcode");
    // Records the call that hands the code to the platform. Two quick taps have to leave a single
    // entry with exactly the typed code.
    const Ref<Calls> redeemed = replace("GameSdkManager", "GetGiftBag");
    type("mInput", "QINGYUN");
    doubleTap("redeem_btn");
    EXPECT_EQ(redeemed->made, Lines{"QINGYUN"});
}
