/*
 * Turns the state of guilds and their members into messages for clients. Requests are answered
 * through the session, while changes go by role id through PeopleServer. The functions details and
 * people only build bytes, which lets tellGuild join them into one packet and the request handlers
 * send them singly. ranked and powerOf work out order and strength afresh from the members, so
 * there is no stored rank to keep up to date.
 */
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"

// The part of GuildServer that tells clients about guilds.
namespace sandbox {

// The client asks with these values, and people writes them back into its answer.
enum ListOfPeople : int32_t { Applicants = 100, Members };

// Stands for what guilds and players don't have in the local world.
static constexpr int32_t notHere = 0;

// What onlookers are told about a role's guild: its name and his title in it. tellStanding sends
// it again after a change.
Bytes GuildServer::describe(const Role& role)
{
    const Membership& standing = role.state<Membership>();
    return message(Id::cNotifyGhostGuildInfo, role.object(), standing.guild, standing.title);
}

// Tells a role and those who watch him where he now stands. Call it after the Membership has been
// changed, since it reads the new state.
void GuildServer::tellStanding(int64_t role, bool hasJoinedOrLeft)
{
    const Membership& own = standing(role);
    const Guild* guild = named(own.guild);
    // Supplies default rules for somebody without a guild. It needs a name of its own because the
    // reference below may be bound to it until the end.
    const Guild none;
    const Guild& rules = guild ? *guild : none;
    Bytes news =
        message(Id::cNotifyGuildInfo, own.guild, own.title, rules.construction, own.contribution,
                uint32_t(rules.admitsUnasked), rules.leastLevel, int64_t(rules.leastPower));
    // Joined to the same bytes, so the client reads the new standing before the notice that he
    // joined or left.
    if (hasJoinedOrLeft)
        news = news + message(Id::cNotGuildStateChange, int32_t(guild != nullptr), own.guild);
    part<PeopleServer>().tellAnywhere(role, news);
    if (hasJoinedOrLeft)
        part<FriendServer>().tellChange(person(role));
    part<MapServer>().tellWatchers(person(role).object(), describe(person(role)));
    // The red point depends on guild and title, which may both have just changed.
    tellRedPoint(role);
}

// Only officers see that applicants wait. The point is also set to false, so it goes out once the
// list is empty or the member loses his office.
void GuildServer::tellRedPoint(int64_t role)
{
    constexpr int32_t applicantsWait = 10771;
    const Guild* guild = guildOf(role);
    const bool isLit = guild && !guild->applicants.empty() && standing(role).isOfficer();
    if (Session* session = part<PeopleServer>().sessionAnywhere(role))
        part<RedPointServer>().set(*session, applicantsWait, isLit);
}

// Sends the whole set and not just the change. An empty set still goes out, with the count 0.
void GuildServer::tellApplications(int64_t role)
{
    constexpr int32_t all = 2;
    const std::set<Text>& guilds = standing(role).applications;
    InterMsg::ByteArray list;
    list.write(int16_t(Id::cNotApplyGuildChange), all, int32_t(guilds.size()));
    for (const Text& guild : guilds)
        list.write(guild);
    part<PeopleServer>().tellAnywhere(role, finish(list));
}

// When a client gets the details of a guild, it drops the guild's lists of members and applicants.
// So all three are sent together.
void GuildServer::tellGuild(const Guild& guild)
{
    for (const int64_t member : guild.members) {
        // The details hold the reader's own contribution, so they are built anew for each member.
        part<PeopleServer>().tellAnywhere(
            member, details(guild, member) + people(guild, Applicants) + people(guild, Members));
        tellRedPoint(member);
    }
}

// Sends the guilds one by one between a begin and an end message, the strongest first.
void GuildServer::list(Session& session, int32_t)
{
    session.reply(Id::cNotifyListGuildBegin, notHere);
    for (const Guild* guild : ranked()) {
        const Role& leader = person(leaderOf(*guild));
        session.reply(Id::cNotifyListGuildItem, guild->name, int32_t(guild->members.size()),
                      leader.level, leader.name, guild->construction, guild->level, notHere,
                      guild->places(), uint32_t(guild->admitsUnasked), powerOf(*guild),
                      guild->leastLevel, int64_t(guild->leastPower));
    }
    session.reply(Id::cNotifyListGuildEnd);
}

// Any guild can be looked up here, not just the reader's own. An unknown name gets no answer.
void GuildServer::tellDetails(Session& session, const Text& name, int32_t)
{
    if (const Guild* guild = named(name))
        session.sendMessages(details(*guild, session.role->id));
}

// Members and applicants are shown only to the guild's own people, so the name asked for must
// match the reader's guild.
void GuildServer::tellPeople(Session& session, const Text& name, int32_t kind)
{
    const Guild* guild = guildOf(session.role->id);
    if (guild && guild->name == name)
        session.sendMessages(people(*guild, kind));
}

Bytes GuildServer::details(const Guild& guild, int64_t reader) const
{
    const Role& leader = person(leaderOf(guild));
    const std::vector<const Guild*> order = ranked();
    // The guild is found by its address, so the caller must pass the stored guild and not a copy.
    // The first in the order gets rank 1.
    const auto rank = int32_t(std::ranges::find(order, &guild) - order.begin()) + 1;

    InterMsg::ByteArray record;
    record.write(int16_t(Id::cResGetGuildInfo), guild.name, int32_t(guild.members.size()), Text(),
                 guild.notice, guild.construction, leader.name, standing(reader).contribution,
                 leader.level, guild.level, notHere, guild.places(), powerOf(guild), notHere,
                 uint32_t(guild.admitsUnasked), notHere, notHere, guild.construction, rank);
    // The number of members goes first, so the reader knows how many entries of looks follow.
    record.write(int32_t(guild.members.size()));
    for (const int64_t member : guild.members) {
        const Role& role = person(member);
        const Looks& looks = role.state<Looks>();
        record.write(role.name, looks.shown(Looks::Cloth), looks.shown(Looks::Weapon), notHere,
                     looks.shown(Looks::Wing), notHere, notHere, notHere, notHere, role.gender,
                     role.job);
    }
    return finish(record);
}

Bytes GuildServer::people(const Guild& guild, int32_t kind) const
{
    // Both lists become a vector of ids, so one loop serves them. Any kind other than Members
    // yields the applicants.
    const std::vector<int64_t> listed =
        kind == Members ? guild.members
                        : std::vector(guild.applicants.begin(), guild.applicants.end());
    InterMsg::ByteArray list;
    list.write(int16_t(Id::cResListGuildMember), guild.name, kind, int32_t(listed.size()));
    for (const int64_t id : listed) {
        const Role& role = person(id);
        const Membership& place = standing(id);
        const Character& body = role.state<Character>();
        const Looks& looks = role.state<Looks>();
        list.write(id, role.name, int16_t(place.title), int16_t(place.isOnline),
                   int16_t(role.gender), int16_t(role.job), int16_t(role.level), place.lastSeen,
                   body.vipLevel, place.contribution, notHere, CharacterServer::fightPower(role),
                   looks.shown(Looks::Portrait), looks.shown(Looks::Frame), notHere,
                   looks.shown(Looks::Cloth), looks.shown(Looks::Weapon), looks.shown(Looks::Wing),
                   notHere, notHere);
    }
    return finish(list);
}

void GuildServer::tellLog(Session& session)
{
    InterMsg::ByteArray log;
    const Guild* guild = guildOf(session.role->id);
    // Somebody without a guild gets an empty log instead of no answer.
    log.write(int16_t(Id::cNotifyGuildEventLog), int32_t(guild ? guild->log.size() : 0));
    if (guild)
        for (const GuildEvent& event : guild->log)
            log.write(int32_t(event.type), event.time, event.name, event.other, event.number,
                      event.itemType);
    session.sendMessages(finish(log));
}

// Adds up the fight power of all members in 64 bits, whether they are online or not.
int64_t GuildServer::powerOf(const Guild& guild) const
{
    int64_t power = 0;
    for (const int64_t member : guild.members)
        power += CharacterServer::fightPower(person(member));
    return power;
}

// The pointers lead into the map of guilds, so use the result at once and don't keep it. Guilds of
// equal power come in no fixed order, as the sort isn't stable.
std::vector<const Guild*> GuildServer::ranked() const
{
    std::vector<const Guild*> ranked;
    for (const auto& [name, guild] : guilds())
        ranked.push_back(&guild);
    std::ranges::sort(ranked, std::greater(), [&](const Guild* guild) { return powerOf(*guild); });
    return ranked;
}

}
