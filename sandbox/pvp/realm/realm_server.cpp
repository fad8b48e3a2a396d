/*
 * Moves players between their home server and the shared one, and keeps the fortress, the offices
 * and their weekly pay. To change servers, crossOver grants the wish and lets the player leave;
 * the client then connects to the other server, where onEnter puts him in his place. The way back
 * is remembered in the role's Realm state, which therefore has to travel with him. Guard levels
 * are reached through atHome, so that both servers work on one set, and the order of officials
 * comes from ChartServer.
 */
#include "sandbox/pvp/realm/realm_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/rankings/chart_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/land.h"
#include "tables/TitleRewardDB.h"
#include "tables/cross_play_guardDB.h"
#include "tables/mapinfoDB.h"

using namespace ServerInfoProto;

namespace sandbox {

static constexpr int32_t realmWindow = 41;
static constexpr const char* realmMap = "kfrw";

static int32_t prestigeOf(const Role& role)
{
    return int32_t(role.state<Belongings>().count(ItemType::prestige));
}

void RealmServer::onOpen()
{
    answer(Id::cReqCrossPlay, &RealmServer::crossOver);
    answer("cross_play", 100, &RealmServer::tellServers);
    answer("cross_play", 200, &RealmServer::tellFortress);
    answer("cross_play", 300, &RealmServer::raiseGuard);
    answer("cross_play", 400, &RealmServer::tellWayHome);
    answer("cross_play", 500, &RealmServer::tellOfficials);
    answer("kingkneel", 500, &RealmServer::leadToWorship);
    part<CalendarServer>().inWorld(eachWeek, [this] { payOfficials(); });
    // The moment from which tellServers counts down to the opening of the other realms.
    begin_ = Clock::unixSeconds();
}

void RealmServer::payOfficials()
{
    // Each number is the last rank of an office, and the titles follow each other from 11301. Rank
    // 1 gets 11301, ranks 2 and 3 get 11302, and rank 5 finds the 7, which is the third, and gets
    // 11303.
    constexpr int32_t firstOffice = 11301, lastRanks[] = {1, 3, 7, 12, 100};
    int32_t rank = 0;
    for (const Role* official : part<ChartServer>().officials()) {
        const auto office = std::ranges::lower_bound(lastRanks, ++rank);
        // The ranks only grow, so after the first one without an office nobody else can have one.
        if (office == std::end(lastRanks))
            return;
        // Those who are passed over have already used up their rank. The pay thus follows the same
        // ranks that tellOfficials shows, invented officials included.
        if (PeopleServer::isInvented(official->id) || prestigeOf(*official) == 0)
            continue;
        const TitleRewardDB& title =
            *JsonDB::Get_TitleRewardDB(firstOffice + int32_t(office - lastRanks));
        part<MailServer>().send(*official,
                                {.title = "官职奖励",
                                 .content = "你官居" + title._title + "，这是本周的俸禄。",
                                 .items = MailServer::attachments(title._reward)});
    }
}

void RealmServer::makeVeteran(Role& role)
{
    // RealmOfficesRoad counts on this sum: it must pay for two levels of a guard but not for a
    // third.
    role.state<Belongings>().money[ItemType::prestige] = 1000;
}

bool RealmServer::isShared() const
{
    // On a home server, home leads back to the server itself, so two different addresses mean that
    // this is the shared one.
    return &server() != &server().home();
}

int32_t RealmServer::serverOf(const Session& session) const
{
    // The role keeps the number of its home server while it is abroad, so that number alone can't
    // tell where the player is.
    return isShared() ? sharedServer : session.role->server;
}

// A player who comes to the shared server begins at the entrance of the realm. One who comes home
// begins where he was when he left.
void RealmServer::onEnter(Session& session)
{
    constexpr int32_t welcome = 10001, visit = 142, besideEachOther = 5;
    Role& role = *session.role;
    Realm& realm = role.state<Realm>();
    Whereabouts& where = role.state<Whereabouts>();
    // Gives a tuple of references, which serves both ways: read, it copies the present place into
    // the state, and assigned to, it moves the player.
    const auto place = [&] { return std::tie(where.map, where.line, role.x, role.y); };
    if (!isShared()) {
        if (realm.home)
            place() = *realm.home;
        // The place is used up once he is back. If it stayed, the next login would throw him back
        // to it again.
        realm.home.reset();
        return;
    }
    // A player who connects again while he is abroad already has a place to return to. Overwriting
    // it would replace his place at home by one in the realm.
    if (!realm.home)
        realm.home = place();
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(realmMap);
    // Spreads the arrivals over five neighbouring places by their ids, so that they don't all
    // stand on one spot: id 12 appears 2 beside the entrance.
    place() = std::tuple(realmMap, 1, int32_t(map->_trans_x + role.id % besideEachOther),
                         int32_t(map->_trans_y));
    session.reply(Id::cNotifyEveryDayWindowid, welcome);
    part<DailyServer>().note(session, visit);
}

// When the client hears that the session closes without a reason, it connects to the other server
// by itself. It also closes the old connection: if the server did that while requests are on their
// way, the client could lose what it has just been told.
void RealmServer::crossOver(Session& session, int32_t, int32_t target)
{
    constexpr int32_t granted = 1;
    // These are the numbers that tellServers gives to the three other realms. They get a message,
    // whereas the wishes below are ignored in silence.
    if (isWithin(target, sharedServer + 1, sharedServer + 3))
        return session.refuse("你属于云海仙域，不能前往别的仙域");
    const bool isKnown = target == session.role->server || target == sharedServer;
    // Besides unknown servers this stops a player who is there already, and one whom a dungeon
    // still holds.
    if (!isKnown || target == serverOf(session) || part<DungeonServer>().detains(session))
        return;
    session.reply(Id::cResCrossPlay, granted, session.role->name, target);
    // He must have left before the client is told that the session closes, because on that word it
    // connects to the other server, and the role would be in two places at once.
    server().leave(session);
    session.reply(Id::cNotifySessionClosed, Text());
}

void RealmServer::tellServers(Session& session)
{
    constexpr int32_t hour = 60 * 60, day = 24 * hour;
    constexpr struct {
        const char* name;
        int32_t secondsToOpening;
    } servers[] = {
        {"云海仙域", 0}, {"昆仑仙域", 50 * 60}, {"蓬莱仙域", 5 * hour}, {"瑶池仙域", 3 * day}};
    const auto infos = make<ServerInfos>();
    for (const auto& [name, secondsToOpening] : servers) {
        const auto node = make<ServerInfoNode>();
        // The size is read before the node is added, so the realms count from 1.
        node->iIndex = infos->ServerInfoNodes.size() + 1;
        // The first realm is the shared server itself, and the others take the three numbers after
        // it, which crossOver refuses.
        node->iMasterServerID = node->iServerID = sharedServer + node->iIndex - 1;
        node->strServerName = Text(name);
        node->iBelongFlag = node->iIndex == 1;
        // Seconds that are left, never below zero. Ten minutes after the start the second realm
        // has 3000 - 600 = 2400 to go.
        node->iStartDay = std::max(secondsToOpening - int32_t(Clock::unixSeconds() - begin_), 0);
        infos->ServerInfoNodes.add(node);
    }
    session.replyToWindow(realmWindow, 0, infos);
}

// Shows the button that leads home. The client asks for it on each map of the shared server.
void RealmServer::tellWayHome(Session& session)
{
    constexpr int32_t wayHome = 10000;
    if (isShared())
        session.reply(Id::cNotifyEveryDayWindowid, wayHome);
}

void RealmServer::leadToWorship(Session& session)
{
    constexpr int32_t noPage = 0;
    offerWayHome(session, noPage);
}

void RealmServer::offerWayHome(Session& session, int32_t errand)
{
    constexpr int32_t asks = 1;
    const auto offer = make<ServerCrossRequest>();
    offer->iOptType = asks;
    // The offer always names the player's home server. On the shared server that is a target which
    // crossOver accepts.
    offer->iMasterServerID = offer->iToServerID = session.role->server;
    offer->iRequestEventID = errand;
    session.replyToWindow(realmWindow, 100, offer);
}

// Searches row by row, because the table's keys are not made of guard and level. A null result
// tells that the guard has no such level, and raiseGuard recognises the highest level by it.
static Ref<cross_play_guardDB> guardAt(int32_t guard, int32_t level)
{
    for (const auto& [id, row, _] : JsonDB::cross_play_guardDBDict)
        if (row->_index == guard && row->_lv == level)
            return row;
    return nullptr;
}

void RealmServer::tellFortress(Session& session)
{
    const auto fortress = make<SC_GuardLevelUpInfo>();
    fortress->iPrestige = fortress->iMyPrestige = prestigeOf(*session.role);
    // The messages carry no guard numbers, so the position in the list is what tells them apart.
    for (const int32_t level : atHome<RealmServer>().guards_) {
        fortress->aGuardInfos.add(make<SC_GuardInfo>());
        fortress->aGuardInfos.back()->iLevel = level;
    }
    session.replyToWindow(realmWindow, 1, fortress);
}

void RealmServer::raiseGuard(Session& session, const CS_GuardLevelUp& wish)
{
    auto& guards = atHome<RealmServer>().guards_;
    // The client counts guards from 1, so 0 must be refused before 1 is taken away for the index.
    if (wish.iIndex < 1 || wish.iIndex > int32_t(guards.size()))
        return;
    // A reference into the common set: raising it below changes the guard for all players at once.
    int32_t& level = guards[size_t(wish.iIndex) - 1];
    const Ref<cross_play_guardDB> present = guardAt(wish.iIndex, level);
    // Tested before the payment, so that nobody pays for a level that doesn't exist.
    if (!guardAt(wish.iIndex, level + 1))
        return session.refuse("守卫已经满级");
    // The price stands in the row of the present level, not of the next one. If the player can't
    // pay, the guard stays as it is.
    if (!charge(session, ItemType::prestige, present->_consume_prestige))
        return;
    ++level;
    const auto guard = make<SC_GuardLevelChange>();
    guard->iGuardIndex = wish.iIndex;
    guard->iGuardLevel = level;
    // The guards belong to all, so the new level goes to everybody on this server. The prestige
    // that is left concerns only the one who paid.
    for (Session* const player : server().everybody())
        player->replyToWindow(realmWindow, 10, guard);
    const auto fortress = make<SC_FortressPrestigeChage>();
    fortress->iPrestige = prestigeOf(*session.role);
    session.replyToWindow(realmWindow, 11, fortress);
}

void RealmServer::tellOfficials(Session& session)
{
    constexpr size_t seats = 7;
    const auto officials = make<SC_OfficerWnd>();
    const std::vector<const Role*> ranked = part<ChartServer>().officials();
    officials->iMyPrestige = prestigeOf(*session.role);
    officials->iPrestige = 86400;
    // Turns the position into a rank from 1. The search works for players without prestige too, as
    // the list keeps them; whoever is not found gets the rank after the last.
    officials->iMyRank =
        int32_t(std::ranges::find(ranked, session.role->id, &Role::id) - ranked.begin()) + 1;
    // There may be fewer roles than seats.
    for (size_t i = 0; i < std::min(seats, ranked.size()); ++i) {
        const Role& role = *ranked[i];
        const auto officer = make<SC_OfficerInfo>();
        officer->strRoleID = std::to_string(role.id);
        officer->strName = role.name;
        officer->iJob = role.job;
        officer->iGender = role.gender;
        officer->iCombatE = CharacterServer::fightPower(role);
        officer->iWeapon = role.state<Looks>().shown(Looks::Weapon);
        officer->iCloth = role.state<Looks>().usual(Looks::Cloth);
        officer->iRank = int32_t(i) + 1;
        officials->aInfo.add(officer);
    }
    session.replyToWindow(realmWindow, 3, officials);
}

}
