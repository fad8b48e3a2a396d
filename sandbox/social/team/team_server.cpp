#include "sandbox/social/team/team_server.h"

#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

void TeamServer::onOpen()
{
    answer(Id::C_S_Get_Group_Member_List, &TeamServer::onEnter);
    answer(Id::C_S_Create_Group, &TeamServer::create);
    answer(Id::C_S_Leave_Group, &TeamServer::leave);
    answer(Id::C_S_Kick_Member_Group, &TeamServer::kick);
    answer(Id::C_S_Group_Disband, &TeamServer::disband);
    answer(Id::C_S_Group_Set_Leader, &TeamServer::passLead);
    answer(Id::C_S_Group_GET_SET_INFO, &TeamServer::tellSettings);
    answer(Id::C_S_Group_SET, &TeamServer::changeSettings);
    answer(Id::C_S_Group_Leader_Follow, &TeamServer::follow);
    answer(Id::C_S_Group_Cancel_Follow, &TeamServer::stopFollowing);
    answer(Id::C_S_Group_FindRoadAndGoTo, &TeamServer::goToLeader);

    answer(Id::C_S_Group_Get_Group_List_By_Type, &TeamServer::listTeams);
    answer(Id::C_S_Join_Group, &TeamServer::askToJoin);
    answer(Id::C_S_Want_To_Join_List_Group, &TeamServer::listApplicants);
    answer(Id::C_S_Agree_Join_Group, &TeamServer::decide);
    answer(Id::C_S_Group_Clear_GroupInvite, &TeamServer::clearApplicants);
    answer(Id::C_S_Group_Get_Can_Join_Player, &TeamServer::listCandidates);
    answer(Id::C_S_Invite_Group, &TeamServer::askToInvite);
    answer(Id::C_S_Group_Get_Invite_List, &TeamServer::listInvitations);
    answer(Id::C_S_Agree_Invite_Group, &TeamServer::accept);
    answer(Id::C_S_Group_Clear_GroupInvitor, &TeamServer::clearInvitations);
    answer(Id::C_S_Group_One_Key, &TeamServer::shout);
    answer("chatgroup", 100, &TeamServer::followLink);

    teams_[1] = {.id = 1, .kind = 2, .leastLevel = 30, .members = {PeopleServer::Veteran}};
    teams_[2] = {.id = 2, .members = {PeopleServer::Dancer}};
    // The next team to be founded gets id 3, clear of the two above.
    lastTeam_ = 2;
}

void TeamServer::onEnter(Session& session)
{
    const Team* team = teamOf(session.role->id);
    // Sets 0 as well, so that a place left from a former team doesn't linger.
    setPlace(session.role->id, team ? team->id : 0);
    if (team)
        tellMembers(*team, session.role->id);
}

void TeamServer::onTick(double seconds)
{
    // Ticks add up to at least a second: with ticks of 0.4, the third reaches 1.2, and the full
    // 1.2 is passed on, so that a leader's absence is timed correctly.
    if ((sinceLook_ += seconds) < 1)
        return;
    const double passed = std::exchange(sinceLook_, 0);
    // Nothing called in this loop may add or erase a team, as that could spoil the walk through
    // teams_.
    for (auto& [id, team] : teams_) {
        replaceLostLeader(team, passed);
        // admit erases from applicants, so the loop walks a list that has been taken out of the
        // team. Applicants beyond the last free place are dropped.
        if (PeopleServer::isStandIn(team.leader()))
            for (const auto& [role, since] : std::exchange(team.applicants, {}))
                admit(team, role);
        tellChanges(team);
    }
}

Team* TeamServer::teamOf(int64_t role)
{
    // The pointer stays good until dismiss takes out the team's last member and erases the team.
    for (auto& [id, team] : teams_)
        if (std::ranges::count(team.members, role) > 0)
            return &team;
    return nullptr;
}

std::vector<Session*> TeamServer::matesOf(const Session& session)
{
    const Team* team = teamOf(session.role->id);
    std::vector<Session*> mates = server().players();
    // Without a team everybody is struck out, and the result is empty.
    std::erase_if(mates, [&](const Session* other) {
        return !team || other == &session || teamOf(other->role->id) != team;
    });
    return mates;
}

Team& TeamServer::found(int64_t leader, int32_t kind)
{
    // The leader must not be in a team yet, or admit refuses him and an empty team stays behind.
    // The id is set before admit, which passes it on to setPlace.
    Team& team = teams_[++lastTeam_];
    team.id = lastTeam_;
    team.kind = kind;
    admit(team, leader);
    return team;
}

bool TeamServer::admit(Team& team, int64_t role)
{
    // Open requests go first, so they are used up even if he can't be admitted.
    team.applicants.erase(role);
    team.invited.erase(role);
    if (teamOf(role) || team.members.size() == Team::places)
        return false;
    // Newcomers go to the end, since the first member is the leader.
    team.members.push_back(role);
    setPlace(role, team.id);
    tellMembers(team, role);
    // The newcomer has just got the whole list. The others get one record, written for each reader
    // because status and friendship depend on him.
    for (const int64_t mate : team.members)
        if (mate != role)
            part<PeopleServer>().tell(mate, newsOf(Id::S_C_Add_Group_Member, team, role, mate));
    return true;
}

// Removes a member. If he has led the team, a stand-in becomes the next leader only if no player is
// left.
void TeamServer::dismiss(Team& team, int64_t role)
{
    if (std::ranges::count(team.members, role) == 0)
        return;
    const bool hasLed = role == team.leader();
    if (hasLed)
        releaseFollowers(team);
    // Has to come before the erasure: setFollows asks for the leader, and a team of one would have
    // none left.
    setFollows(team, role, false);
    std::erase(team.members, role);
    if (hasLed)
        std::ranges::stable_partition(team.members, std::not_fn(PeopleServer::isStandIn));
    setPlace(role, 0);
    part<PeopleServer>().tell(role, message(Id::S_C_Leave_Group));
    for (const int64_t member : team.members)
        part<PeopleServer>().tell(member, message(Id::S_C_Del_Group_Member, role));
    // With its last member the team is gone, so callers must not use their reference to it after
    // dismiss.
    if (team.members.empty())
        teams_.erase(team.id);
    else
        tellChanges(team);  // Tells the members if another one leads now.
}

void TeamServer::setPlace(int64_t id, int32_t team)
{
    const PeopleServer& people = part<PeopleServer>();
    if (people.sessionAnywhere(id) != people.sessionOf(id))
        return;  // On the other server he has another team or none, and is told of that there.
    const Role& role = *part<PeopleServer>().find(id);
    role.state<TeamPlace>().team = team;
    part<MapServer>().tellWatchers(role.object(), describe(role));
}

bool TeamServer::plays(int64_t role) const
{
    // A player who is offline or on the other server has no session here, and counts as not
    // playing.
    return PeopleServer::isStandIn(role) || part<PeopleServer>().sessionOf(role);
}

void TeamServer::notify(int64_t role, const Text& news) const
{
    if (Session* session = part<PeopleServer>().sessionOf(role))
        session->alert(news);
}

bool TeamServer::areMates(const Role& one, const Role& other)
{
    // Team 0 means none, so two roles without a team aren't mates.
    const int32_t team = one.state<TeamPlace>().team;
    return team != 0 && team == other.state<TeamPlace>().team;
}

Bytes TeamServer::describe(const Role& role)
{
    constexpr int64_t leader = 0;  // the client doesn't use it
    return message(Id::cNotifyGroupInfo, role.object(), role.state<TeamPlace>().team, Text(),
                   leader);
}

Team* TeamServer::ledBy(const Session& session)
{
    // Gives null to those without a team and to plain members alike, so one test guards the
    // leader's commands.
    Team* team = teamOf(session.role->id);
    return team && team->leader() == session.role->id ? team : nullptr;
}

// Returns whether the two are on different maps or lines. Stand-ins are on no map, and never count
// as apart.
bool TeamServer::isApart(int64_t one, int64_t other) const
{
    const Session* here = part<PeopleServer>().sessionOf(one);
    const Session* there = part<PeopleServer>().sessionOf(other);
    return here && there && &part<MapServer>().landOf(*here) != &part<MapServer>().landOf(*there);
}

void TeamServer::writeMember(InterMsg::ByteArray& to, const Team& team, int64_t id, int64_t reader)
{
    enum Status : int32_t { Near, Offline, Following, Far };
    const Role& role = *part<PeopleServer>().find(id);
    const Character& body = role.state<Character>();
    const Looks& looks = role.state<Looks>();
    const int64_t fullHealth = Strength::fullHealth(role);
    // The first match wins: someone offline is shown as such even if he still follows, and a
    // follower on another map as following, not as far.
    const int32_t status = !plays(id)                    ? Offline
                           : team.followers.contains(id) ? Following
                           : isApart(id, reader)         ? Far
                                                         : Near;

    // Health goes out as what is left: 750 for a full 1000 with 250 wounds. The list, a newcomer
    // and an update share this layout, so a change here alters all three messages.
    to.write(id, role.name, int32_t(id == team.leader()), role.job, role.level,
             fullHealth - body.wounds, fullHealth, CharacterServer::fightPower(role),
             looks.usual(Looks::Cloth), looks.shown(Looks::Weapon), status,
             int32_t(role.state<Relations>().to(reader) == Relations::Friend), role.gender,
             looks.shown(Looks::Portrait), looks.shown(Looks::Frame),
             role.state<Membership>().guild);
}

void TeamServer::tellMembers(const Team& team, int64_t reader)
{
    InterMsg::ByteArray list;
    list.write(int16_t(Id::S_C_Get_Group_Member_List), team.id, int32_t(team.members.size()));
    for (const int64_t member : team.members)
        writeMember(list, team, member, reader);
    part<PeopleServer>().tell(reader, finish(list));
}

Bytes TeamServer::newsOf(int32_t messageId, const Team& team, int64_t role, int64_t reader)
{
    InterMsg::ByteArray news;
    news.write(int16_t(messageId));
    writeMember(news, team, role, reader);
    return finish(news);
}

void TeamServer::tellChanges(const Team& team)
{
    for (const int64_t reader : team.members)
        for (const int64_t member : team.members) {
            const Bytes now = newsOf(Id::S_C_Update_Group_Member, team, member, reader);
            // The exchange stores the new bytes and returns the old, so an unchanged record isn't
            // sent. Records are kept per reader and member, the reader himself included: three
            // members make nine.
            if (std::exchange(told_[{reader, member}], now) != now)
                part<PeopleServer>().tell(reader, now);
        }
}

void TeamServer::create(Session& session, int32_t kind)
{
    if (!teamOf(session.role->id))
        found(session.role->id, kind);
}

void TeamServer::leave(Session& session)
{
    if (Team* team = teamOf(session.role->id))
        dismiss(*team, session.role->id);
}

void TeamServer::kick(Session& session, int64_t role)
{
    Team* team = ledBy(session);
    if (!team || teamOf(role) != team)
        return;
    dismiss(*team, role);
    notify(role, "你被请离了队伍");
}

void TeamServer::disband(Session& session)
{
    // For anyone but the leader this is no more than leaving.
    if (!ledBy(session))
        return leave(session);
    // Members go from the back, so the leader at the front keeps the lead until he goes last. The
    // team is looked up afresh each round, because dismiss erases it with him, and ledBy then ends
    // the loop.
    while (Team* team = ledBy(session)) {
        const int64_t last = team->members.back();
        dismiss(*team, last);
        if (last != session.role->id)
            notify(last, "队伍已解散");
    }
}

void TeamServer::passLead(Session& session, int64_t role)
{
    Team* team = ledBy(session);
    if (!team || teamOf(role) != team)
        return;
    if (!plays(role))
        return session.refuse("对方不在线");
    setLeader(*team, role);
}

void TeamServer::setLeader(Team& team, int64_t member)
{
    // Done while the old leader is still first, as it is he whom they follow.
    releaseFollowers(team);
    // The member must be in the team. The two swap places: A, B, C with C chosen becomes C, B, A.
    std::iter_swap(team.members.begin(), std::ranges::find(team.members, member));
    tellChanges(team);
}

// Makes another player the leader if the present one has been out of the game for a minute.
// Stand-ins never take over.
void TeamServer::replaceLostLeader(Team& team, double seconds)
{
    constexpr double patience = 60;
    const auto isHere = [this](int64_t member) { return part<PeopleServer>().sessionOf(member); };
    // The count goes back to 0 when the leader is here. If no member is here after the minute, it
    // runs on, and the first to return takes over at the next look.
    team.leaderAwayFor = plays(team.leader()) ? 0 : team.leaderAwayFor + seconds;
    const auto next = std::ranges::find_if(team.members, isHere);
    if (team.leaderAwayFor < patience || next == team.members.end())
        return;
    // Has to be read before setLeader, whose swap puts the old leader where next points.
    const Text name = inNotice(isHere(*next)->role->name);
    setLeader(team, *next);
    for (const int64_t member : team.members)
        notify(member, "队长已离开，" + name + "成为了新队长");
}

void TeamServer::tellSettings(Session& session)
{
    if (const Team* team = teamOf(session.role->id))
        session.reply(Id::S_C_Group_GET_SET_INFO, team->id, team->kind, team->leastLevel,
                      team->leastPower, int32_t(team->admitsUnasked));
}

void TeamServer::changeSettings(Session& session, int32_t kind, int32_t level, int64_t power,
                                int32_t admits)
{
    Team* team = ledBy(session);
    if (!team)
        return;
    // The new bounds apply to later requests; present members stay.
    team->kind = kind;
    team->leastLevel = level;
    team->leastPower = power;
    team->admitsUnasked = admits != 0;
    for (const int64_t member : team->members)
        part<PeopleServer>().tell(member, message(Id::S_C_Group_SET));
}

// If the leader asks for this, he calls his members to follow him. If a member asks, he follows the
// leader.
void TeamServer::follow(Session& session)
{
    Team* team = teamOf(session.role->id);
    if (!team)
        return;
    if (!ledBy(session))
        setFollows(*team, session.role->id, true);
    else
        for (const int64_t member : team->members | std::views::drop(1)) {
            part<PeopleServer>().tell(member, message(Id::S_C_Group_Leader_Follow));
            if (PeopleServer::isStandIn(member))
                setFollows(*team, member, true);
        }
    tellChanges(*team);
}

void TeamServer::stopFollowing(Session& session)
{
    Team* team = teamOf(session.role->id);
    if (!team)
        return;
    if (ledBy(session))
        releaseFollowers(*team);
    setFollows(*team, session.role->id, false);
    tellChanges(*team);
}

void TeamServer::partFromLeader(Session& session)
{
    // A leader is left out, since stopFollowing would release all his followers.
    if (!ledBy(session))
        stopFollowing(session);
}

// Brings a follower who has lost sight of the leader to him, but never into a dungeon or out of
// one.
void TeamServer::goToLeader(Session& session)
{
    if (HealthServer::isDead(*session.role))
        return;  // The client will ask again.
    const Team* team = teamOf(session.role->id);
    const Session* leader = team ? part<PeopleServer>().sessionOf(team->leader()) : nullptr;
    auto& maps = part<MapServer>();
    const auto& dungeons = part<DungeonServer>();
    const bool isElsewhere = leader && &maps.landOf(*leader) != &maps.landOf(session);
    // Two in the same dungeon may still join, as the dungeon test counts just between different
    // lands. join comes last, so it is tried only with a leader who is here and a move that is
    // allowed. If it fails too, the follower stops following.
    if (!leader || (isElsewhere && (dungeons.isInside(*leader) || dungeons.isInside(session))) ||
        !maps.join(session, *leader))
        stopFollowing(session);
}

// Tells the follower's client whom it follows; it then walks by itself. Nobody can walk after a
// stand-in, who is on no map.
void TeamServer::setFollows(Team& team, int64_t role, bool follows)
{
    constexpr uint32_t nobody = 0;
    // True just when the set really changes, so a repeated request sends nothing.
    const bool changes =
        follows ? team.followers.insert(role).second : team.followers.erase(role) > 0;
    if (changes && !PeopleServer::isStandIn(team.leader()))
        part<PeopleServer>().tell(role, message(Id::S_C_Group_Update_Follow_OBJ_ID,
                                                follows ? uint32_t(team.leader()) : nobody));
}

void TeamServer::releaseFollowers(Team& team)
{
    // Walks a copy, because setFollows erases from followers.
    for (const int64_t follower : std::set(team.followers))
        setFollows(team, follower, false);
}

}
