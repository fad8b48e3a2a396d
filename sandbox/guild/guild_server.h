#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// A role's place in a guild, which goes with it.
struct Membership {
    enum Title : int32_t {
        None = 0,
        Applicant = 101,
        Outsider = 200,  // asked for in the place of a title, to refuse or expel somebody
        Member = 201,
        Elder,
        SecondLeader,
        Leader,
    };
    bool isOfficer() const { return title >= SecondLeader; }

    Text guild;  // empty without one
    int32_t title = None;
    int32_t contribution = 0;
    int32_t depotPoints = 0;
    std::set<Text> applications;  // to these guilds
    int32_t freeFoundings = 0;    // used up
    bool isOnline = true;
    uint32_t lastSeen = 0;  // when he came or went, in seconds since 1970
};

// A line of a guild's log.
struct GuildEvent {
    enum Type : int32_t {
        Founded = 1,
        Joined,
        Left,
        Appointed,  // by the first, the second, to the title `number`
        GaveGold,   // construction won
        GaveDiamonds,
        GaveThings,
        Risen = 10,  // to a level
        Expelled = 17,
        Deposited,  // so many things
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
    // What a feature keeps of this guild: a plain struct of its own, as it keeps them of a role.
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
    Role store = {};                   // of the features' states, and nothing else
};

// The guilds. It judges who may do what, whatever buttons a client shows, and tells all members of
// each change. Stand-ins lead some: one looks through his applicants, the others admit unasked.
// On the shared server members find the same guilds, but who wants to found, join, leave or rule
// one is led home for it.
class GuildServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    Guild* guildOf(int64_t role);  // none for who isn't in one
    Guild* named(const Text& name);
    std::vector<const Guild*> ranked() const;  // the strongest first
    int64_t powerOf(const Guild& guild) const;
    std::vector<Session*> matesOf(const Session& session);
    static Bytes describe(const Role& role);  // for a client that has met the role

    // guild_server.cpp: what also roads and tests let happen.
    Guild& found(int64_t leader, const Text& name);
    bool admit(Guild& guild, int64_t role);  // false when it is full, or he has a guild
    void dismiss(Guild& guild, int64_t role);
    void setTitle(Guild& guild, int64_t role, int32_t title);
    void apply(Guild& guild, int64_t role);
    void tellGuild(const Guild& guild);  // to all of its members, after any other change
    static void note(Guild& guild, GuildEvent event);

private:
    static constexpr char territory[] = "ghcj";

    const Role& person(int64_t role) const;
    Membership& standing(int64_t role) const;
    std::map<Text, Guild>& guilds() const { return atHome<GuildServer>().guilds_; }
    void addLocalGuild(Guild guild);
    void notePresence(const Session& session, bool isOnline);
    void withdraw(int64_t role, const Text& guild);
    // An applicant hears it, wherever he plays. False when there is no room: he goes on waiting.
    bool decide(Guild& guild, int64_t role, bool isWelcome);
    bool suits(const Guild& guild, int64_t role) const;
    int64_t leaderOf(const Guild& guild) const;  // or who is to follow him

    // guild_requests.cpp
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
    Guild* ownGuildAsOfficer(Session& session, const Text& name);  // else he hears why not
    void tellFoundings(Session& session);
    void enterTerritory(Session& session);

    // guild_news.cpp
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
    double sinceLook_ = 0;
};

}
