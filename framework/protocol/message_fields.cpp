/*
 * Moves messages and lists of messages between script values and fields. The fields come as void
 * pointers and are treated as references to engine::Object or lists of them; toMessage() and
 * toMessages() check incoming values against the concrete type, and boxMessages() hands a list out
 * together with its type.
 */
#include "protocol/message_fields.h"

#include "protocol/message_type.h"

using engine::Type;
using engine::Value;

namespace protocol::detail {

namespace {

struct BoxedMessages final : engine::AnyBoxed {
    Messages list;
    const Type& listType;

    BoxedMessages(Messages list, const Type& type) : list(std::move(list)), listType(type) {}
    const Type& type() const override { return listType; }
    void* address() override { return &list; }
};

}

AnyMessage toMessage(const Value& value, const MessageType& type)
{
    AnyMessage message = value.to<AnyMessage>();
    // A null reference passes. The class must match exactly, so an object of a derived class is
    // refused too.
    if (message && typeid(*message) != type.info)
        throw engine::KindFault(std::string("this is no ") + type.name);
    return message;
}

Messages toMessages(const Value& value, const MessageType& type, const std::type_info& list)
{
    if (!value)
        return nullptr;
    // A boxed list that names exactly this list type is taken as a whole. Anything else must be a
    // list of values, whose items are checked one by one.
    if (value.is<engine::Ref<engine::AnyBoxed>>()) {
        const auto boxed = value.exact<engine::Ref<engine::AnyBoxed>>();
        if (boxed->type().info == list)
            return *static_cast<Messages*>(boxed->address());
    }
    Messages messages;
    for (const Value& item : value.exact<engine::ValueList>())
        messages.add(toMessage(item, type));
    return messages;
}

Value getMessage(const void* field)
{
    return *static_cast<const AnyMessage*>(field);
}

void clearMessage(void* field)
{
    *static_cast<AnyMessage*>(field) = nullptr;
}

Value boxMessages(const void* list, const Type& type)
{
    const auto& messages = *static_cast<const Messages*>(list);
    // A null list becomes an empty value, which toMessages() turns back into a null list.
    return messages ? Value(engine::make<BoxedMessages>(messages, type)) : Value();
}

void clearMessages(void* list)
{
    *static_cast<Messages*>(list) = Messages();
}

int countMessages(const void* list)
{
    return static_cast<const Messages*>(list)->size();
}

Value messageAt(const void* list, int index)
{
    return (*static_cast<const Messages*>(list))[index];
}

void removeMessage(const void* list, int index)
{
    static_cast<const Messages*>(list)->removeAt(index);
}

}
