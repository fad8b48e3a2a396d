#pragma once

#include "engine/names.h"

class Listener;
namespace protocol {
struct MessageType;
}

// Returns the message in a reply's payload. A payload without bytes gives an empty message, since
// an empty list is an answer too. If the message has required fields, it gives none: there is
// nothing to act on.
Ref<Object> decodeReply(const Ref<Stream>& payload, const protocol::MessageType& type);

Value decodeOptional(const Ref<Stream>& payload, const protocol::MessageType& type);

// Passes a reply on undecoded, to a method without a parameter or one that takes the payload
// itself.
template<class... Parameter>
struct ReplyGate {
    static_assert((std::same_as<Parameter, Ref<Stream>> && ...),
                  "a reply is a Ref to a message, whose header must be included");

    static const Value* pass(Listener&, const Value& payload) { return &payload; }
};

// Decodes the reply for a method that takes a message.
template<class Message>
    requires requires { Message::messageType; }
struct ReplyGate<Ref<Message>> {
    static std::optional<Value> pass(Listener&, const Value& payload)
    {
        const Ref<Object> message = decodeReply(payload.to<Ref<Stream>>(), Message::messageType);
        return message ? std::optional<Value>(message) : std::nullopt;
    }
};

// Decodes the reply for a method that takes an optional message. A reply without bytes reaches the
// method too, as nothing.
template<class Message>
struct ReplyGate<std::optional<Ref<Message>>> {
    static std::optional<Value> pass(Listener&, const Value& payload)
    {
        return decodeOptional(payload.to<Ref<Stream>>(), Message::messageType);
    }
};
