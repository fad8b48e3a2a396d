#pragma once

#include "protocol/message.h"
#include "protocol/message_fields.h"

#include <cstddef>

// Describes the messages, rows and records of schema/. The build writes these descriptions, and the
// codec, the class registry and the table store all work from them.
namespace protocol {

enum class Shape : uint8_t {
    Plain,     // T
    Optional,  // Optional<T>
    NonZero,   // int32_t, not written while it is 0
    List,      // engine::List<T>
    Map,       // engine::Map<int32_t, T>
    TextMap,   // engine::Map<engine::Text, T>
};

enum class Kind : uint8_t {
    Int32,  // these two come first, because the codec has a short cut for them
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
    const MessageType* message = nullptr;  // what a Message or Record field holds
    // The type under which scripts see a Message or Record. For an Optional, the type of the flag
    // that tells scripts whether it is present, if they see one.
    const engine::Type& (*type)() = nullptr;
    int32_t enumSize = 0;  // the number of an enum's values, which count from 0
};

struct MessageType {
    const char* name;  // "Mount.S_C_MountData"
    const std::type_info& info;
    size_t size;
    std::span<const Field> fields;  // sorted by number
    bool hasRequired;               // if so, the message is never empty when it is sent
    engine::Ref<engine::Object> (*create)() = nullptr;  // null for a record
    // Only for records: addTo() adds a new record to a List of them and returns it, and itemsOf()
    // returns the memory of all records in the List.
    void* (*addTo)(const void* list) = nullptr;
    std::span<const std::byte> (*itemsOf)(const void* list) = nullptr;

    // Returns null for an unknown number.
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
