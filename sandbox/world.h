#pragma once

#include "sandbox/server/game_server.h"
#include "sandbox/server/web_service.h"

namespace sandbox {

// A small world on this machine, in the place of the operator's: while it lives, the client's init
// query goes to its web service, which leads to its game server.
class World {
public:
    // The game servers have the two ports behind it. A Fault if one is taken; 0 takes free ones.
    explicit World(int webPort = 0);
    World(const World&) = delete;
    ~World();

    // Sees to it that the player has a world, if the deployment's init address is on this machine.
    static void openForDeployment();

    static void playAt(const Text& url);  // from now on, where that web service is
    static void payThere();               // from now on, where the init query goes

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
