/*
 * Answers what players ask about guilds: founding, joining, leaving, the notice, the rules, titles
 * and the territory. The handlers check the player's rights and the client's values, then leave
 * most of the work to found, apply, withdraw, decide, dismiss and setTitle, which keep a guild and
 * the standing of its people in step. A home server registers the handlers that change guilds,
 * whereas the shared server only offers the way home for the same requests. What needs an officer
 * passes through ownGuildAsOfficer.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/server_tag.h"
#include "core/text/string_helper.h"
#include "engine/base/utf8.h"
#include "messages/guildpack.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/guild/joining_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/people_server.h"

namespace sandbox {

static int32_t guildSetting(const Text& key)
{
    return BQUtil::ParseInt(Global::GetGlobalConfig(key));
}

// Length and emptiness are judged without the server tag, so that the tag doesn't use up part of
// the twelve, and a name that is nothing but a tag is refused. isFitName still sees the whole
// name.
static bool isGuildName(const Text& name)
{
    constexpr int32_t widest = 12;
    const Text bare = withoutServerTag(name);
    return isFitName(name) && !bare.empty() && StringHelper::GetCharNum(bare) <= widest &&
           bare.find_first_of("_?") == Text::npos;
}

void GuildServer::answerChanges()
{
    answer(Id::cReqCreateGuild, &GuildServer::create);
    answer(Id::cReqJoinGuild, &GuildServer::askToJoin);
    answer(Id::cReqUnapplyGuild, &GuildServer::takeBack);
    answer(Id::cReqLeaveGuild, &GuildServer::leave);
    answer(Id::cReqSetGuildInfo, &GuildServer::setNotice);
    answer(Id::cReqChangeGuildMemberTitle, &GuildServer::changeTitle);
    answer(Id::cReqChangeGuildSet, &GuildServer::changeRules);
}

// The shared server leads players home for these requests. The errand is the number of the page
// that the client then opens there. Whoever founds a guild also sends its rules, which are ignored,
// since he isn't a member yet.
void GuildServer::answerFarFromHome()
{
    constexpr struct {
        int32_t request, errand;
        bool isForMembers = true;
    } errands[] = {
        {Id::cReqCreateGuild, 1002, false},  {Id::cReqJoinGuild, 1003, false},
        {Id::cReqUnapplyGuild, 1004, false}, {Id::cReqLeaveGuild, 1005},
        {Id::cReqSetGuildInfo, 1006},        {Id::cReqChangeGuildMemberTitle, 1007},
        {Id::cReqChangeGuildSet, 1008},
    };
    // Each handler captures its own copy of the row, since the table is gone when this method
    // returns.
    for (const auto& one : errands)
        server().add({one.request, {}, 0, Stage::Playing, [=, this](Session& session, auto&&) {
                          // A player without a guild gets no answer to the errands for members.
                          // Founding, applying and taking back an application skip this test,
                          // because they are for players who have no guild yet.
                          if (!one.isForMembers || guildOf(session.role->id))
                              part<RealmServer>().offerWayHome(session, one.errand);
                      }});
}

void GuildServer::create(Session& session, const Text& name, int32_t)
{
    if (guildOf(session.role->id))
        return session.refuse("你已经有帮会了");
    if (!isGuildName(name))
        return session.refuse("这个名字不能用作帮会的名字");
    if (named(name))
        return session.refuse("已经有叫这个名字的帮会了");

    // Payment is the last check, so that no refusal can follow once the diamonds are taken. A free
    // founding only raises the counter: with a setting of 1, the first guild takes it from 0 to 1,
    // and the second guild is paid for.
    int32_t& used = session.role->state<Membership>().freeFoundings;
    if (used < guildSetting("GUILD_CREATE_FREE_NUM"))
        ++used;
    else if (!take(session, ItemType::diamonds, guildSetting("CREATE_GUILD_COST")))
        return session.refuse("钻石不足，无法创建帮会");

    Guild& guild = found(session.role->id, name);
    if (!guildOf(PeopleServer::Novice))  // the stand-in who has no guild yet applies at once
        apply(guild, PeopleServer::Novice);
}

void GuildServer::askToJoin(Session& session, const Text& name, int32_t)
{
    constexpr size_t mostApplications = 10;
    Guild* guild = named(name);
    const Membership& own = session.role->state<Membership>();
    // Repeated requests end here without a message, so an application is neither entered nor
    // counted twice.
    if (guildOf(session.role->id) || own.applications.contains(name))
        return;
    // The order matters: a missing guild must be ruled out first, because the next conditions
    // dereference it. With ten applications open, the eleventh is refused.
    const char* const refusal = !guild ? "这个帮会已经解散了"
                                : int(guild->members.size()) >= guild->places() ? "这个帮会已经满员"
                                : !suits(*guild, session.role->id) ? "你还没有达到帮会的要求"
                                : own.applications.size() >= mostApplications ? "你的申请已经太多了"
                                                                              : nullptr;
    if (refusal)
        return part<GuildJoiningServer>().refuse(session, refusal);
    // This may already make the player a member, if the guild admits suitable players unasked.
    apply(*guild, session.role->id);
    part<GuildJoiningServer>().accept(session);
}

// Needs no checks of its own, since withdraw copes with a name that the player never applied to
// and with a guild that is dissolved.
void GuildServer::takeBack(Session& session, const Text& name)
{
    withdraw(session.role->id, name);
}

void GuildServer::leave(Session& session)
{
    if (Guild* guild = guildOf(session.role->id)) {
        // The note must come before dismiss, which destroys the guild if its last member leaves.
        note(*guild, {.type = GuildEvent::Left, .name = session.role->name});
        dismiss(*guild, session.role->id);
    }
}

// Returns the player's guild if the request names it and he is an officer there. Otherwise it has
// already sent the refusal, so callers just return on null.
Guild* GuildServer::ownGuildAsOfficer(Session& session, const Text& name)
{
    Guild* guild = guildOf(session.role->id);
    if (guild && guild->name == name && session.role->state<Membership>().isOfficer())
        return guild;
    session.refuse("你没有这个权限");
    return nullptr;
}

void GuildServer::setNotice(Session& session, const Text& name, const Text&, const Text& notice)
{
    constexpr int longest = 50;
    if (Guild* guild = ownGuildAsOfficer(session, name)) {
        guild->notice = firstUnits(notice, longest);
        tellGuild(*guild);
    }
}

void GuildServer::changeRules(Session& session, const Text& name, uint32_t admitsUnasked,
                              int32_t level, int32_t power)
{
    const Guild* own = guildOf(session.role->id);
    if (!own || own->name != name)
        return;  // The client also sends the rules of a guild that it wasn't allowed to found.
    Guild* guild = ownGuildAsOfficer(session, name);
    if (!guild)
        return;
    guild->admitsUnasked = admitsUnasked == 1;
    guild->leastLevel = std::max(level, 0);
    guild->leastPower = std::max(power, 0);
    // Players who applied under the old rules are let in at once if they meet the new ones. The
    // loop needs a copy, because admitting someone removes him from applicants. Whoever finds the
    // guild full simply stays on the list.
    for (const int64_t role : std::set(guild->applicants))
        if (guild->admitsUnasked && suits(*guild, role))
            decide(*guild, role, true);
    for (const int64_t member : guild->members)
        tellStanding(member);
}

// One request serves two lists. For an applicant, isGiven accepts or refuses him and the title is
// ignored. For a member, Outsider without isGiven expels him, and everything else is an
// appointment.
void GuildServer::changeTitle(Session& session, const Text& name, int64_t role, int32_t isGiven,
                              int32_t title)
{
    Guild* guild = ownGuildAsOfficer(session, name);
    if (!guild)
        return;
    if (guild->applicants.contains(role)) {
        if (!decide(*guild, role, isGiven == 1))
            session.refuse("帮会已经满员");
    } else if (std::ranges::count(guild->members, role) == 0)
        session.refuse("对方已经不在名单上了");
    else if (isGiven != 1 && title == Membership::Outsider)
        expel(session, *guild, role);
    else
        appoint(session, *guild, role, title);
}

void GuildServer::expel(Session& session, Guild& guild, int64_t role)
{
    // Equal titles aren't enough, which also keeps a player from expelling himself.
    if (session.role->state<Membership>().title <= standing(role).title)
        return session.refuse("只能请离职位比你低的成员");
    note(guild, {GuildEvent::Expelled, session.role->name, person(role).name});
    dismiss(guild, role);
    if (Session* expelled = part<PeopleServer>().sessionAnywhere(role))
        expelled->refuse("你被请出了帮会");
}

// Officers can only appoint members below them, and only to titles below their own. But the leader
// can also hand on his own title.
void GuildServer::appoint(Session& session, Guild& guild, int64_t role, int32_t title)
{
    // This is a copy, so it still holds the old title while the calls below change titles.
    const int32_t own = session.role->state<Membership>().title;
    const bool handsOn = own == Membership::Leader && title == Membership::Leader;
    if (title < Membership::Member || standing(role).title >= own || (title >= own && !handsOn))
        return session.refuse("你的职位不够高");
    note(guild, {GuildEvent::Appointed, session.role->name, person(role).name, title});
    setTitle(guild, role, title);  // This comes first, so that no list is without a leader.
    if (handsOn)
        setTitle(guild, session.role->id, Membership::SecondLeader);
}

void GuildServer::tellFoundings(Session& session)
{
    const auto info = make<guildpack::S_C_Get_Create_Guild_Info_Res>();
    // This is the number of free foundings already used, the counter that create raises, and not
    // the number left.
    info->nFreeCreateNum = session.role->state<Membership>().freeFoundings;
    session.replyToWindow(97, 30, info);
}

void GuildServer::enterTerritory(Session& session)
{
    Guild* guild = guildOf(session.role->id);
    if (!guild)
        return;
    // Zero means that nobody has entered yet. The first visitor draws a new line from the counter
    // of the home server, so that guilds don't share one, and the guild keeps it, so that later
    // visitors meet there.
    if (guild->territoryLine == 0)
        guild->territoryLine = ++atHome<GuildServer>().lastTerritoryLine_;
    part<DungeonServer>().enter(session, territory, guild->territoryLine);
}

}
