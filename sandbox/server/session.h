#pragma once

#include "net/socket/frames.h"
#include "net/socket/tcp_socket.h"
#include "sandbox/server/role.h"

namespace sandbox {

// A message of the server with its end tag. Several may share a frame.
template<class... Fields>
Bytes message(int32_t id, const Fields&... fields);
Bytes finish(InterMsg::ByteArray& message);  // of one that is written piece by piece
Bytes windowMessage(int32_t window, int32_t talk, const Ref<Object>& payload = {});
Bytes operator+(Bytes first, const Bytes& second);

// One client's connection, as the server sees it.
class Session {
public:
    explicit Session(std::unique_ptr<TcpSocket> socket);

    Ref<InterMsg::ByteArray> nextRequest();  // with its id in front; none while there is none

    template<class... Fields>
    void reply(int32_t id, const Fields&... fields)
    {
        sendMessages(message(id, fields...));
    }
    void replyToWindow(int32_t window, int32_t talk, const Ref<Object>& payload = {});
    void alert(const Text& words);   // a line of the system in the chat
    void refuse(const Text& words);  // the same, and a notice over the window that asked
    void sendMessages(const Bytes& messages);
    void sendRaw(const Bytes& bytes);

    void close();
    bool isOpen() const;

    Text account;              // once it is authenticated
    std::optional<Role> role;  // while it is in the game

private:
    std::unique_ptr<TcpSocket> socket_;
    frames::Reader reader_{frames::Sender::Client};
};

template<class... Fields>
Bytes message(int32_t id, const Fields&... fields)
{
    InterMsg::ByteArray whole;
    whole.write(int16_t(id), fields...);
    return finish(whole);
}

}
