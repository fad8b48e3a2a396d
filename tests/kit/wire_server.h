#pragma once

#include "net/socket/tcp_socket.h"
#include "sandbox/server/session.h"

// A game server on this machine, for one client at a time. It never waits. It scrambles and
// unscrambles by itself, so that a mistake in the client's frames can't cancel out.
class WireServer {
public:
    explicit WireServer(const Text& address = "127.0.0.1");
    int port() const { return listener_.port(); }

    // The next request, behind its id in the reading; none while there is none.
    struct Request {
        int32_t id;
        Ref<InterMsg::ByteArray> fields;
    };
    std::optional<Request> next();

    static Bytes frame(const Bytes& messages);
    template<class... Fields>
    void reply(int32_t id, const Fields&... fields)
    {
        send(frame(sandbox::message(id, fields...)));
    }
    void send(const Bytes& bytes);
    void disconnect();
    bool hasClient();

private:
    TcpListener listener_;
    std::unique_ptr<TcpSocket> client_;
    Bytes received_;
};
