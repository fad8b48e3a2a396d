#pragma once

#include <atomic>
#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <typeinfo>
#include <utility>

namespace engine {

// The base of everything that is shared by reference: records, logic objects, nodes, components,
// assets. A copy of an object is another object, with an id and a life of its own.
class Object {
public:
    virtual ~Object();

    // Returns a number that no other object has or had in this run. It is given when it is first
    // read.
    int32_t instanceId() const;

    // Whether the copy of a template may refer to this object. True for nodes, components and
    // assets; records and logic objects stay with their owner.
    virtual bool linkedByCopies() const { return false; }

    // True once a scene object was destroyed or an asset unloaded. Its memory stays as long as
    // somebody refers to it.
    bool dead() const { return count_.load(std::memory_order_relaxed) & deadBit; }

protected:
    Object() = default;
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }

    void die() { count_.fetch_or(deadBit, std::memory_order_relaxed); }

private:
    template<class T>
    friend class Ref;
    friend class Lifecycle;

    void retain() const { count_.fetch_add(1, std::memory_order_relaxed); }
    void release() const
    {
        // If this is the only reference, the count needs no atomic change.
        if ((count_.load(std::memory_order_acquire) & ~deadBit) == 1 ||
            (count_.fetch_sub(1, std::memory_order_acq_rel) & ~deadBit) == 1) {
            // A reference made in the object's destructor tests as none and doesn't delete it
            // again.
            count_.store(deadBit | 1, std::memory_order_relaxed);
            delete this;
        }
    }

    static constexpr uint32_t deadBit = 1u << 31;
    mutable std::atomic<uint32_t> count_ = 1;  // counts the reference that make() returns
    mutable std::atomic<int32_t> id_ = 0;
};

std::string typeName(const std::type_info& type);  // as written in the code, without "engine::"
// Returns whether the object is of a class or derives from it. The class is given by the type of a
// pointer to it, because it may be incomplete here.
bool isKindOf(const Object& object, const std::type_info& pointerToWanted);

[[noreturn]] void throwNone(const std::type_info& wanted);

// The one kind of reference. It keeps its object in memory and sees a scene object die: from then
// on it tests as none. Reaching through a none reference throws a NoneFault. T may be incomplete
// where a Ref is only declared, held or dropped, and may be an interface outside Object.
template<class T>
class [[gnu::may_alias]] Ref {  // containers keep references to all classes as one type
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) { retain(); }
    Ref(const Ref& other) : object_(other.object_) { retain(); }
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template<class U>
        requires(!std::same_as<U, T> && (std::same_as<T, Object> || std::convertible_to<U*, T*>))
    Ref(const Ref<U>& other) : object_(other.object_)
    {
        retain();
    }
    ~Ref() { release(); }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(object_, other.object_);
        return *this;
    }

    explicit operator bool() const { return object_ && !object_->dead(); }

    T* operator->() const
    {
        if (!*this) [[unlikely]]
            throwNone(typeid(T));
        return target();
    }
    T& operator*() const { return *operator->(); }

    // Returns the object, or a null pointer if the reference tests as none.
    T* get() const { return *this ? target() : nullptr; }

    // Returns a reference to the object as a U, or none if it is no U.
    template<class U>
    Ref<U> as() const
    {
        Ref<U> result;
        if (*this && isKindOf(*object_, typeid(std::remove_const_t<U>*))) {
            result.object_ = object_;
            result.retain();
        }
        return result;
    }

    // Returns whether nobody else refers to the object.
    bool isLast() const
    {
        return object_ && (object_->count_.load(std::memory_order_acquire) & ~Object::deadBit) == 1;
    }

    // Takes over the reference that a new object already counts.
    static Ref adopt(T* fresh)
    {
        Ref result;
        result.object_ = fresh;
        return result;
    }

    // Two references are equal if they refer to the same object, or if both test as none.
    template<class U>
    bool operator==(const Ref<U>& other) const
    {
        return alive() == other.alive();
    }
    bool operator==(const T* other) const { return alive() == other; }
    bool operator==(std::nullptr_t) const { return !*this; }
    auto operator<=>(const Ref& other) const { return alive() <=> other.alive(); }

private:
    template<class U>
    friend class Ref;
    friend struct std::hash<Ref>;

    const Object* alive() const { return *this ? object_ : nullptr; }
    T* target() const
    {
        if constexpr (std::derived_from<T, Object>)
            return static_cast<T*>(object_);
        else
            return dynamic_cast<T*>(object_);
    }
    void retain() const
    {
        if (object_)
            object_->retain();
    }
    void release() const
    {
        if (object_)
            object_->release();
    }

    Object* object_ = nullptr;
};

template<class T, class... Args>
Ref<T> make(Args&&... args)
{
    return Ref<T>::adopt(new T(std::forward<Args>(args)...));
}

}

template<class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const noexcept
    {
        return std::hash<const void*>()(ref.alive());
    }
};
