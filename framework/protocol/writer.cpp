/*
 * Turns a message into protobuf wire bytes by walking the field table of its MessageType and
 * reading each value at its offset in the object. The functions hand the write position from one
 * to the next, and the public ones store it in at_ at the end, so several writes append to one
 * another. Whoever writes bytes must first get space through room(), which may move the whole
 * buffer; after that only the returned position is valid, and older pointers dangle. Messages,
 * records and map entries go through nested(), which calls back into fields() or field() and fills
 * in the length afterwards.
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

namespace {

// No header with a number behind it takes more bytes than this.
constexpr size_t numberSize = 16;

// Stores seven bits a byte, lowest first, with the top bit set on all bytes but the last. 300
// becomes 0xAC 0x02: the low seven bits are 44, plus 0x80, and then 2 is left. Zero still takes
// one byte.
uint8_t* varint(uint8_t* at, uint64_t value)
{
    for (; value >= 0x80; value >>= 7)
        *at++ = uint8_t(value | 0x80);
    *at++ = uint8_t(value);
    return at;
}

// The low three bits hold the wire type and the rest the field number, so numbers up to 15 fit in
// one byte.
uint8_t* header(uint8_t* at, uint32_t number, Wire wire)
{
    return varint(at, number << 3 | uint32_t(wire));
}

// Checks no space itself: fields() has reserved it. A negative value is sign-extended to 64 bits,
// so -1 takes ten bytes even if the field is an int32_t.
uint8_t* integer(uint8_t* at, const Field& field, int64_t value)
{
    return varint(header(at, field.number, Wire::Varint), uint64_t(value));
}

// What counts is whether the value was specified, not what it is: a specified 0 is written.
template<class T>
uint8_t* optional(uint8_t* at, const Field& field, const void* place)
{
    const auto& value = *static_cast<const Optional<T>*>(place);
    return value.specified() ? integer(at, field, T(value)) : at;
}

// Packs shape and kind into one number, so that a single switch can test both. It must be
// constexpr to serve in case labels, and kinds must stay below 16 to keep out of the shape's bits.
constexpr int form(Shape shape, Kind kind)
{
    return int(shape) << 4 | int(kind);
}

uint8_t* copy(uint8_t* at, const void* bytes, size_t count)
{
    // An empty view may hold a null pointer, which memcpy must not get even for zero bytes.
    if (count)
        std::memcpy(at, bytes, count);
    return at + count;
}

}

void Writer::write(const void* message, const MessageType& type)
{
    at_ = fields(at_, message, type);
}

void Writer::write(std::string_view text)
{
    at_ = this->text(at_, 1, text);
}

// Builds a field description on the spot, so that number() checks the range. A value outside 0 to
// size - 1 throws; 0 is written like the others.
void Writer::writeEnum(int32_t value, int32_t size)
{
    at_ = number(at_, {"", 1, Shape::Plain, Kind::Enum, 0, nullptr, nullptr, size}, value);
}

Writer::At Writer::fields(At at, const void* message, const MessageType& type)
{
    // Counts the messages that are open around this one. This also stops a message that contains
    // itself, which would otherwise recurse without end.
    if (++depth_ > deepest)
        throw CodecFault(Problem::TooDeep,
                         std::string(type.name) + ": too many messages in one another");
    // One reservation covers an integer in every field, so the cases below need no check of their
    // own. With 3 fields that is 48 bytes.
    const size_t enough = type.fields.size() * numberSize;
    at = room(at, enough);
    for (const Field& field : type.fields) {
        const void* place = static_cast<const std::byte*>(message) + field.offset;
        switch (form(field.shape, field.kind)) {  // most fields are plain or optional integers
        case form(Shape::Plain, Kind::Int32):
            at = integer(at, field, *static_cast<const int32_t*>(place));
            break;
        case form(Shape::Plain, Kind::Int64):
            at = integer(at, field, *static_cast<const int64_t*>(place));
            break;
        case form(Shape::Optional, Kind::Int32): at = optional<int32_t>(at, field, place); break;
        case form(Shape::Optional, Kind::Int64): at = optional<int64_t>(at, field, place); break;
        // This field may have used up the reserved space or moved the buffer, so the full amount
        // is reserved again for the integers that may follow.
        default: at = room(this->field(at, field, place), enough);
        }
    }
    // Only a type with create is taken to be a Message with unknownFields. The cast would be wrong
    // for a plain record, which comes through here as well.
    if (type.create)
        if (const auto unknown = static_cast<const Message*>(message)->unknownFields.view();
            !unknown.empty())
            at = copy(room(at, unknown.size()), unknown.data(), unknown.size());
    --depth_;
    return at;
}

Writer::At Writer::field(At at, const Field& field, const void* place)
{
    // Maps go first, because the kind of a map field describes its values and not the field as a
    // whole.
    switch (field.shape) {
    case Shape::Map: return entries<int32_t>(at, field, place);
    case Shape::TextMap: return entries<Text>(at, field, place);
    default: break;
    }
    switch (field.kind) {
    case Kind::Int32:
    case Kind::Enum: return numbers<int32_t>(at, field, place);
    case Kind::Int64: return numbers<int64_t>(at, field, place);
    case Kind::UInt32: return numbers<uint32_t>(at, field, place);
    case Kind::UInt64: return numbers<uint64_t>(at, field, place);
    case Kind::Bool: return numbers<bool>(at, field, place);
    case Kind::Float: return numbers<float>(at, field, place);
    case Kind::Double: return numbers<double>(at, field, place);
    case Kind::Text: return texts(at, field, place);
    case Kind::Message: return messages(at, field, place);
    case Kind::Record: return records(at, field, place);
    }
    return at;
}

template<class T>
Writer::At Writer::numbers(At at, const Field& field, const void* place)
{
    // A NonZero field leaves out its zero value, while a Plain one writes it.
    if (field.shape == Shape::NonZero && *static_cast<const T*>(place) == T())
        return at;
    if (field.shape == Shape::Plain || field.shape == Shape::NonZero)
        return number(at, field, *static_cast<const T*>(place));
    if (field.shape == Shape::Optional) {
        const auto& optional = *static_cast<const Optional<T>*>(place);
        return optional.specified() ? number<T>(at, field, optional) : at;
    }
    for (const T item : static_cast<const List<T>*>(place)->view())
        at = number(at, field, item);
    return at;
}

Writer::At Writer::texts(At at, const Field& field, const void* place)
{
    if (field.shape == Shape::List) {
        for (const Text& item : static_cast<const List<Text>*>(place)->view())
            at = text(at, field.number, item);
        return at;
    }
    // An unset text is left out, but an empty one is written with length 0. The cast below also
    // serves a specified Optional<Text>, so the text must lie at the very start of that type.
    if (field.shape == Shape::Optional && !static_cast<const Optional<Text>*>(place)->specified())
        return at;
    return text(at, field.number, *static_cast<const Text*>(place));
}

Writer::At Writer::messages(At at, const Field& field, const void* place)
{
    const MessageType& type = *field.message;
    const auto write = [&](const Ref<Object>& message) {
        at = nested(at, field.number, [&](At inside) { return fields(inside, &*message, type); });
    };
    if (field.shape == Shape::List)
        for (const Ref<Object>& item : static_cast<const List<Ref<Object>>*>(place)->view())
            write(item);
    else if (const auto& message = *static_cast<const Ref<Object>*>(place))
        write(message);
    return at;
}

Writer::At Writer::records(At at, const Field& field, const void* place)
{
    const MessageType& type = *field.message;
    const auto write = [&](const void* record) {
        at = nested(at, field.number, [&](At inside) { return fields(inside, record, type); });
    };
    if (field.shape == Shape::Plain)
        write(place);
    else {
        // Records lie one after another in memory, not behind references. Their type is unknown
        // here, so the loop steps through raw bytes by type.size.
        const std::span<const std::byte> records = type.itemsOf(place);
        for (size_t start = 0; start < records.size(); start += type.size)
            write(records.data() + start);
    }
    return at;
}

template<class K>
Writer::At Writer::entries(At at, const Field& field, const void* place)
{
    // An entry travels as a small message with the key as field 1 and the value as field 2. Both
    // are Plain, so a key of 0 or an empty text is written too.
    const Field key{"key", 1, Shape::Plain, std::is_same_v<K, Text> ? Kind::Text : Kind::Int32, 0};
    const Field value{"value", 2, Shape::Plain, field.kind, 0, field.message};
    const auto write = [&](const auto& map) {
        for (const auto& entry : map)
            at = nested(at, field.number, [&](At inside) {
                return this->field(this->field(inside, key, &entry.key), value, &entry.value);
            });
        return at;
    };
    // A map holds either messages or texts: without a message type the values are read as Text.
    return field.message ? write(*static_cast<const Map<K, Ref<Object>>*>(place))
                         : write(*static_cast<const Map<K, Text>*>(place));
}

template<class T>
inline Writer::At Writer::number(At at, const Field& field, T value)
{
    at = room(at, numberSize);
    if constexpr (std::is_floating_point_v<T>) {
        at = header(at, field.number, sizeof(T) == 8 ? Wire::Fixed64 : Wire::Fixed32);
#if PROTOZERO_BYTE_ORDER != PROTOZERO_LITTLE_ENDIAN
        protozero::detail::byteswap_inplace(&value);
#endif
        return copy(at, &value, sizeof(value));
    }
    // The cast turns a negative value into a huge one, so one comparison checks both ends: -1
    // becomes 4294967295.
    if (field.kind == Kind::Enum && uint32_t(value) >= uint32_t(field.enumSize))
        throw CodecFault(Problem::UnknownEnumValue,
                         std::to_string(value) + " is no value of " + field.name);
    return varint(header(at, field.number, Wire::Varint), uint64_t(value));
}

Writer::At Writer::text(At at, uint32_t number, std::string_view text)
{
    // Reserves header, length and text together, so that nothing below needs another check.
    at = header(room(at, numberSize + text.size()), number, Wire::Bytes);
    return copy(varint(at, text.size()), text.data(), text.size());
}

// Writes a message within a message, with its length before it. One byte is kept free for the
// length. If the length needs more, which is rare, the message is moved to make room.
template<class Function>
inline Writer::At Writer::nested(At at, uint32_t number, Function write)
{
    at = header(room(at, numberSize), number, Wire::Bytes);
    // Kept as an offset, because write() may grow the buffer and leave a pointer to this byte
    // dangling.
    const auto lengthAt = size_t(at - start_);
    at = write(at + 1);
    const auto length = size_t(at - start_) - lengthAt - 1;
    if (length < 0x80) [[likely]] {
        start_[lengthAt] = uint8_t(length);
        return at;
    }
    // A length of 300 needs two bytes, so the content moves up by one. Finished messages inside it
    // move along unharmed, since their lengths do not depend on their place.
    const auto more = size_t(protozero::length_of_varint(length) - 1);
    at = room(at, more);
    // Computed only after room(), which may have changed start_. The regions overlap, hence
    // memmove.
    uint8_t* const inside = start_ + lengthAt + 1;
    std::memmove(inside + more, inside, length);
    varint(inside - 1, length);
    return at + more;
}

Writer::At Writer::grow(At at, size_t count)
{
    const auto used = size_t(at - start_);
    // At least doubles, so that a long message is not copied again for every few bytes. With 4000
    // bytes used and 200 wanted the new size is 8000.
    const size_t size = std::max(used + count, used * 2);
    auto larger = std::make_unique_for_overwrite<uint8_t[]>(size);
    copy(larger.get(), start_, used);
    // Frees the previous large buffer, so the copy has to come first.
    large_ = std::move(larger);
    start_ = large_.get();
    end_ = start_ + size;
    return start_ + used;
}

}
