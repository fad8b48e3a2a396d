#pragma once

#include "net/socket/tcp_socket.h"
#include "sandbox/server/session.h"

// A game server on this machine, for one client at a time. It never waits. It scrambles and
// unscrambles frames with code of its own, because the client's code would undo its own mistakes.
class WireServer {
public:
    explicit WireServer(const Text& address = "127.0.0.1");
    int port() const { return listener_.port(); }

    // A request whose id has been read, so that `fields` goes on behind it.
    struct Request {
        int32_t id;
        Ref<InterMsg::ByteArray> fields;
    };
    // Returns the next request, or none if none has come.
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
