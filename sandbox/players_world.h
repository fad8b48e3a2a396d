#pragma once

#include "net/socket/tcp_socket.h"

namespace sandbox {

// The world in which the player of this program plays. All of his account share one, which a
// program of its own holds (WorldKeeper); who finds none starts it. If it is gone, he looks again.
// Every account has a world of its own, so those of others are passed by.
class PlayersWorld : public Component {
public:
    void lookFrom(int port);  // on the ports of the web services, which lie three apart

protected:
    void onFrame() override;
    void onDestroy() override;

private:
    bool look();  // false where he has opened a new one
    void join(int port);
    static bool open(int port);  // false where it is taken

    int first_ = 0, port_ = 0;  // of the first place for a world, and of his
    // Stands for as long as this program runs, so that the world doesn't end while its last player
    // chooses a character.
    std::unique_ptr<TcpSocket> line_;
    double nextLook_ = 0;
};

}
