#pragma once

#include "tests/kit/online.h"

// The whole client in the game, as a player has it: main screen, map and managers, against the
// local server. Only the update and the login's panels and web services are left out.
class Playing : public Online {
protected:
    enum Player {
        Veteran,   // every function is open, purse and bag are full
        Beginner,  // of level 1, who owns nothing
        Nobody,    // nobody enters yet; the test changes rows or the role, then calls enterAs()
    };
    Playing();  // as the veteran
    explicit Playing(Player player);

    sandbox::Role createRole(Player player);
    void enterAs(const sandbox::Role& role);  // what the client sent on the way stays in requests()

private:
    void startProgram();
};
