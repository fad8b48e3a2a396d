#pragma once

#include "engine/base/value.h"

namespace engine {

// Tells where the references in the copy of a template lead.
class CopyScope {
public:
    virtual ~CopyScope() = default;
    // Returns the copy of an object of the template. An object outside the template is returned
    // itself if copies may share it. Otherwise this returns none, and the copy starts without it.
    virtual Ref<Object> copyOf(const Ref<Object>& original) const = 0;
};

// Access to the items of a list or map for code that doesn't know its type.
struct ListType {
    int (*size)(const void* list);
    Value (*get)(const void* list, int index);
    void (*set)(const void* list, int index, const Value&);
    void (*add)(const void* list, const Value&);
    void (*removeAt)(const void* list, int index);
};
struct MapType {
    int (*size)(const void* map);
    bool (*has)(const void* map, const Value& key);
    Value (*get)(const void* map, const Value& key);  // None for a missing key
    void (*set)(const void* map, const Value& key, const Value&);
    bool (*remove)(const void* map, const Value& key);
    ValueList (*keys)(const void* map);
};

// Access to a field for code that doesn't know its type: scripts, templates, and the end of a scene
// object.
struct Type {
    const std::type_info& info;
    Value (*get)(const void* field);
    void (*set)(void* field, const Value&);
    void (*copy)(void* to, const void* from, const CopyScope&);  // null if copies start anew
    void (*clear)(void* field);  // null if it keeps nothing in memory
    size_t plainSize = 0;        // size of a field that can be copied byte by byte, otherwise 0
    const ListType* list = nullptr;
    const MapType* map = nullptr;
    void (*call)(const void* callback, std::span<const Value> arguments) = nullptr;
};

// A field that starts anew in every copy of a template, such as a cache or a running state.
template<class T>
struct Fresh {
    T value{};
    T* operator->() { return &value; }
    const T* operator->() const { return &value; }
    T& operator*() { return value; }
    const T& operator*() const { return value; }
};

namespace detail {

// Copies a reference. If it leads to a record or a logic object, this returns false and leaves `to`
// as it was constructed.
bool copyReference(void* to, const void* from, const CopyScope&);
// Copies a plain struct field by field. Returns false if the registry has no entry for it.
bool copyStruct(void* to, const void* from, const std::type_info&, const CopyScope&);

// Whether a value of T is complete in itself, so that its copy is a plain assignment.
template<class T>
inline constexpr bool isPlain =
    std::is_arithmetic_v<T> || std::is_enum_v<T> || std::same_as<T, Text> || std::same_as<T, Bytes>;
template<class T>
inline constexpr bool isPlain<std::optional<T>> = isPlain<T>;
template<class T, size_t n>
inline constexpr bool isPlain<std::array<T, n>> = isPlain<T>;

// Whether copies of a template take over fields of this type. They start without pointers, maps and
// callbacks, which belong to others or to something that is under way.
template<class T>
inline constexpr bool isCopied =
    isPlain<T> || isRef<T> ||
    (std::copyable<T> && std::default_initializable<T> && !std::is_pointer_v<T> &&
     !std::is_member_pointer_v<T> && !isMap<T> && !isCallback<T>);
template<class T>
inline constexpr bool isCopied<Fresh<T>> = false;
template<class T>
inline constexpr bool isCopied<List<T>> = isCopied<T>;
template<class T>
inline constexpr bool isCopied<std::optional<T>> = isCopied<T>;
template<class T, size_t n>
inline constexpr bool isCopied<std::array<T, n>> = isCopied<T>;

// Returns false if copies start without this value.
template<class T>
bool copyValue(T& to, const T& from, const CopyScope& scope)
{
    if constexpr (isRef<T>)
        return copyReference(&to, &from, scope);
    else if constexpr (isPlain<T> || std::is_trivially_copyable_v<T>)
        to = from;
    else if constexpr (isList<T>) {
        T items = from ? T() : T(nullptr);
        for (const auto& item : from.view()) {
            typename T::Item copy{};
            if (copyValue(copy, item, scope))
                items.add(std::move(copy));
        }
        to = std::move(items);
    } else if constexpr (isOptional<T>) {
        to.reset();
        if (from && !copyValue(to.emplace(), *from, scope))
            to.reset();
    } else if constexpr (requires {
                             std::tuple_size<T>::value;
                             from.begin();
                         }) {
        for (size_t i = 0; i < from.size(); ++i)
            copyValue(to[i], from[i], scope);
    } else
        return copyStruct(&to, &from, typeid(T), scope);
    return true;
}

template<class T>
inline constexpr ListType listType = {
    [](const void* list) { return static_cast<const T*>(list)->size(); },
    [](const void* list, int index) { return Value((*static_cast<const T*>(list))[index]); },
    [](const void* list, int index, const Value& value) {
        (*static_cast<const T*>(list))[index] = value.to<typename T::Item>();
    },
    [](const void* list, const Value& value) {
        static_cast<const T*>(list)->add(value.to<typename T::Item>());
    },
    [](const void* list, int index) { static_cast<const T*>(list)->removeAt(index); },
};

template<class T>
inline constexpr MapType mapType = {
    [](const void* map) { return static_cast<const T*>(map)->size(); },
    [](const void* map, const Value& key) {
        return static_cast<const T*>(map)->has(key.to<typename T::Key>());
    },
    [](const void* map, const Value& key) {
        const auto* value = static_cast<const T*>(map)->find(key.to<typename T::Key>());
        return value ? Value(*value) : Value();
    },
    [](const void* map, const Value& key, const Value& value) {
        static_cast<const T*>(map)->set(key.to<typename T::Key>(), value.to<typename T::Item>());
    },
    [](const void* map, const Value& key) {
        return static_cast<const T*>(map)->remove(key.to<typename T::Key>());
    },
    [](const void* map) {
        ValueList keys;
        for (const auto& entry : *static_cast<const T*>(map))
            keys.add(Value(entry.key));
        return keys;
    },
};

// Returns a field as scripts read it: an array of characters as a text up to its zero, any other
// array as a list of its items.
template<class T>
Value valueOf(const T& field)
{
    return Value(field);
}
template<size_t n>
Value valueOf(const std::array<char, n>& field)
{
    return Text(field.begin(), std::ranges::find(field, '\0'));
}
template<class T, size_t n>
Value valueOf(const std::array<T, n>& field)
{
    ValueList items;
    for (const T& item : field)
        items.add(valueOf(item));
    return items;
}

template<class T>
constexpr Type describe()
{
    Type type{typeid(T), nullptr, nullptr, nullptr, nullptr};
    if constexpr (std::copyable<T>) {
        type.get = [](const void* field) { return valueOf(*static_cast<const T*>(field)); };
        type.set = [](void* field, const Value& value) { *static_cast<T*>(field) = value.to<T>(); };
    }
    if constexpr (isCopied<T>)
        type.copy = [](void* to, const void* from, const CopyScope& scope) {
            copyValue(*static_cast<T*>(to), *static_cast<const T*>(from), scope);
        };
    if constexpr (std::is_class_v<T> && !isPlain<T> && std::is_default_constructible_v<T> &&
                  std::is_move_assignable_v<T> && !std::is_trivially_copyable_v<T>)
        type.clear = [](void* field) { *static_cast<T*>(field) = T(); };
    if constexpr (isCopied<T> && !isRef<T> && std::is_trivially_copyable_v<T>)
        type.plainSize = sizeof(T);
    if constexpr (isList<T>)
        type.list = &listType<T>;
    if constexpr (isMap<T>)
        type.map = &mapType<T>;
    if constexpr (isCallback<T>)
        type.call = [](const void* callback, std::span<const Value> arguments) {
            static_cast<const T*>(callback)->callWith(arguments);
        };
    return type;
}

}

template<class T>
const Type& typeOf()
{
    static constexpr Type type = detail::describe<T>();
    return type;
}

}
