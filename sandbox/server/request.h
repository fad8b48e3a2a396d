#pragma once

#include "net/socket/byte_array.h"
#include "protocol/model_serializer.h"

namespace sandbox {

// What a client has sent. Features speak on one of two channels, to a system of the server: by
// `LuaMsg` and `SendLuaMsg`, or by `IconTalk`, whose parameter begins with the number.
struct Request {
    static Request read(InterMsg::ByteArray& frame);

    // The fields behind the id, each as wide as its type.
    template<class... Fields>
    std::tuple<Fields...> as() const
    {
        InterMsg::ByteArray reading(fields);
        return {reading.read<Fields>()...};
    }
    template<class Message>
    Ref<Message> message() const
    {
        return ModelSerializer().read<Message>(payload);
    }
    Text text() const;  // also of one that was encoded like a message

    // Each part of the operator's server reads its requests in one form, and takes no other.
    enum class Form {
        Text,     // as it is, or nothing at all
        Message,  // encoded
        Blank,    // an empty text, encoded in the place of a message
    };
    void expect(Form form) const;  // throws a Fault

    int32_t id = 0;
    Bytes fields;

    Text system;  // empty outside the features' channels
    int32_t number = 0;
    Bytes payload;           // of `IconTalk`: its whole parameter
    bool isEncoded = false;  // with a terminator behind it
};

}
