#include "sandbox/pvp/arena/arena_server.h"

#include "core/text/parse.h"
#include "messages/Arena.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

namespace {

constexpr int32_t arenaWindow = 39;
constexpr const char* arena = "jjc";

// The ranges follow each other without gaps and the last is open upwards, so a place from 1 on
// falls into exactly one tier. claim relies on this to pay just once.
constexpr struct {
    const char* places;
    int32_t first, last;
    int32_t silver;
} tiers[] = {{"1", 1, 1, 50000},     {"2", 2, 2, 40000},       {"3", 3, 3, 30000},
             {"4-10", 4, 10, 20000}, {"11-20", 11, 20, 10000}, {"21~0", 21, INT32_MAX, 5000}};

// Returns the rewards of a tier: silver (银两), ingots (元宝) and honour (荣誉).
std::array<std::pair<int32_t, int32_t>, 3> rewardsFor(int32_t silver)
{
    // The other two amounts follow from the silver by integer division: 50000 silver brings 100
    // ingots and 500 honour, 5000 brings 10 and 50. A tier below 500 silver would bring no ingots.
    return {{{19011, silver}, {19009, silver / 500}, {19007, silver / 100}}};
}

ArenaServer::Record& recordOf(const Session& session)
{
    return session.role->state<ArenaServer::Record>();
}

}

void ArenaServer::onOpen()
{
    answer("arena", 100, &ArenaServer::tellMain);
    answer("arena", 101, &ArenaServer::change);
    answer("arena", 102, &ArenaServer::fight);
    answer("arena", 103, &ArenaServer::tellBest);
    answer("arena", 104, &ArenaServer::tellReports);
    answer("arena", 105, &ArenaServer::sell);
    answer("arena", 106, &ArenaServer::tellRewards);
    answer("arena", 107, &ArenaServer::claim);

    // The ladder starts with the invented people except the novice, strongest first. Other players
    // aren't put in here; placeOf appends them when they first need a place.
    std::vector<const Role*> people = part<PeopleServer>().all();
    std::erase_if(people, [](const Role* role) {
        return !PeopleServer::isInvented(role->id) || role->id == PeopleServer::Novice;
    });
    std::ranges::sort(people, std::greater(),
                      [](const Role* role) { return CharacterServer::fightPower(*role); });
    for (const Role* const role : people)
        ladder_.push_back(role->id);
    // Only the count and the claim start afresh; reports, news and turn carry over. Bought
    // challenges that are left, which show as a lower count, are lost with this.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        Record& own = session.role->state<Record>();
        own.used = 0;
        own.hasClaimed = false;
    });
}

bool ArenaServer::hasWork(const Role& role)
{
    const Record& own = role.state<Record>();
    return own.used < challengesADay || own.hasNews || !own.hasClaimed;
}

int32_t ArenaServer::placeOf(const Session& session)
{
    // A role that isn't found is appended, so this call can change the ladder and move its
    // storage. Iterators into the ladder must not be kept across it.
    const auto found = std::ranges::find(ladder(), session.role->id);
    if (found != ladder().end())
        return int32_t(found - ladder().begin()) + 1;
    ladder().push_back(session.role->id);
    return int32_t(ladder().size());
}

void ArenaServer::tellMain(Session& session)
{
    const Record& record = recordOf(session);
    const auto main = make<Arena::Msg_S_C_Arena_Answer_Main>();
    main->nCurCount = record.used;
    main->nMaxCount = challengesADay;
    main->nCurRank = placeOf(session);
    main->playerList = opponentsOf(session);
    session.replyToWindow(arenaWindow, 1, main);
    tellPoints(session);
}

void ArenaServer::tellPoints(Session& session)
{
    const auto points = make<Arena::Msg_S_C_Arena_Update_RedPoint_Info>();
    points->bHisPoint = recordOf(session).hasNews;
    points->bAwardPoint = !recordOf(session).hasClaimed;
    session.replyToWindow(arenaWindow, 7, points);
}

void ArenaServer::change(Session& session)
{
    ++recordOf(session).turn;
    const auto others = make<Arena::Msg_S_C_Arena_Answer_Change_Target>();
    others->playerList = opponentsOf(session);
    session.replyToWindow(arenaWindow, 2, others);
}

// Returns three opponents: one near the player's place, one in the middle, and one of the best.
List<Ref<Arena::sArenaPlayerInfo>> ArenaServer::opponentsOf(Session& session)
{
    const int32_t own = placeOf(session), turn = recordOf(session).turn;
    const List<Ref<Arena::sArenaPlayerInfo>> opponents;
    std::set<int32_t> places;
    // The turn shifts each wish within a small cycle of four or three steps. A player at place 20
    // with turn 0 gets 19, 10 and 1; with turn 1 he gets 18, 11 and 2.
    for (const int32_t wish : {own - 1 - turn % 4, own / 2 + turn % 3, 1 + turn % 3}) {
        int32_t place = std::clamp(wish, 1, int32_t(ladder().size()));
        // A wish that hits the player himself or an opponent already chosen moves down the ladder.
        // For the player at place 1 with turn 0 all three wishes clamp to 1, and become 2, 3 and
        // 4.
        while (place == own || places.contains(place))
            ++place;
        places.insert(place);
        opponents.add(describe(place));
    }
    return opponents;
}

Ref<Arena::sArenaPlayerInfo> ArenaServer::describe(int32_t place) const
{
    const Role& role = *part<PeopleServer>().find(ladder()[size_t(place - 1)]);
    const Looks& looks = role.state<Looks>();
    const auto player = make<Arena::sArenaPlayerInfo>();
    player->nJob = role.job;
    player->nGender = role.gender;
    player->nRank = place;
    player->nFightPower = CharacterServer::fightPower(role);
    player->ullRoleID = uint64_t(role.id);
    player->strName = role.name;
    player->nCloth = looks.usual(Looks::Cloth);
    player->nWeapon = looks.shown(Looks::Weapon);
    player->nWing = looks.shown(Looks::Wing);
    return player;
}

void ArenaServer::tellBest(Session& session)
{
    const auto best = make<Arena::Msg_S_C_Arena_Answer_Rank>();
    best->nCurRank = placeOf(session);
    for (const int32_t place : {1, 2, 3})
        best->rankList.add(describe(place));
    session.replyToWindow(arenaWindow, 3, best);
}

void ArenaServer::tellReports(Session& session)
{
    const PeopleServer& people = part<PeopleServer>();
    const auto history = make<Arena::Msg_S_C_Arena_Answer_History>();
    for (const Report& fight : recordOf(session).fights) {
        const Report::Fighter& winner = fight.isWon ? fight.challenger : fight.foe;
        const Report::Fighter& loser = fight.isWon ? fight.foe : fight.challenger;
        const auto told = make<Arena::sArenaHisInfo>();
        told->nWinerRank = winner.place;
        told->nLoserRank = loser.place;
        told->nIsExchangeRank = fight.changesPlaces;
        told->nBattleTime = int32_t(now_) - fight.time;
        told->strWinerName = people.find(winner.role)->name;
        told->strLoserName = people.find(loser.role)->name;
        told->strAttackName = people.find(fight.challenger.role)->name;
        history->hisList.add(told);
    }
    session.replyToWindow(arenaWindow, 4, history);
    recordOf(session).hasNews = false;
    tellPoints(session);
}

void ArenaServer::sell(Session& session)
{
    constexpr int32_t price = 20;
    if (!take(session, ItemType::diamonds, price))
        return session.refuse("钻石不足");
    const auto count = make<Arena::Msg_S_C_Arena_Answer_Enter_Count>();
    // A purchase lowers the number used instead of raising the limit. With 5 of 5 used it goes to
    // 4, which lets one more pass the check in fight; with none used it goes to -1, which leaves
    // six for the day.
    count->nCurCount = --recordOf(session).used;
    session.replyToWindow(arenaWindow, 5, count);
}

void ArenaServer::tellRewards(Session& session)
{
    const int32_t own = placeOf(session);
    const auto info = make<Arena::Msg_S_C_Arena_Update_Award_Info>();
    info->nAwardState = recordOf(session).hasClaimed ? 1 : 0;
    for (const auto& [places, first, last, silver] : tiers) {
        const auto tier = make<Arena::sArenaAwardInfo>();
        tier->strRank = Text(places);
        tier->bSelf = isWithin(own, first, last);
        tier->itemList = listOf(rewardsFor(silver), &Arena::sArenaAwardItemInfo::nItemID,
                                &Arena::sArenaAwardItemInfo::nCount);
        info->awardList.add(tier);
    }
    session.replyToWindow(arenaWindow, 6, info);
}

void ArenaServer::claim(Session& session)
{
    const int32_t own = placeOf(session);
    // The flag is set by the same step that tests it, so a second claim on one day pays nothing
    // and only gets the answers below. The place at the time of the claim decides the tier.
    if (!std::exchange(recordOf(session).hasClaimed, true))
        for (const auto& [places, first, last, silver] : tiers)
            if (isWithin(own, first, last))
                for (const auto& [type, count] : rewardsFor(silver))
                    give(session, type, count);
    tellRewards(session);
    tellPoints(session);
}

void ArenaServer::fight(Session& session, const Arena::Msg_C_S_Arena_Notify_Fight& request)
{
    Record& record = recordOf(session);
    const int32_t times = std::max<int32_t>(request.nFightTimes, 1);
    const auto foe = std::ranges::find(ladder(), BQUtil::ParseInt64(request.strTargetRoleID));
    if (part<DungeonServer>().isInside(session))
        return session.refuse("请先离开当前的地图");
    // An outdated target, the player himself or too few challenges left only bring a fresh main
    // page. With 3 used, a request for 2 passes and one for 3 doesn't. Nothing is charged before
    // this point.
    if (foe == ladder().end() || *foe == session.role->id || record.used + times > challengesADay)
        return tellMain(session);
    record.used += times;

    part<DungeonServer>().enter(session, arena);
    part<DungeonServer>().hold(session);
    const int32_t place = int32_t(foe - ladder().begin()) + 1;
    const Thing& there =
        part<MapServer>().add(part<MapServer>().landOf(session), standInOf(place, session));
    duels_[session.role->id] = {*foe, there.id, times};
}

Thing ArenaServer::standInOf(int32_t place, const Session& challenger)
{
    constexpr int32_t equal = 2300011, mastersPercent = 150;
    constexpr int32_t cellsAway = 4, toTheLeft = 6;
    const Role& role = *challenger.role;
    const Ref<Arena::sArenaPlayerInfo> player = describe(place);
    // The foe's power as a percentage of the challenger's, kept from 50 to 400. Powers of 3000
    // against 2000 give 150, just enough for a master with one and a half times the challenger's
    // full health. The challenger's power must not be 0, as it is the divisor.
    const int64_t percent =
        std::clamp<int64_t>(100 * player->nFightPower / CharacterServer::fightPower(role), 50, 400);
    Thing thing = monsterAt(percent < mastersPercent ? equal : master, role.x + cellsAway, role.y);
    thing.name = player->strName;
    thing.level = role.level;
    thing.health = thing.fullHealth = Strength::fullHealth(role) * percent / 100;
    thing.staysDead = true;
    thing.dir = toTheLeft;
    thing.job = player->nJob;
    thing.gender = player->nGender;
    thing.cloth = player->nCloth;
    thing.weapon = player->nWeapon;
    thing.wing = player->nWing;
    return thing;
}

// Tells the client about the duel. It must have left the last map before it hears of this.
void ArenaServer::tellDuel(Session& session, const Duel& duel)
{
    const Role& foe = *part<PeopleServer>().find(duel.foe);
    const auto battle = make<Arena::Msg_S_C_Arena_Answer_Battle_Info>();
    battle->strTargetName = foe.name;
    battle->nJob = foe.job;
    battle->nGender = foe.gender;
    battle->nHeadIcon = foe.state<Looks>().shown(Looks::Portrait);
    battle->nHeadBackground = foe.state<Looks>().shown(Looks::Frame);
    battle->nID = int32_t(duel.object);
    // The minute starts with this message, one second after the duel was opened, which is why
    // onTick adds that second to the limit.
    battle->nRemainTime = fightSeconds;
    battle->nAllce = CharacterServer::fightPower(foe);
    session.replyToWindow(arenaWindow, 8, battle);
}

void ArenaServer::onKill(Session& session, const Thing& monster)
{
    const auto duel = duels_.find(session.role->id);
    if (duel != duels_.end() && duel->second.object == monster.id)
        duel->second.isWon = true;
}

// Ends the duels that are decided. A player who has left the arena has lost.
void ArenaServer::onTick(double seconds)
{
    constexpr double travelling = 1, lying = 1.5;
    now_ += seconds;
    for (Session* const player : server().players()) {
        const auto found = duels_.find(player->role->id);
        if (found == duels_.end())
            continue;
        Duel& duel = found->second;
        // The old state is kept before time is added, so tellDuel is sent exactly once, on the
        // tick that crosses one second.
        const bool isTravelling = duel.seconds < travelling;
        duel.seconds += seconds;
        if (isTravelling && duel.seconds >= travelling)
            tellDuel(*player, duel);
        if (HealthServer::isDead(*player->role))
            duel.sinceFall += seconds;
        // Extracting takes the duel out of the map before end runs, so it can't be ended twice.
        // The extracted entry lives until the call returns, which keeps the reference in end
        // valid.
        if (duel.isWon || duel.sinceFall >= lying || duel.seconds >= travelling + fightSeconds ||
            !part<DungeonServer>().isInside(*player, arena))
            end(*player, duels_.extract(found).mapped());
    }
}

// Ends a duel. If the challenger has beaten somebody above him, they change places.
void ArenaServer::end(Session& session, const Duel& duel)
{
    using Result = DungeonServer::Result;
    constexpr int32_t victory = 1540, defeat = 1541;
    const int64_t challenger = session.role->id;
    // Both places are looked up again now, because other duels may have moved either fighter since
    // this one began. placeOf comes first, as it may append to the ladder; from then on plain
    // indices from 0 are used.
    const size_t own = size_t(placeOf(session)) - 1;
    const size_t his = size_t(std::ranges::find(ladder(), duel.foe) - ladder().begin());
    // The report keeps the places from before the swap. A challenger at place 8 who beats place 3
    // has own 7 and his 2, so they change; beating somebody below him moves nobody.
    const Report report = {{challenger, int32_t(own) + 1},
                           {duel.foe, int32_t(his) + 1},
                           duel.isWon,
                           duel.isWon && his < own,
                           int32_t(now_)};
    if (report.changesPlaces)
        std::swap(ladder()[own], ladder()[his]);
    note(challenger, report);
    note(duel.foe, report);
    if (Session* const beaten = part<PeopleServer>().sessionAnywhere(duel.foe);
        beaten && report.changesPlaces)
        tellMain(*beaten);
    // A player who has left the arena gets neither the result nor this award. The amount grows
    // with the challenges spent: 10 for one, 30 for three.
    if (part<DungeonServer>().isInside(session, arena))
        part<DungeonServer>().tellResult(
            session,
            {duel.isWon ? Result::Won : Result::Lost, 0, 0,
             part<DungeonServer>().award(session, duel.isWon ? victory : defeat, 10 * duel.times)});
}

// Adds the duel to the records of either fighter, the challenger or the challenged.
void ArenaServer::note(int64_t fighter, const Report& report)
{
    const Role* role = part<PeopleServer>().find(fighter);
    if (!role)
        return;
    // The state can be written through a const role, so a fighter who is offline gets his report
    // too, and finds the news when he returns.
    Record& record = role->state<Record>();
    record.fights.insert(record.fights.begin(), report);
    record.hasNews = true;
    if (Session* there = part<PeopleServer>().sessionAnywhere(fighter))
        tellPoints(*there);
}

}
