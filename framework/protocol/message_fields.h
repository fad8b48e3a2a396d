#pragma once

#include "engine/reflection/type.h"

// How scripts see the fields of messages. All fields that hold messages share their code, because a
// schema has hundreds of types of messages.
namespace protocol {

struct MessageType;

namespace detail {

using AnyMessage = engine::Ref<engine::Object>;
using Messages = engine::List<AnyMessage>;

AnyMessage toMessage(const engine::Value& value, const MessageType& type);
Messages toMessages(const engine::Value& value, const MessageType& type,
                    const std::type_info& list);
engine::Value boxMessages(const void* list, const engine::Type& type);

engine::Value getMessage(const void* field);
void clearMessage(void* field);
template<class T>
void setMessage(void* field, const engine::Value& value)
{
    *static_cast<AnyMessage*>(field) = toMessage(value, T::messageType);
}

void clearMessages(void* list);
int countMessages(const void* list);
engine::Value messageAt(const void* list, int index);
void removeMessage(const void* list, int index);
template<class T>
void replaceMessage(const void* list, int index, const engine::Value& value)
{
    (*static_cast<const Messages*>(list))[index] = toMessage(value, T::messageType);
}
template<class T>
void addMessage(const void* list, const engine::Value& value)
{
    static_cast<const Messages*>(list)->add(toMessage(value, T::messageType));
}
template<class T>
void setMessages(void* list, const engine::Value& value)
{
    *static_cast<Messages*>(list) =
        toMessages(value, T::messageType, typeid(engine::List<engine::Ref<T>>));
}

template<class Optional>
engine::Value isSpecified(const void* field)
{
    return static_cast<const Optional*>(field)->specified();
}
template<class Optional>
void setSpecified(void* field, const engine::Value& value)
{
    auto& optional = *static_cast<Optional*>(field);
    if (!value.to<bool>())
        optional.clear();
    else if (!optional.specified())
        optional = typename Optional::PassesAs(optional);
}

}

// Returns the type of the flag that scripts see beside an Optional as "<name>Specified". It says
// whether the field is present.
template<class Optional>
const engine::Type& presenceOf()
{
    static constexpr engine::Type type{typeid(bool), detail::isSpecified<Optional>,
                                       detail::setSpecified<Optional>, nullptr, nullptr};
    return type;
}

// Returns the type of a field that holds a Ref<T>.
template<class T>
const engine::Type& messageField()
{
    static constexpr engine::Type type{typeid(engine::Ref<T>), detail::getMessage,
                                       detail::setMessage<T>, nullptr, detail::clearMessage};
    return type;
}

// Returns the type of a field that holds a List<Ref<T>>.
template<class T>
const engine::Type& messageList()
{
    static constexpr engine::ListType items{detail::countMessages, detail::messageAt,
                                            detail::replaceMessage<T>, detail::addMessage<T>,
                                            detail::removeMessage};
    static constexpr engine::Type type{
        .info = typeid(engine::List<engine::Ref<T>>),
        .get = [](const void* field) { return detail::boxMessages(field, messageList<T>()); },
        .set = detail::setMessages<T>,
        .copy = nullptr,
        .clear = detail::clearMessages,
        .list = &items};
    return type;
}

}
