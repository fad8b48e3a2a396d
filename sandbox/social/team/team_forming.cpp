#include "core/text/parse.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"

#include <fmt/format.h>

namespace sandbox {

static bool qualifies(const Role& role, const Team& team)
{
    // Both bounds are inclusive: for a leastLevel of 30, level 30 is enough and 29 is not.
    return role.level >= team.leastLevel && CharacterServer::fightPower(role) >= team.leastPower;
}

void TeamServer::listTeams(Session& session)
{
    auto joinable = teams_ | std::views::values | std::views::filter([this](const Team& team) {
                        return std::ranges::any_of(
                            team.members, [this](int64_t member) { return plays(member); });
                    });

    InterMsg::ByteArray list;
    list.write(int16_t(Id::S_C_Group_Get_Group_List_By_Type),
               int32_t(std::ranges::distance(joinable)));
    for (const Team& team : joinable) {
        const Role& leader = *part<PeopleServer>().find(team.leader());
        const Looks& looks = leader.state<Looks>();
        list.write(team.id, team.kind, leader.id, leader.name, leader.level,
                   int32_t(team.members.size()),
                   int32_t(team.applicants.contains(session.role->id)), uint32_t(team.id),
                   looks.shown(Looks::Portrait), looks.shown(Looks::Frame), leader.gender,
                   leader.job, team.leastLevel, team.leastPower);
    }
    session.sendMessages(finish(list));
}

void TeamServer::askToJoin(Session& session, int32_t teamId)
{
    // The id may belong to a team that is gone, so contains has to come before at.
    if (!teams_.contains(teamId) || teams_.at(teamId).members.size() == Team::places)
        return session.refuse("队伍已满或已经解散");
    if (!qualifies(*session.role, teams_.at(teamId)))
        return session.refuse("你还没有达到队伍的要求");
    session.reply(Id::S_C_Join_Group, teamId);
    apply(session.role->id, teamId);
    sinceLook_ = 0;
}

void TeamServer::followLink(Session& session, const Text& teamId)
{
    if (teamOf(session.role->id))
        return session.refuse("请先退出现在的队伍");
    askToJoin(session, BQUtil::ParseInt(teamId));
}

void TeamServer::apply(int64_t role, int32_t teamId)
{
    Team& team = teams_.at(teamId);
    if (team.admitsUnasked) {
        admit(team, role);
        return;
    }
    // Asking again keeps a single entry and renews its stamp.
    team.applicants[role] = ++clock_;
    part<PeopleServer>().tell(team.leader(), message(Id::S_C_Someone_Want_To_Join_Group, role));
}

void TeamServer::listApplicants(Session& session)
{
    const Team* team = ledBy(session);
    if (!team)
        return;
    InterMsg::ByteArray list;
    list.write(int16_t(Id::S_C_Want_To_Join_List_Group), int32_t(team->applicants.size()));
    for (const auto& [id, since] : team->applicants) {
        const Role& role = *part<PeopleServer>().find(id);
        list.write(id, role.name, CharacterServer::fightPower(role), role.job, role.level, since);
    }
    session.sendMessages(finish(list));
}

void TeamServer::decide(Session& session, int64_t role, int32_t refuses)
{
    Team* team = ledBy(session);
    if (!team)
        return;
    session.reply(Id::S_C_Agree_Join_Group, role);
    // If nothing was erased, he hadn't applied or was dealt with before, so a repeated click ends
    // here.
    if (team->applicants.erase(role) == 0)
        return;
    if (refuses != 0)
        notify(role, "对方谢绝了你的申请");
    else if (!admit(*team, role))
        session.refuse("队伍已满，或对方已有队伍");
}

void TeamServer::clearApplicants(Session& session)
{
    // The exchange empties the team's list and hands the old one to the loop. Applicants without a
    // session here are dropped without a notice.
    if (Team* team = ledBy(session))
        for (const auto& [role, since] : std::exchange(team->applicants, {}))
            notify(role, "对方谢绝了你的申请");
}

void TeamServer::listCandidates(Session& session, int32_t which)
{
    enum { Anybody, Friends, GuildMates };
    const Role& asker = *session.role;
    const auto isListed = [&](const Role& role) {
        if (which == Friends)
            return asker.state<Relations>().to(role.id) == Relations::Friend;
        // Two roles without a guild would compare as equal, so the guild must not be empty for
        // them to count as guild mates.
        const Text guild = asker.state<Membership>().guild;
        return which == Anybody || (!guild.empty() && guild == role.state<Membership>().guild);
    };
    std::vector<const Role*> roles = part<PeopleServer>().online();
    std::erase_if(roles, [&](const Role* role) { return teamOf(role->id) || !isListed(*role); });

    InterMsg::ByteArray list;
    list.write(int16_t(Id::S_C_Group_Get_Can_Join_Player), which, int32_t(roles.size()));
    for (const Role* role : roles)
        list.write(role->id, role->name, CharacterServer::fightPower(*role), role->job,
                   role->level);
    session.sendMessages(finish(list));
}

void TeamServer::askToInvite(Session& session, int64_t role)
{
    const PeopleServer& people = part<PeopleServer>();
    if (const Team* own = teamOf(session.role->id); own && own->members.size() == Team::places)
        return session.refuse("队伍已满");
    if (!people.isOnline(role) || teamOf(role))
        return session.refuse("对方不在线，或已有队伍");
    if (!PeopleServer::isStandIn(role) && !people.sessionOf(role))
        return session.refuse("对方在另一个服务器上，无法组队");
    session.reply(Id::S_C_Invite_Group, role);
    invite(session.role->id, role);
}

void TeamServer::invite(int64_t inviter, int64_t role)
{
    // Someone without a team founds one of kind 1 by inviting, and leads it even if the invitation
    // is never accepted.
    Team& team = teamOf(inviter) ? *teamOf(inviter) : found(inviter, 1);
    team.invited[role] = ++clock_;
    part<PeopleServer>().tell(role, message(Id::S_C_Be_Invite_Group, inviter, team.id));
    if (PeopleServer::isStandIn(role))
        admit(team, role);
}

void TeamServer::listInvitations(Session& session)
{
    const int64_t invited = session.role->id;
    auto inviting = teams_ | std::views::values | std::views::filter([&](const Team& team) {
                        return team.invited.contains(invited);
                    });

    InterMsg::ByteArray list;
    list.write(int16_t(Id::S_C_Group_Get_Invite_List), int32_t(std::ranges::distance(inviting)));
    for (const Team& team : inviting) {
        const Role& leader = *part<PeopleServer>().find(team.leader());
        const Looks& looks = leader.state<Looks>();
        list.write(team.id, team.kind, leader.id, leader.name, leader.job, leader.level,
                   CharacterServer::fightPower(leader), int32_t(team.members.size()),
                   team.invited.at(invited), leader.gender, looks.shown(Looks::Portrait),
                   looks.shown(Looks::Frame));
    }
    session.sendMessages(finish(list));
}

void TeamServer::accept(Session& session, int32_t teamId)
{
    const int64_t role = session.role->id;
    if (teamOf(role))
        return session.refuse("请先退出现在的队伍");
    session.reply(Id::S_C_Agree_Invite_Group, teamId);
    // The tests run from left to right, so at is reached only for a team that exists. If the team
    // is full, admit fails but still erases the invitation, so another try ends at the second
    // test.
    if (!teams_.contains(teamId) || !teams_.at(teamId).invited.contains(role) ||
        !admit(teams_.at(teamId), role))
        session.refuse("邀请已经失效");
}

void TeamServer::clearInvitations(Session& session)
{
    // The inviters aren't told, unlike the applicants in clearApplicants.
    for (auto& [id, team] : teams_)
        team.invited.erase(session.role->id);
}

// Tells all players that the team looks for members. Stand-ins who fit and have no team apply.
void TeamServer::shout(Session& session)
{
    // Any member may call for others, not just the leader.
    const Team* team = teamOf(session.role->id);
    if (!team)
        return;
    for (Session* player : server().players())
        player->alert(
            fmt::format("{}的队伍正在招募队员！[url=event:join_group_{}][06a611]申请加入[-][/url]",
                        inNotice(session.role->name), team->id));
    // If the team admits unasked, apply takes them in at once until it is full. Otherwise they
    // wait as applicants.
    for (const Role* role : part<PeopleServer>().online())
        if (PeopleServer::isStandIn(role->id) && !teamOf(role->id) && qualifies(*role, *team))
            apply(role->id, team->id);
}

}
