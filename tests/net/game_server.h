#pragma once

#include "net/byte_array.h"

// A game server on this machine, for one client at a time. It never waits.
class GameServer {
public:
    explicit GameServer(const Text& address = "127.0.0.1");
    GameServer(const GameServer&) = delete;
    ~GameServer();
    int port() const { return port_; }

    // The next request, behind its id in the reading; none while there is none.
    struct Request {
        int32_t id;
        Ref<InterMsg::ByteArray> fields;
    };
    std::optional<Request> next();

    // A message with its end tag. Several may share a frame.
    template<class... Fields>
    static Bytes message(int32_t id, const Fields&... fields)
    {
        InterMsg::ByteArray message;
        message.write(int16_t(id), fields..., int16_t(771));
        message.bytes.resize(size_t(message.wpos));
        return message.bytes;
    }
    static Bytes frame(const Bytes& messages);
    template<class... Fields>
    void reply(int32_t id, const Fields&... fields)
    {
        send(frame(message(id, fields...)));
    }
    void send(const Bytes& bytes);
    void disconnect();
    bool hasClient();

private:
    int listener_ = -1;
    int client_ = -1;
    int port_ = 0;
    Bytes received_;
};
