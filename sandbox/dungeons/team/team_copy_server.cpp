/*
 * Runs the team dungeons, which come from three tables and are brought into one form by the
 * dungeonOf overloads. enterByNumber and enterPage pick the dungeon and pass it to propose, which
 * checks the leader and his team; a lone player then fights at once, while a team votes first.
 * fight checks the team again and gives TrialServer the callbacks for victory and defeat. A
 * player's Record holds his used entries, assists, passed dungeons and bought doubling, and a
 * victory is what spends them.
 */
#include "sandbox/dungeons/team/team_copy_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/Bosswindow.h"
#include "messages/Zdfb.h"
#include "messages/copy.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "tables/bosswindowDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/zdfb_configDB.h"

#include <fmt/format.h>

using Dungeons = LogicLibrary::ExperiencePanelLogic;

namespace sandbox {

using Dungeon = TeamCopyServer::Dungeon;

// Time limit and daily entries for every boss of the pool; dungeonOf uses them instead of values
// from the row.
static constexpr int32_t bossSeconds = 300, bossEntries = 10;

static Dungeon dungeonOf(const zdfb_configDB& row)
{
    return {Dungeons::teamCopy,
            row._id,
            row._name,
            row._mapid,
            row._need_level,
            row._team_min,
            BQUtil::ParseInt(row._mon_name),
            BQUtil::ParseInt(row._mon_num),
            row._time_limit,
            row._front_awards,
            row._free_enter_num};
}

// One member is enough and one monster has to be slain, so a player can face a boss alone. The id
// is _fb_index, not _id, and passed is keyed by it as well.
static Dungeon dungeonOf(const bosswindowDB& row)
{
    constexpr int32_t award = 1531;
    return {Dungeons::swordPool, row._fb_index,
            row._name,           row._boss_map,
            row._level,          1,
            row._mondefId,       1,
            bossSeconds,         award,
            bossEntries};
}

// Only the first pair in _monster is used: the kind of monster and how many of them. The id is
// made from type and layer, so two layers of a type are told apart.
static Dungeon dungeonOf(const copy_common_configDB& row)
{
    const auto [monster, count] = TableText::pairs(row._monster)[0];
    return {row._type_id,
            Dungeons::GetConfigId(row._type_id, row._layer),
            row._copy_name,
            row._map_id,
            row._limit_level,
            row._team_min,
            monster,
            count,
            row._limit_time,
            row._front_daily_finish_awards,
            row._daily_free_enter};
}

static TeamCopyServer::Record& recordOf(const Session& session)
{
    return session.role->state<TeamCopyServer::Record>();
}

// Returns how many entries the player has used today. The bosses of 昆仑剑池 share their entries.
static int32_t& entriesUsed(const Session& session, const Dungeon& dungeon)
{
    // After 3 wins against any of the bosses, 7 of the 10 entries are left for each of them. The
    // result is a reference, through which a victory raises the count.
    const bool isShared = dungeon.type == Dungeons::swordPool;
    return recordOf(session).entered[isShared ? dungeon.type : dungeon.id];
}

static int32_t entriesLeft(const Session& session, const Dungeon& dungeon)
{
    return std::max(dungeon.entries - entriesUsed(session, dungeon), 0);
}

static List<Ref<bosswindowDB>> poolBosses()
{
    const List<Ref<bosswindowDB>> bosses = JsonDB::bosswindowDBDict.values();
    // A row without an _fb_index has no dungeon id and can't be entered, so it stays out of both
    // the list and the series.
    bosses.removeIf([](const auto& boss) { return boss->_fb_index == 0; });
    return bosses;
}

void TeamCopyServer::onOpen()
{
    answer("zdfb", 100, &TeamCopyServer::tellDungeons);
    answer("bosswindow", 100, &TeamCopyServer::tellBosses);
    answer("copy", 100, &TeamCopyServer::tellPage);
    answer("zdfb", 400, &TeamCopyServer::enterByNumber);
    answer("copy", 101, &TeamCopyServer::enterPage);
    answer("copy", 104, &TeamCopyServer::sellDouble);
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        Record& own = session.role->state<Record>();
        own.entered.clear();
        // The default comes from a fresh Record, so the number of assists is set in one place.
        // passed and hasDoubled outlast the day.
        own.assists = Record().assists;
    });
}

void TeamCopyServer::makeVeteran(Role& role)
{
    // Opens the second dungeon of the series for him, as the first counts as passed.
    role.state<Record>().passed = {1};
}

void TeamCopyServer::tellDungeons(Session& session)
{
    const auto news = make<Zdfb::Teamfuben>();
    news->windowparam = {session.role->level, recordOf(session).assists};
    for (const Ref<zdfb_configDB>& row : JsonDB::zdfb_configDBDict.values()) {
        news->mFree.add(entriesLeft(session, dungeonOf(*row)));
        news->mBuy.add(0);
        // Takes two values for each dungeon, so it grows twice as long as the lists beside it,
        // which take one.
        news->state.addAll({row->_id, 0});
        news->mPrice.add(0);
        news->bPass.add(recordOf(session).passed.contains(row->_id));
    }
    session.replyToWindow(28, 1, news);
}

void TeamCopyServer::tellBosses(Session& session, const Text& page)
{
    if (page != "4000")
        return;
    const auto news = make<Bosswindow::JiXian>();
    news->name = make<Bosswindow::Killer>();
    news->nBossId = make<Bosswindow::BossIndex>();
    news->nRemainAssistNum = recordOf(session).assists;
    for (const Ref<bosswindowDB>& boss : poolBosses()) {
        // Each turn writes the same number, because the bosses share their entries.
        news->nRemainEnterNum = entriesLeft(session, dungeonOf(*boss));
        news->nBossId->bossId.add(boss->_id);
        // The client gets the boss by _id, but passed holds dungeon ids, hence _fb_index here.
        news->nBossId->bPass.add(recordOf(session).passed.contains(boss->_fb_index));
    }
    session.replyToWindow(14, 4, news);
}

void TeamCopyServer::tellPage(Session& session, const copy::C_S_Get_Brief_Info& request)
{
    if (request.nCopyTypeID < Dungeons::immortal)
        return;
    const auto brief = make<copy::S_C_Brief_Info>();
    brief->nCopyTypeID = request.nCopyTypeID;
    brief->nRemainEnterCount =
        entriesLeft(session, dungeonOf(*Dungeons::GetCommonCopyConfigDb(request.nCopyTypeID, 1)));
    brief->nRemainAssistCount = recordOf(session).assists;
    // A mate with a session is either fighting or online. Without one, only a married player's
    // mate counts as offline; for an unmarried player the state keeps its default.
    if (Session* const mate = mateOf(session))
        brief->nMateState = part<TrialServer>().isFighting(*mate) ? copy::MateState::enInCopy
                                                                  : copy::MateState::enOnline;
    else if (session.role->state<Marriage>().isMarried())
        brief->nMateState = copy::MateState::enOffline;
    brief->bBuyGainScale = recordOf(session).hasDoubled;
    session.replyToWindow(2000, 0, brief);
}

void TeamCopyServer::enterByNumber(Session& session, const Text& number)
{
    const int32_t id = BQUtil::ParseInt(number);
    std::vector<Dungeon> series;
    // The number alone tells which series is meant. An id found in the first table belongs to it,
    // even if a boss has the same one; any other is looked for among the bosses.
    if (JsonDB::zdfb_configDBDict.has(id))
        for (const Ref<zdfb_configDB>& row : JsonDB::zdfb_configDBDict.values())
            series.push_back(dungeonOf(*row));
    else
        for (const Ref<bosswindowDB>& boss : poolBosses())
            series.push_back(dungeonOf(*boss));
    // The first dungeon is always open. In a series 1, 2, 3 with only 1 passed, 2 can be entered
    // and 3 is refused. The rows must therefore come in the order of play, and an id in neither
    // series gets no answer.
    bool isOpen = true;  // a dungeon opens when the one before it is passed
    for (const Dungeon& dungeon : series) {
        if (dungeon.id == id)
            return isOpen ? propose(session, dungeon) : session.refuse("请先通关前一关");
        isOpen = recordOf(session).passed.contains(dungeon.id);
    }
}

void TeamCopyServer::enterPage(Session& session, const copy::C_S_Enter_Copy& request)
{
    if (request.nCopyTypeID < Dungeons::immortal)
        return;
    const std::vector<Session*> party = part<TeamServer>().matesOf(session);
    // Comes before the check of the party, so that a player whose mate is away reads the real
    // reason.
    if (request.nCopyTypeID == Dungeons::couple && session.role->state<Marriage>().isMarried() &&
        !mateOf(session))
        return session.refuse("伴侣不在线");
    // The party leaves out the player himself, so a couple has a size of 1. The size is tested
    // first because an empty party has no front. An unmarried player is refused here too, as his
    // mate is null.
    if (request.nCopyTypeID == Dungeons::couple &&
        (party.size() != 1 || party.front() != mateOf(session)))
        return session.refuse("请先与伴侣两人组队");
    propose(session, dungeonOf(*Dungeons::GetCommonCopyConfigDb(request.nCopyTypeID, 1)));
}

void TeamCopyServer::propose(Session& leader, const Dungeon& dungeon)
{
    if (part<DungeonServer>().detains(leader))
        return;
    if (leader.role->level < dungeon.level)
        return leader.refuse(
            fmt::format("达到{}才能挑战", Global::GetTotalLevelString(dungeon.level, true)));
    // A player without entries may still propose as long as he has assists, since a victory can
    // use one of those instead.
    if (entriesLeft(leader, dungeon) == 0 && recordOf(leader).assists == 0)
        return leader.refuse("今日次数已用完");
    const Team* team = part<TeamServer>().teamOf(leader.role->id);
    // In the dungeon of couples either of the two may propose; elsewhere it takes the leader.
    if (team && team->leader() != leader.role->id && dungeon.type != Dungeons::couple)
        return leader.refuse("只有队长才能发起挑战");
    for (const Session* mate : part<TeamServer>().matesOf(leader))
        if (part<DungeonServer>().isHeld(*mate))
            return leader.refuse(inNotice(mate->role->name) + "还在别的副本中");
    if (readyMembers(leader) < dungeon.leastMembers) {
        const auto lack = make<Zdfb::NoGroupFlag>();
        lack->mNoGroupFlag = 1;
        leader.replyToWindow(28, 4, lack);
        return leader.refuse(fmt::format("至少需要{}人组队", dungeon.leastMembers));
    }
    // Without a team there is nobody to ask.
    if (!team)
        return fight({&leader}, dungeon);
    // The callbacks hold copies of the dungeon, because the vote may end long after this call and
    // its reference are gone.
    part<TeamDungeonServer>().callVote(
        leader, dungeon.name,
        [this, dungeon](const std::vector<Session*>& party) { fight(party, dungeon); },
        [dungeon](const Session& voter) {
            return fmt::format("{}/{}", entriesLeft(voter, dungeon), dungeon.entries);
        });
}

int64_t TeamCopyServer::readyMembers(const Session& member) const
{
    const Team* team = part<TeamServer>().teamOf(member.role->id);
    if (!team)
        return 1;
    return std::ranges::count_if(team->members, [&](int64_t id) {
        const Session* const there = part<PeopleServer>().sessionOf(id);
        return PeopleServer::isStandIn(id) || (there && !part<DungeonServer>().isHeld(*there));
    });
}

// Tells everybody why the dungeon to which all have agreed doesn't begin: a member has begun
// another fight meanwhile, or has left.
void TeamCopyServer::callOff(const std::vector<Session*>& party, const Dungeon& dungeon) const
{
    // Looks for a busy member first, as his name explains more than the number of members, which
    // is the reason given if nobody is busy.
    const auto busy = std::ranges::find_if(
        party, [&](const Session* member) { return part<DungeonServer>().isHeld(*member); });
    const Text reason = busy != party.end() ? inNotice((*busy)->role->name) + "还在别的副本中"
                                            : fmt::format("至少需要{}人组队", dungeon.leastMembers);
    for (Session* const member : party)
        if (!part<DungeonServer>().detains(*member))
            member->refuse(reason);
}

void TeamCopyServer::fight(const std::vector<Session*>& party, const Dungeon& dungeon)
{
    using Result = DungeonServer::Result;
    // propose has checked this already, but members may have left or begun another fight during
    // the vote.
    if (readyMembers(*party.front()) < dungeon.leastMembers)
        return callOff(party, dungeon);
    const auto won = [this, dungeon](Session& winner, double) {
        Record& record = recordOf(winner);
        // Noted before the rewards are settled, so even a win that earns nothing opens the next
        // dungeon.
        record.passed.insert(dungeon.id);
        const bool isAssisting = entriesLeft(winner, dungeon) == 0;
        // A member without entries can still be taken along, but wins nothing.
        if (isAssisting && record.assists == 0)
            return part<DungeonServer>().tellResult(winner,
                                                    {Result::Won, dungeon.type, dungeon.id});
        // Entries are paid on victory, so a defeat costs none. With all 10 used, a win takes
        // assists from 3 to 2 and leaves the entries alone.
        isAssisting ? --record.assists : ++entriesUsed(winner, dungeon);
        // The plain reward has scale 10, the doubled one 20. The type is tested first, so a
        // victory in another dungeon doesn't use up the doubling; in the dungeon of couples,
        // exchange clears it as it's read.
        const int32_t scale =
            dungeon.type == Dungeons::couple && std::exchange(record.hasDoubled, false) ? 20 : 10;
        part<DungeonServer>().tellResult(
            winner, {Result::Won, dungeon.type, dungeon.id,
                     part<DungeonServer>().award(winner, dungeon.award, scale)});
    };
    const auto lost = [this, dungeon](Session& loser) {
        part<DungeonServer>().tellResult(loser, {Result::Lost, dungeon.type, dungeon.id});
    };
    part<TrialServer>().begin(party, {.map = dungeon.map,
                                      .monsterKind = dungeon.monster,
                                      .count = dungeon.count,
                                      .seconds = dungeon.seconds,
                                      .title = dungeon.name,
                                      .award = dungeon.award,
                                      .won = won,
                                      .lost = lost});
}

void TeamCopyServer::sellDouble(Session& session)
{
    // The second number of the setting is the price in diamonds. If there are fewer than two,
    // nothing is sold.
    const List<int32_t> offer =
        TableText::numbers(Global::GetGlobalConfig("MARRY_COPY_BUY_SCALE_PARAM"), ';');
    if (recordOf(session).hasDoubled || offer.size() < 2 ||
        !session.role->state<Marriage>().isMarried())
        return;
    if (!take(session, ItemType::diamonds, offer[1]))
        return session.refuse("钻石不足");
    // Set only after the diamonds are taken. It stays until the next rewarded victory as a couple
    // and bars a second purchase until then.
    recordOf(session).hasDoubled = true;
    session.replyToWindow(2000, 1, make<copy::S_C_Buy_Marry_Copy_Gain_Scale_Res>());
}

// Null means either unmarried or not here. Callers who need to tell these apart also ask
// isMarried.
Session* TeamCopyServer::mateOf(const Session& session)
{
    const Marriage& own = session.role->state<Marriage>();
    return own.isMarried() ? part<PeopleServer>().sessionOf(own.mate) : nullptr;
}

}
