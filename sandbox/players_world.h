#pragma once

#include "net/socket/tcp_socket.h"
#include "sandbox/world.h"

namespace sandbox {

// The world in which the player of this program plays: the one that another program of his account
// holds, or else one that opens here. When it is gone, he looks again. Every account has a world of
// its own, so those of others are passed by.
class PlayersWorld : public Component {
public:
    void lookFrom(int port);  // on the ports of the web services, which lie three apart

protected:
    void onFrame() override;
    void onDestroy() override;

private:
    void look();
    void join(int port);
    bool open(int port);  // false where it is taken

    int first_ = 0, port_ = 0;  // of the first place for a world, and of his
    std::unique_ptr<World> own_;
    // Stands in the world that another program holds for as long as this one runs, so that it
    // doesn't end while its last player chooses a character.
    std::unique_ptr<TcpSocket> line_;
    double nextLook_ = 0;
};

}
