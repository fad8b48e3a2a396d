/*
 * Turns the bytes of incoming messages into values and leads each message to its reader. Replies
 * tables enter pointers to their rows in one vector indexed by message id; ParseMsg takes the id
 * off the front of the message, finds the row and runs the Raise or method it holds. A Raise reads
 * its fields and sends the event itself. The tables must be built before the first message is
 * parsed and must live as long as rows are looked up.
 */
#include "net/replies/reply.h"

#include "net/message_watch.h"

#include <fmt/format.h>

// T must be the type of the variable behind `keptIn`, as the cast checks nothing. The constructors
// of WireField pair each pointer type with the matching width.
template<class T>
static Value readInto(ByteArray& msg, void* keptIn)
{
    T value = msg.read<T>();
    if (keptIn)
        *static_cast<T*>(keptIn) = value;
    return value;
}

Value WireField::read(ByteArray& msg) const
{
    switch (width) {
    case Byte: return msg.readByte();
    case Short: return msg.readShort();
    case Int: return readInto<int32_t>(msg, keptIn);
    case UInt: return readInto<uint32_t>(msg, keptIn);
    case Long: return readInto<int64_t>(msg, keptIn);
    case String: return readInto<Text>(msg, keptIn);
    }
    return {};
}

ValueMap readFields(ByteArray& msg, Fields fields)
{
    return readFields(msg, std::span(fields.begin(), fields.size()));
}

// A map with room for a message's fields and for two that its reader may add. Growing step by step
// would take longer than all other work on a message.
struct FieldMap : ValueMap {
    explicit FieldMap(size_t fields) { body().items.reserve(fields + 2); }
};

ValueMap readFields(ByteArray& msg, std::span<const WireField> fields)
{
    FieldMap map(fields.size());
    readFieldsInto(map, msg, fields);
    return map;
}

void readFieldsInto(const ValueMap& map, ByteArray& msg, std::span<const WireField> fields)
{
    for (const WireField& field : fields) {
        // Read before the name is looked at: a nameless field still has to use up its bytes, or
        // the next field would start in the wrong place.
        Value value = field.read(msg);
        if (field.name)
            map.set(field.name, std::move(value));
    }
}

List<ValueMap> readFieldMaps(ByteArray& msg, Fields fields)
{
    List<ValueMap> maps;
    for (int32_t left = msg.readCount(leastSize(fields)); left > 0; --left)
        maps.add(readFields(msg, fields));
    return maps;
}

// An Int, a String and an Int give 4 + 1 + 4 = 9. The sizes are indexed by Width, so they must
// keep the order of that enum.
int32_t leastSize(Fields fields)
{
    // How many bytes a field takes at least, by its width.
    static constexpr std::array<int32_t, 6> sizes = {1, 2, 4, 4, 8, 1};
    int32_t size = 0;
    for (const WireField& field : fields)
        size += sizes[size_t(field.width)];
    return size;
}

std::string_view withoutLine(std::string_view mapId)
{
    // Without a "#", find() gives npos and the whole id is kept; "m12#3" becomes "m12". The result
    // is a view of the caller's text and must not outlive it.
    return mapId.substr(0, mapId.find('#'));
}

// All rows by message id. The tables of Replies enter theirs while the program starts, when a plain
// variable of this file might not be made yet.
static std::vector<const Replies::Row*>& known()
{
    static std::vector<const Replies::Row*> rows;
    return rows;
}

Replies::Replies(std::initializer_list<Row> rows) : rows_(rows)
{
    for (const Row& row : rows_) {
        if (size_t(row.id) >= known().size())
            known().resize(size_t(row.id) + 1);
        // The new pointer is stored first and the old one looked at afterwards; anything but null
        // means that the id was taken. In a static table the exception ends the program at its
        // start.
        if (std::exchange(known()[size_t(row.id)], &row))
            throw Fault(fmt::format("message {} has two rows", row.id));
    }
}

const Replies::Row* Replies::find(int32_t id)
{
    // The cast turns a negative id into a huge number, so one comparison covers both ends. An id
    // in a gap between rows gives null as well.
    return size_t(id) < known().size() ? known()[size_t(id)] : nullptr;
}

void InterClient::ParseMsg(ByteArray& mMsg)
{
    const int32_t id = mMsg.readShort();
    if (MessageWatch::isOn && id != Id::cResCommonLuaMsg)
        MessageWatch::tellReply(id);
    const Replies::Row* row = Replies::find(id);
    if (!row)
        S_C_OnNewMessageReceived(id, mMsg);
    else if (const auto* raise = std::get_if<Raise>(&row->reading))
        raise->run(*this, id, mMsg);
    else if (const auto* method = std::get_if<Replies::Method>(&row->reading))
        (this->**method)(mMsg);
    else
        (this->*std::get<Replies::MethodWithId>(row->reading))(mMsg, id);
    // Set last, so while a reader runs this still holds the id of the message before.
    mLastCommand = id;
}

void Raise::run(InterClient& client, int32_t id, ByteArray& msg) const
{
    // The first field alone decides the form of the event: Raise{} sends the id only, Raise{Int}
    // the bare number, and a named first field a map.
    if (fields.empty())
        client.dispatchMsg(id);
    else if (!fields.front().name)
        client.dispatchMsg(id, fields.front().read(msg));
    else
        client.dispatchMsg(id, readFields(msg, fields));
}

void InterClient::S_C_OnNewMessageReceived(int32_t command, ByteArray& msg)
{
    GetNewMsgReceived({{command, Ref(&msg)}});
}

void InterClient::GetNewMsgReceived(const Map<int32_t, Ref<ByteArray>>&) {}
