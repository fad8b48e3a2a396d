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

    // Unique for the run and never used again; given at the first reading.
    int32_t instanceId() const;

    // True for what belongs to a scene or its resources: copies of a template refer to it, or to
    // its own copy, while records and logic objects stay with their owner.
    virtual bool linkedByCopies() const { return false; }

    // True once a scene object was destroyed; its memory stays as long as somebody refers to it.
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
        // The only one who holds it needs no atomic change.
        if ((count_.load(std::memory_order_acquire) & ~deadBit) == 1 ||
            (count_.fetch_sub(1, std::memory_order_acq_rel) & ~deadBit) == 1) {
            // A reference made in its destructor tests as none and doesn't delete it again.
            count_.store(deadBit | 1, std::memory_order_relaxed);
            delete this;
        }
    }

    static constexpr uint32_t deadBit = 1u << 31;
    mutable std::atomic<uint32_t> count_ = 1;  // its maker's own, which make() takes over
    mutable std::atomic<int32_t> id_ = 0;
};

std::string typeName(const std::type_info& type);  // as written in the code, without "engine::"
// Whether the object is of a class, which is told by the type of a pointer to it, because it may be
// incomplete here.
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

    // The object, or a null pointer where the reference tests as none.
    T* get() const { return *this ? target() : nullptr; }

    // The same object as another class; none if it is not one.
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

    // Whether nobody else refers to the object.
    bool isLast() const
    {
        return object_ && (object_->count_.load(std::memory_order_acquire) & ~Object::deadBit) == 1;
    }

    // Takes over the reference that a new object is born with.
    static Ref adopt(T* fresh)
    {
        Ref result;
        result.object_ = fresh;
        return result;
    }

    // Identity; all references that test as none are equal.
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
