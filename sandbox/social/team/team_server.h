#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

struct Team {
    static constexpr size_t places = 3;

    int64_t leader() const { return members.front(); }

    int32_t id = 0, kind = 1, leastLevel = 0;
    int64_t leastPower = 0;
    bool admitsUnasked = false;
    std::vector<int64_t> members = {};
    // The order in which they have applied or been invited.
    std::map<int64_t, uint32_t> applicants = {}, invited = {};
    std::set<int64_t> followers = {};
    double leaderAwayFor = 0;  // in seconds
};

// The id of a role's team, as players on the map see it.
struct TeamPlace {
    int32_t team = 0;
};

// Teams of up to three members. Two stand-ins lead teams of their own, and admit everybody who
// applies.
class TeamServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    Team* teamOf(int64_t role);
    // The other members who are in the game on this server.
    std::vector<Session*> matesOf(const Session& session);
    static bool areMates(const Role& one, const Role& other);
    static Bytes describe(const Role& role);  // for a client that has just met the role
    Team& found(int64_t leader, int32_t kind);
    bool admit(Team& team, int64_t role);
    void partFromLeader(Session& session);  // he no longer follows him

    // team_forming.cpp: applications and invitations. Roads can also make them for stand-ins.
    void apply(int64_t role, int32_t teamId);
    void invite(int64_t inviter, int64_t role);

private:
    // team_server.cpp: a team and its members.
    void dismiss(Team& team, int64_t role);
    void setPlace(int64_t role, int32_t team);
    // Whether he is in the game on this server. Stand-ins always are.
    bool plays(int64_t role) const;
    void notify(int64_t role, const Text& news) const;
    Team* ledBy(const Session& session);
    bool isApart(int64_t one, int64_t other) const;
    void writeMember(InterMsg::ByteArray& to, const Team& team, int64_t role, int64_t reader);
    void tellMembers(const Team& team, int64_t reader);
    Bytes newsOf(int32_t messageId, const Team& team, int64_t role, int64_t reader);
    void tellChanges(const Team& team);

    void create(Session& session, int32_t kind);
    void leave(Session& session);
    void kick(Session& session, int64_t role);
    void disband(Session& session);
    void passLead(Session& session, int64_t role);
    void setLeader(Team& team, int64_t member);
    void replaceLostLeader(Team& team, double seconds);
    void tellSettings(Session& session);
    void changeSettings(Session& session, int32_t kind, int32_t level, int64_t power,
                        int32_t admits);
    void follow(Session& session);
    void stopFollowing(Session& session);
    void goToLeader(Session& session);
    void setFollows(Team& team, int64_t role, bool follows);
    void releaseFollowers(Team& team);

    // team_forming.cpp: the requests to find, join and fill a team.
    void listTeams(Session& session);
    void askToJoin(Session& session, int32_t teamId);
    void followLink(Session& session, const Text& teamId);
    void listApplicants(Session& session);
    void decide(Session& session, int64_t role, int32_t refuses);
    void clearApplicants(Session& session);
    void listCandidates(Session& session, int32_t list);
    void askToInvite(Session& session, int64_t role);
    void listInvitations(Session& session);
    void accept(Session& session, int32_t teamId);
    void clearInvitations(Session& session);
    void shout(Session& session);

    std::map<int32_t, Team> teams_;
    // What a reader (the first id) has last heard of a member.
    std::map<std::pair<int64_t, int64_t>, Bytes> told_;
    int32_t lastTeam_ = 0;
    uint32_t clock_ = 0;  // numbers the applications and invitations
    double sinceLook_ = 0;
};

}
