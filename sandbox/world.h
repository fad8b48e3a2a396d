#pragma once

#include "sandbox/server/game_server.h"
#include "sandbox/server/web_service.h"

namespace sandbox {

// A small world on this machine, in the place of the operator's: while it lives, the client's init
// query goes to its web service, which leads to its game server.
class World {
public:
    explicit World(int webPort = 0);  // 0 takes a free one; a Fault if it is taken
    World(const World&) = delete;
    ~World();

    // The one that the deployment's init address means, if that is on this machine. Null also where
    // another client holds it already: this one plays in it too.
    static std::unique_ptr<World> openForDeployment();

    static void payThere();  // from now on, where the init query goes

    // Seconds from a request to its answer, for the worlds that are opened from now on.
    static inline std::optional<double> lineDelay;

    // The account that the channel's login gives from now on.
    static void signInAs(const Text& account);

    // What players meet and tests do without: the reports and payments of a domain, and an edition
    // of the tables that the package doesn't have, so that a first start has an update to fetch.
    void prepareForPlayers();

    Accounts accounts;
    Ref<GameServer> game;
    Ref<GameServer> sharedGame;  // to which players of all servers go over
    WebService web;

private:
    Text initUrlBefore_;
};

}
