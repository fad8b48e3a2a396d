#pragma once

#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

#include <variant>

// What the readers of replies share, besides the reading of ByteArray.

using Id = InterMsg::InterProtocol;

// How wide a field of a message is. A byte or short reaches listeners as an int.
enum class Width : uint8_t { Byte, Short, Int, UInt, Long, String };
using enum Width;

// A field by the name under which listeners get it, and where it is kept besides.
struct WireField {
    const char* name = nullptr;  // without one it is read and dropped
    Width width;
    void* keptIn = nullptr;

    WireField(Width width) : width(width) {}
    WireField(const char* name, Width width) : name(name), width(width) {}
    WireField(const char* name, int32_t* keptIn) : name(name), width(Int), keptIn(keptIn) {}
    WireField(const char* name, uint32_t* keptIn) : name(name), width(UInt), keptIn(keptIn) {}
    WireField(const char* name, int64_t* keptIn) : name(name), width(Long), keptIn(keptIn) {}
    WireField(const char* name, Text* keptIn) : name(name), width(String), keptIn(keptIn) {}

    Value read(ByteArray& msg) const;
};
using Fields = std::initializer_list<WireField>;

// Reads the fields in their order: readFields(msg, {{"srcid", UInt}, {"newx", &ghost->mX}}).
ValueMap readFields(ByteArray& msg, Fields fields);
ValueMap readFields(ByteArray& msg, std::span<const WireField> fields);
void readFieldsInto(const ValueMap& map, ByteArray& msg, std::span<const WireField> fields);
List<ValueMap> readFieldMaps(ByteArray& msg, Fields fields);  // a count and so many of them
int32_t leastSize(Fields fields);                             // for ByteArray::readCount

// The server may write "#" and a line behind the id of a map.
std::string_view withoutLine(std::string_view mapId);

// What a message becomes that changes nothing here: the event of its id with no parameter, with the
// value of its one nameless field, or with a map of its fields.
struct Raise {
    std::vector<WireField> fields;

    Raise(Fields fields = {}) : fields(fields) {}
    void run(InterClient& client, int32_t id, ByteArray& msg) const;
};

// One row for each message that the game server sends. Each source file of replies enters its own:
//
//     static const Replies mapReplies = {
//         {Id::cResUpdateTicket, Raise{}},
//         {Id::cNotifySlaveState, Raise{Int}},
//         {Id::cNotifyAlert, Raise{{"lv", Int}, {"flags", Int}, {"msg", String}}},
//         {Id::cNotifyTurn, &InterClient::onTurn},
//     };
class Replies {
public:
    using Method = void (InterClient::*)(ByteArray&);
    using MethodWithId = void (InterClient::*)(ByteArray&, int32_t command);
    struct Row {
        int32_t id;
        std::variant<Raise, Method, MethodWithId> reading;
    };

    Replies(std::initializer_list<Row> rows);
    static const Row* find(int32_t id);  // null for an unknown message

private:
    std::vector<Row> rows_;
};
