/*
 * Holds the parts of Value that need not be templates in the header: its lifetime, comparison,
 * hash and checked conversions. The header's exact() and to() pick a stored type and end here in
 * find(), integer(), real() or boxed(), and a value that doesn't fit ends in throwKind(). The
 * order of Kind, of the variant's alternatives and of the names below must be the same, because
 * kind() is simply the variant's index.
 */
#include "engine/reflection/type.h"

#include <cmath>
#include <iterator>

namespace engine {

const char* kindName(Kind kind)
{
    static constexpr const char* names[] = {"None",   "Bool",  "Int32",  "UInt32",   "Int64",
                                            "UInt64", "Float", "Double", "Text",     "Bytes",
                                            "Stream", "List",  "Map",    "Reference"};
    // Catches a kind that was added without a name, as long as Reference stays the last one.
    static_assert(std::size(names) == size_t(Kind::Reference) + 1);
    return names[size_t(kind)];
}

Value::Value() : data_() {}

// data_ lies in a union, so the compiler neither constructs nor copies it by itself. Each
// constructor has to start its life.
Value::Value(const Value& other) : data_(other.data_) {}

Value& Value::operator=(const Value& other)
{
    data_ = other.data_;
    return *this;
}

Value& Value::operator=(Value&& other) noexcept
{
    data_ = std::move(other.data_);
    return *this;
}

// Maps of fields have texts as keys. So the next functions treat a text apart, which is quicker
// than the way through the variant.

bool Value::operator==(const Value& other) const
{
    const Text* text = std::get_if<Text>(&data_);
    const Text* otherText = std::get_if<Text>(&other.data_);
    return text && otherText ? *text == *otherText : data_ == other.data_;
}

// Called only from the move constructor, where data_ isn't alive yet; hence the placement new
// instead of an assignment. The other value stays alive in a moved-from state and is still
// destroyed by its owner.
void Value::take(Value& other) noexcept
{
    if (Text* text = std::get_if<Text>(&other.data_))
        new (&data_) Data(std::move(*text));
    else
        new (&data_) Data(std::move(other.data_));
}

void Value::release()
{
    // Destroying the text directly leaves the variant's own destructor out. That is enough, as the
    // text is all it holds that needs destruction.
    if (Text* text = std::get_if<Text>(&data_))
        text->~Text();
    else
        data_.~Data();
}

template<class Stored>
Value::Value(Exact, Stored value)
    : data_([&]() -> Data {
          // A stream that arrives as a plain object reference is stored as a Ref<Stream>, so its
          // kind is Stream however it was passed.
          if constexpr (std::same_as<Stored, Ref<Object>>)
              if (const Ref<Stream> stream = value.template as<Stream>())
                  return stream;
          // A none reference, list or map becomes the empty variant, so it equals None. An empty
          // text stays a text.
          if constexpr (std::is_convertible_v<std::nullptr_t, Stored> &&
                        !std::same_as<Stored, Text>)
              if (!value)
                  return {};
          return std::move(value);
      }())
{
}

template<class Stored>
const Stored* Value::find() const
{
    return std::get_if<Stored>(&data_);
}

// The header's templates call these two for stored types only, so this list has to cover every
// alternative that StoredAs can name.
#define STORED(Type)                                                                               \
    template Value::Value(Exact, Type);                                                            \
    template const Type* Value::find() const;
STORED(bool)
STORED(int32_t)
STORED(uint32_t)
STORED(int64_t)
STORED(uint64_t)
STORED(float)
STORED(double)
STORED(Text)
STORED(Bytes)
STORED(Ref<Stream>)
STORED(ValueList)
STORED(ValueMap)
STORED(Ref<Object>)
#undef STORED

bool Value::refersToNothing() const
{
    const auto* object = std::get_if<Ref<Object>>(&data_);
    return object ? !*object : kind() == Kind::None;
}

int64_t Value::integer(int64_t least, uint64_t most, const std::type_info& wanted) const
{
    return std::visit(
        [&](const auto& number) -> int64_t {
            using Number = std::remove_cvref_t<decltype(number)>;
            // A whole float goes round once more as an int64_t to get the range check: 3.0 passes
            // as 3, while 3.5 falls through to throwKind(). Below 2^53 a double holds every whole
            // number exactly. NaN fails the comparison.
            if constexpr (std::floating_point<Number>)  // in a script, 6 / 2 gives 3.0
                if (std::abs(number) < 0x1p53 && number == std::trunc(number))
                    return Value(int64_t(number)).integer(least, most, wanted);
            // The std::cmp functions compare by value across signs, so -1 is not taken for a huge
            // unsigned number. An unsigned value above the int64_t range wraps in the return
            // value, and the cast in convertNumber() turns it back.
            if constexpr (std::integral<Number> && !std::same_as<Number, bool>)
                if (std::cmp_greater_equal(number, least) && std::cmp_less_equal(number, most))
                    return int64_t(number);
            throwKind(wanted);
        },
        data_);
}

double Value::real(const std::type_info& wanted) const
{
    return std::visit(
        [&](const auto& number) -> double {
            using Number = std::remove_cvref_t<decltype(number)>;
            if constexpr (std::is_arithmetic_v<Number> && !std::same_as<Number, bool>)
                return double(number);
            throwKind(wanted);
        },
        data_);
}

size_t Value::hash() const
{
    const size_t content = std::visit(
        [](const auto& value) -> size_t {
            using T = std::remove_cvref_t<decltype(value)>;
            if constexpr (std::same_as<T, Bytes>)
                return std::hash<std::string_view>()(
                    {reinterpret_cast<const char*>(value.data()), value.size()});
            else if constexpr (requires { std::hash<T>()(value); })
                return std::hash<T>()(value);
            else
                return 0;  // lists and maps are hardly ever keys, so one hash does for all
        },
        data_);
    // The kind goes into the top byte, so 1 as Int32 and 1 as Int64 hash differently, just as ==
    // tells them apart.
    return content ^ (data_.index() << 56);
}

// The address stays valid while this value keeps its reference to the box; the local reference
// doesn't prolong that. Null means no box, a dead one, or one of another type.
const void* Value::boxed(const std::type_info& wanted) const
{
    const auto* object = std::get_if<Ref<Object>>(&data_);
    const Ref<AnyBoxed> box = object ? object->as<AnyBoxed>() : nullptr;
    if (!box)
        return nullptr;
    const Type& type = box->type();
    // Scripts see some types, such as a link, as a list of texts. They can be used as one here,
    // too.
    const bool isListOfTexts =
        wanted == typeid(List<Text>) && type.list == typeOf<List<Text>>().list;
    return type.info == wanted || isListOfTexts ? box->address() : nullptr;
}

void Value::throwKind(const std::type_info& wanted) const
{
    throw KindFault(std::string("a value of kind ") + kindName(kind()) + " is no " +
                    typeName(wanted));
}

}
