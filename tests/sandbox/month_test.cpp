/*
 * Plays 31 days in a row, once for a player who stays in the world and once for one who is away
 * whenever the day changes. The first test does the daily deeds and expects each morning to find
 * them renewed, neither used up nor counted on from the day before. The second starts things that
 * last for a limited time and expects them to end on the right day and to be paid for by mail
 * exactly once. Both go from day to day through `nextDay`, which is where the two habits part.
 */
#include "messages/GameActivity2.h"
#include "messages/RedPacket.h"
#include "messages/itemRecycle.h"
#include "sandbox/activities/cornucopia/cornucopia_server.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/activities/welfare/find_back_server.h"
#include "sandbox/activities/welfare/gift_server.h"
#include "sandbox/economy/premium/privilege_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/tasks/border_fight/border_server.h"
#include "sandbox/tasks/ring_server.h"
#include "tests/sandbox/weeks.h"

using testing::Contains;
using testing::Pair;

namespace {

// The first is in the world when the day changes; the second leaves before that and enters after
// it, so the renewal has to happen on entering.
enum Habit { Stays, ComesEachDay };

// A veteran who does each day what there is to do.
struct Month : Weeks, testing::WithParamInterface<Habit> {
    static constexpr int32_t rewardTask = sandbox::RingServer::rewardTask,
                             guildTask = sandbox::RingServer::guildTask, loopTask = 6001,
                             guildRings = 202, rewardRings = 205;

    // `doTasks` expects a task of the guild from the first day on, so the guild is founded before
    // any test begins.
    Month() { part<sandbox::GuildServer>().found(session().role->id, "【1服】白鹿书院"); }

    template<class State>
    State& state() const
    {
        return session().role->state<State>();
    }
    void nextDay()
    {
        if (GetParam() == Stays)
            return passDay();
        // Copied first, because the role is needed to enter again after the session has left.
        const sandbox::Role role = *session().role;
        server->leave(session());
        passDay();
        server->enter(session(), role);
        pass(1);
    }
    static void ask(const Text& system, int32_t number, const Text& text)
    {
        Global::SendLuaMsg(system, number, text);
        frames();
    }
    // Counts the mails with exactly this title, so that a test can tell one payment from a payment
    // repeated each day.
    int32_t mails(const Text& title) const
    {
        return int32_t(std::ranges::count(state<sandbox::MailServer::Mailbox>().mails, title,
                                          [](const auto& entry) { return entry.second.title; }));
    }

    void doTasks()
    {
        auto& held = state<sandbox::Tasks>().held;
        // Each of the three has to be back at its first ring. A ring left over from yesterday
        // fails here, before today's requests could hide it.
        for (const int32_t task : {rewardTask, guildTask, loopTask})
            EXPECT_EQ(std::pair(held[task].state, held[task].ring), std::pair(1, 1)) << task;
        ask("task", 104, std::to_string(rewardTask));
        ask("task", 105, std::to_string(guildTask));
        const auto& today = state<sandbox::DailyServer::Day>().done;
        EXPECT_THAT(today, testing::IsSupersetOf({Pair(guildRings, 5), Pair(rewardRings, 5)}));
        part<sandbox::TaskServer>().finishStep(session(), loopTask);
        // The count comes from the server's answer, not from its state. Were it not set back
        // overnight, it would be 2 on the second day.
        const auto expert = told<GameActivity2::s_c_guildMan_base_data>(
            61, 60, [] { Global::SendLuaMsg("GameActivity", 949, ""); });
        EXPECT_EQ(expert->taskList[1]->finishNum, 1) << "a ring of the guild's tasks";
    }
    void fightAtTheBorder()
    {
        const int64_t before = diamonds();
        int64_t paid = 0;
        for (int32_t task = 0; task < 7; ++task) {
            // Noted before each request, so after the loop it holds what was there before the
            // seventh. That it is below `before` shows that some of the first six cost diamonds;
            // that it equals the final sum shows that the refused seventh cost none.
            paid = diamonds();
            ask("npcbjzg", 102, std::to_string(state<sandbox::BorderServer::Board>().tasks[0]));
        }
        EXPECT_EQ(state<sandbox::BorderServer::Board>().done, 6);
        EXPECT_LT(paid, before);
        EXPECT_EQ(diamonds(), paid) << "for the seventh";
    }
    bool grabsTheWorldsPacket()
    {
        // The list must hold a single packet each day: a new one has come and yesterday's is gone.
        const auto list = told<RedPacket::Msg_S2C_RedPacket_Answer_List>(
            48, 1, [] { Global::SendLuaMsg("red_packet", 100, "2"); });
        EXPECT_EQ(list->packetList.size(), 1);
        const auto wish = make<RedPacket::Msg_C2S_RedPacket_Notify_Get>();
        wish->nPacketID = list->packetList.back()->nPacketID;
        return told<RedPacket::Msg_S2C_RedPacket_Answer_Get>(48, 3, [&] {
                   Global::SendLuaMsg("red_packet", 103, wish);
               })->nMoney > 0;
    }
};

TEST_P(Month, RenewsWhatIsThereEachDay)
{
    // Enough for the fees of the whole month, so that no day fails for want of money.
    give(ItemType::diamonds, 1'000'000);
    give(ItemType::boundDiamonds, 10'000'000);
    for (int32_t day = 0; day < 31; ++day) {
        SCOPED_TRACE(day);
        doTasks();
        fightAtTheBorder();
        EXPECT_TRUE(grabsTheWorldsPacket());
        // Yesterday's gift must be forgotten before today's is asked for; otherwise the check
        // after the request would pass without a new gift.
        EXPECT_THAT(state<sandbox::GiftServer::Gifts>().online, testing::IsEmpty());
        part<sandbox::GiftServer>().skipOnlineTime(session(), 60);
        ask("OnLineReward", 101, "1");
        EXPECT_THAT(state<sandbox::GiftServer::Gifts>().online, Contains(1));
        nextDay();
        // Read after the day has changed, so it tells what was left undone on the day just played:
        // nothing of the reward tasks, but both times of 402, which no deed here touches.
        const auto& missed = state<sandbox::FindBackServer::Missed>().times;
        EXPECT_FALSE(missed.contains(401)) << "he has done the reward tasks";
        EXPECT_THAT(missed, Contains(Pair(402, 2)));
    }
}

TEST_P(Month, EndsAndPaysWhatWasPromised)
{
    constexpr int32_t lentTitle = 1008, fashionTitle = 1020, soldItem = 5004, threeDays = 3;
    constexpr int32_t activeByItself = 3;  // the pack of privileges that becomes active by itself
    // This reference is kept through the whole month, although one habit enters anew each day with
    // a copy of the role. It works because the copy shares its state with the first.
    const auto& titles = state<sandbox::Titles>();
    give(soldItem, 10);
    const auto& belongings = state<sandbox::Belongings>();
    const auto sale = make<itemRecycle::C_S_Recycle>();
    // The request wants a position, not a type. Negative positions lie outside the bag, so they
    // are passed over.
    sale->nPosition.add(std::ranges::find_if(belongings.items, [](const auto& item) {
                            return item.first >= 0 && item.second->typeId == soldItem;
                        })->first);
    Global::SendLuaMsg("ItemRecycle", 104, sale);
    ask("title", 101, std::to_string(lentTitle));
    ask("title", 102, std::to_string(lentTitle));
    EXPECT_EQ(titles.worn, lentTitle);
    ask("SlaveMine", 101, "1");
    // One second more than the three spans together, 3671 in all, so the mine's mail is due.
    part<sandbox::SlaveMineServer>().passTime(10 + 60 + 3600 + 1);
    EXPECT_EQ(mailed(*session().role, "赤铜矿").size(), 1);

    state<sandbox::CornucopiaServer::Bowl>() = {.recharged = 600};
    for (int32_t day = 0; day < 31; ++day) {
        SCOPED_TRACE(day);
        // The checks come before the day is changed. Day 3 has seen three changes and still has
        // the title; on day 4 it is gone and no longer worn, and the pack is active.
        const bool isLater = day > threeDays;
        EXPECT_EQ(state<sandbox::PrivilegeServer::Privileges>().bought.contains(activeByItself),
                  isLater);
        EXPECT_EQ(titles.owned.contains(lentTitle), !isLater);
        EXPECT_EQ(titles.worn, isLater ? 0 : lentTitle);
        nextDay();
    }
    ask("title", 101, std::to_string(lentTitle));
    EXPECT_FALSE(titles.owned.contains(lentTitle)) << "it was his for three days";
    // One mail of each kind after 31 days: the payment came, and it did not come again on later
    // days.
    EXPECT_EQ(mails("回收排行"), 1);
    EXPECT_EQ(mails("聚宝盆"), 1);
    EXPECT_EQ(mails("专属福利"), 1);
    // Checked before the pieces are given, so that the title can be put down to them.
    EXPECT_FALSE(titles.owned.contains(fashionTitle));
    for (const int32_t piece : {1002, 2005, 3003, 4002})
        part<sandbox::FashionServer>().own(session(), piece);
    frames();
    EXPECT_TRUE(titles.owned.contains(fashionTitle));
}

INSTANTIATE_TEST_SUITE_P(ForWho, Month, testing::Values(Stays, ComesEachDay),
                         [](const auto& habit) {
                             // Gives the two runs readable names in the test's output instead of
                             // numbers.
                             return habit.param == Stays ? "Stays" : "ComesEachDay";
                         });

}
