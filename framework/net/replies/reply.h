#pragma once

#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

#include <variant>

// What the readers of replies share: fields with names, and the table that leads each message to
// its reader.

using Id = InterMsg::InterProtocol;

// How wide a field of a message is. A byte or short reaches listeners as an int.
enum class Width : uint8_t { Byte, Short, Int, UInt, Long, String };
using enum Width;

// A field of a message, with the name under which listeners get its value. `keptIn` may point to a
// variable that takes the value too.
struct WireField {
    const char* name = nullptr;  // without a name, readFields() drops the value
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
List<ValueMap> readFieldMaps(ByteArray& msg, Fields fields);  // reads a count, then so many maps
int32_t leastSize(Fields fields);                             // in bytes, for ByteArray::readCount

// Returns the id of a map without the line, which the server may write behind it after a "#".
std::string_view withoutLine(std::string_view mapId);

// Reads a message that changes nothing here, and sends the event of the same id. The event's
// parameter is nothing, the value of a single nameless field, or a map of the fields.
struct Raise {
    std::vector<WireField> fields;

    Raise(Fields fields = {}) : fields(fields) {}
    void run(InterClient& client, int32_t id, ByteArray& msg) const;
};

// Leads each message of the game server to its reader, in one row. Each source file of replies
// enters its own:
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
