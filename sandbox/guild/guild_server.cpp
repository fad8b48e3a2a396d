#include "sandbox/guild/guild_server.h"

#include "config/json_db.h"
#include "core/text/server_tag.h"
#include "engine/base/clock.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tasks/task_server.h"
#include "tables/Guild_levelDB.h"

namespace sandbox {

int32_t Guild::places() const
{
    return JsonDB::Get_Guild_levelDB(level)->_member_count;
}

void GuildServer::onOpen()
{
    answer(Id::cReqListGuild, &GuildServer::list);
    answer(Id::cReqGetGuildInfo, &GuildServer::tellDetails);
    answer(Id::cReqListGuildMember, &GuildServer::tellPeople);
    answer(Id::cReqGuildEventLog, &GuildServer::tellLog);
    answer("guild", 130, &GuildServer::tellFoundings, Request::Form::Blank);
    answer("enterguildmap", 100, &GuildServer::enterTerritory);
    // The shared server answers the questions above but changes no guilds, so it also adds none of
    // those below.
    if (part<RealmServer>().isShared())
        return answerFarFromHome();
    answerChanges();

    using enum PeopleServer::StandIn;
    addLocalGuild({.name = "【1服】青云门",
                   .notice = "每晚八点，一起讨伐狼王。",
                   .level = 4,
                   .construction = 2600,
                   .members = {Veteran, Swordsman}});
    addLocalGuild({.name = "【1服】听雨楼",
                   .level = 3,
                   .construction = 900,
                   .admitsUnasked = true,
                   .leastLevel = 100,
                   .members = {Dancer, Archer}});
    addLocalGuild({.name = "【1服】百草堂",
                   .notice = "采药、炼丹，不问来处。",
                   .level = 1,
                   .construction = 120,
                   .admitsUnasked = true,
                   .members = {Mage}});
}

// The guild's first member leads it, and the second one is his deputy.
void GuildServer::addLocalGuild(Guild guild)
{
    int32_t title = Membership::Leader;
    for (const int64_t role : guild.members) {
        standing(role).guild = guild.name;
        standing(role).title = title--;
        // The title has already been lowered for the next member here, so the leader's
        // contribution is 40 times the title below his.
        standing(role).contribution = 40 * title;
    }
    // std::move is only a cast, so the name is still intact when it serves as the key.
    guilds()[guild.name] = std::move(guild);
}

void GuildServer::onEnter(Session& session)
{
    tellStanding(session.role->id);
    tellApplications(session.role->id);
    notePresence(session, true);
}

void GuildServer::onLeave(Session& session)
{
    notePresence(session, false);
}

void GuildServer::notePresence(const Session& session, bool isOnline)
{
    Membership& standing = session.role->state<Membership>();
    standing.isOnline = isOnline;
    // Set on arrival as well as on departure.
    standing.lastSeen = uint32_t(Clock::unixSeconds());
    if (const Guild* guild = guildOf(session.role->id))
        tellGuild(*guild);
}

// Lets stand-ins who lead a guild answer its applicants. They take a moment for it.
void GuildServer::onTick(double seconds)
{
    constexpr double moment = 3;
    // The time is added up across ticks until three seconds are reached, then starts again from
    // zero.
    if (part<RealmServer>().isShared() || (sinceLook_ += seconds) < moment)
        return;
    sinceLook_ = 0;
    for (auto& [name, guild] : guilds())
        if (PeopleServer::isStandIn(leaderOf(guild)))
            for (const int64_t role : std::set(guild.applicants))
                if (!decide(guild, role, true))
                    decide(guild, role, false);
}

// Gives null for an unknown role too, which standing couldn't cope with.
Guild* GuildServer::guildOf(int64_t role)
{
    return part<PeopleServer>().find(role) ? named(standing(role).guild) : nullptr;
}

std::vector<Session*> GuildServer::matesOf(const Session& session)
{
    const Guild* guild = guildOf(session.role->id);
    std::vector<Session*> mates = server().everybody();
    // Without a guild, everybody is removed and the list is empty.
    std::erase_if(mates, [&](const Session* other) {
        return !guild || other == &session || guildOf(other->role->id) != guild;
    });
    return mates;
}

// The name must be free and the leader without a guild, which create checks beforehand. The guild
// gets its name before admit copies it into his standing, and the title comes last, because admit
// makes everyone a plain member.
Guild& GuildServer::found(int64_t leader, const Text& name)
{
    Guild& guild = guilds()[name];
    guild.name = name;
    note(guild, {.type = GuildEvent::Founded, .name = person(leader).name});
    admit(guild, leader);
    setTitle(guild, leader, Membership::Leader);
    return guild;
}

bool GuildServer::admit(Guild& guild, int64_t role)
{
    if (guildOf(role) || int(guild.members.size()) >= guild.places())
        return false;
    // Joining ends all applications, including the one to this guild. The copy is needed because
    // withdraw erases the name from the set and goes on reading it afterwards.
    for (const Text& other : std::set(standing(role).applications))
        withdraw(role, other);
    // The first member is the founder, whose entry found has already written.
    if (!guild.members.empty())
        note(guild, {.type = GuildEvent::Joined, .name = person(role).name});
    guild.members.push_back(role);
    standing(role).guild = guild.name;
    standing(role).title = Membership::Member;
    // Nothing earned in an earlier guild is carried over.
    standing(role).contribution = 0;
    standing(role).depotPoints = 0;
    tellStanding(role, true);
    tellGuild(guild);
    if (Session* session = part<PeopleServer>().sessionAnywhere(role))
        part<TaskServer>().offerSideTasks(*session);
    return true;
}

// If the leader goes, another member follows him. If the last member goes, the guild is dissolved.
void GuildServer::dismiss(Guild& guild, int64_t role)
{
    // Callers must not use the guild after this method, since it may be gone.
    if (std::erase(guild.members, role) == 0)
        return;
    // Read before the title is cleared, as it decides below whether a new leader is needed.
    const bool hasLed = standing(role).title == Membership::Leader;
    standing(role).guild.clear();
    standing(role).title = Membership::None;
    tellStanding(role, true);
    // He may be on any server of the world, so each is searched, and he is sent home if he stands
    // in the guild's territory.
    for (const Ref<GameServer>& place : server().ofWorld())
        if (Session* session = place->part<PeopleServer>().sessionOf(role);
            session && place->part<DungeonServer>().isInside(*session, territory))
            place->part<DungeonServer>().goHome(*session);

    if (guild.members.empty()) {
        for (const int64_t applicant : std::set(guild.applicants))
            withdraw(applicant, guild.name);
        // The key is copied, because guild.name is destroyed together with the entry that it is to
        // find.
        guilds().erase(Text(guild.name));
    } else if (hasLed)
        setTitle(guild, leaderOf(guild), Membership::Leader);
    else
        tellGuild(guild);
}

void GuildServer::setTitle(Guild& guild, int64_t role, int32_t title)
{
    standing(role).title = title;
    tellStanding(role);
    tellGuild(guild);
}

// Puts the newest entry first and stamps it if it has no time yet. Beyond 200 entries, the oldest
// drops out. The clients aren't told here.
void GuildServer::note(Guild& guild, GuildEvent event)
{
    constexpr size_t longestLog = 200;
    if (event.time == 0)
        event.time = int32_t(Clock::unixSeconds());
    guild.log.insert(guild.log.begin(), std::move(event));
    guild.log.resize(std::min(guild.log.size(), longestLog));
}

void GuildServer::apply(Guild& guild, int64_t role)
{
    // If the guild is full, even a suitable player falls through and becomes an applicant.
    if (guild.admitsUnasked && suits(guild, role) && admit(guild, role))
        return;
    guild.applicants.insert(role);
    standing(role).applications.insert(guild.name);
    // This overwrites the title, so the role must not belong to a guild.
    standing(role).title = Membership::Applicant;
    tellStanding(role);
    tellApplications(role);
    tellGuild(guild);
}

void GuildServer::withdraw(int64_t role, const Text& name)
{
    standing(role).applications.erase(name);
    // The title only falls back once the last application is gone. Members keep theirs, since it
    // isn't Applicant.
    if (standing(role).title == Membership::Applicant && standing(role).applications.empty())
        standing(role).title = Membership::None;
    tellStanding(role);
    tellApplications(role);
    if (Guild* guild = named(name); guild && guild->applicants.erase(role) > 0)
        tellGuild(*guild);
}

// Returns false only if a welcome applicant couldn't be admitted. He then stays on the list and
// isn't told anything. A refusal always succeeds.
bool GuildServer::decide(Guild& guild, int64_t role, bool isWelcome)
{
    if (isWelcome && !admit(guild, role))
        return false;
    if (!isWelcome)
        withdraw(role, guild.name);
    if (Session* applicant = part<PeopleServer>().sessionAnywhere(role))
        applicant->refuse(withoutServerTag(guild.name) +
                          (isWelcome ? "接受了你的申请" : "谢绝了你的申请"));
    return true;
}

bool GuildServer::suits(const Guild& guild, int64_t role) const
{
    return person(role).level >= guild.leastLevel &&
           CharacterServer::fightPower(person(role)) >= guild.leastPower;
}

// Returns the leader. If there is none, it is the member who is to follow him: a player rather than
// a stand-in, and then the one with the highest title.
int64_t GuildServer::leaderOf(const Guild& guild) const
{
    return *std::ranges::max_element(guild.members, {}, [&](int64_t member) {
        const int32_t title = standing(member).title;
        return std::tuple(title == Membership::Leader, !PeopleServer::isStandIn(member), title);
    });
}

const Role& GuildServer::person(int64_t role) const
{
    return *part<PeopleServer>().find(role);
}

// The standing can be changed through this reference, even from const methods.
Membership& GuildServer::standing(int64_t role) const
{
    return person(role).state<Membership>();
}

Guild* GuildServer::named(const Text& name)
{
    const auto found = guilds().find(name);
    return found == guilds().end() ? nullptr : &found->second;
}

}
