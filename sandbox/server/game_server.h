#pragma once

#include "sandbox/server/accounts.h"
#include "sandbox/server/request.h"
#include "sandbox/server/session.h"

#include <list>
#include <unordered_map>

namespace sandbox {

class ServerPart;
struct Thing;

// The game server of the local world, which listens on loopback. It runs in the frames of the
// program that holds it, and on their clock. So it shares tables and codec with the client, and
// tests don't have to wait. All answers come from its parts: it makes one of each class that
// derives from ServerPart.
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

    // The events in a role's life, which are told to all parts. `create` returns none if the name
    // is taken.
    std::optional<Role> create(const Role& wish);
    std::optional<Role> createVeteran(const Role& wish);
    void enter(Session& session, const Role& role);
    void tellLevelChange(Session& session);
    void tellKill(Session& session, const Thing& monster);
    void tellPayment(Session& session, int32_t grade);
    void leave(Session& session);

    void serve();  // Answers the requests that have arrived. Each frame calls it.
    std::vector<Session*> players();  // the sessions of the players who are in the game

    // A world can have several servers. The first one keeps what all of them share.
    GameServer& home() const { return *home_; }
    List<Ref<GameServer>> ofWorld() const;
    std::vector<Session*> everybody() const;  // the players of all servers

    enum class Stage { Connected, Authenticated, Playing };
    struct Answer {
        int32_t id;  // 0 if the request goes to a system with a number, on either channel
        Text system;
        int32_t number;
        Stage from;  // A request that comes before this stage gets no answer.
        std::function<void(Session&, const Request&)> give;
    };
    void add(Answer answer);

    enum class Trouble {
        Cut,      // the connection ends without an answer
        Late,     // the answer comes `lateness` seconds later
        Ignored,  // there is no answer
        Damaged,  // instead of the answer comes a frame that can't be read
    };
    static constexpr double lateness = 10;  // In seconds. The client waits for 8.
    // Spoils the answers to the next `times` requests with this id.
    void spoil(int32_t requestId, Trouble trouble, int times = 1);

    std::list<Session> sessions;
    std::function<void(const Request&)> overhear;  // is called with each request but pings
    bool isSilent = false;  // If true, only pings are answered, and no time passes for the parts.
    double latency = 0;     // the seconds that each request is on its way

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
    // Filled as parts are asked for.
    mutable std::unordered_map<const std::type_info*, ServerPart*> known_;
    std::vector<Answer> answers_;
    std::vector<Spoiled> spoiled_;
    std::list<Delayed> delayed_;
};

}
