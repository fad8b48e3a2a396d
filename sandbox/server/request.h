#pragma once

#include "net/socket/byte_array.h"
#include "protocol/model_serializer.h"

namespace sandbox {

// A request from a client. Features speak to a system of the server on one of two channels: by
// `LuaMsg` and `SendLuaMsg`, or by `IconTalk`, whose parameter begins with the request's number.
struct Request {
    static Request read(InterMsg::ByteArray& frame);

    // Reads the fields behind the id, each as wide as its type.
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
    Text text() const;  // Returns the payload as text. It is empty for Form::Blank.

    // How a request carries its data. Each part of the server reads its requests in one form, and
    // accepts no other.
    enum class Form {
        Text,     // plain text, or nothing at all
        Message,  // an encoded message
        Blank,    // no data, but encoded like a message
    };
    void expect(Form form) const;  // throws a Fault if the request has another form

    int32_t id = 0;
    Bytes fields;

    Text system;  // empty for requests outside the features' channels
    int32_t number = 0;
    Bytes payload;           // on the channel of `IconTalk`, the whole parameter
    bool isEncoded = false;  // whether a terminator follows the payload, as behind messages
};

}
