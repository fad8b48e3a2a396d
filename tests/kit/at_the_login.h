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
    // Servers with the members given, and the game server's address where they name none.
    void listServers(const std::vector<Text>& servers, int proposed);

    static bool opens(const Text& panel);  // and is ready for a finger
    static bool entersTheGame();

    static Text dialogText();  // waits for one
    int heard(int32_t request) const;
    // Keeps the server from answering the next such request, taps, and answers in its place.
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
