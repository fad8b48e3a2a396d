#pragma once

#include "engine/reflection/field_types.h"
#include "engine/reflection/registry.h"

#include <unordered_map>

// What the generated entries of the registry are made of.
namespace engine {

// Whether a script may get a copy of a T. It gets none of an object that others know by its
// address, such as a listener.
template<class T>
concept Copied = std::copyable<T> && (!std::is_polymorphic_v<T> || std::derived_from<T, Object>);

// Returns the value as a T. A T that can't be copied, such as a routine, is moved out of its box.
template<class T>
T taken(const Value& value)
{
    if constexpr (std::copyable<T>)
        return value.to<T>();
    else
        return std::move(value.to<Ref<Boxed<T>>>()->value);
}

// Whether the value is one of the client's own lists, whatever its type, without items.
bool isEmptyList(const Value& value);

// An argument of type A, taken from a Value for the length of a call.
template<class A>
class Argument {
public:
    using Plain = std::remove_cvref_t<A>;

    explicit Argument(const Value& value, void* = nullptr) : value_(read(value)) {}
    A pass() { return static_cast<A&&>(value_); }

private:
    // Scripts may write a flag as an integer, of which only 0 is false.
    static Plain read(const Value& value)
    {
        if constexpr (std::same_as<Plain, bool>)
            if (value.kind() >= Kind::Int32 && value.kind() <= Kind::UInt64)
                return value.to<double>() != 0;
        // Scripts may leave out a text, and write a character as a text.
        if constexpr (std::same_as<Plain, Text>)
            if (!value)
                return {};
        if constexpr (std::same_as<Plain, char>)
            if (value.is<Text>() && value.exact<Text>().size() == 1)
                return value.exact<Text>()[0];
        // A type that reads other values, too, such as an event's handler, may come as itself.
        if constexpr (requires { Plain::fromValue(value); })
            if (value.is<Plain>())
                return value.exact<Plain>();
        // An empty list suits every method that takes a list, whatever items that one wants.
        if constexpr (isList<Plain>)
            if (!value.is<Plain>() && isEmptyList(value))
                return Plain();
        return taken<Plain>(value);
    }

    Plain value_;
};

// An argument that the function may write to, or that isn't copied. It stays in the caller's own
// variable if there is one, so that the caller gets what the function writes.
template<class A>
    requires std::is_lvalue_reference_v<A> &&
             (!std::is_const_v<std::remove_reference_t<A>> || !Copied<std::remove_cvref_t<A>>) &&
             (!std::derived_from<std::remove_cvref_t<A>, Object>)
class Argument<A> {
public:
    using Plain = std::remove_cvref_t<A>;

    explicit Argument(const Value& value, void* variable = nullptr)
        : variable_(static_cast<Plain*>(variable))
    {
        if (!variable_)
            variable_ = &own_.emplace(Argument<Plain>(value).pass());
        else if constexpr (Copied<Plain>)
            *variable_ = Argument<Plain>(value).pass();
    }
    A pass() { return *variable_; }

private:
    std::optional<Plain> own_;
    Plain* variable_;
};

// An object that is passed by plain reference or pointer.
template<class A>
    requires std::derived_from<std::remove_cvref_t<std::remove_pointer_t<A>>, Object> &&
             (std::is_pointer_v<A> || std::is_reference_v<A>)
class Argument<A> {
public:
    using Plain = Ref<std::remove_cvref_t<std::remove_pointer_t<A>>>;

    explicit Argument(const Value& value, void* = nullptr) : object_(value.to<Plain>()) {}
    A pass()
    {
        if constexpr (std::is_pointer_v<A>)
            return object_.get();
        else
            return static_cast<A>(*object_);
    }

private:
    Plain object_;
};

template<class A>
    requires std::same_as<A, const char*> || std::same_as<std::remove_cvref_t<A>, std::string_view>
class Argument<A> {
public:
    using Plain = Text;

    explicit Argument(const Value& value, void* = nullptr) : text_(Argument<Text>(value).pass()) {}
    const char* pass() { return text_.c_str(); }

private:
    Text text_;
};

template<class Stored>
constexpr Kind kindOf = std::same_as<Stored, bool>       ? Kind::Bool
                        : std::same_as<Stored, int32_t>  ? Kind::Int32
                        : std::same_as<Stored, uint32_t> ? Kind::UInt32
                        : std::same_as<Stored, int64_t>  ? Kind::Int64
                        : std::same_as<Stored, uint64_t> ? Kind::UInt64
                        : std::same_as<Stored, float>    ? Kind::Float
                        : std::same_as<Stored, double>   ? Kind::Double
                        : std::same_as<Stored, Text>     ? Kind::Text
                                                         : Kind::Bytes;

template<class T>
constexpr Parameter parameterFor()
{
    using Stored = StoredAs<T>;
    if constexpr (std::same_as<T, Value>)
        return {Kind::None, nullptr};
    else if constexpr (isOptional<T>) {
        Parameter parameter = parameterFor<typename T::value_type>();
        parameter.isOptional = true;
        return parameter;
    } else if constexpr (isRef<T>)
        return {Kind::Reference, &typeid(std::remove_const_t<typename T::Target>*)};
    else if constexpr (isCallback<T>)
        return {Kind::Reference, &typeid(Callable*)};
    else if constexpr (isList<T>) {
        const Parameter item = parameterFor<typename T::Item>();
        return {Kind::List, item.pointer, false, item.kind};
    } else if constexpr (isMap<T>)
        return {Kind::Map, nullptr};
    else if constexpr (std::same_as<Stored, Ref<Object>>)
        return {Kind::Reference, &typeid(Boxed<T>*)};
    else
        return {kindOf<Stored>, nullptr};
}

template<class... A>
constexpr Parameter parametersOf[sizeof...(A) + 1] = {
    parameterFor<typename Argument<A>::Plain>()..., {}};

template<class R>
Value resultOf(R&& result)
{
    using Plain = std::remove_cvref_t<R>;
    if constexpr (isOptional<Plain>)
        return result ? resultOf(*std::forward<R>(result)) : Value();
    else if constexpr (requires { result.toValue(); })  // the type says itself what scripts get
        return result.toValue();
    else if constexpr (std::is_pointer_v<Plain>) {
        if constexpr (std::derived_from<std::remove_pointer_t<Plain>, Object>)
            return Ref(const_cast<std::remove_const_t<std::remove_pointer_t<Plain>>*>(result));
        else
            return Value(result);
    } else if constexpr (std::is_lvalue_reference_v<R> && std::derived_from<Plain, Object>)
        return Ref<Plain>(const_cast<Plain*>(&result));
    else if constexpr (std::is_lvalue_reference_v<R> && !Copied<Plain>)
        return Value();
    else
        return Value(std::forward<R>(result));
}

template<class R, class... A>
struct Shape {
    using Plain = std::remove_cvref_t<R>;

    // `Self` is void* for a method, and left out for a static one.
    template<class... Self, size_t... i>
    static Value run(void* code, std::span<const Value> arguments, void* const* variables,
                     std::index_sequence<i...>, Self... self)
    {
        const auto function = reinterpret_cast<R (*)(Self..., A...)>(code);
        [[maybe_unused]] const auto variable = [&](size_t at) {
            return variables ? variables[at] : nullptr;
        };
        if constexpr (std::is_void_v<R>) {
            function(self..., Argument<A>(arguments[i], variable(i)).pass()...);
            return {};
        } else
            return resultOf<R>(function(self..., Argument<A>(arguments[i], variable(i)).pass()...));
    }
    static Value callMethod(void* code, void* self, std::span<const Value> arguments,
                            void* const* variables)
    {
        return run(code, arguments, variables, std::index_sequence_for<A...>(), self);
    }
    static Value callStatic(void* code, void*, std::span<const Value> arguments,
                            void* const* variables)
    {
        return run(code, arguments, variables, std::index_sequence_for<A...>());
    }

    // Hands a call on to the replacement of the method. If that returns nothing, the method returns
    // the default of its type. If it doesn't answer, the method's own body gets the caller's own
    // arguments, since it may keep their addresses.
    static R standInMethod(void* self, A... arguments)
    {
        Replacement& replacement = *arrivingAt;
        const auto body = reinterpret_cast<R (*)(void*, A...)>(replacement.body);
        const std::optional<Value> answer = ask(replacement, self, arguments...);
        return isResult(answer) ? resultFrom(*answer) : body(self, std::forward<A>(arguments)...);
    }
    static R standInStatic(A... arguments)
    {
        Replacement& replacement = *arrivingAt;
        const auto body = reinterpret_cast<R (*)(A...)>(replacement.body);
        const std::optional<Value> answer = ask(replacement, nullptr, arguments...);
        return isResult(answer) ? resultFrom(*answer) : body(std::forward<A>(arguments)...);
    }
    // A constructor runs itself, and then its replacement.
    static void standInConstructor(void* self, A... arguments)
    {
        Replacement& replacement = *arrivingAt;
        const auto values = valuesOf(arguments...);
        reinterpret_cast<void (*)(void*, A...)>(replacement.body)(self,
                                                                  std::forward<A>(arguments)...);
        replacement.called(self, values, nullptr);
    }

    static std::array<Value, sizeof...(A)> valuesOf(A&... arguments)
    {
        return {resultOf<A&>(arguments)...};
    }
    static std::optional<Value> ask(Replacement& replacement, void* self, A&... arguments)
    {
        void* const variables[] = {(void*)std::addressof(arguments)..., nullptr};
        return replacement.called(self, valuesOf(arguments...), variables);
    }
    // A reference to an object has no default, so the method itself then answers.
    static bool isResult(const std::optional<Value>& answer)
    {
        return answer && (!returnsObject || *answer);
    }
    static R resultFrom(const Value& result)
    {
        if constexpr (returnsObject) {
            // All are kept, because callers may still use what an earlier call has returned.
            static thread_local std::unordered_map<const Object*, Ref<Plain>> kept;
            const Ref<Plain> object = result.to<Ref<Plain>>();
            return *(kept[object.get()] = object);
        } else if constexpr (std::is_reference_v<R>) {
            static thread_local Plain kept;
            return kept = result ? taken<Plain>(result) : Plain();
        } else {
            if constexpr (std::is_default_constructible_v<R>)
                if (!result)
                    return R();
            if constexpr (!std::is_void_v<R>)
                return taken<R>(result);
        }
    }

    static constexpr bool returnsObject =
        std::is_reference_v<R> && std::derived_from<Plain, Object>;
    // The caller of a method that returns a reference to a plain value writes to it, which a copy
    // of what a script returns can't give him.
    static constexpr bool canReturn =
        std::is_void_v<R> || returnsObject ||
        (std::movable<Plain> && !std::is_pointer_v<R> &&
         (!std::is_reference_v<R> ||
          (std::is_const_v<std::remove_reference_t<R>> && std::is_default_constructible_v<Plain>)));
};

struct AnyClass;

// The Signature that all methods with the same parameters and result share. Static ones have
// another, and so have constructors, as functions that return an AnyClass. A method has no
// stand-in if its result can't be made from what a script returns.
template<class Function>
extern const Signature signature;
template<class R, class... A>
const Signature signature<R (AnyClass::*)(A...)> = {sizeof...(A), parametersOf<A...>,
                                                    &Shape<R, A...>::callMethod, nullptr};
template<class R, class... A>
    requires(Shape<R, A...>::canReturn)
const Signature signature<R (AnyClass::*)(A...)> = {sizeof...(A), parametersOf<A...>,
                                                    &Shape<R, A...>::callMethod,
                                                    (void*)&Shape<R, A...>::standInMethod};
template<class R, class... A>
const Signature signature<R (*)(A...)> = {sizeof...(A), parametersOf<A...>,
                                          &Shape<R, A...>::callStatic, nullptr};
template<class R, class... A>
    requires(Shape<R, A...>::canReturn)
const Signature signature<R (*)(A...)> = {sizeof...(A), parametersOf<A...>,
                                          &Shape<R, A...>::callStatic,
                                          (void*)&Shape<R, A...>::standInStatic};
template<class... A>
const Signature signature<AnyClass(A...)> = {sizeof...(A), parametersOf<A...>,
                                             &Shape<void, A...>::callMethod,
                                             (void*)&Shape<void, A...>::standInConstructor};

template<class R, class C, class... A>
auto shapeOf(R (C::*)(A...)) -> R (AnyClass::*)(A...);
template<class R, class C, class... A>
auto shapeOf(R (C::*)(A...) const) -> R (AnyClass::*)(A...);
template<class R, class... A>
auto shapeOf(R (*)(A...)) -> R (*)(A...);
template<class Function>
using ShapeOf = decltype(shapeOf(std::declval<Function>()));

// Gives a constant an address, so that a table can refer to it.
template<auto value>
constexpr auto constant = value;

// The type as which a field is described. A plain array is described as a std::array, which looks
// the same in memory.
template<class T>
struct FieldAs {
    static_assert(!std::derived_from<T, Object>, "a Ref must hold it, because scripts may keep it");
    using Type = T;
};
template<class T, size_t n>
struct FieldAs<T[n]> {
    using Type = std::array<typename FieldAs<T>::Type, n>;
};
template<class T>
using FieldType = typename FieldAs<std::remove_cv_t<T>>::Type;

// Returns the type of a field that can't be read, written or copied by name. The registry only
// empties it once its object was destroyed.
template<class T>
const Type& hiddenTypeOf()
{
    static constexpr Type type = [] {
        Type type{typeid(T), nullptr, nullptr, nullptr, nullptr};
        if constexpr (std::is_class_v<T> && std::is_default_constructible_v<T> &&
                      std::is_move_assignable_v<T> && !std::is_trivially_copyable_v<T>)
            type.clear = [](void* field) { *static_cast<T*>(field) = T(); };
        return type;
    }();
    return type;
}

template<class T>
Ref<Object> makeDefault()
{
    if constexpr (std::derived_from<T, Object>)
        return make<T>();
    else
        return make<Boxed<T>>(T());
}

// The function that makes a T without arguments, or null if there is none.
template<class T>
constexpr Ref<Object> (*maker)() = nullptr;
template<class T>
    requires(std::is_default_constructible_v<T> &&
             (std::derived_from<T, Object> || std::copyable<T>))
constexpr Ref<Object> (*maker<T>)() = &makeDefault<T>;

}
