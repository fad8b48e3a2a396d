#pragma once

#include "sandbox/server/accounts.h"
#include "sandbox/server/request.h"
#include "sandbox/server/session.h"

#include <list>
#include <unordered_map>

namespace sandbox {

class ServerPart;
struct Thing;

// The game server of the local world, on loopback. It runs in the frames of the program that holds
// it and on their clock, so it shares tables and codec with the client, and tests need not wait.
// All that it answers, its parts answer: one of each class that derives from ServerPart.
class GameServer : public Component {
public:
    GameServer();
    ~GameServer() override;

    void open(Accounts& accounts, int port = 0, const Text& address = "127.0.0.1");
    int port() const;
    Accounts& accounts() const { return *accounts_; }

    template<class Part>
    Part& part() const
    {
        ServerPart*& known = known_[&typeid(Part)];
        for (auto part = parts_.begin(); !known && part != parts_.end(); ++part)
            known = part->as<Part>().get();
        if (!known)
            throw NameFault("the local server has no " + typeName(typeid(Part)));
        return static_cast<Part&>(*known);
    }

    // The life of a role, of which all parts hear. `create` gives none for a name that is taken.
    std::optional<Role> create(const Role& wish);
    std::optional<Role> createVeteran(const Role& wish);
    void enter(Session& session, const Role& role);
    void tellLevelChange(Session& session);
    void tellKill(Session& session, const Thing& monster);
    void tellPayment(Session& session, int32_t grade);
    void leave(Session& session);

    void serve();                     // the requests that have come; each frame does it
    std::vector<Session*> players();  // who is in the game

    // A world may have several servers. The first one keeps what belongs to no role alone.
    GameServer& home() const { return *home_; }
    List<Ref<GameServer>> ofWorld() const;
    std::vector<Session*> everybody() const;  // who is in the game on any of them

    enum class Stage { Connected, Authenticated, Playing };
    struct Answer {
        int32_t id;  // 0 for a system's number, on either channel
        Text system;
        int32_t number;
        Stage from;  // a request that comes before its time stays without an answer
        std::function<void(Session&, const Request&)> give;
    };
    void add(Answer answer);

    enum class Trouble {
        Cut,      // the connection ends without a word
        Late,     // the answer comes after `lateness`
        Ignored,  // no answer at all
        Damaged,  // a frame that is none, in the place of the answer
    };
    static constexpr double lateness = 10;  // seconds; the client waits for 8
    void spoil(int32_t requestId, Trouble trouble, int times = 1);  // the next such requests

    std::list<Session> sessions;
    std::function<void(const Request&)> overhear;  // all requests but pings
    bool isSilent = false;                         // answers only pings, and lets no time pass
    double latency = 0;                            // seconds on the way of each request

protected:
    void onFrame() override;

private:
    struct Spoiled {
        int32_t requestId;
        Trouble trouble;
        int times;
    };
    struct Delayed {
        double due;
        Session* session;
        Request request;
    };

    void makeParts();
    void tellParts(const std::function<void(ServerPart&)>& news);
    void receive(Session& session, const Request& request);
    void answer(Session& session, const Request& request);
    void dropEndedSessions();

    Accounts* accounts_ = nullptr;
    GameServer* home_ = this;
    std::unique_ptr<TcpListener> listener_;
    std::vector<Ref<ServerPart>> parts_;
    mutable std::unordered_map<const std::type_info*, ServerPart*> known_;  // as they are asked for
    std::vector<Answer> answers_;
    std::vector<Spoiled> spoiled_;
    std::list<Delayed> delayed_;
};

}
