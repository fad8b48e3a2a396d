#pragma once

#include "net/socket/tcp_socket.h"

namespace sandbox {

// Holds the world of a user's players in a program of its own, `client --world PORT`, so that no
// player ends it for the others, even if his client crashes. Each client has a connection to it,
// and it ends when the last client has gone. If any of them has broken off without a goodbye, the
// world waits a minute for its player to come back.
class WorldKeeper : public Component {
public:
    // Holds the world until it ends, and returns the program's exit status.
    static int holdWorld(int port);

    // The program's first word to the client that has started it. If it fails, it says neither.
    static constexpr const char *open = "open", *taken = "taken";

    // What a client says on its connection when it comes, and when it ends normally.
    enum Word : int16_t { Hello = 32001, Goodbye };
    static void say(TcpSocket& line, Word word);

protected:
    void onLateFrame() override;

private:
    void hear(int32_t word);

    bool hasPlayers_ = false;
    double secondsToCome_ = 30;  // how long the world waits for its first player
    int programs_ = 0;           // clients that haven't said goodbye
    bool hasLostOne_ = false;    // whether one of the clients that have gone didn't say goodbye
    double lastSeen_ = 0;        // the last time when somebody was in the world
};

}
