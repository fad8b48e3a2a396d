#pragma once

#include "core/events/reply_gate.h"

// The parameter of the event cResCommonLuaMsg, for one method that sorts many replies.
struct WindowReply {
    int32_t window = 0, talk = 0;
    Ref<Stream> payload;

    static WindowReply fromValue(const Value& value);

    bool is(int32_t window, int32_t talk) const;
    // None for another reply, and for one with nothing to act on.
    template<class Message>
    Ref<Message> as(int32_t window, int32_t talk) const
    {
        if (!is(window, talk))
            return nullptr;
        return decodeReply(payload, Message::messageType).template as<Message>();
    }
};
