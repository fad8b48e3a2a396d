#pragma once

#include "protocol/message.h"
#include "protocol/message_fields.h"

#include <cstddef>

// What the build writes down about the messages, rows and records of schema/. The codec, the class
// registry and the table store all work from these tables.
namespace protocol {

enum class Shape : uint8_t {
    Plain,     // T
    Optional,  // Optional<T>
    NonZero,   // int32_t, left out while it is 0
    List,      // engine::List<T>
    Map,       // engine::Map<int32_t, T>
    TextMap,   // engine::Map<engine::Text, T>
};

enum class Kind : uint8_t {
    Int32,  // these two first: the codec has a short cut for them
    Int64,
    UInt32,
    UInt64,
    Bool,
    Float,
    Double,
    Enum,
    Text,
    Message,  // a Ref to a message
    Record,   // a small struct that lies inside its row
};

struct Field {
    const char* name;
    uint16_t number;
    Shape shape;
    Kind kind;
    uint32_t offset;
    const MessageType* message = nullptr;  // of a Message or Record
    // How scripts see a Message or Record, or the presence of an Optional that can tell it.
    const engine::Type& (*type)() = nullptr;
    int32_t enumSize = 0;  // an enum's values count from 0
};

struct MessageType {
    const char* name;  // "Mount.S_C_MountData"
    const std::type_info& info;
    size_t size;
    std::span<const Field> fields;                      // by number
    bool hasRequired;                                   // it is never empty on the wire
    engine::Ref<engine::Object> (*create)() = nullptr;  // null for a record
    // Of a record: a new one at the end of a List of them, and all in the List.
    void* (*addTo)(const void* list) = nullptr;
    std::span<const std::byte> (*itemsOf)(const void* list) = nullptr;

    // None for an unknown number.
    const Field* field(uint32_t number) const;
};

template<class T>
constexpr MessageType describe(const char* name, std::span<const Field> fields,
                               bool hasRequired = false)
{
    MessageType type{name, typeid(T), sizeof(T), fields, hasRequired};
    if constexpr (std::derived_from<T, Message>)
        type.create = [] { return engine::Ref<engine::Object>::adopt(new T); };
    else {
        type.addTo = [](const void* list) -> void* {
            const auto& items = *static_cast<const engine::List<T>*>(list);
            items.add({});
            return &items.back();
        };
        type.itemsOf = [](const void* list) {
            return std::as_bytes(static_cast<const engine::List<T>*>(list)->view());
        };
    }
    return type;
}

// The types of each file of schema/messages and schema/tables, in the order of their declaration.
using MessageFile = std::span<const MessageType* const>;
std::span<const MessageFile* const> messagesFiles();
std::span<const MessageFile* const> tablesFiles();

// An enumeration that fields of messages use; its values count from 0.
struct EnumType {
    const char* name;
    const std::type_info& info;
    int32_t size;
};
std::span<const EnumType> messagesEnums();
std::span<const EnumType> tablesEnums();

}
