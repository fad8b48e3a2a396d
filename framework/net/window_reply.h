#pragma once

#include "core/events/reply_gate.h"

// The parameter of the event cResCommonLuaMsg, for one method that sorts many replies.
struct WindowReply {
    int32_t windowid = 0, talkid = 0;  // as the event's own keys
    Ref<Stream> msg;

    static WindowReply fromValue(const Value& value);

    bool is(int32_t window, int32_t talk) const;
    // None for another reply, and for one with nothing to act on.
    template<class Message>
    Ref<Message> as(int32_t window, int32_t talk) const
    {
        if (!is(window, talk))
            return nullptr;
        return decodeReply(msg, Message::messageType).template as<Message>();
    }
};
