#pragma once

#include "core/events/reply_gate.h"

// The parameter of the event cResCommonLuaMsg, for a method that hears many different replies.
struct WindowReply {
    int32_t windowid = 0, talkid = 0;  // named like the event's keys
    Ref<Stream> msg;

    static WindowReply fromValue(const Value& value);

    bool is(int32_t window, int32_t talk) const;
    // Decodes the message if this is the reply with these numbers. Returns none if it is another
    // one, or if it holds nothing to act on.
    template<class Message>
    Ref<Message> as(int32_t window, int32_t talk) const
    {
        if (!is(window, talk))
            return nullptr;
        return decodeReply(msg, Message::messageType).template as<Message>();
    }
};
