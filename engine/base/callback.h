#pragma once

#include "engine/base/guard.h"
#include "engine/base/value.h"

#include <functional>
#include <memory>
#include <tuple>

namespace engine {

// Calls the object's method of that name. Defined in engine/reflection.
Value callByName(Object& owner, const Text& method, std::span<const Value> arguments);

// A call to make later: a method of an object, by pointer or by name, or a function. The method or
// function may take fewer arguments than the callback is given. The callback keeps its owner in
// memory. If the owner is a scene object, the callback does nothing once that was destroyed.
template<class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template<class Owner, class Method>
        requires std::is_member_function_pointer_v<Method>
    Callback(Owner* owner, Method method)
        : target_(std::make_shared<OfMethod<Owner, Method>>(owner, method))
    {
    }
    template<class Owner, class Method>
        requires std::is_member_function_pointer_v<Method>
    Callback(const Ref<Owner>& owner, Method method) : Callback(owner.get(), method)
    {
    }
    Callback(const Ref<Object>& owner, Text method)
        : target_(std::make_shared<OfName>(owner, std::move(method)))
    {
    }
    // A function that is no longer called once its owner was destroyed.
    template<class Function>
        requires(std::is_class_v<Function> && !std::convertible_to<Function, Text>)
    Callback(const Ref<Object>& owner, Function function)
        : target_(std::make_shared<OfFunction<Function>>(owner, std::move(function)))
    {
    }
    template<class Function>
        requires(!std::same_as<std::remove_cvref_t<Function>, Callback> &&
                 (std::is_class_v<std::remove_cvref_t<Function>> ||
                  std::is_function_v<std::remove_pointer_t<std::remove_cvref_t<Function>>>))
    Callback(Function&& function)
        : target_(std::make_shared<OfFunction<std::decay_t<Function>>>(
              nullptr, std::forward<Function>(function)))
    {
    }

    // Makes a callback of a function that came as a value, such as a script's.
    static Callback of(Ref<Callable> function)
    {
        Callback callback;
        callback.target_ = std::make_shared<OfCallable>(std::move(function));
        return callback;
    }

    explicit operator bool() const { return live(); }
    // False when there is nothing to call or the owner has died.
    bool live() const { return target_ && (!target_->owned || target_->owner); }
    Ref<Object> owner() const { return target_ ? target_->owner : nullptr; }

    // Does nothing if the callback isn't live.
    void operator()(Args... args) const
    {
        if (live()) {
            // The call may assign to this callback, so the target is kept here.
            const std::shared_ptr<const Target> target = target_;
            target->call(args...);
        }
    }

    // Calls with arguments that come as values. Missing ones get the default of their type.
    void callWith(std::span<const Value> values) const
    {
        size_t i = 0;
        [[maybe_unused]] const auto next = [&]<class T>(std::type_identity<T>) {
            return i < values.size() ? values[i++].template to<T>() : T();
        };
        std::tuple arguments{next(std::type_identity<std::remove_cvref_t<Args>>())...};
        std::apply(*this, arguments);
    }

    // Callbacks of a method are equal if their owner and method are the same. Callbacks of a C++
    // function are equal only if one is a copy of the other.
    bool operator==(const Callback& other) const
    {
        return target_ == other.target_ ||
               (target_ && other.target_ && target_->equals(*other.target_));
    }

private:
    struct Target {
        Ref<Object> owner;
        bool owned;

        explicit Target(Ref<Object> owner) : owner(std::move(owner)), owned(this->owner) {}
        virtual ~Target() = default;
        virtual void call(Args&... args) const = 0;
        virtual bool equals(const Target&) const { return false; }
    };

    // Calls the function with as many of the leading arguments as it takes.
    template<size_t count = sizeof...(Args), class Function, class... Bound>
    static void callWithFitting(const Function& function, std::tuple<Args&...> args, Bound... bound)
    {
        constexpr bool fits = []<size_t... i>(std::index_sequence<i...>) {
            return std::is_invocable_v<const Function&, Bound...,
                                       std::tuple_element_t<i, std::tuple<Args&...>>...>;
        }(std::make_index_sequence<count>());
        static_assert(fits || count > 0, "the callback's arguments don't fit this function");
        if constexpr (fits)
            [&]<size_t... i>(std::index_sequence<i...>) {
                std::invoke(function, bound..., std::get<i>(args)...);
            }(std::make_index_sequence<count>());
        else
            callWithFitting<count - 1>(function, args, bound...);
    }

    template<class Owner, class Method>
    struct OfMethod final : Target {
        Method method;

        OfMethod(Owner* owner, Method method) : Target(Ref<Owner>(owner)), method(method) {}
        void call(Args&... args) const override
        {
            callWithFitting(method, std::tuple<Args&...>(args...),
                            static_cast<Owner*>(this->owner.get()));
        }
        bool equals(const Target& other) const override
        {
            const auto* same = dynamic_cast<const OfMethod*>(&other);
            return same && same->owner == this->owner && same->method == method;
        }
    };
    struct OfName final : Target {
        Text method;

        OfName(Ref<Object> owner, Text method) : Target(std::move(owner)), method(std::move(method))
        {
        }
        void call(Args&... args) const override
        {
            const std::array<Value, sizeof...(Args)> values{Value(args)...};
            callByName(*this->owner, method, values);
        }
        bool equals(const Target& other) const override
        {
            const auto* same = dynamic_cast<const OfName*>(&other);
            return same && same->owner == this->owner && same->method == method;
        }
    };
    struct OfCallable final : Target {
        Ref<Callable> function;

        explicit OfCallable(Ref<Callable> function) : Target(nullptr), function(std::move(function))
        {
        }
        void call(Args&... args) const override
        {
            const std::array<Value, sizeof...(Args)> values{Value(args)...};
            function->call(values);
        }
        bool equals(const Target& other) const override
        {
            const auto* same = dynamic_cast<const OfCallable*>(&other);
            return same && same->function->isSame(*function);
        }
    };
    template<class Function>
    struct OfFunction final : Target {
        Function function;

        OfFunction(Ref<Object> owner, Function function)
            : Target(std::move(owner)), function(std::move(function))
        {
        }
        void call(Args&... args) const override
        {
            callWithFitting(function, std::tuple<Args&...>(args...));
        }
    };

    std::shared_ptr<const Target> target_;
};

// A list of callbacks that are called together. A call reaches the listeners that were there when
// it began, each of them guarded, and removes those whose owner was destroyed.
template<class... Args>
class Event {
public:
    void add(Callback<Args...> listener) { listeners_.add(std::move(listener)); }
    void remove(const Callback<Args...>& listener) { listeners_.remove(listener); }
    void clear() { listeners_ = {}; }
    bool empty() const { return listeners_.empty(); }

    void operator()(Args... args) const
    {
        // A listener may destroy the event, so this is a copy.
        const List<Callback<Args...>> listeners = listeners_;
        bool anyDead = false;
        for (const Callback<Args...>& listener : listeners) {
            anyDead |= !listener.live();
            guard("an event's listener", [&] { listener(args...); });
        }
        if (anyDead)
            listeners.removeIf([](const Callback<Args...>& listener) { return !listener.live(); });
    }

private:
    List<Callback<Args...>> listeners_;
};

}
