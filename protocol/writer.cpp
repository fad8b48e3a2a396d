/*
 * Encodes messages in the protobuf wire format by walking their Field tables, with no code for a
 * single message type. write() goes through the fields, writeField() picks a function by shape and
 * kind, and these end in value(), text() or nested(), which leads back into write() for inner
 * messages. They all append at at_ in one growing buffer and call reserve() before they put bytes
 * there. A CodecFault can leave the output broken off in mid-message.
 */
#include "protocol/writer.h"

#include "protocol/reader.h"

#include <protozero/byteswap.hpp>
#include <protozero/varint.hpp>

#include <cstring>

using engine::List;
using engine::Map;
using engine::Object;
using engine::Ref;
using engine::Text;

namespace protocol {

void Writer::write(const void* message, const MessageType& type)
{
    // Records count as a level too. The limit also stops a message that contains itself, which
    // would otherwise recurse without end.
    if (++depth_ > deepest)
        throw CodecFault(Problem::TooDeep, std::string(type.name) + ": too many messages in one another");
    for (const Field& field : type.fields)
        writeField(field, static_cast<const std::byte*>(message) + field.offset);
    // A record has no Message base and so no unknownFields. These are encoded already and go out
    // as they are, behind the known fields.
    if (type.create) {
        const auto unknown = static_cast<const Message*>(message)->unknownFields.view();
        append(unknown.data(), unknown.size());
    }
    --depth_;
}

void Writer::write(std::string_view text)
{
    this->text(1, text);
}

void Writer::writeEnum(int32_t value, int32_t size)
{
    this->value<int32_t>({"", 1, Shape::Plain, Kind::Enum, 0, nullptr, nullptr, size}, value);
}

void Writer::writeField(const Field& field, const void* place)
{
    // Maps are sorted out first, because the kind of a map field is that of its values.
    switch (field.shape) {
    case Shape::Map: return writeEntries<int32_t>(field, place);
    case Shape::TextMap: return writeEntries<Text>(field, place);
    default: break;
    }
    switch (field.kind) {
    case Kind::Int32:
    case Kind::Enum: return writeValues<int32_t>(field, place);
    case Kind::Int64: return writeValues<int64_t>(field, place);
    case Kind::UInt32: return writeValues<uint32_t>(field, place);
    case Kind::UInt64: return writeValues<uint64_t>(field, place);
    case Kind::Bool: return writeValues<bool>(field, place);
    case Kind::Float: return writeValues<float>(field, place);
    case Kind::Double: return writeValues<double>(field, place);
    case Kind::Text: return writeTexts(field, place);
    case Kind::Message: return writeMessages(field, place);
    case Kind::Record: return writeRecords(field, place);
    }
}

template<class T>
void Writer::writeValues(const Field& field, const void* place)
{
    // A plain field is written even if it is 0, an Optional only if specified. A list repeats the
    // tag before each item, so an empty one leaves no trace.
    if (field.shape == Shape::Plain)
        value(field, *static_cast<const T*>(place));
    else if (field.shape == Shape::List)
        for (const T item : static_cast<const List<T>*>(place)->view())
            value(field, item);
    else if (const auto& optional = *static_cast<const Optional<T>*>(place); optional.specified())
        value<T>(field, optional);
}

void Writer::writeTexts(const Field& field, const void* place)
{
    // Once known to be specified, an Optional<Text> is read as the Text that lies at its start.
    if (field.shape == Shape::List)
        for (const Text& item : static_cast<const List<Text>*>(place)->view())
            text(field.number, item);
    else if (field.shape == Shape::Plain || static_cast<const Optional<Text>*>(place)->specified())
        text(field.number, *static_cast<const Text*>(place));
}

void Writer::writeMessages(const Field& field, const void* place)
{
    // The address of the Object serves as that of the whole message, from which the field offsets
    // count.
    const auto write = [&](const Ref<Object>& message) {
        nested(field.number, [&] { this->write(&*message, *field.message); });
    };
    // Outside a list, a null Ref leaves the field out.
    if (field.shape == Shape::List)
        for (const Ref<Object>& item : static_cast<const List<Ref<Object>>*>(place)->view())
            write(item);
    else if (const auto& message = *static_cast<const Ref<Object>*>(place))
        write(message);
}

void Writer::writeRecords(const Field& field, const void* place)
{
    const auto write = [&](const void* record) {
        nested(field.number, [&] { this->write(record, *field.message); });
    };
    if (field.shape == Shape::Plain)
        return write(place);
    // The records come as bare bytes side by side, so the type's size is the step: with 12 bytes
    // each they begin at 0, 12 and 24.
    const std::span<const std::byte> records = field.message->itemsOf(place);
    for (size_t at = 0; at < records.size(); at += field.message->size)
        write(records.data() + at);
}

// An entry is a small message of its own, with the key as field 1 and the value as field 2: the
// key 7 with the text "ab" in field 3 becomes 1A 06 08 07 12 02 61 62.
template<class K>
void Writer::writeEntries(const Field& field, const void* place)
{
    const Field key{"key", 1, Shape::Plain, std::is_same_v<K, Text> ? Kind::Text : Kind::Int32, 0};
    const Field value{"value", 2, Shape::Plain, field.kind, 0, field.message};
    const auto write = [&](const auto& map) {
        for (const auto& entry : map)
            nested(field.number, [&] {
                writeField(key, &entry.key);
                writeField(value, &entry.value);
            });
    };
    // The map must be cast to one with the right type of value: messages if the field names a
    // message type, texts otherwise.
    if (field.message)
        write(*static_cast<const Map<K, Ref<Object>>*>(place));
    else
        write(*static_cast<const Map<K, Text>*>(place));
}

template<class T>
void Writer::value(const Field& field, T value)
{
    constexpr Wire wire = std::is_same_v<T, double>  ? Wire::Fixed64
                          : std::is_same_v<T, float> ? Wire::Fixed32
                                                     : Wire::Varint;
    // Enough for the tag, which takes at most 3 bytes for a 16-bit number, and a varint of up to
    // 10.
    reserve(16);
    varint(field.number << 3 | uint32_t(wire));
    if constexpr (wire == Wire::Varint) {
        // The cast turns a negative value into a huge one, so one comparison checks both ends:
        // with an enumSize of 4, 0 to 3 pass and -1 doesn't.
        if (field.kind == Kind::Enum && uint32_t(value) >= uint32_t(field.enumSize))
            throw CodecFault(Problem::UnknownEnumValue, std::to_string(value) + " is no value of " +
                                                            field.name);
        // A negative int32_t is extended to 64 bits and takes 10 bytes, as protobuf expects.
        varint(uint64_t(value));
    } else {
#if PROTOZERO_BYTE_ORDER != PROTOZERO_LITTLE_ENDIAN
        protozero::detail::byteswap_inplace(&value);
#endif
        std::memcpy(at_, &value, sizeof(value));
        at_ += sizeof(value);
    }
}

void Writer::text(uint32_t number, std::string_view text)
{
    reserve(16 + text.size());
    varint(number << 3 | uint32_t(Wire::Bytes));
    varint(text.size());
    append(text.data(), text.size());
}

// The length goes before what it measures: one byte is kept free for it, more are rarely needed.
template<class Function>
void Writer::nested(uint32_t number, Function write)
{
    reserve(16);
    varint(number << 3 | uint32_t(Wire::Bytes));
    // An offset and not a pointer, because write() may move the buffer.
    const ptrdiff_t lengthAt = at_++ - start_.get();
    write();
    const auto length = size_t(at_ - start_.get() - lengthAt - 1);
    // A length of 300 needs two bytes, so the content moves up by one and AC 02 goes before it. Up
    // to 127 the free byte is enough.
    if (length >= 0x80) {
        const auto more = size_t(protozero::length_of_varint(length) - 1);
        reserve(more);
        std::memmove(start_.get() + lengthAt + 1 + more, start_.get() + lengthAt + 1, length);
        at_ += more;
    }
    protozero::add_varint_to_buffer(reinterpret_cast<char*>(start_.get() + lengthAt), length);
}

// The caller has reserved the room.
void Writer::varint(uint64_t value)
{
    at_ += protozero::add_varint_to_buffer(reinterpret_cast<char*>(at_), value);
}

void Writer::append(const void* bytes, size_t count)
{
    // An empty view may have a null pointer, which memcpy() mustn't get even for 0 bytes.
    if (count == 0)
        return;
    reserve(count);
    std::memcpy(at_, bytes, count);
    at_ += count;
}

void Writer::reserve(size_t count)
{
    if (size_t(end_ - at_) >= count) [[likely]]
        return;
    const auto used = size_t(at_ - start_.get());
    // Doubling keeps the copying rare. The first 16 bytes asked for make a buffer of 256, and 16
    // more on a full 256 make one of 768. Pointers into the old buffer are invalid afterwards.
    const size_t size = std::max(used + count, used * 2 + 256);
    auto larger = std::make_unique_for_overwrite<uint8_t[]>(size);
    if (used)
        std::memcpy(larger.get(), start_.get(), used);
    start_ = std::move(larger);
    at_ = start_.get() + used;
    end_ = start_.get() + size;
}

}
