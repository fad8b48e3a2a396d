#pragma once

#include "engine/guard.h"
#include "engine/value.h"
#include "reflect/code_patch.h"

#include <array>
#include <functional>
#include <span>
#include <tuple>

// Methods of the client can be replaced while the program runs. The registry keeps a PatchPoint for
// each of them; a method that nobody replaces pays nothing but a few no-ops.
namespace reflect {

using engine::Object;
using engine::Ref;
using engine::Value;

// Runs in place of a method. It gets the object, where the method is not static, and the arguments.
using Replacement = std::function<Value(std::span<const Value>)>;

struct PatchPoint {
    void* entry;
    void* detour;  // a function with the signature of the method, which runs the replacement
    Value (*callBody)(void* body, std::span<const Value> arguments);
    const std::type_info& signature;  // with the object as the first parameter
};

// Main thread only. A constructor runs its own body first, then the replacement.
void patch(const PatchPoint& method, Replacement replacement);
void unpatch(const PatchPoint& method);
bool isPatched(const PatchPoint& method);

// Runs the method's own body, patched or not.
Value callOriginal(const PatchPoint& method, std::span<const Value> arguments);

namespace detail {

// Scripts live on the main thread, and can't hold an object that is being deleted.
bool canRunReplacement(const Object* self);
Value runReplacement(const PatchPoint& method, std::span<const Value> arguments);

template<class T>
inline constexpr bool isObjectPointer = false;
template<class T>
inline constexpr bool isObjectPointer<T*> = std::derived_from<T, Object>;

// An argument on its way from a Value to a function that takes a T.
template<class T>
struct Argument {
    std::remove_cvref_t<T> value;

    explicit Argument(const Value& from) : value(from.to<std::remove_cvref_t<T>>()) {}
    T pass() { return static_cast<T&&>(value); }
};
template<class T>
    requires isObjectPointer<T>
struct Argument<T> {
    Ref<std::remove_const_t<std::remove_pointer_t<T>>> value;

    explicit Argument(const Value& from) : value(from.to<decltype(value)>()) {}
    T pass() { return value.get(); }
};

template<class T>
Value valueOf(const T& argument)
{
    if constexpr (isObjectPointer<T>)
        return Ref<Object>(const_cast<std::remove_const_t<std::remove_pointer_t<T>>*>(argument));
    else
        return argument;
}

// The object a method runs on, or none.
template<class First = int, class... Rest>
const Object* receiverOf(const First& first = {}, const Rest&...)
{
    if constexpr (isObjectPointer<First>)
        return first;
    else
        return nullptr;
}

// A replacement that returns nothing gives the method's default result.
template<class Result>
Result resultOf(const Value& value)
{
    using Plain = std::remove_cvref_t<Result>;
    if constexpr (std::is_void_v<Result>)
        return;
    else if constexpr (std::is_reference_v<Result>) {
        static Plain kept;
        return kept = resultOf<Plain>(value);
    } else if constexpr (std::copyable<Plain>)
        return value ? value.to<Plain>() : Plain();
    else {  // a routine, which only the original can begin
        const auto original = value.to<Ref<Object>>().template as<engine::Boxed<Plain>>();
        return original ? std::move(original->value) : Plain();
    }
}

template<class Result, class... Args>
Value callBody(void* body, std::span<const Value> values)
{
    if (values.size() != sizeof...(Args))
        throw engine::RangeFault("the method takes " + std::to_string(sizeof...(Args)) +
                                 " arguments, not " + std::to_string(values.size()));
    const auto function = reinterpret_cast<Result (*)(Args...)>(body);
    return [&]<size_t... i>(std::index_sequence<i...>) -> Value {
        std::tuple<Argument<Args>...> arguments{Argument<Args>(values[i])...};
        if constexpr (std::is_void_v<Result>) {
            function(std::get<i>(arguments).pass()...);
            return {};
        } else
            return function(std::get<i>(arguments).pass()...);
    }(std::index_sequence_for<Args...>());
}

template<class Result, class... Args>
Result replace(const PatchPoint& method, Args&&... args)
{
    if (!canRunReplacement(receiverOf(args...)))
        return reinterpret_cast<Result (*)(Args...)>(bodyOf(method.entry))(std::forward<Args>(args)...);
    const std::array<Value, sizeof...(Args)> values{valueOf(args)...};
    return resultOf<Result>(runReplacement(method, values));
}

template<class... Args>
void extend(const PatchPoint& constructor, Args&&... args)
{
    reinterpret_cast<void (*)(Args...)>(bodyOf(constructor.entry))(args...);
    if (canRunReplacement(receiverOf(args...)))
        engine::guard("a constructor's patch", [&] {
            const std::array<Value, sizeof...(Args)> values{valueOf(args)...};
            runReplacement(constructor, values);
        });
}

// What a method looks like to its callers: a function that takes the object first.
template<class Class, class Result, class... Args>
auto asFunction(Result (Class::*)(Args...)) -> Result (*)(Class*, Args...);
template<class Class, class Result, class... Args>
auto asFunction(Result (Class::*)(Args...) const) -> Result (*)(const Class*, Args...);
template<class Result, class... Args>
auto asFunction(Result (*function)(Args...)) -> Result (*)(Args...);

template<class T>
inline constexpr bool canPass = isObjectPointer<T> || std::copyable<std::remove_cvref_t<T>>;

template<auto method, class Function = decltype(asFunction(method))>
struct MethodPatch;
template<auto constructor, class Function = decltype(constructor)>
struct ConstructorPatch;

}

// The generated entries of the registry refer to these: methodPatch<&Class::method>, and
// constructorPatch<&function> for a function declared with the constructor's symbol.
template<auto method>
inline const PatchPoint methodPatch = detail::MethodPatch<method>::point();
template<auto constructor>
inline const PatchPoint constructorPatch = detail::ConstructorPatch<constructor>::point();

namespace detail {

template<auto method, class Result, class... Args>
struct MethodPatch<method, Result (*)(Args...)> {
    static Result detour(Args... args)
    {
        return replace<Result, Args...>(methodPatch<method>, std::forward<Args>(args)...);
    }
    static constexpr PatchPoint point()
    {
        return {(void*)method, (void*)&detour, &callBody<Result, Args...>, typeid(Result(Args...))};
    }
};

template<auto constructor, class... Args>
struct ConstructorPatch<constructor, void (*)(Args...)> {
    static void detour(Args... args)
    {
        extend<Args...>(constructorPatch<constructor>, std::forward<Args>(args)...);
    }
    static constexpr PatchPoint point()
    {
        return {(void*)constructor, (void*)&detour, &callBody<void, Args...>, typeid(void(Args...))};
    }
};

}
}
