/*
 * Runs the fights against bosses whom a player meets alone. Two families share the code: callable
 * bosses, whose fights may cost diamonds, and personal bosses, which are entered as dungeons or
 * swept without a fight. Both count their fights in the role's Fights, and entriesLeft compares
 * that count with the day's quota. call and enter check the request, then fight raises the count
 * and gives TrialServer the callbacks for victory, defeat and a broken-off fight.
 */
#include "sandbox/bosses/boss_copy_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/Bosswindow.h"
#include "messages/CommonSpace.h"
#include "messages/copy.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/bosses/boss_target_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/land.h"
#include "tables/bosswindowDB.h"

using Dungeons = LogicLibrary::ExperiencePanelLogic;

namespace sandbox {

static constexpr int32_t bossWindow = 14;

// What a boss privilege gives, by its row of BossPrivilegeDB.
enum BossRight { OneMoreFight = 1, TwoMoreCalls, DoubleReward };

// The values of BossRight are the row numbers that BossTargetServer::onPayment puts into the
// active set, so the two must stay in step.
static bool has(const Role& role, BossRight right)
{
    return role.state<BossTargetServer::Privilege>().active.contains(right);
}

// This limits the paid calls of all bosses together: 3 a day, or 5 with the privilege.
static int32_t mostCallsOf(const Session& session)
{
    return 3 + (has(*session.role, TwoMoreCalls) ? 2 : 0);
}

// The rows of bosswindowDB with bosses whom VIP players call, and with personal bosses. Each
// personal row has a type of dungeon of its own.
struct RowRange {
    int32_t first, last;
    bool has(int32_t row) const { return isWithin(row, first, last); }
};
static constexpr RowRange callableRows{5000, 5999}, personalRows{7001, 7031};

// Row 7001 gives dungeon 113, and row 7003 gives 115.
static int32_t dungeonOf(int32_t row)
{
    constexpr int32_t firstType = 113;
    return firstType + row - personalRows.first;
}

static Ref<bosswindowDB> bossIn(int32_t dungeon)
{
    // Searches for the inverse of dungeonOf. The range is tested first, so that an odd number from
    // a client can't match a row outside the personal ones.
    for (const auto& row : JsonDB::bosswindowDBDict)
        if (personalRows.has(row.key) && dungeonOf(row.key) == dungeon)
            return row.value;
    return nullptr;
}

static int32_t entriesLeft(const Role& role, const bosswindowDB& boss)
{
    const int32_t tier = role.state<Character>().vipLevel;
    int32_t most = 0;
    // The last pair that the VIP level reaches wins, so the pairs must be in ascending order. With
    // 0 for 1 entry and 4 for 2 entries, level 5 gives 2. If no pair is reached, there are no
    // entries.
    for (const auto& [from, entries] : TableText::pairs(boss._enter_num))
        if (tier >= from)
            most = entries;
    if (personalRows.has(boss._id) && has(role, OneMoreFight))
        ++most;
    // The result can fall below zero if the quota shrinks after the fights, so callers compare
    // with a range and not with zero.
    return most - role.state<BossCopyServer::Fights>().count[boss._id];
}

static int32_t callsOf(const Session& session)
{
    int32_t calls = 0;
    // Only bosses with a price list count here. Two fights with a free boss and three with a paid
    // one make 3 calls.
    for (const auto& [row, count] : session.role->state<BossCopyServer::Fights>().count)
        calls +=
            callableRows.has(row) && !JsonDB::Get_bosswindowDB(row)->_goumai.empty() ? count : 0;
    return calls;
}

// An empty _goumai means that the boss costs nothing.
static bool canBeCalledForFree(const Role& role, const bosswindowDB& boss)
{
    return boss._goumai.empty() && entriesLeft(role, boss) > 0;
}

bool BossCopyServer::canCallForFree(const Role& role)
{
    return std::ranges::any_of(JsonDB::bosswindowDBDict.values().view(), [&](const auto& boss) {
        return callableRows.has(boss->_id) && role.level >= boss->_level &&
               canBeCalledForFree(role, *boss);
    });
}

bool BossCopyServer::canFightAlone(const Role& role)
{
    return std::ranges::any_of(JsonDB::bosswindowDBDict.values().view(), [&](const auto& boss) {
        return personalRows.has(boss->_id) && role.level >= boss->_level &&
               entriesLeft(role, *boss) > 0;
    });
}

void BossCopyServer::onOpen()
{
    answer("bosswindow", 100, &BossCopyServer::list);
    answer("bosswindow", 200, &BossCopyServer::call);
    answer("copy", 101, &BossCopyServer::enter);
    answer("copy", 102, &BossCopyServer::sweep);
    // The counts start afresh each day, which is what makes every limit in this file a daily one.
    part<CalendarServer>().renew<Fights>(eachDay);
}

// The client names the family by a text; any other text gets no answer.
void BossCopyServer::list(Session& session, const Text& which)
{
    if (which == "5000")
        tellCallable(session);
    else if (which == "7000")
        tellPersonal(session);
}

// A new privilege can change the limits of both families, so onPayment has both lists sent again.
void BossCopyServer::tellEntries(Session& session)
{
    tellCallable(session);
    tellPersonal(session);
}

void BossCopyServer::tellCallable(Session& session)
{
    const auto all = make<Bosswindow::S_C_VipBoss_List>();
    // These totals cover the paid calls only, while nCount of each boss below covers his own
    // fights, free or paid.
    all->nCount = callsOf(session);
    all->nMaxCount = mostCallsOf(session);
    for (const auto& row : JsonDB::bosswindowDBDict) {
        if (!callableRows.has(row.key))
            continue;
        const auto boss = make<Bosswindow::VipBossInfo>();
        boss->nBossID = row.key;
        boss->nCount = session.role->state<Fights>().count[row.key];
        boss->bNeedCost = !row.value->_goumai.empty();
        boss->nRedPoint = canBeCalledForFree(*session.role, *row.value);
        all->list.add(boss);
    }
    session.replyToWindow(bossWindow, 2, all);
}

void BossCopyServer::tellPersonal(Session& session)
{
    const auto all = make<Bosswindow::S_C_Private_Boss_List>();
    all->sweepLimit = Text("60;0");
    all->sweepParam = Text("1|1");
    for (const auto& row : JsonDB::bosswindowDBDict) {
        if (!personalRows.has(row.key))
            continue;
        const auto boss = make<Bosswindow::BossCopyInfo>();
        boss->nCopyTypeID = dungeonOf(row.key);
        // Here the id is that of the monster, whereas tellCallable sends the row.
        boss->nBossID = row.value->_mondefId;
        boss->nEnterCount = session.role->state<Fights>().count[row.key];
        // The client wants the whole quota: 1 fight done and 2 left make 3.
        boss->nEnterCountSum = boss->nEnterCount + entriesLeft(*session.role, *row.value);
        all->list.add(boss);
    }
    session.replyToWindow(bossWindow, 6, all);
}

// The checks run from the cheapest to the payment, so a refused call costs nothing. Requests for
// an unknown row, or from a player whom DungeonServer detains, are dropped without a word.
void BossCopyServer::call(Session& session, const Text& boss)
{
    const Ref<bosswindowDB> row = JsonDB::bosswindowDBDict.get(BQUtil::ParseInt(boss));
    if (!row || !callableRows.has(row->_id) || part<DungeonServer>().detains(session))
        return;
    if (entriesLeft(*session.role, *row) < 1)
        return session.refuse("今日不能再召唤这个首领");
    const List<int32_t> prices = TableText::numbers(row->_goumai);
    const int32_t fights = session.role->state<Fights>().count[row->_id];
    // The price rises with the fights against this boss today and then stays at the last entry.
    // For a list of 50, 100 and 200, the first call costs 50 and the fifth costs 200.
    const int32_t price = prices.empty() ? 0 : prices[std::min(fights, prices.size() - 1)];
    if (!prices.empty() && callsOf(session) >= mostCallsOf(session))
        return session.refuse("今日的召唤次数已用完");
    if (!prices.empty() && !charge(session, ItemType::diamonds, price))
        return;
    // fight gets the price as well, because it has to return the diamonds if the fight is broken
    // off.
    fight(session, *row, 0, price);
    tellCallable(session);
}

void BossCopyServer::enter(Session& session, const copy::C_S_Enter_Copy& wish)
{
    const Ref<bosswindowDB> row = bossIn(wish.nCopyTypeID);
    if (!row || part<DungeonServer>().detains(session))
        return;
    if (session.role->level < row->_level)
        return session.refuse("等级不足，还不能挑战这个首领");
    if (entriesLeft(*session.role, *row) < 1)
        return session.refuse("今日的挑战次数已用完");
    fight(session, *row, wish.nCopyTypeID);
}

// A called boss comes with dungeon 0 and thus config id 0. `won` keeps a reference to boss until
// the fight ends, so callers must pass a row that the table keeps alive, not a temporary copy.
void BossCopyServer::fight(Session& session, const bosswindowDB& boss, int32_t dungeon,
                           int32_t price)
{
    using Result = DungeonServer::Result;
    constexpr int32_t onlyLayer = 1;
    const int32_t id = dungeon > 0 ? Dungeons::GetConfigId(dungeon, onlyLayer) : 0;
    // The entry is used up at the start, and stays used after a defeat. Only brokenOff gives it
    // back.
    ++session.role->state<Fights>().count[boss._id];
    part<TrialServer>().begin(
        session,
        {.map = boss._boss_map,
         .monsterKind = boss._mondefId,
         .count = 1,
         .progress =
             [name = boss._name](Session& hero, int32_t slain) {
                 DungeonServer::tellAims(hero, {"击败" + name + (slain ? " 1/1" : " 0/1")});
             },
         .won =
             [this, &boss, dungeon, id](Session& winner, double) {
                 // reward runs while the arguments are built, so the items are given before the
                 // result is told.
                 part<DungeonServer>().tellResult(winner,
                                                  {Result::Won, dungeon, id, reward(winner, boss)});
             },
         .lost = part<DungeonServer>().tellsLoss(dungeon, id),
         .brokenOff =
             [this, row = boss._id, price](Session& fighter) {
                 int32_t& fights = fighter.role->state<Fights>().count[row];
                 // The day may have changed during the fight and cleared the count. Without the
                 // limit it would become -1, which is one entry too many.
                 fights = std::max(fights - 1, 0);
                 give(fighter, ItemType::diamonds, price);
             }});
}

DungeonServer::Items BossCopyServer::reward(Session& session, const bosswindowDB& boss)
{
    const DungeonServer::Items items = dropsOf(session, boss, 1);
    for (const auto& item : items)
        give(session, item->nItemID, item->nCount);
    return items;
}

// Returns what a boss drops in so many fights. A list of drops is "5001#1#2;19011#0#500", where
// each third number is the count.
DungeonServer::Items BossCopyServer::dropsOf(const Session& session, const bosswindowDB& boss,
                                             int32_t times) const
{
    const DungeonServer::Items items;
    // The factor is doubled, not each count, so the privilege works for fights and sweeps alike.
    // In three fights, the drop 5001#1#2 gives 2 * 6 = 12 pieces.
    if (has(*session.role, DoubleReward))
        times *= 2;
    for (const Text& drop : TableText::entries(boss._drop_item, ';')) {
        const List<int32_t> fields = TableText::numbers(drop, '#');
        const auto item = make<CommonSpace::ItemNode>();
        item->nItemID = fields[0];
        item->nCount = fields[2] * times;
        items.add(item);
    }
    return items;
}

// The dungeon in the request must be that of a personal boss, but it doesn't limit the sweep:
// every personal boss within the player's level is swept for all his remaining entries.
void BossCopyServer::sweep(Session& session, const copy::C_S_Sweep_Copy_Req& wish)
{
    if (!bossIn(wish.nCopyTypeID))
        return;
    // Drops of one type from several bosses are merged, so each type is given and listed once.
    std::map<int32_t, int32_t> sums;  // the sums of what the bosses drop
    for (const auto& row : JsonDB::bosswindowDBDict) {
        const int32_t left = personalRows.has(row.key) && session.role->level >= row.value->_level
                                 ? entriesLeft(*session.role, *row.value)
                                 : 0;
        if (left < 1)
            continue;
        // `left` was taken before this line and stays in use below; asking entriesLeft again would
        // now give 0.
        session.role->state<Fights>().count[row.key] += left;
        // Each kill is reported singly, so that whatever counts kills sees as many as in real
        // fights.
        for (int32_t slain = 0; slain < left; ++slain)
            part<BossTargetServer>().onKill(session, Thing{.kind = row.value->_mondefId});
        for (const auto& item : dropsOf(session, *row.value, left))
            sums[item->nItemID] += item->nCount;
    }
    const auto result = make<copy::S_C_Sweep_Copy_Res>();
    result->nCopyTypeID = wish.nCopyTypeID;
    for (const auto& [type, count] : sums) {
        give(session, type, count);
        // The list is flat: a type, its count, the next type, and so on.
        result->itemList.addAll({type, count});
    }
    // The answer goes out even if nothing was left to sweep, with an empty list.
    session.replyToWindow(2002, 0, result);
}

}
