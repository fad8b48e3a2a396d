/*
 * Runs a war over three columns on one map, one war at a time. `useGate` leads players to `enter`,
 * which begins the war if none is on; `onTick` then carries it through the prelude and the fight
 * to `end`, or closes it early. The state of the fight lives in `war_`, so whatever works on the
 * columns needs a war to be on. Columns change hands in `capture`, called by `onKill` and, for the
 * absent guild, by `raid`. Points for captures and for each second of holding decide who becomes
 * `holder`, which outlasts the war, as `camps_` does.
 */
#include "sandbox/guild/war_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "core/text/server_tag.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GuildWar.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/bigdealDB.h"
#include "tables/global_configDB.h"
#include "tables/guild_war_awardDB.h"
#include "tables/mapconnectDB.h"

namespace sandbox {

void GuildWarServer::onOpen()
{
    answer("guild_war", 100, &GuildWarServer::tellOwner);
    answer("guild_war", 102, &GuildWarServer::tellFighters);
    answer("guild_war", 103, &GuildWarServer::tellScores);
    answer("guild_war", 104, &GuildWarServer::tellColumns);
    part<CalendarServer>().renew<Today>(eachDay);
}

void GuildWarServer::tellOwner(Session& session)
{
    constexpr size_t shown = 3;
    const auto war = make<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>();
    war->bIsOpen = war->bCanEnter = true;
    if (const Guild* guild = part<GuildServer>().named(holder())) {
        war->strOwnerGuild = holder();
        for (const int64_t member : guild->members)
            if (war->facadeList.size() < int32_t(shown))
                war->facadeList.add(PeopleServer::facadeOf(*part<PeopleServer>().find(member)));
    }
    session.replyToWindow(window, Owner, war);
}

void GuildWarServer::tellFighters(Session& session)
{
    constexpr int32_t listed = 3;
    const auto fighters = make<GuildWar::Msg_S2C_GuildWar_Answer_Join_Info>();
    const Guild* own = part<GuildServer>().guildOf(session.role->id);
    fighters->bCanJoin = true;
    const std::vector<const Guild*> ranked = part<GuildServer>().ranked();
    for (size_t place = 0; place < ranked.size(); ++place) {
        // The rank is noted before the list is cut, so a guild in seventh place learns its rank
        // though only the first three and the holder are listed.
        if (ranked[place] == own)
            fighters->nRank = int32_t(place) + 1;
        if (place >= listed && ranked[place]->name != holder())
            continue;
        const auto fighter = make<GuildWar::sGuildWarJoinInfo>();
        fighter->strGuildName = ranked[place]->name;
        fighter->nCamp = campOf(ranked[place]);
        fighter->nAllce = part<GuildServer>().powerOf(*ranked[place]);
        fighters->joinList.add(fighter);
    }
    fighters->bHaveOwner = part<GuildServer>().named(holder()) != nullptr;
    fighters->strWarTime = JsonDB::Get_bigdealDB(14)->_time;
    session.replyToWindow(window, Fighters, fighters);
}

std::vector<Session*> GuildWarServer::fighters()
{
    std::vector<Session*> fighters = server().players();
    std::erase_if(fighters, [&](const Session* session) {
        return part<MapServer>().landOf(*session).map != ground;
    });
    return fighters;
}

int32_t GuildWarServer::campOf(const Guild* guild)
{
    if (!guild)
        return NoCamp;
    // The first attacker gets 2, the next one 3. `try_emplace` ignores `next` for a name it knows,
    // so a guild keeps its number, and as nothing is erased no two attackers share one. The holder
    // counts as 1 even if it has a number from an earlier attack.
    const auto next = int32_t(FirstAttackers + camps_.size());
    return guild->name == holder() ? Defenders
                                   : camps_.try_emplace(guild->name, next).first->second;
}

Bytes GuildWarServer::Column::side() const
{
    return message(Id::cNotifyTeamInfo, thing, camp, owner);
}

void GuildWarServer::enter(Session& session)
{
    // He comes back this far from the gate, so that he can walk up to it again.
    constexpr int32_t stepsBack = 4;
    constexpr int32_t war = 1019;
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return session.refuse("加入帮会后才能参加帮会争霸");
    if (part<RealmServer>().isShared())
        return part<RealmServer>().offerWayHome(session, war);
    if (atGate_.contains(session.role->id))
        session.role->y += stepsBack;
    part<CampServer>().lead(session, ground, 1, campOf(guild), guild->name);
    // `lead` has to come first, since `begin` keeps a pointer to the land on which he now stands.
    if (!war_)
        begin(part<MapServer>().landOf(session));
    const auto ready = make<GuildWar::Msg_S2C_GuildWar_Send_Ready_Info>();
    // Counts down to the start during the prelude and to the end afterwards: -5 gives 5, and 60
    // gives 120.
    ready->nRemainTime = int32_t(war_->seconds < 0 ? -war_->seconds : duration - war_->seconds);
    ready->bHaveOwner = true;
    session.replyToWindow(window, Ready, ready);
    if (war_->seconds < 0) {
        const auto help = make<GuildWar::Msg_S2C_GuildWar_send_help_info>();
        help->nHelpInfo = explanationOfWar;
        session.replyToWindow(window, Help, help);
    } else
        tellBeginning(session);
    const auto explanation = make<FuBenDisplayInfo::Msg_S2C_Guide_Line_Display>();
    explanation->bDisplay = true;
    session.replyToWindow(36, 11, explanation);
}

// Leads a player into the war when he has stood at its gate for two seconds. By then he has stopped
// walking; otherwise his client would lead him back from there to the gate.
void GuildWarServer::useGate(Session& session, double seconds)
{
    constexpr double arrival = 2;
    const Text& way = JsonDB::Get_global_configDB("GUILD_BOSS_MAP_CONNECT_ID")->_var;
    const mapconnectDB& gate = *JsonDB::Get_mapconnectDB(BQUtil::ParseInt(way));
    const Role& role = *session.role;
    if (part<MapServer>().landOf(session).map != gate._srcmapid ||
        cellsBetween(role.x, role.y, gate._srcmapx, gate._srcmapy) > 1) {
        atGate_.erase(role.id);
        return;
    }
    double& there = atGate_[role.id];
    // Only the tick that reaches two seconds calls `enter`. With ticks of 0.5 that is the fourth.
    // A player who is refused isn't asked again until he steps away, which erases his entry.
    const bool hasBeenAsked = there >= arrival;
    there += seconds;
    if (!hasBeenAsked && there >= arrival)
        enter(session);
}

void GuildWarServer::begin(Land& land)
{
    // No column stands yet: `onTick` raises them when the prelude is over. The first belongs to
    // the holder from the start, the other two to nobody.
    war_ = War{.seconds = -prelude, .land = &land, .columns = {{15, 15}, {33, 15}, {33, 33}}};
    war_->columns[0].owner = holder();
    war_->columns[0].camp = Defenders;
}

void GuildWarServer::close()
{
    for (const Column& column : war_->columns)
        if (column.thing != 0)
            part<MapServer>().remove(*war_->land, column.thing);
    war_.reset();
}

void GuildWarServer::raise(Column& column)
{
    if (column.thing != 0)
        return;
    // The index comes from the address, so `column` must be the element of `war_->columns` itself
    // and not a copy. The third column has index 2 and becomes kind 2603.
    const auto number = int32_t(&column - war_->columns.data());
    Thing monster = monsterAt(columnKind + number, column.x, column.y);
    monster.staysDead = true;
    monster.camp = column.camp;
    Thing& raised = part<MapServer>().add(*war_->land, monster);
    column.thing = raised.id;
    // `side` includes the object's id, which is known only after `add`.
    raised.details = column.side();
}

void GuildWarServer::onKill(Session& session, const Thing& monster)
{
    if (!war_)
        return;
    for (Column& column : war_->columns)
        if (column.thing == monster.id) {
            // Setting `thing` to 0 before `capture` makes it raise a new column instead of
            // changing the dead one. If the killer has no guild, or his guild owns the column
            // already, a later tick raises it again for the same owner.
            war_->fallen.push_back(std::exchange(column.thing, 0));
            if (const Guild* guild = part<GuildServer>().guildOf(session.role->id))
                capture(column, guild->name, campOf(guild));
        }
}

void GuildWarServer::capture(Column& column, const Text& guild, int32_t camp)
{
    constexpr int32_t points = 50;
    if (column.owner == guild)
        return;
    column.owner = guild;
    column.camp = camp;
    war_->scores[guild] += points;
    // After a kill a new column goes up in the new camp. In a raid the old one usually still
    // stands, so its side is changed in place and its health stays as it was. Both ways read the
    // owner and camp set above.
    if (column.thing == 0)
        raise(column);
    else {
        Thing& standing = war_->land->things.at(column.thing);
        standing.camp = camp;
        standing.details = column.side();
        part<MapServer>().tellWatchers(column.thing, column.side());
    }
    for (Session* fighter : fighters())
        tellColumns(*fighter);
}

// Returns the guild that fights without being there. It is the title's holder, or the strongest one
// if the holder's members are there.
const Guild* GuildWarServer::absentGuild()
{
    std::set<const Guild*> present;
    for (const Session* fighter : fighters())
        present.insert(part<GuildServer>().guildOf(fighter->role->id));
    std::vector<const Guild*> absent = part<GuildServer>().ranked();
    std::erase_if(absent, [&](const Guild* guild) { return present.contains(guild); });
    const auto defender = std::ranges::find(absent, holder(), &Guild::name);
    return defender != absent.end() ? *defender : absent.empty() ? nullptr : absent.front();
}

// Lets the absent guild take a column: one that nobody has, or else one of another guild.
void GuildWarServer::raid()
{
    const Guild* raider = absentGuild();
    if (!raider)
        return;
    const int32_t camp = campOf(raider);
    // Picks the lowest camp, with the raider's own counted as the highest. If the camps are 1, 0
    // and 2 and the raider is 1, the second column is taken. A free column has 0 and so goes
    // first, then the holder's. If the raider has all three, the minimum is its own and nothing
    // happens.
    const auto weakest = std::ranges::min_element(war_->columns, {}, [camp](const Column& column) {
        return column.camp == camp ? INT_MAX : column.camp;
    });
    if (weakest->camp != camp)
        capture(*weakest, raider->name, camp);
}

void GuildWarServer::tellColumns(Session& session)
{
    if (!war_)
        return;
    const auto state = make<GuildWar::Msg_S2C_GuildWar_Update_War_Info>();
    const Land& land = part<MapServer>().landOf(session);
    state->nSelfCamp = campOf(part<GuildServer>().guildOf(session.role->id));
    for (const Column& column : war_->columns) {
        const auto thing = land.things.find(column.thing);
        const auto told = make<GuildWar::sGuildWarColumnInfo>();
        told->nID = int32_t(&column - war_->columns.data()) + 1;
        told->nMaxHp = thing == land.things.end() ? 1 : thing->second.fullHealth;
        told->nCurHp = thing == land.things.end() ? 1 : thing->second.health;
        told->strOwner = column.owner;
        told->nOwnerCamp = column.camp;
        state->columnlist.add(told);
    }
    session.replyToWindow(window, Columns, state);
}

void GuildWarServer::tellScores(Session& session)
{
    if (!war_)
        return;
    std::vector<std::pair<int32_t, Text>> ranked;
    for (const auto& [guild, score] : war_->scores)
        ranked.emplace_back(score, guild);
    // Pairs compare by score and then by name, both descending. Equal scores still get different
    // ranks: 120, 120 and 80 become 1, 2 and 3.
    std::ranges::sort(ranked, std::greater());
    const auto scores = make<GuildWar::Msg_S2C_GuildWar_Answer_Score>();
    for (const auto& [score, guild] : ranked) {
        const auto row = make<GuildWar::sGuildWarScoreInfo>();
        row->nRank = scores->scoreList.size() + 1;
        row->strGuildName = guild;
        row->nScore = score;
        scores->scoreList.add(row);
    }
    session.replyToWindow(window, Scores, scores);
}

void GuildWarServer::tellBeginning(Session& session)
{
    const auto start = make<GuildWar::Msg_S2C_GuildWar_Send_Init>();
    start->nRemainTime = int32_t(duration - war_->seconds);
    start->bHaveOwner = true;
    for (const Column& column : war_->columns) {
        const auto place = make<GuildWar::sGuildWarColumnPosInfo>();
        // Numbers the columns from 1 in their order in the war, as `tellColumns` does, so that
        // both messages mean the same column.
        place->nID = start->posList.size() + 1;
        place->nPosX = column.x;
        place->nPosY = column.y;
        start->posList.add(place);
    }
    session.replyToWindow(window, Begin, start);
}

void GuildWarServer::onTick(double seconds)
{
    // Comes before the check for a war, because passing the gate can start one.
    for (Session* session : server().players())
        useGate(*session, seconds);
    if (!war_)
        return;
    // An empty ground closes the war without a winner as long as nobody has been there long enough
    // for a reward. Once somebody has, it runs on to `end`, which pays him by mail.
    if (fighters().empty() && war_->participants().empty())
        return close();
    // Read before time moves on, so the beginning is told just once, on the tick that reaches 0.
    const bool isYetToBegin = war_->seconds < 0;
    war_->seconds += seconds;
    if (war_->seconds < 0)
        return;
    if (isYetToBegin)
        for (Session* fighter : fighters())
            tellBeginning(*fighter);
    for (const uint32_t column : std::exchange(war_->fallen, {}))
        part<MapServer>().remove(*war_->land, column);
    for (Column& column : war_->columns)
        raise(column);
    if ((war_->sinceNews += seconds) >= 1)
        passSecond();
    if (war_->seconds >= duration)
        end();
}

std::vector<int64_t> GuildWarServer::War::participants() const
{
    constexpr int32_t least = 30;
    std::vector<int64_t> roles;
    for (const auto& [role, spent] : presence)
        if (spent >= least)
            roles.push_back(role);
    return roles;
}

void GuildWarServer::passSecond()
{
    constexpr double pause = 40;
    war_->sinceNews = 0;
    // A held column yields one point a second, so a capture is worth as much as holding one for 50
    // seconds.
    for (const Column& column : war_->columns)
        if (!column.owner.empty())
            ++war_->scores[column.owner];
    // Counts the calls of this method, about one a second, so a war of 180 seconds sees at most
    // four raids, near 40, 80, 120 and 160.
    if (++war_->sinceRaid >= pause) {
        war_->sinceRaid = 0;
        raid();
    }
    for (Session* fighter : fighters()) {
        ++war_->presence[fighter->role->id];
        tellColumns(*fighter);
    }
}

// Ends the war and rewards those who fought. The winner holds the title from now on.
void GuildWarServer::end()
{
    // On equal scores the first entry of the map wins, which is the lesser name. Without any
    // scores the holder keeps the title.
    const auto best =
        std::ranges::max_element(war_->scores, {}, [](const auto& score) { return score.second; });
    const Text winner = best == war_->scores.end() ? holder() : best->first;
    const bool hasChanged = std::exchange(holder(), winner) != winner;
    std::vector<int64_t> absent = war_->participants();
    for (Session* fighter : fighters()) {
        // Whoever is still on the ground is paid here, even with less than 30 seconds of presence.
        // Striking him from `absent` leaves only those for the mail who have gone after at least
        // 30.
        std::erase(absent, fighter->role->id);
        part<HealthServer>().revive(*fighter, HealthServer::AtRevivalPoint);
        CampServer::decide(*fighter->role);
        const auto result = make<GuildWar::Msg_S2C_GuildWar_Send_Result>();
        result->bSuccess = hasChanged;
        result->strWinGuildName = withoutServerTag(winner);
        for (const auto& [type, count] : TableText::pairs(awardFor(*fighter->role))) {
            const auto item = make<GuildWar::sGuildWarItemInfo>();
            item->nItemID = type;
            item->nCount = count;
            result->itemList.add(item);
            give(*fighter, type, count);
        }
        fighter->replyToWindow(window, Result, result);
    }
    for (const int64_t id : absent) {
        const Role& role = *part<PeopleServer>().find(id);
        // Empty if he has been paid today already; then no mail goes out.
        if (const Text award = awardFor(role); !award.empty())
            part<MailServer>().send(
                role, {.title = "帮会争霸",
                       .content = withoutServerTag(winner) + "赢得了帮会争霸，这是你的奖励。",
                       .items = MailServer::attachments(award)});
    }
    close();
}

Text GuildWarServer::awardFor(const Role& role)
{
    enum Award : int32_t { OfWinners = 1, OfOthers };
    // Asking already marks him as paid, so the caller must hand over what it gets.
    if (std::exchange(role.state<Today>().isPaid, true))
        return {};
    const Guild* guild = part<GuildServer>().guildOf(role.id);
    if (!guild || guild->name != holder())
        return JsonDB::Get_guild_war_awardDB(OfOthers)->_award;
    // The title serves as the row's number: the leader of the winning guild gets row 1 joined with
    // row 204, and a plain member row 1 with row 201.
    return JsonDB::Get_guild_war_awardDB(OfWinners)->_award + "|" +
           JsonDB::Get_guild_war_awardDB(role.state<Membership>().title)->_award;
}

}
