#pragma once

#include "sandbox/session.h"

#include <list>

namespace sandbox {

// The game server of the local world, on loopback. It runs in the frames of the program that holds
// it and on their clock, so it shares tables and codec with the client, and tests need not wait.
// A feature adds its answers to the two tables in game_server.cpp.
class GameServer : public Component {
public:
    void open(Accounts& accounts, const Text& loopback = "127.0.0.1");
    int port() const;

    enum class Trouble {
        Cut,      // the connection ends without a word
        Late,     // the answer comes after `lateness`
        Damaged,  // a frame that is none, in the place of the answer
    };
    static constexpr double lateness = 10;  // seconds; the client waits for 8
    void spoil(int32_t requestId, Trouble trouble, int times = 1);  // the next such requests

    std::list<Session> sessions;
    std::vector<int32_t> heard;  // the ids of all requests but pings, for tests

protected:
    void onFrame() override;

private:
    using Request = InterMsg::ByteArray;
    struct Spoiled {
        int32_t requestId;
        Trouble trouble;
        int times;
    };
    struct Delayed {
        double due;
        Session* session;
        int32_t id;
        Ref<Request> request;
    };

    void receive(Session& session, const Ref<Request>& request);
    void answer(Session& session, int32_t id, Request& request);
    void answerScript(Session& session, Request& request);
    void dropEndedSessions();

    // sandbox/server_login.cpp
    void authenticate(Session& session, Request& request);
    void listRoles(Session& session, Request& request);
    void createRole(Session& session, Request& request);
    void deleteRole(Session& session, Request& request);
    void enterGame(Session& session, Request& request);
    void ping(Session& session, Request& request);

    // sandbox/server_map.cpp: all players are on one map, and in sight of each other.
    void enterMap(Session& session);
    void leaveMap(Session& session);
    void walk(Session& session, Request& request);
    void turn(Session& session, Request& request);
    void talkNearby(Session& session, Request& request);
    void talkToWorld(Session& session, Request& request);
    void sendRedPoints(Session& session, const Bytes& payload);
    void tellOthers(const Session& session, const Bytes& messages);

    // sandbox/server_guides.cpp
    void sendGuides(Session& session, const Bytes& payload);
    void beginGuide(Session& session, const Bytes& payload);
    void endGuide(Session& session, const Bytes& payload);

    Accounts* accounts_ = nullptr;
    std::unique_ptr<TcpListener> listener_;
    std::vector<Spoiled> spoiled_;
    std::list<Delayed> delayed_;
};

}
