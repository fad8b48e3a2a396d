#pragma once

#include "engine/names.h"

class Listener;
namespace protocol {
struct MessageType;
}

// The message in a reply's payload. Without bytes it is the empty message, since an empty list is
// an answer; but none where the message has required fields: there is nothing to act on.
Ref<Object> decodeReply(const Ref<Stream>& payload, const protocol::MessageType& type);

Value decodeOptional(const Ref<Stream>& payload, const protocol::MessageType& type);

// Hands a reply to a listener that declares no parameter, or the payload itself.
template<class... Parameter>
struct ReplyGate {
    static_assert((std::same_as<Parameter, Ref<Stream>> && ...),
                  "a reply is a Ref to a message, whose header must be included");

    static const Value* pass(Listener&, const Value& payload) { return &payload; }
};

// Decodes it for one that declares a message.
template<class Message>
    requires requires { Message::messageType; }
struct ReplyGate<Ref<Message>> {
    static std::optional<Value> pass(Listener&, const Value& payload)
    {
        const Ref<Object> message = decodeReply(payload.to<Ref<Stream>>(), Message::messageType);
        return message ? std::optional<Value>(message) : std::nullopt;
    }
};

// One that declares it as optional hears a reply without bytes too, as nothing.
template<class Message>
struct ReplyGate<std::optional<Ref<Message>>> {
    static std::optional<Value> pass(Listener&, const Value& payload)
    {
        return decodeOptional(payload.to<Ref<Stream>>(), Message::messageType);
    }
};
