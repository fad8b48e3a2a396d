#pragma once

#include "engine/type.h"
#include "protocol/message.h"

#include <cstddef>

// What the build writes down about the messages, rows and records of schema/. The codec, the class
// registry and the table store all work from these tables.
namespace protocol {

enum class Kind : uint8_t {
    Int32, Int64, UInt32, UInt64, Bool, Float, Double, Enum, Text,
    Message,  // a Ref to a message
    Record,   // a small struct that lies inside its row
};

enum class Shape : uint8_t {
    Plain,     // T
    Optional,  // Optional<T>
    List,      // engine::List<T>
    Map,       // engine::Map<int32_t, T>
    TextMap,   // engine::Map<engine::Text, T>
};

struct Field {
    const char* name;
    void* (*address)(void* message);
    const MessageType* message;     // of a Message or Record
    const engine::Type& (*type)();  // of a Message or Record, as scripts see the field
    uint16_t number;
    uint16_t offset;
    Shape shape;
    Kind kind;
    uint8_t enumSize;  // an enum's values count from 0
};

struct MessageType {
    const char* name;  // "Mount.S_C_MountData"
    const std::type_info& info;
    size_t size;
    std::span<const Field> fields;  // by number
    Message* (*create)();           // null for a record
};

// For the tables that the build writes.
template<size_t offset>
void* at(void* message)
{
    return static_cast<std::byte*>(message) + offset;
}
template<size_t offset>
constexpr Field field(const char* name, uint16_t number, Shape shape, Kind kind,
                      const MessageType* message = nullptr, const engine::Type& (*type)() = nullptr)
{
    return {name, at<offset>, message, type, number, offset, shape, kind, 0};
}
template<size_t offset>
constexpr Field enumField(const char* name, uint16_t number, Shape shape, uint8_t size)
{
    return {name, at<offset>, nullptr, nullptr, number, offset, shape, Kind::Enum, size};
}
template<class T>
constexpr MessageType describe(const char* name, std::span<const Field> fields)
{
    MessageType type{name, typeid(T), sizeof(T), fields, nullptr};
    if constexpr (std::derived_from<T, Message>)
        type.create = []() -> Message* { return new T; };
    return type;
}

}
