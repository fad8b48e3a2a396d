#pragma once

#include "net/socket/tcp_socket.h"

namespace sandbox {

// Finds the world in which the player of this program plays. All programs of one user account on
// this machine share a world, which runs in a program of its own (WorldKeeper). The first program
// starts it. If the world ends unexpectedly, this class looks for it again, or starts a new one.
// The worlds of other user accounts are passed by.
class PlayersWorld : public Component {
public:
    // Searches the ports of the web services, three apart, from this one on.
    void lookFrom(int port);

protected:
    void onFrame() override;
    void onDestroy() override;

private:
    bool look();  // returns false if it has opened a new world
    void join(int port);
    static bool open(int port);  // returns false if the port is taken

    int first_ = 0, port_ = 0;  // the ports of the first possible world and of the player's world
    // The connection to the world's program. It stays as long as this program runs, so that the
    // world doesn't end while its last player chooses a character.
    std::unique_ptr<TcpSocket> line_;
    double nextLook_ = 0;
};

}
