#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"
#include "engine/scene/routine.h"

// The types of the fields in the registry. It takes the compiler long to describe a type. So the
// usual ones are described only once, in the files usual_*.cpp, and a reference to any class is
// described by way of Ref<Object>.
namespace engine {

// clang-format off
#define USUAL_VALUES_AND_LISTS(TYPE)                                                                \
    TYPE(bool) TYPE(int32_t) TYPE(uint32_t) TYPE(int64_t) TYPE(float) TYPE(double) TYPE(Text)       \
    TYPE(const char*) TYPE(Value) TYPE(Vec2) TYPE(Vec3) TYPE(Color) TYPE(RoutineHandle)             \
    TYPE(Ref<Object>) TYPE(List<Ref<Object>>) TYPE(ValueList) TYPE(List<ValueMap>)                  \
    TYPE(List<bool>) TYPE(List<int32_t>) TYPE(List<int64_t>) TYPE(List<float>) TYPE(List<Text>)     \
    TYPE(List<Vec2>) TYPE(List<Vec3>)
#define USUAL_MAPS(TYPE)                                                                            \
    TYPE(ValueMap)                                                                                  \
    TYPE(Map<int32_t, Ref<Object>>) TYPE(Map<uint32_t, Ref<Object>>)                                \
    TYPE(Map<int64_t, Ref<Object>>) TYPE(Map<Text, Ref<Object>>)                                    \
    TYPE(Map<int32_t, bool>) TYPE(Map<int32_t, int32_t>) TYPE(Map<int32_t, Text>)                   \
    TYPE(Map<Text, bool>) TYPE(Map<Text, int32_t>) TYPE(Map<Text, Text>)
#define USUAL_CALLBACKS(TYPE)                                                                       \
    TYPE(Callback<>) TYPE(Callback<bool>) TYPE(Callback<int32_t>) TYPE(Callback<Text>)              \
    TYPE(Callback<Value>) TYPE(Callback<Value, Value>) TYPE(Callback<Ref<Object>>) TYPE(Event<>)
// clang-format on

#define DESCRIBED_ELSEWHERE(...) extern template const Type& typeOf<__VA_ARGS__>();
USUAL_VALUES_AND_LISTS(DESCRIBED_ELSEWHERE)
USUAL_MAPS(DESCRIBED_ELSEWHERE)
USUAL_CALLBACKS(DESCRIBED_ELSEWHERE)
#undef DESCRIBED_ELSEWHERE

// The type of a reference to one class, or of a list or map of such references. In memory it looks
// like its general type, which refers to any object, but it takes only objects of that class.
class NarrowedType : public Type {
public:
    template<class T, class General, class Target>
    static const Type& of()
    {
        static const NarrowedType type(
            typeOf<General>(), typeid(T), typeid(Target*),
            Access{.set = [](void* field, const Value& value) { type.setField(field, value); }});
        return type;
    }
    template<class T, class General, class Target>
    static const Type& ofMany()
    {
        static const NarrowedType type(
            typeOf<General>(), typeid(T), typeid(Target*),
            {[](const void* field) { return type.getField(field); },
             [](void* field, const Value& value) { type.setField(field, value); },
             [](const void* list, int index, const Value& item) {
                 type.setItem(list, index, item);
             },
             [](const void* list, const Value& item) { type.addItem(list, item); },
             [](const void* map, const Value& key, const Value& item) {
                 type.setEntry(map, key, item);
             }});
        return type;
    }

private:
    struct Access {
        decltype(Type::get) get;
        decltype(Type::set) set;
        decltype(ListType::set) setItem;
        decltype(ListType::add) addItem;
        decltype(MapType::set) setEntry;
    };

    NarrowedType(const Type& general, const std::type_info& info, const std::type_info& pointer,
                 const Access& access);

    Value getField(const void* field) const;
    void setField(void* field, const Value& value) const;
    void setItem(const void* list, int index, const Value& item) const;
    void addItem(const void* list, const Value& item) const;
    void setEntry(const void* map, const Value& key, const Value& item) const;
    Value checked(const Value& reference) const;

    const Type& general_;
    const std::type_info& pointer_;  // the type of a pointer to the class
    ListType list_{};
    MapType map_{};
};

template<class T>
struct FieldOf {
    static const Type& type() { return typeOf<T>(); }
};
template<class T>
concept Narrow = !std::same_as<T, Object> && !std::same_as<T, Stream>;
template<Narrow T>
struct FieldOf<Ref<T>> {
    static const Type& type()
    {
        return NarrowedType::of<Ref<T>, Ref<Object>, std::remove_const_t<T>>();
    }
};
template<Narrow T>
struct FieldOf<List<Ref<T>>> {
    static const Type& type()
    {
        return NarrowedType::ofMany<List<Ref<T>>, List<Ref<Object>>, std::remove_const_t<T>>();
    }
};
template<class Key, Narrow T>
struct FieldOf<Map<Key, Ref<T>>> {
    static const Type& type()
    {
        return NarrowedType::ofMany<Map<Key, Ref<T>>, Map<Key, Ref<Object>>,
                                    std::remove_const_t<T>>();
    }
};

}
