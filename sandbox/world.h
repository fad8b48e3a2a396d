#pragma once

#include "sandbox/server/game_server.h"
#include "sandbox/server/web_service.h"

namespace sandbox {

// A small world on this machine, which takes the place of the operator's servers. While it lives,
// the client sends its init query to the world's web service, whose answer leads to its game
// server.
class World {
public:
    // The game servers use the two ports after `webPort`. It throws a Fault if one of them is
    // taken. With 0, the world uses any free ports.
    explicit World(int webPort = 0);
    World(const World&) = delete;
    ~World();

    // Finds or opens a world for the player if the init address of the deployment is on this
    // machine.
    static void openForDeployment();

    // Sends the client to the world whose web service has this address.
    static void playAt(const Text& url);
    static void payThere();  // lets payments go to the web service that also gets the init query

    // The seconds from a request to its answer, for worlds that are opened after this is set.
    static inline std::optional<double> lineDelay;

    // Makes the channel's login return this account from now on.
    static void signInAs(const Text& account);

    // Adds what only players need, and not tests. Reports and payments go to this world. The web
    // service also offers a newer edition of the tables than the package has, so that a first start
    // has an update to download.
    void prepareForPlayers();

    Accounts accounts;
    Ref<GameServer> game;
    Ref<GameServer> sharedGame;  // Players of all servers can go over to this one.
    WebService web;

private:
    Text initUrlBefore_;
};

}
