#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// A role's place in its guild.
struct Membership {
    enum Title : int32_t {
        None = 0,
        Applicant = 101,
        Outsider = 200,  // no title: the client asks for it to refuse or expel somebody
        Member = 201,
        Elder,
        SecondLeader,
        Leader,
    };
    bool isOfficer() const { return title >= SecondLeader; }

    Text guild;  // empty if he has no guild
    int32_t title = None;
    int32_t contribution = 0;
    int32_t depotPoints = 0;
    std::set<Text> applications;  // the guilds to which he has applied
    int32_t freeFoundings = 0;    // how many he has used up
    bool isOnline = true;
    uint32_t lastSeen = 0;  // when he last came or went, in seconds since 1970
};

// A line of a guild's log.
struct GuildEvent {
    enum Type : int32_t {
        Founded = 1,
        Joined,
        Left,
        Appointed,  // `name` has given `other` the title `number`
        GaveGold,   // `number` is the construction that the guild has won
        GaveDiamonds,
        GaveThings,
        Risen = 10,  // `number` is the new level
        Expelled = 17,
        Deposited,  // `number` things of `itemType`
        Extracted,
        Destroyed,
    };
    Type type;
    Text name, other;
    int32_t number = 0, itemType = 0;
    int32_t time = 0;  // in seconds since 1970; 0 until it is noted
};

struct Guild {
    int32_t places() const;
    // Returns what a feature keeps for this guild: a plain struct of the feature's own, as for a
    // role.
    template<class State>
    State& state() const
    {
        return store.state<State>();
    }

    Text name, notice;
    int32_t level = 1, construction = 0;
    bool admitsUnasked = false;
    int32_t leastLevel = 0, leastPower = 0;
    std::vector<int64_t> members;  // in the order in which they came
    std::set<int64_t> applicants = {};
    std::vector<GuildEvent> log = {};  // the latest first
    int32_t territoryLine = 0;         // 0 until a member first goes there
    Role store = {};                   // only holds the features' states
};

// Keeps the guilds. It decides who may do what, without trust in the client's buttons, and tells
// all members of each change. Three guilds are led by stand-ins: one looks through its applicants,
// the others admit players unasked. On the shared server players find the same guilds, but are led
// home to found, join, leave or rule one.
class GuildServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    Guild* guildOf(int64_t role);  // none if he has no guild
    Guild* named(const Text& name);
    std::vector<const Guild*> ranked() const;  // the strongest first
    int64_t powerOf(const Guild& guild) const;
    std::vector<Session*> matesOf(const Session& session);
    static Bytes describe(const Role& role);  // for a client that has just met the role

    // guild_server.cpp: changes that roads and tests can also make.
    Guild& found(int64_t leader, const Text& name);
    // Returns false if the guild is full or he has one already.
    bool admit(Guild& guild, int64_t role);
    void dismiss(Guild& guild, int64_t role);
    void setTitle(Guild& guild, int64_t role, int32_t title);
    void apply(Guild& guild, int64_t role);
    // tells all members; to be called after a direct change of the guild
    void tellGuild(const Guild& guild);
    static void note(Guild& guild, GuildEvent event);

private:
    static constexpr char territory[] = "ghcj";

    const Role& person(int64_t role) const;
    Membership& standing(int64_t role) const;
    std::map<Text, Guild>& guilds() const { return atHome<GuildServer>().guilds_; }
    void addLocalGuild(Guild guild);
    void notePresence(const Session& session, bool isOnline);
    void withdraw(int64_t role, const Text& guild);
    // Accepts or refuses an applicant, and tells him on whichever server he plays. Returns false if
    // the guild can't admit him; he then goes on waiting.
    bool decide(Guild& guild, int64_t role, bool isWelcome);
    bool suits(const Guild& guild, int64_t role) const;
    int64_t leaderOf(const Guild& guild) const;  // the leader, or the member who is to follow him

    // guild_requests.cpp: what players ask for.
    void answerChanges();
    void answerFarFromHome();
    void create(Session& session, const Text& name, int32_t flags);
    void askToJoin(Session& session, const Text& name, int32_t flags);
    void takeBack(Session& session, const Text& name);
    void leave(Session& session);
    void setNotice(Session& session, const Text& name, const Text& description, const Text& notice);
    void changeRules(Session& session, const Text& name, uint32_t admitsUnasked, int32_t level,
                     int32_t power);
    void changeTitle(Session& session, const Text& name, int64_t role, int32_t isGiven,
                     int32_t title);
    void expel(Session& session, Guild& guild, int64_t role);
    void appoint(Session& session, Guild& guild, int64_t role, int32_t title);
    // Tells the player if he isn't an officer of this guild.
    Guild* ownGuildAsOfficer(Session& session, const Text& name);
    void tellFoundings(Session& session);
    void enterTerritory(Session& session);

    // guild_news.cpp: what clients learn about guilds.
    void list(Session& session, int32_t flags);
    void tellDetails(Session& session, const Text& name, int32_t flags);
    void tellPeople(Session& session, const Text& name, int32_t kind);
    void tellStanding(int64_t role, bool hasJoinedOrLeft = false);
    void tellApplications(int64_t role);
    void tellLog(Session& session);
    void tellRedPoint(int64_t role);
    Bytes details(const Guild& guild, int64_t reader) const;
    Bytes people(const Guild& guild, int32_t kind) const;

    std::map<Text, Guild> guilds_;  // by name
    int32_t lastTerritoryLine_ = 0;
    double sinceLook_ = 0;
};

}
