#pragma once

#include "engine/base/containers.h"
#include "engine/base/object.h"

#include <concepts>
#include <cstring>
#include <limits>
#include <optional>
#include <span>
#include <string_view>
#include <variant>

namespace engine {

class Value;
struct Type;
template<class T>
const Type& typeOf();

using ValueList = List<Value>;
using ValueMap = Map<Value, Value>;

// Makes a record and sets its fields from a map with their names as keys. `pointer` is the type of
// a pointer to the record. Defined in engine/reflection.
Ref<Object> makeRecord(const std::type_info& pointer, const ValueMap& fields);

// Bytes with a reading position, such as the payload of a reply.
struct Stream : Object {
    Bytes bytes;
    size_t position = 0;

    Stream() = default;
    explicit Stream(Bytes bytes) : bytes(std::move(bytes)) {}
};

// A plain value on the heap, so that a Value can refer to it: vectors, colours, typed lists.
struct AnyBoxed : Object {
    virtual const Type& type() const = 0;
    virtual void* address() = 0;
};
template<class T>
struct Boxed final : AnyBoxed {
    T value;

    explicit Boxed(T value) : value(std::move(value)) {}
    const Type& type() const override { return typeOf<T>(); }
    void* address() override { return &value; }
};

// A function as a value, such as one that a script hands over.
struct Callable : Object {
    virtual Value call(std::span<const Value> arguments) = 0;
    virtual bool isSame(const Callable& other) const { return this == &other; }
};
template<class... Args>
class Callback;

enum class Kind {
    None,
    Bool,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Text,
    Bytes,
    Stream,
    List,
    Map,
    Reference
};
const char* kindName(Kind kind);

template<class T>
inline constexpr bool isRef = false;
template<class T>
inline constexpr bool isRef<Ref<T>> = true;
template<class T>
inline constexpr bool isOptional = false;
template<class T>
inline constexpr bool isOptional<std::optional<T>> = true;
template<class T>
inline constexpr bool isCallback = false;
template<class... Args>
inline constexpr bool isCallback<Callback<Args...>> = true;
template<class T>
inline constexpr bool isList = false;
template<class T>
inline constexpr bool isList<List<T>> = true;
template<class T>
inline constexpr bool isMap = false;
template<class K, class V>
inline constexpr bool isMap<Map<K, V>> = true;

// A type that wraps a value and is treated like that value, such as an optional field of a message.
template<class T>
concept PassesAsValue = requires { typename T::PassesAs; };

// The type in which a Value stores a T. Integers become one of the four integer types that have a
// kind. A type without a kind of its own is stored as an object.
template<class T>
constexpr auto storedAs()
{
    if constexpr (std::same_as<T, bool> || std::same_as<T, float> || std::same_as<T, double> ||
                  std::same_as<T, Text> || std::same_as<T, Bytes> || std::same_as<T, ValueList> ||
                  std::same_as<T, ValueMap> || std::same_as<T, Ref<Stream>>)
        return std::type_identity<T>();
    else if constexpr (std::is_enum_v<T>)
        return std::type_identity<int32_t>();
    else if constexpr (std::integral<T> && sizeof(T) <= 4)
        return std::type_identity<std::conditional_t<std::signed_integral<T>, int32_t, uint32_t>>();
    else if constexpr (std::integral<T>)
        return std::type_identity<std::conditional_t<std::signed_integral<T>, int64_t, uint64_t>>();
    else
        return std::type_identity<Ref<Object>>();
}
template<class T>
using StoredAs = typename decltype(storedAs<T>())::type;

// A value of any type, as it passes between scripts, events and the registry. Much of its code
// stands in the source file, so that the many files that use values compile quickly.
class Value {
public:
    Value();
    Value(const Value&);
    // Numbers are moved byte by byte and need no destructor, because events and calls by name pass
    // very many of them.
    Value(Value&& other) noexcept
    {
        if (other.kind() < Kind::Text)
            std::memcpy(static_cast<void*>(&data_), &other.data_, sizeof data_);
        else
            take(other);
    }
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value()
    {
        if (kind() >= Kind::Text)
            release();
    }

    Value(std::nullptr_t) : Value() {}
    Value(const char* text) : Value(Exact(), Text(text)) {}
    Value(std::string_view text) : Value(Exact(), Text(text)) {}
    template<class T>
        requires(!std::same_as<std::remove_cvref_t<T>, Value>)
    Value(T&& value) : Value(Exact(), stored(std::forward<T>(value)))
    {
    }

    Kind kind() const { return Kind(data_.index()); }
    explicit operator bool() const { return kind() != Kind::None; }

    // Returns whether exact<T>() would give a value.
    template<class T>
    bool is() const;
    // Returns the value if it has exactly the kind of T, and throws a KindFault otherwise.
    template<class T>
    T exact() const;
    // Like exact(), but it also takes any whole number that T can hold, a number for a float or
    // double, a text for bytes, a list or map of fitting values for a typed one, a map of its
    // fields for a record, and a Callable for a callback. None gives a none reference, list, map or
    // callback, or an empty optional, and an object that has died gives a none reference.
    template<class T>
    T to() const;

    bool operator==(const Value&) const;  // compares kind and value: 100 is not "100"
    size_t hash() const;

private:
    struct Exact {};
    template<class Stored>
    Value(Exact, Stored value);  // a none reference, list or map becomes None
    Value(Exact, Value value) : Value(std::move(value)) {}
    template<class T>
    static auto stored(T&& value);

    template<class Stored>
    const Stored* find() const;    // null if the value has another kind
    bool refersToNothing() const;  // None, or an object that has died since
    int64_t integer(int64_t least, uint64_t most, const std::type_info& wanted) const;
    double real(const std::type_info& wanted) const;
    template<class T>
    T convertNumber() const;
    template<class T>
    T convertList() const;
    template<class T>
    T convertMap() const;
    // Returns where the box holds its plain value, or null if that is of another type.
    const void* boxed(const std::type_info& wanted) const;
    [[noreturn]] void throwKind(const std::type_info& wanted) const;

    void take(Value& other) noexcept;
    void release();

    using Data = std::variant<std::monostate, bool, int32_t, uint32_t, int64_t, uint64_t, float,
                              double, Text, Bytes, Ref<Stream>, ValueList, ValueMap, Ref<Object>>;
    union {
        Data data_;  // in a union, so that only release() destroys it
    };
};

template<class T>
auto Value::stored(T&& value)
{
    using Plain = std::remove_cvref_t<T>;
    using Stored = StoredAs<Plain>;
    if constexpr (isOptional<Plain>)
        return value ? Value(*std::forward<T>(value)) : Value();
    else if constexpr (PassesAsValue<Plain>)
        return Value(static_cast<const typename Plain::PassesAs&>(value));
    else if constexpr (std::same_as<Stored, Ref<Object>> && !isRef<Plain>) {
        if constexpr (isList<Plain> || isMap<Plain>)
            if (!value)
                return Ref<Object>();
        return Ref<Object>(make<Boxed<Plain>>(std::forward<T>(value)));
    } else
        return Stored(std::forward<T>(value));
}

template<class T>
bool Value::is() const
{
    if constexpr (std::same_as<StoredAs<T>, Ref<Object>>) {
        const auto* object = find<Ref<Object>>();
        if constexpr (isRef<T>)
            return object && object->template as<typename T::Target>();
        else
            return boxed(typeid(T));
    } else
        return find<StoredAs<T>>();
}

template<class T>
T Value::exact() const
{
    if constexpr (std::same_as<StoredAs<T>, Ref<Object>>) {
        if (const auto* object = find<Ref<Object>>()) {
            if constexpr (isRef<T>) {
                if (auto found = object->template as<typename T::Target>())
                    return found;
            } else if (const void* found = boxed(typeid(T)))
                return *static_cast<const T*>(found);
        }
    } else if (const auto* stored = find<StoredAs<T>>()) [[likely]]
        return static_cast<T>(*stored);
    throwKind(typeid(T));
}

template<class T>
T Value::to() const
{
    if constexpr (std::same_as<T, Value>)
        return *this;
    else if constexpr (requires { T::fromValue(*this); })  // the type converts the value itself
        return T::fromValue(*this);
    else if constexpr (isOptional<T>)
        return *this ? T(to<typename T::value_type>()) : T();
    else if constexpr (PassesAsValue<T>)
        return *this ? T(to<typename T::PassesAs>()) : T();
    else if constexpr (isRef<T>) {
        if (refersToNothing())
            return nullptr;
        if constexpr (std::same_as<T, Ref<Object>>)
            if (const auto* stream = find<Ref<Stream>>())
                return *stream;
        if constexpr (!std::same_as<T, Ref<Object>>)
            if (const auto* fields = find<ValueMap>())
                return makeRecord(typeid(std::remove_const_t<typename T::Target>*), *fields)
                    .template as<typename T::Target>();
        return exact<T>();
    } else if constexpr (std::is_constructible_v<T, std::nullptr_t> && !std::same_as<T, Text>) {
        if (kind() == Kind::None)
            return T(nullptr);
        if constexpr (isCallback<T>) {
            if (is<Ref<Callable>>())
                return T::of(exact<Ref<Callable>>());
        } else if constexpr (isList<T>) {
            if (kind() == Kind::List && !is<T>())
                return convertList<T>();
        } else if constexpr (isMap<T>)
            if (kind() == Kind::Map && !is<T>())
                return convertMap<T>();
        return exact<T>();
    } else if constexpr (std::same_as<T, Bytes>) {
        const Text* text = find<Text>();
        return text ? Bytes(text->begin(), text->end()) : exact<T>();
    } else if constexpr (std::is_enum_v<T>)
        return T(convertNumber<int32_t>());
    else if constexpr (std::is_arithmetic_v<T> && !std::same_as<T, bool>)
        return convertNumber<T>();
    else
        return exact<T>();
}

template<class T>
T Value::convertNumber() const
{
    if constexpr (std::same_as<T, StoredAs<T>>)
        if (const T* same = find<T>()) [[likely]]
            return *same;
    using Limits = std::numeric_limits<T>;
    if constexpr (std::integral<T>)
        return static_cast<T>(integer(Limits::min(), Limits::max(), typeid(T)));
    else
        return static_cast<T>(real(typeid(T)));
}

template<class T>
T Value::convertList() const
{
    T items;
    for (const Value& item : *find<ValueList>())
        items.add(item.to<typename T::Item>());
    return items;
}

template<class T>
T Value::convertMap() const
{
    T entries;
    for (const MapEntry<Value, Value>& entry : *find<ValueMap>())
        entries.set(entry.key.to<typename T::Key>(), entry.value.to<typename T::Item>());
    return entries;
}

}

template<>
struct std::hash<engine::Value> {
    size_t operator()(const engine::Value& value) const { return value.hash(); }
};

#include "engine/reflection/type.h"
