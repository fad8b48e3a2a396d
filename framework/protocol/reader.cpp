/*
 * Decodes the protobuf wire format into objects, guided by their MessageType. readFields() lets
 * readIntegers() take runs of small integers, then has openField() parse a header and readField()
 * store the value at the field's offset; nested messages lead back to readFields(). All methods
 * share one cursor: at_ and end_ bound the data in sight, while number_ and wire_ describe the
 * current field, so a value can be read only after its header. Bad data ends in a CodecFault,
 * which leaves the object partly filled.
 */
#include "protocol/reader.h"

#include "engine/base/utf8.h"

#include <protozero/byteswap.hpp>
#include <protozero/varint.hpp>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>

using engine::List;
using engine::Map;
using engine::Object;
using engine::Ref;
using engine::Text;

namespace protocol {

// Any list of messages can be used as this type, because lists of references are all the same in
// memory.
using Messages = List<Ref<Object>>;

namespace {

template<class T>
void store(const Field& field, void* place, T value)
{
    // An Optional keeps a flag beside its value. Writing through a plain T* would leave the flag
    // unset, and the field would still count as absent.
    if (field.shape == Shape::Optional)
        *static_cast<Optional<T>*>(place) = value;
    else
        *static_cast<T*>(place) = value;
}

// If the header of a number field with this `number` comes next, returns where the field's value
// begins, otherwise null.
const char* behindHeader(const char* at, const char* end, uint32_t number)
{
    // The low three bits stay 0, the wire kind of a varint. Field 1 gives the single byte 0x08;
    // field 16 gives 128, which takes the two bytes 0x80 0x01.
    const uint32_t header = number << 3;
    if (header < 0x80)
        return at != end && *at == char(header) ? at + 1 : nullptr;
    const bool isMatch = end - at > 1 && at[0] == char(header | 0x80) && at[1] == char(header >> 7);
    return isMatch ? at + 2 : nullptr;
}

// Returns the text with U+FFFD in place of all that is no UTF-8.
Text repaired(std::string_view text)
{
    // A negative char is a byte from 0x80 on, which takes char to be signed, as do the other tests
    // below zero here. Text without such bytes is ASCII and needs no decoding.
    if (std::ranges::none_of(text, [](char c) { return c < 0; }))
        return Text(text);
    Text result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();)
        engine::appendCharacter(result, engine::nextCharacter(text, at));
    return result;
}

}

// The reader keeps pointers into the bytes and doesn't own them, so they must stay in place while
// it is used.
Reader::Reader(std::span<const uint8_t> bytes)
    : start_(reinterpret_cast<const char*>(bytes.data())), at_(start_), end_(start_ + bytes.size())
{
}

void Reader::read(void* message, const MessageType& type)
{
    readFields(message, type, 0);
}

uint32_t Reader::nextField()
{
    // 0 can mean the end, because openField() refuses a field with that number.
    return openField(0) ? number_ : 0;
}

int32_t Reader::readEnum(int32_t size)
{
    // The form of the value comes from wire_, so nextField() must have opened the field before.
    // The description made here only carries the kind and the size for value().
    return value<int32_t>({"", 0, Shape::Plain, Kind::Enum, 0, nullptr, nullptr, size});
}

// `group` is 0 for a message that ends with the data in sight, otherwise the number of the group
// whose end tag closes it.
void Reader::readFields(void* message, const MessageType& type, uint32_t group)
{
    if (++depth_ > deepest)
        fail(Problem::TooDeep, "too many messages in one another");
    // Fields mostly come in the order of their numbers, so each is first looked for behind the
    // last.
    const Field* next = type.fields.data();
    const Field* const last = next + type.fields.size();
    auto* const start = static_cast<std::byte*>(message);
    while (next = readIntegers(next, last, start), openField(group)) {
        // With fields 1, 2 and 5 that hold texts, and data in the order 1, 5, 2, this loop steps
        // over 2 to reach 5. The late 2 is then behind `next` and is found by the search in
        // field().
        while (next != last && next->number < number_)
            ++next;
        if (next == last || next->number != number_)
            next = type.field(number_);
        if (next) {
            readField(*next, start + next->offset);
            ++next;
        } else {
            keepUnknown(message, type);
            // field() returned null, so `next` needs a valid position again. From `last`, the
            // following field goes through the search.
            next = last;
        }
    }
    --depth_;
}

// Reads the small integers that come next, because most messages consist of them. It stops at a
// field that is out of order, large or damaged, and leaves it to readField().
[[gnu::always_inline]] inline const Field*
Reader::readIntegers(const Field* next, const Field* last, std::byte* message)
{
    const char* at = at_;
    // This relies on the order of both enumerations: the shapes up to Optional are Plain and
    // Optional, the kinds up to Int64 are Int32 and Int64.
    for (; next != last && next->shape <= Shape::Optional && next->kind <= Kind::Int64; ++next) {
        const char* after = behindHeader(at, end_, next->number);
        if (!after)
            break;
        uint64_t value = 0;
        int shift = 0;
        // Takes at most three bytes that announce another, and the fourth must be the last. That
        // makes 28 bits, so the value fits both types without a range check. 300 comes as 0xAC
        // 0x02: 44 + (2 << 7). Negative numbers are longer and are left to value().
        while (after != end_ && *after < 0 && shift < 21) {
            value |= (uint64_t(*after++) & 0x7F) << shift;
            shift += 7;
        }
        if (after == end_ || *after < 0)
            break;
        value |= uint64_t(*after++) << shift;
        // `at` moves only once the whole field is read. After a break it still points to a header,
        // where openField() starts again.
        at = after;

        std::byte* const place = message + next->offset;
        if (next->kind == Kind::Int32)
            store(*next, place, int32_t(value));
        else
            store(*next, place, int64_t(value));
    }
    at_ = at;
    return next;
}

// Reads the header of the next field. Returns false at the end of the message or group.
inline bool Reader::openField(uint32_t group)
{
    if (at_ == end_) {
        // A group must be closed by its own end tag, while a message simply ends with its data.
        if (group)
            fail(Problem::CutShort, "a group has no end");
        return false;
    }
    // keepUnknown() copies a field from here, header included, and countRepeated() compares later
    // headers with this one.
    fieldStart_ = at_;
    const uint64_t header = varint();
    // The byte 0x12 is 18, which gives field 2 and wire kind 2. The cast may cut off high bits,
    // but the test of `header` below refuses such numbers.
    number_ = uint32_t(header >> 3);
    wire_ = Wire(header & 7);
    if (number_ == 0 || header > std::numeric_limits<uint32_t>::max() || wire_ > Wire::Fixed32)
        fail(Problem::BadHeader, "this is no field");
    if (wire_ == Wire::EndGroup) [[unlikely]] {
        // Outside a group, `group` is 0 and no field number equals it, so a stray end tag fails
        // here as well.
        if (number_ != group)
            fail(Problem::BadHeader, "a group ends that has not begun");
        return false;
    }
    return true;
}

// Goes to the next field if it has the same number as this one. Returns whether it has.
[[gnu::always_inline]] inline bool Reader::isRepeated()
{
    if (at_ == end_)
        return false;
    const char* const before = at_;
    const uint64_t header = varint();
    // A group may hold a field with its own number, so an end tag can look like a repetition. It
    // has to stay unread for openField() to close the group.
    if (header >> 3 != number_ || Wire(header & 7) == Wire::EndGroup) {
        at_ = before;
        return false;
    }
    wire_ = Wire(header & 7);
    return true;
}

// Returns how many fields with the same number follow each other from this one on, so that a list
// can be made just as large. It counts no further than to a field of 128 bytes or more.
int Reader::countRepeated() const
{
    int count = 1;
    // A header takes one byte up to field 15, since 15 << 3 is 120, and field 16 already needs
    // two.
    const ptrdiff_t headerSize = number_ < 16 ? 1 : 2;
    // at_ stands on the length of the first item. In 0A 02 08 01 0A 02 08 02 the loop goes from
    // the first 02 over two bytes to the second 0A, counts 2, and stops at the end. The result
    // only reserves memory, so too low a count does no harm.
    for (const char* at = at_; at < end_ && *at >= 0 && *at < end_ - at;) {
        at += 1 + *at;
        if (end_ - at <= headerSize || at[0] != fieldStart_[0] ||
            (headerSize > 1 && at[1] != fieldStart_[1]))
            break;
        at += headerSize;
        ++count;
    }
    return count;
}

[[gnu::always_inline]] inline void Reader::readField(const Field& field, void* place)
{
    // Maps come first, because their `kind` describes the value inside an entry and not the field
    // itself.
    switch (field.shape) {
    case Shape::Map: return readEntries<int32_t>(field, place);
    case Shape::TextMap: return readEntries<Text>(field, place);
    default: break;
    }
    switch (field.kind) {
    case Kind::Int32:
    case Kind::Enum: return readValues<int32_t>(field, place);
    case Kind::Int64: return readValues<int64_t>(field, place);
    case Kind::UInt32: return readValues<uint32_t>(field, place);
    case Kind::UInt64: return readValues<uint64_t>(field, place);
    case Kind::Bool: return readValues<bool>(field, place);
    case Kind::Float: return readValues<float>(field, place);
    case Kind::Double: return readValues<double>(field, place);
    case Kind::Text: return readText(field, place);
    case Kind::Message: return readMessages(field, place);
    case Kind::Record: return readRecords(field, place);
    }
}

template<class T>
[[gnu::always_inline]] inline void Reader::readValues(const Field& field, void* place)
{
    if (field.shape != Shape::List)
        return store(field, place, value<T>(field));
    const auto& list = *static_cast<const List<T>*>(place);
    // A list of numbers may come packed into one field of bytes, or as one field for each number.
    // Both forms are accepted.
    if (wire_ == Wire::Bytes)
        readInside([&] {
            // Packed numbers have no headers of their own, so value() must be told their form
            // here.
            wire_ = std::is_same_v<T, double>  ? Wire::Fixed64
                    : std::is_same_v<T, float> ? Wire::Fixed32
                                               : Wire::Varint;
            while (at_ != end_)
                list.add(value<T>(field));
        });
    else
        do
            list.add(value<T>(field));
        while (isRepeated());
}

// Lists of small messages spend most of their time in this function and the next two, so all three
// are inlined.
[[gnu::always_inline]] inline std::string_view Reader::bytes()
{
    if (wire_ != Wire::Bytes)
        fail(Problem::WrongWireKind, "a value has a form that its field does not take");
    const uint64_t length = varint();
    // The length is compared with what is left before the pointer moves, so a huge length can't
    // carry at_ past the end.
    if (length > uint64_t(end_ - at_))
        fail(Problem::CutShort, "the data ends inside a field");
    const std::string_view result(at_, size_t(length));
    at_ += length;
    return result;
}

// Calls `read` while only the content of this field is in sight, then goes on behind the field.
template<class Function>
[[gnu::always_inline]] inline void Reader::readInside(Function read)
{
    // `read` may open other fields and so change number_, which isRepeated() needs afterwards.
    const uint32_t number = number_;
    const std::string_view inside = bytes();
    const char* const outerEnd = std::exchange(end_, at_);
    at_ = inside.data();
    // `read` must use up all of the content or throw, because at_ isn't moved to the end of it
    // here.
    read();
    end_ = outerEnd;
    number_ = number;
}

[[gnu::always_inline]] inline void Reader::readNested(void* message, const MessageType& type)
{
    // A group has no length, so readFields() goes on until the end tag with this number.
    if (wire_ == Wire::StartGroup)
        readFields(message, type, number_);
    else
        readInside([&] { readFields(message, type, 0); });
}

void Reader::readText(const Field& field, void* place)
{
    if (field.shape == Shape::Plain)
        // Only rows have such texts. Our own tools write them, so they need no repair.
        static_cast<Text*>(place)->assign(bytes());
    else if (field.shape == Shape::Optional)
        *static_cast<Optional<Text>*>(place) = repaired(bytes());
    else
        do
            static_cast<const List<Text>*>(place)->add(repaired(bytes()));
        while (isRepeated());
}

void Reader::readMessages(const Field& field, void* place)
{
    const MessageType& type = *field.message;
    if (field.shape == Shape::Plain) {
        Ref<Object>& message = *static_cast<Ref<Object>*>(place);
        // If a single message comes in several pieces, they are read into the same object and so
        // merge.
        if (!message)
            message = type.create();
        readNested(message.get(), type);
        return;
    }
    const auto& list = *static_cast<const Messages*>(place);
    // Counting starts at the current field, so it gives the whole size only for a list without
    // items.
    if (list.empty())
        list.reserve(countRepeated());
    do {
        Ref<Object> message = type.create();
        readNested(message.get(), type);
        list.add(std::move(message));
    } while (isRepeated());
}

void Reader::readRecords(const Field& field, void* place)
{
    // addTo() returns a place in the list's own memory, which can move when the list grows. Each
    // record is therefore read completely before the next is added.
    if (field.shape == Shape::Plain)
        readNested(place, *field.message);
    else
        do
            readNested(field.message->addTo(place), *field.message);
        while (isRepeated());
}

// Reads the entries of a map. Each comes as a message with the key as field 1 and the value as
// field 2, and either may be missing.
template<class K>
void Reader::readEntries(const Field& field, void* place)
{
    const Field keyField{"key", 1, Shape::Plain, std::is_same_v<K, Text> ? Kind::Text : Kind::Int32,
                         0};
    // The value has to be a message or a text, since the loop below offers a place for these two
    // only.
    const Field valueField{"value", 2, Shape::Plain, field.kind, 0, field.message};
    do {
        // Made anew for each entry, so nothing carries over from the last. A missing key stays 0
        // or an empty text, and a missing value becomes an empty text or a new message.
        K key{};
        Text text;
        Ref<Object> message;
        readInside([&] {
            while (openField(0))
                if (number_ == 1)
                    readField(keyField, &key);
                else if (number_ == 2)
                    readField(valueField, field.message ? static_cast<void*>(&message) : &text);
                else
                    skipValue(depth_);
        });
        if (!field.message)
            static_cast<const Map<K, Text>*>(place)->set(std::move(key), std::move(text));
        else
            static_cast<const Map<K, Ref<Object>>*>(place)->set(
                std::move(key), message ? std::move(message) : field.message->create());
    } while (isRepeated());
}

template<class T>
[[gnu::always_inline]] inline T Reader::value(const Field& field)
{
    constexpr bool isReal = std::is_floating_point_v<T>;
    if (wire_ == Wire::Varint && !isReal) [[likely]] {
        const uint64_t number = varint();
        if constexpr (std::is_same_v<T, int32_t>) {
            // A negative int32_t comes extended to 64 bits: -1 has all 64 bits set and passes.
            // 4294967295 passes too and becomes -1, but 4294967296 is refused.
            const bool isNegative = int64_t(number) < 0 && int64_t(number) == int32_t(number);
            if (number > std::numeric_limits<uint32_t>::max() && !isNegative)
                fail(Problem::NumberTooLarge, "a number is too large for its field");
            // As unsigned numbers, negative values are huge, so one comparison guards both ends. A
            // size of 3 accepts 0, 1 and 2.
            if (field.kind == Kind::Enum && uint32_t(number) >= uint32_t(field.enumSize))
                fail(Problem::UnknownEnumValue, "a number is none of its enumeration");
        } else if (number > std::numeric_limits<T>::max() && !std::is_same_v<T, int64_t>)
            fail(Problem::NumberTooLarge, "a number is too large for its field");
        return T(number);
    }
    if (wire_ != Wire::Fixed32 && wire_ != Wire::Fixed64)
        fail(Problem::WrongWireKind, "a value has a form that its field does not take");

    if constexpr (isReal) {
        if (wire_ == Wire::Fixed32)
            return fixed<float>();
        const double number = fixed<double>();
        // Infinity and NaN exist in a float as well and pass. A finite 1e39 is beyond its range of
        // about 3.4e38 and is refused.
        if (std::is_same_v<T, float> && std::isfinite(number) &&
            std::abs(number) > std::numeric_limits<float>::max())
            fail(Problem::NumberTooLarge, "a number is too large for its field");
        return T(number);
    } else {
        using Wide = std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>;
        using Narrow = std::conditional_t<std::is_signed_v<T>, int32_t, uint32_t>;
        // Four-byte numbers are widened with the sign of their type, so a signed -1 stays -1.
        const Wide number = wire_ == Wire::Fixed64 ? fixed<Wide>() : Wide(fixed<Narrow>());
        if (number > Wide(std::numeric_limits<T>::max()))
            fail(Problem::NumberTooLarge, "a number is too large for its field");
        if (field.kind == Kind::Enum && uint32_t(number) >= uint32_t(field.enumSize))
            fail(Problem::UnknownEnumValue, "a number is none of its enumeration");
        return T(number);
    }
}

void Reader::keepUnknown(void* message, const MessageType& type)
{
    // Saved first, because skipValue() opens more fields inside a group and so moves fieldStart_.
    // The skip also comes before the test for records, since the cursor must get past the field in
    // both cases.
    const char* const start = fieldStart_;
    skipValue(depth_);
    if (!type.create)
        return;  // records have no place for unknown fields
    const auto& kept = static_cast<Message*>(message)->unknownFields;
    const int before = kept.size();
    // The field is kept byte for byte, header included, behind those already kept.
    kept.resize(before + int(at_ - start));
    std::memcpy(kept.view().data() + before, start, size_t(at_ - start));
}

void Reader::skipValue(int depth)
{
    switch (wire_) {
    case Wire::Varint: varint(); break;
    case Wire::Fixed64: fixed<uint64_t>(); break;
    case Wire::Fixed32: fixed<uint32_t>(); break;
    case Wire::Bytes: bytes(); break;
    default:
        // Only the start of a group gets here. Its depth counts on from that of the messages
        // around it, so both share one limit.
        if (depth >= deepest)
            fail(Problem::TooDeep, "too many groups in one another");
        // The number is copied, because openField() overwrites number_ with each field inside the
        // group.
        for (const uint32_t group = number_; openField(group);)
            skipValue(depth + 1);
    }
}

uint64_t Reader::longVarint()
{
    try {
        // decode_varint() moves at_ only on success, so a fault names the byte where the number
        // starts.
        return protozero::decode_varint(&at_, end_);
    } catch (const protozero::end_of_buffer_exception&) {
        fail(Problem::CutShort, "the data ends inside a field");
    } catch (const protozero::varint_too_long_exception&) {
        fail(Problem::NumberTooLarge, "a number has no end");
    }
}

template<class T>
T Reader::fixed()
{
    if (size_t(end_ - at_) < sizeof(T))
        fail(Problem::CutShort, "the data ends inside a field");
    T result;
    // The value may lie at any address, so it is copied instead of being read through a pointer to
    // T.
    std::memcpy(&result, at_, sizeof(T));
    at_ += sizeof(T);
#if PROTOZERO_BYTE_ORDER != PROTOZERO_LITTLE_ENDIAN
    // Fixed numbers are little-endian on the wire, so other machines have to turn them round.
    protozero::detail::byteswap_inplace(&result);
#endif
    return result;
}

void Reader::fail(Problem problem, const char* text) const
{
    // start_ never moves, so the position counts from the start of all the data, also inside
    // nested messages. A four-byte number in field 1 that is cut short fails at byte 1, behind its
    // header.
    throw CodecFault(problem, std::string("byte ") + std::to_string(at_ - start_) + ": " + text);
}

}
