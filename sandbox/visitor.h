#pragma once

#include "net/socket/tcp_socket.h"

namespace sandbox {

// Stands in the world that another program holds for as long as this one runs, so that it doesn't
// end while its last player chooses a character. Where it begins anew, he is there again.
class Visitor : public Component {
public:
    int port = 0;  // of the world's game server

protected:
    void onFrame() override;

private:
    std::unique_ptr<TcpSocket> line_;
    double nextLook_ = 0;
};

}
