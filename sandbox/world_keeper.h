#pragma once

#include "engine/names.h"

namespace sandbox {

// Holds the world of an account's players in a program of its own, `client --world PORT`. So
// whoever leaves, in whatever way, takes nothing from the others. Each of their programs has a line
// to it, and it ends when the last of them has gone.
class WorldKeeper : public Component {
public:
    static int holdWorld(int port);  // to its end; gives the program's status

    // What it says to who has started it. One that fails says neither.
    static constexpr const char *open = "open", *taken = "taken";

protected:
    void onLateFrame() override;

private:
    bool hasPlayers_ = false;
    double secondsToCome_ = 30;  // for the first player
};

}
