#pragma once

#include "net/socket/tcp_socket.h"
#include "sandbox/tour/client_program.h"

#include <future>

namespace sandbox {

// Another player of a shared road: a further client program in the same world. They go frame by
// frame, none ahead of the others, so that a held clock shows all the same time.
class Companion {
public:
    // Starts his program.
    Companion(const Text& road, const Text& folder, int place, bool headless);
    explicit Companion(int port);  // the one who has started this program
    ~Companion();

    // Waits for his frame. Each tells the other how many meeting places he has reached.
    uint8_t step(uint8_t ownMeetings);  // a Fault if he has gone
    ClientProgram end();                // of the program that was started here

private:
    std::optional<TcpListener> door_;
    std::unique_ptr<TcpSocket> line_;
    Bytes heard_;
    std::future<ClientProgram> program_;
};

}
