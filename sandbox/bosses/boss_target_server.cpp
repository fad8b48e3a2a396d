/*
 * Keeps the boss targets, the levels with their awards, and the treasure draws. Kills advance the
 * targets, a claimed target brings experience, experience raises the level, and a level opens
 * awards. Once all free awards are claimed, openNext moves the role to the next track and starts
 * over. This progress lives in the role's Privilege, which the handlers get through privilegeOf,
 * while the points from draws are an item among his belongings.
 */
#include "sandbox/bosses/boss_target_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/BossTarget.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/items/belongings_server.h"
#include "tables/BossTargetPrivilegeDB.h"
#include "tables/BossTargetTaskDB.h"
#include "tables/BossTargetTreasureDB.h"

using namespace BossTarget;

namespace sandbox {

namespace {

constexpr int32_t targetWindow = 1009, experience = 19031, huntPoints = 19013;
// A target passes through these states in this order, and the client gets their numbers as nState.
enum State { Running, Complete, Claimed };

BossTargetServer::Privilege& privilegeOf(const Session& session)
{
    return session.role->state<BossTargetServer::Privilege>();
}

Ref<BossTargetPrivilegeDB> rulesFor(const Session& session)
{
    return JsonDB::Get_BossTargetPrivilegeDB(privilegeOf(session).track);
}

int32_t stateOf(const BossTargetServer::Privilege& own, int32_t target, const BossTargetTaskDB& row)
{
    // A claimed target keeps its kills until the next round. It must therefore be tested for the
    // claim first, or it would seem complete and could be claimed again.
    const auto kills = own.kills.find(target);
    return own.claimedTargets.contains(target)                           ? Claimed
           : kills != own.kills.end() && kills->second >= row._targetNum ? Complete
                                                                         : Running;
}

Ref<BossTargetNode> tell(const BossTargetServer::Privilege& own, int32_t target,
                         const BossTargetTaskDB& row)
{
    const auto node = make<BossTargetNode>();
    const auto kills = own.kills.find(target);
    node->nTaskId = target;
    // No entry means no kills yet. Otherwise the number is capped at what the target asks, so 5
    // kills out of 3 are told as 3.
    node->nSchedule = kills == own.kills.end() ? 0 : std::min(kills->second, row._targetNum);
    node->nState = stateOf(own, target, row);
    return node;
}

// Packs claimed levels into words of 32 bits, in which bit 0 of the first word stands for level 1.
// Levels must be at least 1, which giveLevel makes sure of.
List<int64_t> bitsOf(const std::set<int32_t>& levels)
{
    constexpr int32_t levelsInWord = 32;
    const List<int64_t> words;
    for (const int32_t level : levels) {
        // Adds words until the level has one. Level 33 has the index 32 / 32 = 1, so it needs a
        // second word and gets its bit 0.
        while (words.size() <= (level - 1) / levelsInWord)
            words.add(0);
        // The shift is done in 64 bits, so that level 32, which has bit 31, doesn't make the word
        // negative.
        words[(level - 1) / levelsInWord] |= int64_t(1) << (level - 1) % levelsInWord;
    }
    return words;
}

void gainExperience(BossTargetServer::Privilege& own, int64_t gained, const Text& needed)
{
    const List<int32_t> steps = TableText::numbers(needed, ';');
    own.experience += int32_t(gained);
    // Each step is what the next level costs, and the rest is carried over. With steps of 10, 20
    // and 30, a role at level 0 with 35 pays 10 and 20, and stands at level 2 with 5 left. At the
    // last level the experience just adds up.
    while (own.level < steps.size() && own.experience >= steps[own.level])
        own.experience -= steps[own.level++];
}

}

void BossTargetServer::onOpen()
{
    answer("BossTarget", 100, &BossTargetServer::tellAwards);
    answer("BossTarget", 101, &BossTargetServer::claimLevel);
    answer("BossTarget", 102, &BossTargetServer::tellTargets);
    answer("BossTarget", 103, &BossTargetServer::claimTarget);
    answer("BossTarget", 104, &BossTargetServer::draw);
    answer("BossTarget", 105, &BossTargetServer::tellLog);
    answer("BossTarget", 106, &BossTargetServer::openNext);
    answer("BossTarget", 107, &BossTargetServer::claimAll);
    answer("BossPrivilege", 100, &BossTargetServer::tellPrivileges);
    answer("BossPrivilege", 200, &BossTargetServer::offerNext);
}

void BossTargetServer::makeVeteran(Role& role)
{
    // Replaces the whole state, so the fields that aren't named here return to their defaults. At
    // level 4 with only 1 and 2 claimed, there are still awards to fetch.
    role.state<Privilege>() = {.level = 4,
                               .experience = 10,
                               .freeClaimed = {1, 2},
                               .kills = {{101, 3}, {102, 1}, {201, 1}},
                               .log = {{5004, 2}, {5003, 5}},
                               .active = {1}};
}

void BossTargetServer::onEnter(Session& session)
{
    tellPoints(session);
}

void BossTargetServer::tellAwards(Session& session)
{
    const Privilege& own = privilegeOf(session);
    const auto all = make<S_C_PrivilegeAwardsPanel>();
    all->nPrivilegeId = own.track;
    all->nLevel = own.level;
    all->nExp = own.experience;
    all->nBuyFlag = own.isBought;
    all->nFreeAwardState = bitsOf(own.freeClaimed);
    all->nPayAwardState = bitsOf(own.paidClaimed);
    session.replyToWindow(targetWindow, 1, all);
}

// Gives the awards of a level. Some of them are skills, which the local world doesn't teach.
bool BossTargetServer::giveLevel(Session& session, int32_t level, bool isPaid)
{
    Privilege& own = privilegeOf(session);
    const Ref<BossTargetPrivilegeDB> rules = rulesFor(session);
    // The levels are separated by '#', so the entry at level - 1 belongs to this level, and the
    // number of entries limits what can be claimed.
    const List<Text> awards =
        TableText::entries(isPaid ? rules->_payAwards : rules->_freeAwards, '#');
    std::set<int32_t>& claimed = isPaid ? own.paidClaimed : own.freeClaimed;
    // The insertion comes last because it changes the state: a level is marked only if it is
    // reached, has awards and, on the paid side, was bought. It fails for a level that is already
    // in the set, so no award is given twice.
    if (level < 1 || level > std::min(own.level, awards.size()) || (isPaid && !own.isBought) ||
        !claimed.insert(level).second)
        return false;
    // Only awards with 0 in the fourth field are given, as an item and its count. The level counts
    // as claimed even if others are passed over.
    for (const Text& award : TableText::entries(awards[level - 1]))
        if (const List<int32_t> fields = TableText::numbers(award, ';'); fields[3] == 0)
            give(session, fields[0], fields[1]);
    return true;
}

void BossTargetServer::claimLevel(Session& session, const C_S_GetPrivilegeAwards& wish)
{
    constexpr int32_t paid = 2;
    // A claim that fails gets no answer.
    if (!giveLevel(session, wish.nLevel, wish.nAwardsType == paid))
        return;
    const auto result = make<S_C_GetPrivilegeAwardsResult>();
    result->nAwardsType = wish.nAwardsType;
    result->nLevel = wish.nLevel;
    result->nState = 1;
    session.replyToWindow(targetWindow, 2, result);
}

void BossTargetServer::claimAll(Session& session)
{
    // Simply tries both sides of each level, since giveLevel turns down what is claimed already or
    // wasn't bought. One answer at the end then covers all of them.
    for (int32_t level = 1; level <= privilegeOf(session).level; ++level) {
        giveLevel(session, level, false);
        giveLevel(session, level, true);
    }
    tellAwards(session);
}

// Begins the next round of levels, if all free awards of the present one are claimed. The targets
// that were claimed begin anew, since they give the experience for the new levels.
void BossTargetServer::openNext(Session& session)
{
    Privilege& own = privilegeOf(session);
    const Ref<BossTargetPrivilegeDB> rules = rulesFor(session);
    if (rules->_nextId == 0)
        return session.refuse("已经是最后一轮");
    // Comparing the sizes is enough, since giveLevel lets only levels with awards into the set,
    // and each of them once.
    if (int32_t(own.freeClaimed.size()) < TableText::entries(rules->_freeAwards, '#').size())
        return;
    own.track = rules->_nextId;
    // Experience left over from the old round is lost.
    own.level = own.experience = 0;
    own.isBought = false;
    own.freeClaimed.clear();
    own.paidClaimed.clear();
    // Only the claimed targets lose their kills. Those that are still running, or complete but
    // unclaimed, keep them for the new round.
    for (const int32_t target : std::exchange(own.claimedTargets, {}))
        own.kills.erase(target);
    tellAwards(session);
}

void BossTargetServer::tellTargets(Session& session)
{
    const Privilege& own = privilegeOf(session);
    const auto all = make<S_C_BossTargetPanel>();
    all->nPrivilegeId = own.track;
    all->nLevel = own.level;
    all->nExp = own.experience;
    for (const auto& row : JsonDB::BossTargetTaskDBDict)
        all->list.add(tell(own, row.key, *row.value));
    session.replyToWindow(targetWindow, 3, all);
    tellPoints(session);
}

void BossTargetServer::onKill(Session& session, const Thing& monster)
{
    if (isAwayFromLair(monster.kind, session.role->state<Whereabouts>().map))
        return;
    Privilege& own = privilegeOf(session);
    const auto changed = make<S_C_UpdateBossTargetTask>();
    // One kill can advance several targets. Complete and claimed ones are left out, so their count
    // stands still.
    for (const auto& row : JsonDB::BossTargetTaskDBDict)
        if (TableText::numbers(row.value->_target).contains(monster.kind) &&
            stateOf(own, row.key, *row.value) == Running) {
            ++own.kills[row.key];
            // Told after the count has gone up, so the node already shows the new state.
            changed->list.add(tell(own, row.key, *row.value));
        }
    if (changed->list.empty())
        return;
    session.replyToWindow(targetWindow, 7, changed);
}

void BossTargetServer::claimTarget(Session& session, const C_S_GetBossTargetAward& wish)
{
    Privilege& own = privilegeOf(session);
    const Ref<BossTargetTaskDB> row = JsonDB::BossTargetTaskDBDict.get(wish.nTaskId);
    // An unknown target has no row and is ignored, as is one that is still running or already
    // claimed.
    if (!row || stateOf(own, wish.nTaskId, *row) != Complete)
        return;
    own.claimedTargets.insert(wish.nTaskId);
    for (const auto& [item, count] : TableText::pairs(row->_awards))
        if (item == experience)
            gainExperience(own, count, rulesFor(session)->_exp);
        else
            give(session, item, count);
    const auto result = make<S_C_GetBossTargetAwardResult>();
    result->nPrivilegeId = own.track;
    result->nLevel = own.level;
    result->nExp = own.experience;
    result->list.add(tell(own, wish.nTaskId, *row));
    session.replyToWindow(targetWindow, 4, result);
}

// The prizes aren't random: each draw wins the one three places further on.
void BossTargetServer::draw(Session& session, const C_S_Lottery& wish)
{
    constexpr int32_t pointsForDraw = 10, stride = 3;
    const Ref<BossTargetTreasureDB> pool = JsonDB::BossTargetTreasureDBDict.get(wish.nType);
    if (!pool)
        return;
    const List<Text> prizes = TableText::entries(pool->_pond);
    // Each cost lists a number of draws, an item and its price. Only numbers in this list can be
    // drawn; with any other the loop runs out, and nothing is charged or answered.
    for (const Text& cost : TableText::entries(pool->_consume)) {
        const List<int32_t> fields = TableText::numbers(cost, ';');
        if (fields[0] != wish.nCount)
            continue;
        // The price for all draws is charged at once and before the first prize, so he gets either
        // all of them or none.
        if (!charge(session, fields[1], fields[2]))
            return;
        Privilege& own = privilegeOf(session);
        const auto result = make<S_C_LotteryResult>();
        for (int32_t i = 0; i < wish.nCount; ++i) {
            // draws goes up first and is kept between requests, so the sequence continues. In a
            // pool of 10, the first four draws win the places 3, 6, 9 and 12 % 10 = 2.
            const int32_t place = stride * ++own.draws % prizes.size();
            const List<int32_t> prize = TableText::numbers(prizes[place], ';');
            // The page itself tells him what he has won.
            part<BelongingsServer>().add(session, prize[0], prize[1], false);
            own.log.emplace_back(prize[0], prize[1]);
            // Places count from 0 here, but from 1 in the answer.
            result->nPos.add(place + 1);
        }
        // A single draw brings 10 points and ten draws bring 100.
        give(session, huntPoints, pointsForDraw * wish.nCount);
        session.replyToWindow(targetWindow, 7, result);
        return tellPoints(session);
    }
}

void BossTargetServer::tellLog(Session& session)
{
    const auto log = make<C_S_GetLotteryRecord>();
    for (const auto& [item, count] : privilegeOf(session).log) {
        const auto line = make<LotteryRecordNode>();
        // The log holds only his own draws, so every line bears his name.
        line->sName = session.role->name;
        line->nItemId = item;
        line->nCount = count;
        log->list.add(line);
    }
    session.replyToWindow(targetWindow, 5, log);
}

void BossTargetServer::tellPoints(Session& session)
{
    const auto points = make<S_C_BossTargetPoint>();
    // The points are counted as an item, so draw can hand them out with give and needs no counter
    // of its own.
    points->nPoint = int32_t(session.role->state<Belongings>().count(huntPoints));
    session.replyToWindow(targetWindow, 6, points);
}

int32_t BossTargetServer::marksOf(const Role& role)
{
    // These are bits that can be combined: a complete target and an affordable treasure make 1 | 4
    // = 5.
    enum { Targets = 1, Awards = 2, Treasure = 4 };
    const Privilege& own = role.state<Privilege>();
    int32_t marks = 0;
    for (const auto& [target, row, _] : JsonDB::BossTargetTaskDBDict)
        if (stateOf(own, target, *row) == Complete)
            marks |= Targets;
    // The same limit as in giveLevel: levels beyond the last award have nothing to claim and must
    // not leave a mark for good.
    const int32_t levels = std::min(
        own.level,
        TableText::entries(JsonDB::Get_BossTargetPrivilegeDB(own.track)->_freeAwards, '#').size());
    // At level 4 with two free awards claimed, 2 < 4 sets the mark. The paid side counts only if
    // it was bought.
    if (int32_t(own.freeClaimed.size()) < levels ||
        (own.isBought && int32_t(own.paidClaimed.size()) < levels))
        marks |= Awards;
    for (const auto& [type, pool, _] : JsonDB::BossTargetTreasureDBDict) {
        // Only the first cost of each pool is considered. As in draw, its second and third fields
        // are the item and the price.
        const List<int32_t> draw = TableText::numbers(TableText::entries(pool->_consume)[0], ';');
        if (role.state<Belongings>().count(draw[1]) >= draw[2])
            marks |= Treasure;
    }
    return marks;
}

}
