/*
 * Builds the engine::Type tables through which scripts read, set and clear message fields. For
 * each T the templates add little more than its typeid and its messageType. The work is done by
 * functions in detail that see a Ref<T> as a Ref<Object> and a List<Ref<T>> as a
 * List<Ref<Object>>, which holds only while these have the same layout.
 */
#pragma once

#include "engine/type.h"

// How scripts see the fields that hold messages. All of them share their code, because a schema has
// hundreds of types of messages.
namespace protocol {

struct MessageType;

namespace detail {

using Messages = engine::List<engine::Ref<engine::Object>>;
template<class K>
using MessagesByKey = engine::Map<K, engine::Ref<engine::Object>>;

// The result goes into a Ref<T> by way of a Ref<Object>, so the compiler can't notice a message of
// another class. The type passed here is what tells which class belongs there.
engine::Ref<engine::Object> toMessage(const engine::Value& value, const MessageType& type);
Messages toMessages(const engine::Value& value, const MessageType& type, const std::type_info& list);

engine::Value getMessage(const void* field);
void clearMessage(void* field);

engine::Value boxMessages(const void* list, const engine::Type& type);
void clearMessages(void* list);
int countMessages(const void* list);
engine::Value messageAt(const void* list, int index);
void removeMessage(const void* list, int index);

// The list can change through a const pointer, because the const is that of the handle and not of
// its items.
template<class T>
constexpr engine::ListType messageListType = {
    countMessages,
    messageAt,
    [](const void* list, int index, const engine::Value& value) {
        (*static_cast<const Messages*>(list))[index] = toMessage(value, T::messageType);
    },
    [](const void* list, const engine::Value& value) {
        static_cast<const Messages*>(list)->add(toMessage(value, T::messageType));
    },
    removeMessage,
};

}

// Of the presence of an Optional, which scripts see beside it as "<name>Specified".
template<class Optional>
const engine::Type& presenceOf()
{
    static constexpr engine::Type type{
        typeid(bool),
        [](const void* field) {
            return engine::Value(static_cast<const Optional*>(field)->specified());
        },
        [](void* field, const engine::Value& value) {
            // False clears the value. True leaves a present value as it is, and assigns an absent
            // one its own current value, which marks it as present.
            auto& optional = *static_cast<Optional*>(field);
            if (!value.to<bool>())
                optional.clear();
            else if (!optional.specified())
                optional = typename Optional::PassesAs(optional);
        },
        nullptr, nullptr};
    return type;
}

// Of a Ref<T>.
template<class T>
const engine::Type& messageField()
{
    static constexpr engine::Type type{
        typeid(engine::Ref<T>), detail::getMessage,
        [](void* field, const engine::Value& value) {
            *static_cast<engine::Ref<engine::Object>*>(field) =
                detail::toMessage(value, T::messageType);
        },
        nullptr, detail::clearMessage};
    return type;
}

// Of a List<Ref<T>>.
template<class T>
const engine::Type& messageList()
{
    using List = engine::List<engine::Ref<T>>;
    // The getter asks for messageList<T>() only when the field is read, so the table can name
    // itself in the box it gives out.
    static constexpr engine::Type type{
        typeid(List),
        [](const void* field) { return detail::boxMessages(field, messageList<T>()); },
        [](void* field, const engine::Value& value) {
            *static_cast<detail::Messages*>(field) =
                detail::toMessages(value, T::messageType, typeid(List));
        },
        nullptr,
        detail::clearMessages,
        0,
        &detail::messageListType<T>};
    return type;
}

}
