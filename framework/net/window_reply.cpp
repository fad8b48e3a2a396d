/*
 * Turns a reply's payload into a message object, and an event's parameter into a WindowReply.
 */
#include "net/window_reply.h"

#include "protocol/reader.h"

Ref<Object> decodeReply(const Ref<Stream>& payload, const protocol::MessageType& type)
{
    if (!payload || payload->bytes.empty())
        return type.hasRequired ? nullptr : type.create();
    const Ref<Object> message = type.create();
    // The cast yields the start of the whole object, which needn't be where its Object base lies.
    protocol::Reader(payload->bytes).read(dynamic_cast<void*>(message.get()), type);
    return message;
}

Value decodeOptional(const Ref<Stream>& payload, const protocol::MessageType& type)
{
    // No bytes give an empty Value here, even for a type without required fields.
    return payload && !payload->bytes.empty() ? Value(decodeReply(payload, type)) : Value();
}

WindowReply WindowReply::fromValue(const Value& value)
{
    if (!value.is<ValueMap>())
        return value.exact<WindowReply>();
    const auto fields = value.exact<ValueMap>();
    return {fields.at("windowid").to<int32_t>(), fields.at("talkid").to<int32_t>(),
            fields.get("msg").to<Ref<Stream>>()};
}

bool WindowReply::is(int32_t window, int32_t talk) const
{
    return windowid == window && talkid == talk;
}
