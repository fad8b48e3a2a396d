/*
 * Moves a held clock over hours, midnights and whole weeks and checks what the sandbox renews,
 * pays, mails or announces as time passes. Most tests first put the role's state or payments in
 * place, then let time pass, and then read the mails, the counts or the messages that the client
 * was told. Tests that depend on a round first walk to the day or hour just before its change. The
 * order of these steps matters, since crossing a midnight is what settles the day before it.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/base/clock.h"
#include "guild/activities/guild_help.h"
#include "messages/Activitywindow.h"
#include "messages/GMShop.h"
#include "messages/GameActivity.h"
#include "messages/GodPowerEquip.h"
#include "messages/Misc.h"
#include "messages/SupporResPavilion.h"
#include "messages/shopsystem.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item.h"
#include "sandbox/activities/bonfire/bonfire_server.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/activities/welfare/find_back_server.h"
#include "sandbox/activities/welfare/gift_server.h"
#include "sandbox/activities/window/celebration_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/economy/offers/cash_point_server.h"
#include "sandbox/economy/support/support_server.h"
#include "sandbox/guild/activities/bargain_server.h"
#include "sandbox/guild/activities/expert_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/experts/social_expert_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tasks/ring_server.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/guild_assistDB.h"
#include "tasks/business/business_task.h"
#include "tests/sandbox/weeks.h"
#include "ui/kit/show_rows.h"

namespace {

// Asks the shops for their stock and buys from them with the messages of their pages. The token
// shop and the pavilion tell how many have been bought, so their functions need the limit to work
// out the rest; the other three tell what is left.
struct Shopping : Weeks {
    // Each of these functions asks another shop how many of the goods the player may still buy.
    int32_t inTokenShop(int32_t item, int32_t limit)
    {
        const auto shop =
            told<GMShop::S_C_OpenGmShopPanel>(2032, 1, [] { Global::SendLuaMsg("GMShop", 100); });
        // The goods may stand in any of the three lists, and the first match counts. With a limit
        // of 5 and 5 bought, 0 are left.
        for (const auto& list : {shop->dailyList, shop->careerList, shop->weekList})
            for (const Ref<GMShop::SpeicalItem>& record : list)
                if (record->nItemId == item)
                    return limit - record->nBuyNum;
        // Goods that no list names give -1, which equals neither a limit nor 0, so the test fails
        // instead of taking them for sold out.
        return -1;
    }
    int32_t inPavilion(int32_t goods, int32_t limit)
    {
        const auto pavilion = told<SupporResPavilion::S_C_OpenPanel>(
            1019, 1, [] { Global::SendLuaMsg("SupporResPavilion", 100, nullptr); });
        for (const Ref<SupporResPavilion::ItemNode>& record : pavilion->tLimitItem)
            if (record->nId == goods)
                return limit - record->nBuyTimes;
        return -1;
    }
    int32_t inGodPowerShop(int32_t goods)
    {
        const auto request = make<GodPowerEquip::C_S_GodPowerShopPanel>();
        request->nShopId = 1;
        const auto shop = told<GodPowerEquip::S_C_GodPowerShopPanel>(
            1010, 9, [&] { Global::SendLuaMsg("GodPowerEquip", 106, request); });
        for (const Ref<GodPowerEquip::ShopBuyRecordNode>& record : shop->shopList)
            if (record->nGoodsId == goods)
                return record->nRemainBuyCount;
        return -1;
    }
    int32_t inMall(int32_t goods)
    {
        const auto request = make<shopsystem::C2S_ReqBuyItem>();
        request->nshopid = 1;
        const auto shop =
            told<shopsystem::shopitem>(101, 0, [&] { Global::SendLuaMsg("shop", 100, request); });
        for (const Ref<shopsystem::itemInfo>& entry : shop->listInfo)
            if (entry->itemkey == goods)
                return entry->countleft;
        return -1;
    }
    int32_t inRush(int32_t goods)
    {
        const auto page = told<GameActivity::NotifyPanelInfo>(
            61, 2, [] { Global::SendLuaMsg("GameActivity", 200, Text("20002")); });
        // The page's countdown must agree with the server's own for a period of two days. One
        // second of difference is allowed, as the clock may move between the answer and this call.
        EXPECT_NEAR(page->nInfo->nLeftTime, sandbox::eventSecondsLeft(2), 1);
        // Goods are numbered from 1 and the list from 0, so goods 1 are the first entry.
        return page->goodInfo->goodList[goods - 1]->nLeftCount;
    }

    // The orders of the shops name their fields differently, so the caller passes pointers to the
    // members for goods and count. The frames at the end let the order be handled before the stock
    // is asked again.
    template<class Order>
    static void buy(const Text& system, int32_t number, int32_t Order::* goods,
                    int32_t Order::* count, int32_t wanted, int32_t times)
    {
        const auto order = make<Order>();
        (*order).*goods = wanted;
        (*order).*count = times;
        Global::SendLuaMsg(system, number, order);
        frames();
    }
};

TEST_F(Shopping, WhatIsSoldOutComesAgainWhenItsPageSays)
{
    // forGood is a period far longer than the 15 days of the test, for goods that are not renewed
    // at all.
    constexpr int32_t tokens = 19035, powerPoints = 19033, forGood = 10000;
    give(tokens, 100000);
    give(powerPoints, 100000);
    give(ItemType::diamonds, 1000000);
    session().role->state<sandbox::SupportServer::Support>().active = {1, 2, 3};

    const auto ofTokenShop = [](int32_t item, int32_t limit) {
        buy("GMShop", 200, &GMShop::C_S_BuyItem::nItemId, &GMShop::C_S_BuyItem::nNum, item, limit);
    };
    const auto ofPavilion = [](int32_t goods, int32_t limit) {
        using Order = SupporResPavilion::C_S_BuyItem;
        buy("SupporResPavilion", 200, &Order::nId, &Order::nNum, goods, limit);
    };
    const auto ofGodPowers = [](int32_t goods, int32_t limit) {
        using Order = GodPowerEquip::C_S_BuyShopGoods;
        buy("GodPowerEquip", 107, &Order::nGoodsId, &Order::nBuyNum, goods, limit);
    };
    // One row for each kind of goods: the period in days, the limit, and functions to ask for the
    // rest and to buy everything. The limit stands both in the row and in its functions, so a
    // change must reach all of them.
    const struct {
        const char* name;
        int32_t days, limit;
        std::function<int32_t()> left;
        std::function<void()> buyAll;
    } goods[] = {
        {"tokens, a day", 1, 5, [&] { return inTokenShop(5001, 5); },
         [&] { ofTokenShop(5001, 5); }},
        {"tokens, a week", 7, 20, [&] { return inTokenShop(5003, 20); },
         [&] { ofTokenShop(5003, 20); }},
        {"tokens, for good", forGood, 2, [&] { return inTokenShop(5004, 2); },
         [&] { ofTokenShop(5004, 2); }},
        {"pavilion, a day", 1, 20, [&] { return inPavilion(1, 20); }, [&] { ofPavilion(1, 20); }},
        {"pavilion, a week", 7, 10, [&] { return inPavilion(4, 10); }, [&] { ofPavilion(4, 10); }},
        {"god powers, a day", 1, 5, [&] { return inGodPowerShop(103); },
         [&] { ofGodPowers(103, 5); }},
        {"god powers, a week", 7, 10, [&] { return inGodPowerShop(102); },
         [&] { ofGodPowers(102, 10); }},
        {"mall", 1, 5, [&] { return inMall(104); },
         [] {
             const auto order = make<shopsystem::C2S_ReqBuyItem>();
             order->nshopid = 1;
             order->nid = 104;
             order->nbuynum = 5;
             Global::SendLuaMsg("shop", 101, order);
             frames();
         }},
        {"rush of two days", 2, 2, [&] { return inRush(1); },
         [] {
             const auto order = make<GameActivity::C2S_BuyItem>();
             order->nID = 1;
             order->nBuyNum = 2;
             Global::SendLuaMsg("GameActivity", 500, order);
             frames();
         }},
    };
    // Whatever the first day is, days 1 to 14 hold two multiples of seven, so goods of a week are
    // seen to come back twice.
    for (int32_t day = 0; day < 15; ++day) {
        for (const auto& good : goods) {
            // On day 0 nothing has been bought, even in the middle of a period. Later the goods
            // are new only where the day number divides by their period: goods of a week on day 14
            // but not on day 15. Otherwise 0 must be left from the earlier purchase, which also
            // shows that a midnight alone does not refill them.
            const bool isNew = day == 0 || sandbox::dayNumber() % good.days == 0;
            ASSERT_EQ(good.left(), isNew ? good.limit : 0) << good.name << " on day " << day;
            if (isNew)
                good.buyAll();
            ASSERT_EQ(good.left(), 0) << good.name << " on day " << day;
        }
        // Weeks turn exactly on weekday 1, a Monday, so the day number must divide by eachWeek on
        // that day and on no other.
        EXPECT_EQ(engine::Clock::local().weekDay == 1,
                  sandbox::dayNumber() % sandbox::eachWeek == 0);
        passDay();
    }
}

TEST_F(Weeks, AMonthBringsAllThatWasPaidFor)
{
    constexpr int32_t money = 4, investment = 73, levelUp = 4301, flyUpRoad = 4401;
    give(ItemType::diamonds, 10000);
    for (const char* fund : {"silver", "gold", "jade"})
        client->IconTalk("foundation", {}, fund);
    for (const int32_t grade : {money, investment, levelUp, flyUpRoad})
        server->tellPayment(session(), grade);
    frames();

    int64_t paidBack = 0;
    for (int32_t day = 0; day < 31; ++day) {
        // Counted just around the presses, so that diamonds which a midnight may bring do not
        // enter the sum.
        const int64_t before = diamonds();
        // All seven steps are pressed every day, whether they are open, claimed or still to come.
        // A step that paid twice would lift the sum above the 2000 expected below.
        for (int32_t step = 1; step <= 7; ++step) {
            const auto press = make<GameActivity::C2S_ButtonClick>();
            press->nActType = 20132;
            press->nSubID = step;
            Global::SendLuaMsg("GameActivity", 300, press);
        }
        frames();
        paidBack += diamonds() - before;
        passDay();
    }
    EXPECT_EQ(paidBack, 2000);
    // Whole maps are compared, so an item too many fails just as a missing one does. The silver
    // fund pays 90 a day, so its 900 stand for ten days, although 31 have passed.
    const struct {
        const char* title;
        std::map<int32_t, int32_t> items;
    } mails[] = {
        {"银基金", {{ItemType::diamonds, 900}}},
        {"金基金", {{ItemType::diamonds, 4900}}},
        {"玉基金", {{ItemType::diamonds, 11880}}},
        {"单日累充", {{8012, 1}, {8013, 7}, {7501, 2}, {7502, 4}}},
        {"连续充值", {{8011, 1}, {4002, 2}}},
    };
    for (const auto& [title, items] : mails)
        EXPECT_EQ(mailed(*session().role, title), items) << title;
    // For these titles it is enough that something came; the contents are not compared.
    for (const char* unclaimed : {"直升豪礼", "飞升之路", "昨日充值", "累充返利", "战力冲榜"})
        EXPECT_FALSE(mailed(*session().role, unclaimed).empty()) << unclaimed;
}

// The mails bring only what the player has earned and not claimed, and bring it once.
TEST_F(Weeks, WhatIsEarnedAndUnclaimedComesByMail)
{
    constexpr int32_t celebration = 20012, itsDays = 6, monthCard = 1011, wildPig = 2005,
                      greeting = 5002, box = 5005;
    // Walks to the last day of a period of six, such as day 17, as 17 % 6 is 5. The first
    // passDay() of the nights below then starts a new period. All that is earned must be set up
    // after this loop, or its midnights would settle it too early.
    while (sandbox::dayNumber() % itsDays != itsDays - 1)
        passDay();

    // The role is const, but state() hands out parts that can be changed, and the lines below
    // write through it.
    const sandbox::Role& role = *session().role;
    for (int kills = 0; kills < 30; ++kills)
        server->tellKill(session(), {.type = InterMsg::InterGhost::GHOST_TYPE_MONSTER,
                                     .kind = wildPig,
                                     .x = role.x,
                                     .y = role.y});
    role.state<sandbox::DailyServer::Day>().openedBoxes = {1};
    // Deeds 1 and 2 are handed in and only 1 is claimed, so that there is one left to pay. Other
    // states here are likewise claimed in part, to show that the mails leave out what has been
    // taken.
    role.state<sandbox::SocialExpertServer::Deeds>() = {.handedIn = {1, 2}, .claimed = {1}};
    part<sandbox::GiftServer>().skipOnlineTime(session(), 300);
    role.state<sandbox::GiftServer::Gifts>().online = {1};
    role.state<sandbox::CelebrationServer::Progress>().claims = {
        {sandbox::CelebrationServer::goalNumber(celebration, 0), 1}};
    role.state<sandbox::Relations>().kinds = {
        {sandbox::PeopleServer::Swordsman, sandbox::Relations::Friend}};
    role.state<sandbox::ExpertServer::Deeds>().claimed = {3};
    auto& errands = role.state<sandbox::Tasks>().held;
    errands[greeting] = {.state = BusinessTask::Done, .outcome = BusinessTask::HandedIn};
    errands[box] = {.state = BusinessTask::Done, .outcome = BusinessTask::Ready};
    server->tellPayment(session(), monthCard);

    const struct {
        const char* title;
        std::map<int32_t, int32_t> items;
    } mails[] = {
        {"活跃奖励", {{2002, 5}}},
        {"社交达人", {{19009, 50}, {4002, 2}}},
        {"在线奖励", {{4001, 5}, {19011, 1000}}},
        {"跑商", {{19001, 1500}, {19011, 2800}, {4001, 1}, {19009, 20}, {1170, 2}}},
        {"斩妖除魔", {{2002, 5}, {8001, 1}, {8011, 1}, {19009, 20}}},
        {"达人任务", {{19009, 230}, {4002, 11}, {5004, 5}}},
    };
    // Amounts add up over all mails of a title, so the same numbers must hold after both nights. A
    // second delivery of the first mail, for instance, would turn 5 of item 2002 into 10.
    for (const char* night : {"the first night", "the second night"}) {
        passDay();
        for (const auto& [title, items] : mails)
            EXPECT_EQ(mailed(role, title), items) << title << " in " << night;
        EXPECT_EQ(role.state<sandbox::CashPointServer::CashPool>().points, 35) << night;
        session().role->level = 29;  // too low for the pages of the experts
        // These kills come after the first night, but at level 29 they must earn nothing: the
        // second night still expects the same 230, 11 and 5 from the experts.
        role.state<sandbox::ExpertServer::Deeds>().kills = 10;
    }
}

// For a player who comes back, the days that he has missed pass at his entry.
TEST_F(Weeks, DaysPassForWhoIsAway)
{
    buySilverFund();
    // Copied before leave(), so that nothing below depends on the session that ends there. The
    // same copy is later handed to enter() and asked for its mails.
    const sandbox::Role role = *session().role;
    server->leave(session());
    for (int32_t day = 0; day < 4; ++day)
        passDay();
    sandbox::Session nobody(nullptr);
    server->enter(nobody, role);
    // Four midnights have passed without him, and his entry pays for each: 4 * 90 = 360 diamonds.
    EXPECT_EQ(mailed(role, "银基金"), (std::map<int32_t, int32_t>{{ItemType::diamonds, 4 * 90}}));
}

TEST_F(Weeks, WhoChangesHisGuildOverMidnightMissesNothingAndHasTheTasksOfTheNext)
{
    constexpr int32_t task = sandbox::RingServer::guildTask, donations = 403;
    auto& guilds = part<sandbox::GuildServer>();
    const int64_t role = session().role->id;
    // This reference and the next one follow the role's state, so the checks see it change over
    // the midnights without fetching it again.
    auto& held = session().role->state<sandbox::Tasks>().held;
    const auto& missed = session().role->state<sandbox::FindBackServer::Missed>().times;
    sandbox::Guild& first = guilds.found(role, "【1服】白鹿书院");
    passDay();
    // He had a guild all day and gave nothing, so the donations count as missed.
    EXPECT_TRUE(missed.contains(donations));
    Global::SendLuaMsg("task", 105, std::to_string(task));
    frames();
    ASSERT_EQ(held.at(task).state, 0) << "all done for today";
    // Dismissing the guild before the next midnight means that he ends this day without one.
    // Donations are then no longer missed, and the guild's task stays at 0 for him.
    guilds.dismiss(first, role);
    passDay();
    EXPECT_FALSE(missed.contains(donations));
    EXPECT_EQ(client->mMainCharacter->mTasks.at(task)->mState, 0);
    guilds.found(role, "【1服】沧浪阁");
    // The new guild alone is not the whole way: the hall is opened and a second passes before the
    // task is expected at 1 again.
    SystemOpenUtil::OpenPanel(FunctionId::guildHall);
    pass(1);
    EXPECT_EQ(held.at(task).state, 1);
}

TEST_F(Weeks, AClockThatIsSetBackBringsNoDayTwice)
{
    constexpr int64_t hour = 3600, day = 24 * hour;
    // Puts in a clock that starts the given number of seconds earlier. The start is worked out
    // while the old clock still runs, as both calls read it, and is captured by value because the
    // clock keeps the function after this call ends.
    const auto setBack = [](int64_t seconds) {
        const int64_t start =
            engine::Clock::unixSeconds() - seconds - int64_t(engine::Clock::realTime());
        engine::Clock::use({[] { return 0.0; }, [start] { return start * 1'000'000; }});
        pass(1);
    };
    const auto daysPaid = [&] {
        // The silver fund pays 90 a day, so the diamonds divided by 90 give the days paid: 180 are
        // two days. Where no mail has come, the map gives 0.
        return mailed(*session().role, "银基金")[ItemType::diamonds] / 90;
    };
    buySilverFund();
    passDay();
    // One hour back lies before the midnight that has just been paid. It passes a second time and
    // must not pay again, so the count stays 1 until the midnight after it.
    setBack(hour);
    passDay();
    EXPECT_EQ(daysPaid(), 1) << "the same midnight";
    passDay();
    EXPECT_EQ(daysPaid(), 2);
    // Going back by thirty days pays nothing by itself, so 2 stays. But the next midnight counts
    // again at once, without waiting until the old date is reached.
    setBack(30 * day);
    EXPECT_EQ(daysPaid(), 2);
    passDay();
    EXPECT_EQ(daysPaid(), 3) << "nobody waits for a month";
}

TEST_F(Weeks, WhoStaysIsToldOfTheNextMealAndOfEventsThatBegin)
{
    // Half a minute before eight, so that the 40 seconds below cross the hour at which the event
    // opens.
    sandbox::HeldClock::turnTo(7, 59, 30);
    frames();
    const auto sparring = [&](const std::function<void()>& wait) {
        // told() gives null if no such message comes during the wait. The list is then taken as
        // empty, so -1 means either no message or one that does not speak of event 12.
        const auto list = told<Activitywindow::Display_panel>(5, 1, wait);
        for (const auto& event :
             list ? list->listDisplayInfo : List<Ref<Activitywindow::DisplayInfo>>())
            if (event->nFbId == 12)
                return int32_t(event->nDisState);
        return -1;
    };
    // The order matters, since the values 0, 1 and 2 are compared with nDisState as it comes in
    // the message.
    enum { Over, NotYet, Open };
    EXPECT_EQ(sparring([] { pass(40); }), Open);
    EXPECT_EQ(sparring([] { pass(60); }), -1) << "nothing has changed";
    // 40 seconds from here lead to 8:30:10, just past the end of the event.
    sandbox::HeldClock::turnTo(8, 29, 30);
    EXPECT_EQ(sparring([] { pass(40); }), Over);

    // Four seconds from here cross 15:00, when the second meal is told as open.
    sandbox::HeldClock::turnTo(14, 59, 58);
    const auto meal = told<Misc::Msg_S_C_Send_Meal>(2009, 10, [] { pass(4); });
    ASSERT_TRUE(meal);
    EXPECT_EQ(std::pair(int32_t(meal->index), int32_t(meal->state)), std::pair(2, 1));
}

TEST_F(Weeks, TheBonfireWarmsHimForAMinuteADayAndLongerOnPaidCharcoal)
{
    const auto& things = part<sandbox::MapServer>().landOf(session()).things;
    // Looks through the land's things by their kind; the key of the entry found is the id that
    // NpcTalk() needs. The land must hold a bonfire, since the result is read without comparing it
    // with the end.
    const uint32_t fire =
        std::ranges::find(things, sandbox::BonfireServer::bonfire, [](const auto& entry) {
            return entry.second.kind;
        })->first;
    // The bonfire tells its state as "points_seconds_experience?flags".
    const ValueList told = hear(Id::cResNPCTalkWindow);
    const auto secondsAfter = [&](const Text& wish) {
        client->NpcTalk(fire, wish, 0, 0);
        frames();
        const Text state = taken<ValueMap>(told).back().at("msg").to<Text>();
        // The last message holds the newest state. Its second field is the seconds: "5_60_300?0"
        // gives 60.
        return TableText::numbers(state, '_')[1];
    };
    EXPECT_EQ(secondsAfter("jiaods"), 0) << "he has poured water on it";
    passDay();
    // The new day brings 60 seconds, and the charcoal adds 180 to make 240. After one more
    // midnight the time is 240 again, so the charcoal outlasts the day.
    EXPECT_EQ(secondsAfter("101"), 60);
    EXPECT_EQ(secondsAfter("jiadt"), 240);
    passDay();
    EXPECT_EQ(secondsAfter("101"), 240);
}

TEST_F(Weeks, OpenPagesOfEventsAskForTheNextRound)
{
    constexpr int32_t wheel = 10010, rush = 10015, bigWheel = 10017, fashion = 10019, eggs = 10020,
                      hall = 10087;
    const auto asked = [this] {
        std::map<int32_t, int> times;
        for (const sandbox::Request& request : requests())
            if (request.system == "GameActivity")
                ++times[request.number];
        return times;
    };
    // The result is dropped on purpose: this call clears the requests made so far, so that only
    // those of the opening pages are counted next.
    requests();
    for (const int32_t function : {wheel, rush, bigWheel, fashion, eggs, hall})
        SystemOpenUtil::OpenPanel(function);
    frames();
    // Neither map is const, because operator[] below adds a 0 for a page that was not asked for.
    auto onOpening = asked();
    passMidnight();
    auto atMidnight = asked();
    for (const int32_t page : {200, 400, 910, 1030}) {
        // Without this check, a page that never asks would pass the next one with 0 equal to 0.
        EXPECT_GT(onOpening[page], 0) << page;
        EXPECT_EQ(atMidnight[page], onOpening[page]) << page;
    }
}

TEST_F(Weeks, TheOpenBargainShopHasNewGoodsWithTheNextRound)
{
    constexpr int32_t round = 2, goods = 1;
    // Stops on the last day of a round of two days, an odd day number, so that the midnight below
    // starts a new round.
    while (sandbox::dayNumber() % round != round - 1)
        passDay();
    // Notes the goods as bought up to the limit of their table, before the page opens and asks for
    // them.
    session().role->state<sandbox::BargainServer::Bargains>().bought[goods] =
        JsonDB::Get_guild_assistDB(goods)->_buy_num;
    // Ten seconds before midnight; the 20 seconds further down lead into the next round while the
    // page stays open.
    sandbox::HeldClock::turnTo(23, 59, 50);
    const auto page = open<GuildHelpPanelData>("guildhelppanel", 20134);
    const auto soldOut = [&] {
        const auto rows = shownRows<guildShopItemData>(page->shopItem_grid);
        return std::ranges::count_if(
            rows.view(), [](const Ref<guildShopItemData>& row) { return row->none_go->active(); });
    };
    EXPECT_EQ(soldOut(), 1);
    pass(20);
    EXPECT_EQ(soldOut(), 0);
    EXPECT_THAT(read("guildhelppanel/time_lbl"), testing::HasSubstr("23:59"));
}

TEST_F(Weeks, FightsTakePlaceAtTheirHourAndPayOnceADay)
{
    constexpr int wednesday = 3;
    const struct {
        const char* system;
        int hour;
        int32_t foe, reward, count;
    } fights[] = {{"sparring", 8, 2009, 8002, 3}, {"mwmk", 20, 2008, 8013, 2}};
    do
        passDay();  // also if today is a Wednesday, whose first fight may be over
    while (engine::Clock::local().weekDay != wednesday);
    for (const auto& fight : fights) {
        // Tries one fight from the start and gives back how many rewards it brought. If the fight
        // is refused, the foe is not there to kill and the result is 0.
        const auto won = [&] {
            const auto held = [&] {
                return session().role->state<sandbox::Belongings>().count(fight.reward);
            };
            const int64_t before = held();
            Global::SendLuaMsg(fight.system, 100);
            pass(8);
            // A copy, since telling the kills may change the land's own things while the loop
            // runs.
            const auto things = part<sandbox::MapServer>().landOf(session()).things;
            for (const auto& [id, thing] : things)
                if (thing.kind == fight.foe)
                    server->tellKill(session(), thing);
            frames();
            return held() - before;
        };
        // Each fight is tried three times. Sparring brings nothing at 7:30, three rewards at 8:01,
        // and nothing again after going home, although its hour is not over: the day has been
        // paid.
        sandbox::HeldClock::turnTo(fight.hour - 1, 30, 0);
        EXPECT_EQ(won(), 0) << fight.system;
        sandbox::HeldClock::turnTo(fight.hour, 1, 0);
        EXPECT_EQ(won(), fight.count) << fight.system;
        part<sandbox::DungeonServer>().goHome(session());
        pass(2);
        EXPECT_EQ(won(), 0) << fight.system;
    }
}

}
