#pragma once

#include "engine/registry.h"

// What the generated entries of the registry are made of.
namespace engine {

// An argument of type A, taken from a Value for the length of a call.
template<class A>
class Argument {
    using Plain = std::remove_cvref_t<A>;

public:
    explicit Argument(const Value& value) : value_(take(value)) {}
    A pass() { return static_cast<A&&>(value_); }
    static int match(const Value& value) { return matchOf<Plain>(value); }

private:
    // What can't be copied moves out of its box: a routine on its way to its component.
    static Plain take(const Value& value)
    {
        if constexpr (std::copyable<Plain>)
            return value.to<Plain>();
        else
            return std::move(value.to<Ref<Boxed<Plain>>>()->value);
    }

    Plain value_;
};

template<class T>
int matchOf(const Value& value)
{
    if (value.is<T>())
        return 3;
    if constexpr (std::copyable<T>)
        try {
            value.to<T>();
            return std::is_floating_point_v<T> ? 1 : 2;
        } catch (const KindFault&) {
        }
    return 0;
}

// Anything is a Value, so a method for the very kind goes first.
template<>
inline int matchOf<Value>(const Value&)
{
    return 1;
}

// Objects by plain reference or pointer.
template<class A>
    requires std::derived_from<std::remove_cvref_t<std::remove_pointer_t<A>>, Object> &&
             (std::is_pointer_v<A> || std::is_reference_v<A>)
class Argument<A> {
    using Target = std::remove_cvref_t<std::remove_pointer_t<A>>;

public:
    explicit Argument(const Value& value) : object_(value.to<Ref<Target>>()) {}
    A pass()
    {
        if constexpr (std::is_pointer_v<A>)
            return object_.get();
        else
            return static_cast<A>(*object_);
    }
    static int match(const Value& value) { return matchOf<Ref<Target>>(value); }

private:
    Ref<Target> object_;
};

template<class A>
    requires std::same_as<A, const char*> || std::same_as<std::remove_cvref_t<A>, std::string_view>
class Argument<A> {
public:
    explicit Argument(const Value& value) : text_(value.to<Text>()) {}
    const char* pass() { return text_.c_str(); }
    static int match(const Value& value) { return matchOf<Text>(value); }

private:
    Text text_;
};

template<class R>
Value resultOf(R&& result)
{
    using Plain = std::remove_cvref_t<R>;
    if constexpr (std::is_pointer_v<Plain>) {
        if constexpr (std::derived_from<std::remove_pointer_t<Plain>, Object>)
            return Ref(result);
        else
            return Value(result);
    } else if constexpr (std::is_lvalue_reference_v<R> && std::derived_from<Plain, Object>)
        return Ref<Plain>(const_cast<Plain*>(&result));
    else if constexpr (std::is_lvalue_reference_v<R> && !std::copyable<Plain>)
        return Value();
    else
        return Value(std::forward<R>(result));
}

template<class... A>
int match([[maybe_unused]] std::span<const Value> arguments)
{
    int total = 1, worst = 1, i = 0;
    for (const int fit : {Argument<A>::match(arguments[i++])..., 1}) {
        total += fit;
        worst = std::min(worst, fit);
    }
    return worst > 0 ? total : 0;
}

// `Self` is void* for a method, nothing for a static one.
template<class R, class... A>
struct Shape {
    template<class... Self>
    static Value call(void* code, std::span<const Value> arguments, Self... self)
    {
        return [&]<size_t... i>(std::index_sequence<i...>) -> Value {
            const auto function = reinterpret_cast<R (*)(Self..., A...)>(code);
            if constexpr (std::is_void_v<R>) {
                function(self..., Argument<A>(arguments[i]).pass()...);
                return {};
            } else
                return resultOf<R>(function(self..., Argument<A>(arguments[i]).pass()...));
        }(std::index_sequence_for<A...>());
    }
    static Value callMethod(void* code, void* self, std::span<const Value> arguments)
    {
        return call<void*>(code, arguments, self);
    }
    static Value callStatic(void* code, void*, std::span<const Value> arguments)
    {
        return call<>(code, arguments);
    }

    static R arrive(void* self, A&... arguments)
    {
        Replacement& replacement = *arrivingAt;
        const std::array<Value, sizeof...(A)> values = {resultOf<A&>(arguments)...};
        return returned(replacement.called(self, values));
    }
    // A script that returns nothing gives the method's default result.
    static R returned(const Value& result)
    {
        if constexpr (!returnable)
            std::terminate();  // nobody is sent here
        else if constexpr (std::is_lvalue_reference_v<R>) {
            static thread_local std::remove_cvref_t<R> kept;
            return kept = Shape<std::remove_cvref_t<R>>::returned(result);
        } else if constexpr (!std::is_void_v<R>)
            return result ? Argument<R>(result).pass() : R();
    }
    static R standInMethod(void* self, A... arguments) { return arrive(self, arguments...); }
    static R standInStatic(A... arguments) { return arrive(nullptr, arguments...); }

    static constexpr bool returnable =
        std::is_void_v<R> || (std::default_initializable<std::remove_cvref_t<R>> &&
                              std::movable<std::remove_cvref_t<R>> && !std::is_pointer_v<R> &&
                              !std::derived_from<std::remove_cvref_t<R>, Object>);
};

struct AnyClass;

// One Signature for all methods of a shape, one for all static ones.
template<class Function>
extern const Signature signature;
template<class R, class... A>
const Signature signature<R (AnyClass::*)(A...)> = {
    sizeof...(A), &match<A...>, &Shape<R, A...>::callMethod,
    Shape<R, A...>::returnable ? (void*)&Shape<R, A...>::standInMethod : nullptr};
template<class R, class... A>
const Signature signature<R (*)(A...)> = {
    sizeof...(A), &match<A...>, &Shape<R, A...>::callStatic,
    Shape<R, A...>::returnable ? (void*)&Shape<R, A...>::standInStatic : nullptr};

template<class R, class C, class... A>
auto shapeOf(R (C::*)(A...)) -> R (AnyClass::*)(A...);
template<class R, class C, class... A>
auto shapeOf(R (C::*)(A...) const) -> R (AnyClass::*)(A...);
template<class R, class... A>
auto shapeOf(R (*)(A...)) -> R (*)(A...);
template<class Function>
using ShapeOf = decltype(shapeOf(std::declval<Function>()));

// A place for a constant, so that a table can refer to it.
template<auto value>
constexpr auto constant = value;

// The type in which a field is described: plain arrays as std::array, which lies the same way.
template<class T>
struct StoredAs {
    using Type = T;
};
template<class T, size_t n>
struct StoredAs<T[n]> {
    using Type = std::array<typename StoredAs<T>::Type, n>;
};
template<class T>
using Stored = typename StoredAs<std::remove_cv_t<T>>::Type;

template<class T>
Ref<Object> makeDefault()
{
    if constexpr (std::derived_from<T, Object>)
        return make<T>();
    else
        return make<Boxed<T>>(T());
}

// What makes a T without arguments, or null.
template<class T>
constexpr Ref<Object> (*maker)() = nullptr;
template<class T>
    requires(std::is_default_constructible_v<T> &&
             (std::derived_from<T, Object> || std::copyable<T>))
constexpr Ref<Object> (*maker<T>)() = &makeDefault<T>;

}
