#pragma once

#include "net/socket/tcp_socket.h"
#include "sandbox/tour/client_program.h"

#include <future>

namespace sandbox {

// Another player of a shared road, in a client program of his own that plays in the same world. The
// programs take turns frame by frame, so that a held clock shows all of them the same time.
class Companion {
public:
    // Starts the other player's program.
    Companion(const Text& road, const Text& folder, int place, bool headless);
    explicit Companion(int port);  // connects to the program that has started this one
    ~Companion();

    // Waits until the other player has begun the same frame. Each program tells the other how many
    // meeting places its player has reached.
    uint8_t step(uint8_t ownMeetings);  // throws a Fault if the other player has gone
    ClientProgram end();                // waits for the end of the program that was started here

private:
    std::optional<TcpListener> door_;
    std::unique_ptr<TcpSocket> line_;
    Bytes heard_;
    std::future<ClientProgram> program_;
};

}
