#pragma once

#include "net/socket/frames.h"
#include "net/socket/tcp_socket.h"
#include "sandbox/server/role.h"

namespace sandbox {

// Makes a message of the server, with its end tag. Several messages can share a frame.
template<class... Fields>
Bytes message(int32_t id, const Fields&... fields);
// Adds the end tag to a message that was written piece by piece.
Bytes finish(InterMsg::ByteArray& message);
Bytes windowMessage(int32_t window, int32_t talk, const Ref<Object>& payload = {});
Bytes operator+(Bytes first, const Bytes& second);

// The connection to one client, as the server sees it.
class Session {
public:
    explicit Session(std::unique_ptr<TcpSocket> socket);

    // Starts with the request's id; none if no whole request has arrived.
    Ref<InterMsg::ByteArray> nextRequest();

    template<class... Fields>
    void reply(int32_t id, const Fields&... fields)
    {
        sendMessages(message(id, fields...));
    }
    void replyToWindow(int32_t window, int32_t talk, const Ref<Object>& payload = {});
    void alert(const Text& words);  // shows a line of the system in the chat
    // Shows the line in the chat, and as a notice over the window that has asked.
    void refuse(const Text& words);
    void sendMessages(const Bytes& messages);
    void sendRaw(const Bytes& bytes);

    void close();
    bool isOpen() const;

    Text account;              // empty until the client is authenticated
    std::optional<Role> role;  // none while the player isn't in the game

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

// Makes the list of a message from pairs: a node for each pair, with its first value in the field
// `key` and its second value in the field `value`.
template<class Node, class Key, class Value>
List<Ref<Node>> listOf(const auto& pairs, Key Node::* key, Value Node::* value)
{
    const List<Ref<Node>> list;
    for (const auto& pair : pairs) {
        const auto node = make<Node>();
        if constexpr (requires { pair.removed; }) {  // the entry of a Map
            (*node).*key = pair.key;
            (*node).*value = pair.value;
        } else {
            const auto& [first, second] = pair;
            (*node).*key = first;
            (*node).*value = second;
        }
        list.add(node);
    }
    return list;
}

}
