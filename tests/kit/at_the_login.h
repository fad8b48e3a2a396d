#pragma once

#include "sandbox/server/game_server.h"
#include "tests/kit/program_start.h"

// A player at the login panel of the whole program, with a game server on loopback.
class AtTheLogin : public ProgramStart {
protected:
    AtTheLogin();
    ~AtTheLogin() override;

    void arrive();  // starts the program, and waits until the channel's login is verified
    int64_t addRole(const Text& name, int32_t server = 5);
    // Sets the list of servers. Each text holds the JSON members of one server. A server without an
    // address gets that of `game`.
    void listServers(const std::vector<Text>& servers, int proposed);

    static bool opens(const Text& panel);  // waits until the panel is open and can be tapped
    static bool entersTheGame();

    static Text dialogText();  // waits for a dialog
    int heard(int32_t request) const;
    // Taps the button, and gives `reply` as the server's answer to the request that this sends.
    template<class... Fields>
    void answerTo(const Text& button, int32_t request, const Fields&... reply)
    {
        const int before = heard(request);
        game->spoil(request, sandbox::GameServer::Trouble::Late);
        tap(button);
        ASSERT_TRUE(until([&] { return heard(request) > before; }));
        game->sessions.back().reply(request + 1, reply...);
    }

    const Ref<sandbox::GameServer> game = Node::create("LocalWorld")->add<sandbox::GameServer>();
    std::vector<sandbox::Request> requests;  // all that the game server has got
};
