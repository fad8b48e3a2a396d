#pragma once

#include "engine/registry.h"

// What the generated entries of the registry are made of.
namespace engine {

// An argument of type A, taken from a Value for the length of a call.
template<class A>
class Argument {
    using Plain = std::remove_cvref_t<A>;

public:
    explicit Argument(const Value& value) : value_(value.to<Plain>()) {}
    A pass() { return static_cast<A>(value_); }
    static int match(const Value& value) { return matchOf<Plain>(value); }

private:
    Plain value_;
};

template<class T>
int matchOf(const Value& value)
{
    if (value.is<T>())
        return 3;
    try {
        value.to<T>();
        return std::is_floating_point_v<T> ? 1 : 2;
    } catch (const KindFault&) {
        return 0;
    }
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
int match(std::span<const Value> arguments)
{
    int total = 1, worst = 1, i = 0;
    const auto take = [&](int match) {
        total += match;
        worst = std::min(worst, match);
        ++i;
    };
    (take(Argument<A>::match(arguments[i])), ...);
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
        if constexpr (std::is_void_v<R>)
            replacement.called(self, values);
        else
            return replacement.called(self, values).template to<R>();
    }
    static R standInMethod(void* self, A... arguments) { return arrive(self, arguments...); }
    static R standInStatic(A... arguments) { return arrive(nullptr, arguments...); }

    static constexpr bool returnable =
        std::is_void_v<R> || (std::copyable<R> && !std::is_pointer_v<R>);
};

template<class R, class... A>
const Signature* methodSignature()
{
    using S = Shape<R, A...>;
    void* standIn = nullptr;
    if constexpr (S::returnable)
        standIn = reinterpret_cast<void*>(&S::standInMethod);
    static const Signature signature = {sizeof...(A), &match<A...>, &S::callMethod, standIn};
    return &signature;
}

template<class R, class... A>
const Signature* staticSignature()
{
    using S = Shape<R, A...>;
    void* standIn = nullptr;
    if constexpr (S::returnable)
        standIn = reinterpret_cast<void*>(&S::standInStatic);
    static const Signature signature = {sizeof...(A), &match<A...>, &S::callStatic, standIn};
    return &signature;
}

template<class R, class C, class... A>
const Signature* signatureOf(R (C::*)(A...))
{
    return methodSignature<R, A...>();
}
template<class R, class C, class... A>
const Signature* signatureOf(R (C::*)(A...) const)
{
    return methodSignature<R, A...>();
}
template<class R, class... A>
const Signature* signatureOf(R (*)(A...))
{
    return staticSignature<R, A...>();
}

}
