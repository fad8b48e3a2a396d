/*
 * Runs mines in which players' pets dig for items over time. A mine goes from Gathering to Digging
 * to Finished as onTick passes its stateEnds, and it disappears when its last worker has collected
 * or the collecting time is over. Finds aren't counted up as time passes: foundBy works them out
 * from the stored times whenever a list, a plunder, a collection or a mail needs them. Requests
 * from the client name a mine by its id, so the handlers look it up again and check its state
 * before they change anything. Mines of invented players, whose workers have role 0, fill the
 * lists.
 */
#include "sandbox/growth/pets/slave_mine_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "growth/pets/mines/slave_mine.h"
#include "messages/SlaveMine.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "tables/SlaveMine_configDB.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"

#include <fmt/format.h>

using slaveMine::yieldOf;

namespace sandbox {

namespace {

// plunder sets the red point recordsMark for the owners of the pets, and listRecords clears it.
constexpr int32_t places = 4, openingsADay = 3, recordsMark = 114302;
// Both in seconds, like the time that onTick adds up.
constexpr double gatheringTime = 10, collectingTime = 3600;

// The players who have plundered a role, and how much each of them took.
struct Losses : std::vector<std::pair<int64_t, slaveMine::Yield>> {};

// The key must be in the table, since the result is dereferenced unchecked. open looks the row up
// before it adds a mine.
const SlaveMine_configDB& rowOf(int32_t key)
{
    return *JsonDB::Get_SlaveMine_configDB(key);
}

// Returns the most that one pet can find in such a mine.
int32_t shareIn(int32_t key)
{
    // The yield is split by the places of a mine, not by the pets in it: of 400, a pet that digs
    // alone can still find 100 at most.
    return yieldOf(rowOf(key)._t_OpenCount).count / places;
}

// Wraps one item and its count as lists of one entry, the form that the messages expect.
Ref<SlaveMine::awardInfo> award(int32_t item, int32_t count)
{
    const auto told = make<SlaveMine::awardInfo>();
    told->nItemID.add(item);
    told->nCount.add(count);
    return told;
}

}

// Binds the client's requests to their handlers. Replies are numbered apart from these, from 1 to
// 7, in the calls of replyToWindow. Today holds the number of mines opened, so renewing it gives
// the player new openings.
void SlaveMineServer::onOpen()
{
    using Self = SlaveMineServer;
    answer("SlaveMine", 100, &Self::listKinds);
    answer("SlaveMine", 101, &Self::open);
    answer("SlaveMine", 102, &Self::checkOpening);
    answer("SlaveMine", 200, &Self::listJoinable);
    answer("SlaveMine", 201, &Self::join);
    answer("SlaveMine", 300, &Self::listRich);
    answer("SlaveMine", 301, &Self::plunder);
    answer("SlaveMine", 400, &Self::listOwn);
    answer("SlaveMine", 401, &Self::collect);
    answer("SlaveMine", 402, &Self::listPets);
    answer("SlaveMine", 403, &Self::changePet);
    answer("SlaveMine", 404, &Self::listRecords);
    part<CalendarServer>().renew<Today>(eachDay);
}

void SlaveMineServer::onEnter(Session& session)
{
    // A mine may have finished while the player was away, and onTick tells just the players who
    // are present at that moment.
    tellCollectable(session);
}

// Moves the mines on by one step at most per call. Finished mines whose time is over go first, and
// then the others change their state. In the reverse order, the second loop would take an expired
// mine for one that has just been dug out and give it another hour.
void SlaveMineServer::onTick(double seconds)
{
    if (part<RealmServer>().isShared())
        return;
    time_ += seconds;
    const size_t ended = std::erase_if(mines(), [this](const auto& known) {
        const bool isOver = known.second.state == Finished && known.second.stateEnds <= time_;
        if (isOver)
            sendFinds(known.second);
        return isOver;
    });
    // Telling waits until the mines are erased, because tellCollectable searches them and would
    // still find those that are about to go.
    if (ended > 0)
        for (Session* const player : server().everybody())
            tellCollectable(*player);
    for (auto& [id, mine] : mines()) {
        if (mine.stateEnds > time_)
            continue;
        // Expired Finished mines are gone by now, so a mine that isn't Gathering here was Digging.
        if (mine.state == Gathering)
            startDigging(mine);
        else {
            mine.state = Finished;
            // From here on, the workers have an hour to collect, and others can plunder the mine
            // meanwhile.
            mine.stateEnds = time_ + collectingTime;
            for (Session* const player : server().everybody())
                if (workerOf(mine, *player))
                    tellCollectable(*player);
        }
    }
}

// Mails the finds to players who haven't collected them.
void SlaveMineServer::sendFinds(const Mine& mine)
{
    // Invented players have role 0 and get no mail, nor does a player whose pet has found nothing.
    // The attachment has the form "item;count".
    for (const Worker& worker : mine.workers)
        if (const int32_t found = worker.role == 0 ? 0 : foundBy(mine, worker); found > 0)
            part<MailServer>().sendUnclaimed(
                *part<PeopleServer>().find(worker.role), rowOf(mine.key)._t_MineName,
                fmt::format("{};{}", yieldOf(rowOf(mine.key)._t_OpenCount).item, found));
}

void SlaveMineServer::passTime(double seconds)
{
    // Goes in steps of a second because a tick moves a mine by one state at most, and the next
    // state is timed from that tick. A single long tick would leave a Gathering mine at the start
    // of its digging. A fraction counts as a whole step: 2.5 gives three ticks.
    for (; seconds > 0; seconds -= 1)
        onTick(1);
}

// Starts the digging time for the mine and for the pets that came while it was Gathering. Those
// who join later keep the time at which they joined.
void SlaveMineServer::startDigging(Mine& mine)
{
    mine.state = Digging;
    mine.digsFrom = now();
    mine.stateEnds = mine.digsUntil = now() + rowOf(mine.key)._t_TimeLimit;
    for (Worker& worker : mine.workers)
        worker.since = now();
}

// Adds a mine under a new id, still without workers. The caller must add one at once, because
// openStrangers reads the first worker of every mine.
SlaveMineServer::Mine& SlaveMineServer::add(int32_t key, State state)
{
    Mine& mine = mines()[++atHome<SlaveMineServer>().lastId_];
    mine = {.key = key, .state = state, .stateEnds = now() + gatheringTime};
    return mine;
}

// If no mine of invented players is open, adds some to join and some to plunder. In those to join,
// the pets have already found all that they can.
void SlaveMineServer::openStrangers()
{
    constexpr const char* names[] = {"山中客", "听雨", "青衫隐", "采药人", "白鹿", "渔樵子"};
    constexpr int32_t eggs[] = {1, 2, 3, 4, 5, 6};
    // The first worker tells whose mine it is: role 0 stands for an invented player. Finished
    // mines don't count, so a new set comes once those to join have ended.
    if (std::ranges::any_of(mines(), [](const auto& known) {
            return known.second.workers.front().role == 0 && known.second.state != Finished;
        }))
        return;
    for (int32_t i = 0; i < 6; ++i) {
        Mine& mine = add(1 + i % 4, Gathering);
        // The six mines get 1, 2, 1, 3, 2 and 3 workers. At most three of the four places are
        // taken, so the first three mines have room for a player.
        for (int32_t worker = 0; worker <= i % 2 + (i < 3 ? 0 : 1); ++worker)
            mine.workers.push_back({.player = names[(i + worker * 2) % 6],
                                    .pet = eggs[(i + worker) % 6],
                                    .level = 5 + i * 3 + worker});
        startDigging(mine);
        // Replaces the digging time from the table, so that the mine can be joined for an hour.
        mine.stateEnds = mine.digsUntil = now() + collectingTime;
        if (i < 3) {
            // foundBy caps at this share, so further digging adds nothing to it.
            for (Worker& worker : mine.workers)
                worker.before = shareIn(mine.key);
            continue;
        }
        // Puts the digging into the past, from a full time limit ago until now, so that foundBy
        // yields what a whole dig brings. stateEnds remains an hour ahead, which leaves time to
        // plunder.
        mine.digsFrom = now() - rowOf(mine.key)._t_TimeLimit;
        for (Worker& worker : mine.workers)
            worker.since = mine.digsFrom;
        mine.digsUntil = now();
        mine.state = Finished;
    }
}

// Returns null if there is no such mine. The pointer holds until the mine is erased.
SlaveMineServer::Mine* SlaveMineServer::find(const Text& id)
{
    const auto found = mines().find(BQUtil::ParseInt(id));
    return found == mines().end() ? nullptr : &found->second;
}

// Returns the player's worker in this mine, or null. There is one at most, since join turns away a
// player who is already there. The pointer goes stale when workers are added or removed.
SlaveMineServer::Worker* SlaveMineServer::workerOf(Mine& mine, const Session& session)
{
    const auto found = std::ranges::find(mine.workers, session.role->id, &Worker::role);
    return found == mine.workers.end() ? nullptr : &*found;
}

// A pet also counts as working in a Finished mine, until the player collects or the mine expires.
bool SlaveMineServer::works(const Session& session, int32_t pet)
{
    return std::ranges::any_of(mines(), [&](auto& known) {
        const Worker* const worker = workerOf(known.second, session);
        return worker && worker->pet == pet;
    });
}

// Picks the pet of the highest level that isn't in a mine, or returns 0 if there is none. Among
// equals the lowest id wins, because the map is in order of id and a later pet must have a higher
// level.
int32_t SlaveMineServer::freePetOf(const Session& session)
{
    int32_t best = 0, level = 0;
    for (const auto& [id, pet] : session.role->state<Kennel>().pets)
        if (pet.level > level && !works(session, id)) {
            best = id;
            level = pet.level;
        }
    return best;
}

// Makes the record of a worker but adds it to no mine. The player must own the pet, or `at`
// throws. The level is copied, so a pet that grows while it digs goes on finding at its old rate.
SlaveMineServer::Worker SlaveMineServer::send(const Session& session, int32_t pet) const
{
    return {.role = session.role->id,
            .player = session.role->name,
            .pet = pet,
            .level = session.role->state<Kennel>().pets.at(pet).level,
            .since = now()};
}

// Returns what a pet finds at a time. A pet of a higher level finds more.
int32_t SlaveMineServer::eachTick(const Mine& mine, const Worker& worker) const
{
    // Multiplies before it divides, to lose less in whole numbers: with a count of 10, a pet of
    // level 5 finds 10 * 25 / 20 = 12.
    return yieldOf(rowOf(mine.key)._t_EachAward).count * (20 + worker.level) / 20;
}

// Adds what earlier pets found to the finished ticks of this one, caps the sum at the share and
// takes off what was stolen. Say a pet came 300 seconds after the start and 630 seconds have
// passed since. At a _t_DigSpeed of 60 that makes 10 ticks; with 12 a tick and 30 from before, the
// sum is 150. A share of 140 cuts it to 140, and with 20 stolen, 120 remain.
int32_t SlaveMineServer::foundBy(const Mine& mine, const Worker& worker) const
{
    if (mine.state == Gathering)
        return 0;
    // Time counts from the later of the pet's arrival and the start of digging, and stops when the
    // digging ends, so waiting to collect brings nothing more.
    const double dug = std::min(now(), mine.digsUntil) - std::max(worker.since, mine.digsFrom);
    // An unfinished tick brings nothing. The lower limit of 1 prevents a division by zero.
    const int32_t ticks = int32_t(std::max(dug, 0.0) / std::max(rowOf(mine.key)._t_DigSpeed, 1));
    return std::min(worker.before + ticks * eachTick(mine, worker), shareIn(mine.key)) -
           worker.stolen;
}

// Builds what one player sees of a mine. It depends on the session just for the red point, which
// marks a finished mine in which this player's pet has worked.
Ref<SlaveMine::singleMineInfo> SlaveMineServer::describe(int32_t id, const Mine& mine,
                                                         const Session& session)
{
    const SlaveMine_configDB& row = rowOf(mine.key);
    const int32_t item = yieldOf(row._t_OpenCount).item;
    const auto told = make<SlaveMine::singleMineInfo>();
    told->nMineID = id;
    told->nMineKey = mine.key;
    told->nState = mine.state;
    told->nTime = int32_t(std::ceil(mine.stateEnds - now()));
    told->nTotalTime = row._t_TimeLimit;
    int32_t sum = 0;
    for (const Worker& worker : mine.workers) {
        const int32_t found = foundBy(mine, worker);
        const Role* const owner = part<PeopleServer>().find(worker.role);
        // Prefers the role's present name to the one stored when the pet was sent. Invented
        // players have just the stored one.
        told->strPlayerName.add(owner ? owner->name : worker.player);
        told->nSlaveID.add(JsonDB::Get_pet_baseDB(worker.pet)->_egg_id);
        told->nScore.add(worker.level);
        told->nDigSpeed.add(found < shareIn(mine.key) ? float(row._t_DigSpeed) : 0.f);
        told->strEachAwards.add(award(item, eachTick(mine, worker)));
        told->strCurAwards.add(award(item, found));
        sum += found;
        if (worker.role == session.role->id && mine.state == Finished)
            told->nRedPoint = 1;
    }
    told->strAwards = award(item, sum);
    return told;
}

// Sends the mines that pass the test, as the reply numbered `talk`. The list is sent even if it is
// empty.
template<class Wanted>
void SlaveMineServer::list(Session& session, int32_t talk, Wanted isWanted)
{
    const auto told = make<SlaveMine::openMineList>();
    told->nRate = 1;
    for (auto& [id, mine] : mines())
        if (isWanted(mine))
            told->mineInfo.add(describe(id, mine, session));
    session.replyToWindow(slaveMine::window, talk, told);
}

void SlaveMineServer::tell(Session& session, Flag flag)
{
    const auto told = make<SlaveMine::operateFlag>();
    told->nFlag = flag;
    session.replyToWindow(slaveMine::window, 7, told);
}

// Tells the client whether the player can collect something. The main screen then has an icon that
// leads there.
void SlaveMineServer::tellCollectable(Session& session)
{
    const bool canCollect = std::ranges::any_of(mines(), [&](auto& known) {
        return known.second.state == Finished && workerOf(known.second, session);
    });
    // Tells the client in both cases, so that the icon also goes away after the last collection.
    tell(session, canCollect ? MineIsFull : NothingToCollect);
}

void SlaveMineServer::listKinds(Session& session)
{
    const auto told = make<SlaveMine::mineList>();
    for (const auto& [key, row, _] : JsonDB::SlaveMine_configDBDict)
        if (row->_t_LevelLimit <= session.role->level)
            told->nMineKey.add(key);
    told->nMaxNum = openingsADay;
    told->nRemainNum = openingsADay - session.role->state<Today>().opened;
    told->nRate = 1;
    session.replyToWindow(slaveMine::window, 1, told);
}

// Answers whether the player may open such a mine, without changing anything. open checks again
// for itself, since the request to open comes separately.
void SlaveMineServer::checkOpening(Session& session, const Text& key)
{
    const auto row = JsonDB::SlaveMine_configDBDict.get(BQUtil::ParseInt(key));
    if (!row || row->_t_LevelLimit > session.role->level)
        return;
    if (session.role->state<Today>().opened >= openingsADay)
        return session.refuse("今天不能再开启灵矿了");
    if (freePetOf(session) == 0)
        return tell(session, NoPetIsFree);
    if (session.role->state<Belongings>().count(row->_t_Money) < row->_t_Consume)
        return session.refuse(JsonDB::Get_itemdefDB(row->_t_Money)->_name + "不足");
    tell(session, MayOpen);
}

void SlaveMineServer::open(Session& session, const Text& key)
{
    const auto row = JsonDB::SlaveMine_configDBDict.get(BQUtil::ParseInt(key));
    int32_t& opened = session.role->state<Today>().opened;
    const int32_t pet = freePetOf(session);
    if (!row || row->_t_LevelLimit > session.role->level || opened >= openingsADay)
        return;
    if (pet == 0)
        return tell(session, NoPetIsFree);
    // Paying is the last condition, so an attempt that fails earlier costs nothing, and one that
    // can't be paid uses up no opening.
    if (!charge(session, row->_t_Money, row->_t_Consume))
        return;
    ++opened;
    // The new mine is Gathering with the player's best free pet as its first worker. It now shows
    // up for others in listJoinable.
    add(BQUtil::ParseInt(key), Gathering).workers.push_back(send(session, pet));
    give(session, row->_t_OpenAward);
    tell(session, Joined);
}

void SlaveMineServer::listJoinable(Session& session)
{
    openStrangers();
    list(session, 2, [&](Mine& mine) {
        return mine.state != Finished && !workerOf(mine, session) && mine.workers.size() < places;
    });
}

void SlaveMineServer::join(Session& session, const Text& id)
{
    Mine* const mine = find(id);
    // The client's list may be old: the mine can have filled up, finished or gone since.
    if (!mine || mine->state == Finished || mine->workers.size() >= places ||
        workerOf(*mine, session))
        return tell(session, ListChanged);
    const int32_t pet = freePetOf(session);
    if (pet == 0)
        return tell(session, NoPetIsFree);
    mine->workers.push_back(send(session, pet));
    tell(session, Joined);
}

void SlaveMineServer::listRich(Session& session)
{
    openStrangers();
    list(session, 3, [&](Mine& mine) {
        return mine.state == Finished && !workerOf(mine, session) &&
               !mine.plunderers.contains(session.role->id);
    });
}

// Takes a part of what each player's pet has found. The players learn who it was.
void SlaveMineServer::plunder(Session& session, const Text& id)
{
    Mine* const mine = find(id);
    // The insertion comes last, so the role is noted just when the other conditions hold. It fails
    // for a role that is already there, which limits a player to one plunder per mine.
    if (mine && mine->state == Finished && !workerOf(*mine, session) &&
        mine->plunderers.insert(session.role->id).second) {
        const SlaveMine_configDB& row = rowOf(mine->key);
        const int32_t item = yieldOf(row._t_OpenCount).item;
        int32_t loot = 0;
        for (Worker& worker : mine->workers) {
            // _t_LootOwner is a percentage of what is left after earlier plunders. At 10, a find
            // of 95 loses 9 to the first player, and of the remaining 86 the next takes 8.
            const int32_t loss = foundBy(*mine, worker) * BQUtil::ParseInt(row._t_LootOwner) / 100;
            worker.stolen += loss;
            loot += loss;
            // Invented players lose their part too, but have no role to keep a record or a red
            // point.
            if (const Role* const owner = part<PeopleServer>().find(worker.role)) {
                owner->state<Losses>().push_back({session.role->id, {item, loss}});
                if (Session* const there = part<PeopleServer>().sessionAnywhere(owner->id))
                    part<RedPointServer>().set(*there, recordsMark, 1);
                else
                    owner->state<RedPointServer::Points>().counts[recordsMark] = 1;
            }
        }
        give(session, item, loot);
    }
    listRich(session);
}

void SlaveMineServer::listOwn(Session& session)
{
    list(session, 4, [&](Mine& mine) { return workerOf(mine, session) != nullptr; });
}

// Gives the player what the pet has found and frees the pet. Whatever comes of it, the reply is
// the list of the player's own mines.
void SlaveMineServer::collect(Session& session, const Text& id)
{
    Mine* const mine = find(id);
    if (Worker* const worker = mine ? workerOf(*mine, session) : nullptr;
        worker && mine->state == Finished) {
        // Must come before the erasure, which invalidates `worker`.
        give(session, yieldOf(rowOf(mine->key)._t_OpenCount).item, foundBy(*mine, *worker));
        mine->workers.erase(mine->workers.begin() + (worker - mine->workers.data()));
        // A mine never stays without workers, as openStrangers relies on a first one. With
        // invented players in it, it remains until its time is over.
        if (mine->workers.empty())
            mines().erase(BQUtil::ParseInt(id));
        tellCollectable(session);
    }
    listOwn(session);
}

// Lists the player's pets for a mine in which one of them works; otherwise there is no reply.
void SlaveMineServer::listPets(Session& session, const Text& id)
{
    Mine* const mine = find(id);
    Worker* const here = mine ? workerOf(*mine, session) : nullptr;
    if (!here)
        return;
    const int32_t item = yieldOf(rowOf(mine->key)._t_OpenCount).item;
    const auto told = make<SlaveMine::slaveList>();
    for (const auto& [pet, held] : session.role->state<Kennel>().pets) {
        const auto slave = make<SlaveMine::singleSlaveInfo>();
        slave->nSlaveID = JsonDB::Get_pet_baseDB(pet)->_egg_id;
        slave->nSlaveIdx = pet;
        slave->nScore = held.level;
        slave->nDigSpeed = rowOf(mine->key)._t_DigSpeed;
        // 1 marks the pet in this mine, 2 one that is busy in another, and 0 one that is free to
        // take over.
        slave->nFlag = here->pet == pet ? 1 : works(session, pet) ? 2 : 0;
        slave->strAwards = award(item, 0);
        for (auto& [other, where] : mines())
            if (const Worker* const worker = workerOf(where, session); worker && worker->pet == pet)
                slave->strAwards = award(item, foundBy(where, *worker));
        // The worker made here is temporary and serves to work out the rate that the pet would
        // have at its present level.
        slave->strEachAwards = award(item, eachTick(*mine, send(session, pet)));
        told->slaveInfo.add(slave);
    }
    session.replyToWindow(slaveMine::window, 5, told);
}

// `wish` has the form "mine_pet". What the earlier pet has found stays the player's.
void SlaveMineServer::changePet(Session& session, const Text& wish)
{
    const size_t end = wish.find('_');
    if (end == Text::npos)
        return;
    const Text id = wish.substr(0, end);
    const int32_t pet = BQUtil::ParseInt(wish.substr(end + 1));
    Mine* const mine = find(id);
    Worker* const here = mine ? workerOf(*mine, session) : nullptr;
    // The new pet must be the player's own and in no mine, which also rules out the pet that is
    // already here.
    if (here && mine->state != Finished && session.role->state<Kennel>().pets.contains(pet) &&
        !works(session, pet)) {
        // Read before the worker is overwritten. foundBy has taken off the stolen part, so it is
        // added back below, or it would be taken off twice. An unfinished tick is lost: at a
        // _t_DigSpeed of 60, a change after 95 seconds keeps one tick and drops 35 seconds.
        const int32_t before = foundBy(*mine, *here), stolen = here->stolen;
        *here = send(session, pet);
        here->before = before + stolen;
        here->stolen = stolen;
    }
    // Also follows a refused change, so the client shows the pet that is really there.
    listPets(session, id);
}

// Opening the records counts as having seen them, so the red point goes out even if there are
// none.
void SlaveMineServer::listRecords(Session& session)
{
    const auto& losses = session.role->state<Losses>();
    part<RedPointServer>().set(session, recordsMark, 0);
    if (losses.empty())
        return session.replyToWindow(slaveMine::window, 6);
    const auto told = make<SlaveMine::stolenRecode>();
    told->strAwards = make<SlaveMine::awardInfo>();
    // The three lists run in parallel: entries at the same position belong to one loss. A player
    // who plundered several mines appears once for each loss.
    for (const auto& [player, loot] : losses) {
        told->strPlayerName.add(part<PeopleServer>().find(player)->name);
        told->strAwards->nItemID.add(loot.item);
        told->strAwards->nCount.add(loot.count);
    }
    session.replyToWindow(slaveMine::window, 6, told);
    listOwn(session);  // behind the records, he sees what is left
}

}
