#pragma once

#include "engine/base/fault.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <list>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

using Text = std::string;  // UTF-8
using Bytes = std::vector<uint8_t>;

[[noreturn]] void throwRange(int64_t index, size_t size);
[[noreturn]] void throwKey(const char* problem);

// The handle to the shared items of a List or a Map. Assignment shares them, clone() copies them.
// They get memory only when the container is first filled or shared, so an empty one costs nothing.
template<class Body>
class SharedBody {
public:
    SharedBody() = default;
    SharedBody(std::nullptr_t) : body_(noneBody()) {}
    SharedBody(const SharedBody& other) : body_(other.shared()) {}
    SharedBody(SharedBody&& other) noexcept : body_(std::exchange(other.body_, nullptr)) {}
    ~SharedBody() { release(); }
    SharedBody& operator=(SharedBody other) noexcept
    {
        std::swap(body_, other.body_);
        return *this;
    }

    // False for a container made from nullptr, which is none. A default one is empty, but not none.
    explicit operator bool() const { return body_ != noneBody(); }
    bool operator==(std::nullptr_t) const { return body_ == noneBody(); }
    // Whether both share the same items.
    bool operator==(const SharedBody& other) const { return body_ == other.body_; }

protected:
    struct Counted : Body {
        std::atomic<uint32_t> count = 1;
    };

    const Body* peek() const { return isFilled() ? body_ : nullptr; }
    Body& body() const
    {
        if (!body_)
            body_ = new Counted;
        if (body_ == noneBody())
            throw NoneFault("a list or map was none");
        return *body_;
    }

private:
    static Counted* noneBody() { return reinterpret_cast<Counted*>(alignof(Counted)); }
    bool isFilled() const { return body_ && body_ != noneBody(); }
    Counted* shared() const
    {
        if (!body_)
            body_ = new Counted;
        if (isFilled())
            body_->count.fetch_add(1, std::memory_order_relaxed);
        return body_;
    }
    void release()
    {
        if (isFilled() && body_->count.fetch_sub(1, std::memory_order_acq_rel) == 1)
            delete body_;
    }

    mutable Counted* body_ = nullptr;
};

class Object;
template<class T>
class Ref;

// The type that a container stores for an item of type T. Both look the same in memory. References
// to all classes are stored as one type, so that the compiler makes their containers once and not
// for every class.
template<class T>
struct Kept {
    using Type = T;
};
template<class T>
struct Kept<Ref<T>> {
    using Type = Ref<Object>;
};
template<>
struct Kept<bool> {
    struct Type {  // std::vector<bool> can't give references to its items
        bool value = false;
    };
};

// Items that stay in place while a loop walks them. A change made meanwhile goes to a fresh copy,
// and the loop goes on with the items as they were.
template<class Item>
struct Walkable {
    std::vector<Item> items;

    std::vector<Item>& forChange()
    {
        if (walked) {
            std::vector<Item> fresh = items;
            retired.reset(new Retired{std::exchange(items, std::move(fresh)), std::move(retired)});
            walked = false;
        }
        return items;
    }
    void beginWalk()
    {
        ++walkers;
        walked = true;
    }
    void endWalk()
    {
        if (--walkers == 0) {
            walked = false;
            retired.reset();
        }
    }

private:
    struct Retired {
        std::vector<Item> items;
        std::unique_ptr<Retired> next;
    };
    std::unique_ptr<Retired> retired;  // the old items that loops still walk
    uint32_t walkers = 0;
    bool walked = false;
};

// A loop over the items that were there when it began. It keeps the container's items in memory
// meanwhile.
template<class Handle, class Item, class Kept>
class Walk {
public:
    Walk(const Handle& handle, const Walkable<Kept>* walkable)
        : handle_(handle), walkable_(const_cast<Walkable<Kept>*>(walkable))
    {
        if (walkable_) {
            walkable_->beginWalk();
            at_ = reinterpret_cast<Item*>(walkable_->items.data());
            end_ = at_ + walkable_->items.size();
            skipRemoved();
        }
    }
    Walk(const Walk&) = delete;
    ~Walk()
    {
        if (walkable_)
            walkable_->endWalk();
    }
    Item& operator*() const { return *at_; }
    Walk& operator++()
    {
        ++at_;
        skipRemoved();
        return *this;
    }
    bool operator==(std::nullptr_t) const { return at_ == end_; }

private:
    void skipRemoved()
    {
        if constexpr (requires { at_->removed; })
            while (at_ != end_ && at_->removed)
                ++at_;
    }

    Handle handle_;
    Walkable<Kept>* walkable_;
    Item* at_ = nullptr;
    Item* end_ = nullptr;
};

template<class T>
class List : public SharedBody<Walkable<typename Kept<T>::Type>> {
    using Kept = typename Kept<T>::Type;
    using Base = SharedBody<Walkable<Kept>>;

public:
    using Item = T;

    using Base::Base;
    List() = default;
    List(std::initializer_list<T> items) : List(std::span<const T>(items)) {}
    explicit List(std::span<const T> items)
    {
        this->body().items.assign(kept(items.data()), kept(items.data() + items.size()));
    }

    int size() const { return this->peek() ? int(this->peek()->items.size()) : 0; }
    bool empty() const { return size() == 0; }

    T& operator[](int index) const
    {
        const std::span<T> items = view();
        if (size_t(index) >= items.size()) [[unlikely]]
            throwRange(index, items.size());
        return items[size_t(index)];
    }
    T& front() const { return (*this)[0]; }
    T& back() const { return (*this)[size() - 1]; }

    void add(T item) const { change().push_back(std::move(*kept(&item))); }
    void addAll(const List& others) const
    {
        const List copy = others.clone();  // `others` may be this list
        const std::span<T> items = copy.view();
        change().insert(change().end(), kept(items.data()), kept(items.data() + items.size()));
    }
    void insert(int index, T item) const
    {
        std::vector<Kept>& items = change();
        if (size_t(index) > items.size())
            throwRange(index, items.size());
        items.insert(items.begin() + index, std::move(*kept(&item)));
    }
    void removeAt(int index) const
    {
        std::vector<Kept>& items = change();
        if (size_t(index) >= items.size())
            throwRange(index, items.size());
        items.erase(items.begin() + index);
    }
    bool remove(const T& item) const
    {
        const int index = indexOf(item);
        if (index >= 0)
            removeAt(index);
        return index >= 0;
    }
    template<class Predicate>
    int removeIf(Predicate matches) const
    {
        return int(std::erase_if(change(),
                                 [&](Kept& item) { return matches(reinterpret_cast<T&>(item)); }));
    }
    int indexOf(const T& item) const
    {
        const std::span<T> items = view();
        const auto found = std::ranges::find(items, item);
        return found == items.end() ? -1 : int(found - items.begin());
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }
    void resize(int size, const T& filler = T()) const
    {
        change().resize(size_t(size), *kept(&filler));
    }
    void reserve(int size) const { change().reserve(size_t(size)); }

    // Stable. Scripts may replace the comparison by one that fails or contradicts itself, which
    // does a std::list no harm.
    template<class Less = std::less<>>
    void sort(Less less = {}) const
    {
        const std::span<T> present = view();
        std::list<T> sorted(present.begin(), present.end());
        sorted.sort(std::ref(less));
        std::vector<Kept>& items = change();
        items.clear();
        for (T& item : sorted)
            items.push_back(std::move(*kept(&item)));
    }
    void reverse() const { std::ranges::reverse(change()); }
    void clear() const
    {
        if (!empty())
            change().clear();
    }
    List clone() const { return *this ? List(std::span<const T>(view())) : List(nullptr); }

    // Returns the items for a quick loop, which must neither add nor remove any.
    std::span<T> view() const
    {
        const Walkable<Kept>* body = this->peek();
        return body ? std::span(reinterpret_cast<T*>(const_cast<Kept*>(body->items.data())),
                                body->items.size())
                    : std::span<T>();
    }

    Walk<List, T, Kept> begin() const { return {*this, this->peek()}; }
    std::nullptr_t end() const { return nullptr; }

private:
    static Kept* kept(T* item) { return reinterpret_cast<Kept*>(item); }
    static const Kept* kept(const T* item) { return reinterpret_cast<const Kept*>(item); }
    std::vector<Kept>& change() const { return this->body().forChange(); }
};

template<class K, class V>
struct [[gnu::may_alias]] MapEntry {
    K key;
    V value;
    bool removed = false;
};

// The entries of a Map in the order of their insertion. Once there are more than a few, they are
// found through a hash index.
template<class K, class V>
struct MapBody : Walkable<MapEntry<K, V>> {
    static constexpr size_t unindexedSize = 8;
    std::vector<int32_t> index;  // places in `items`, by open addressing; -1 free, -2 removed
    size_t live = 0;

    int32_t find(const K& key) const
    {
        const auto& entries = this->items;
        if (index.empty()) {
            for (size_t i = 0; i < entries.size(); ++i)
                if (!entries[i].removed && entries[i].key == key)
                    return int32_t(i);
            return -1;
        }
        for (size_t slot = firstSlot(key);; slot = (slot + 1) & (index.size() - 1)) {
            const int32_t i = index[slot];
            if (i == -1)
                return -1;
            if (i >= 0 && entries[size_t(i)].key == key)
                return i;
        }
    }

    V& append(K key, V value)
    {
        auto& entries = this->forChange();
        if (entries.size() >= unindexedSize && (entries.size() + 1) * 2 > index.size())
            rebuild(entries);
        if (!index.empty())
            occupySlot(key, int32_t(entries.size()));
        ++live;
        return entries.emplace_back(MapEntry<K, V>{std::move(key), std::move(value)}).value;
    }

    void erase(int32_t at)
    {
        auto& entries = this->forChange();
        MapEntry<K, V>& entry = entries[size_t(at)];
        if (!index.empty()) {
            size_t slot = firstSlot(entry.key);
            while (index[slot] != at)
                slot = (slot + 1) & (index.size() - 1);
            index[slot] = -2;
        }
        // The old value is destroyed last, because its destructor may read this map.
        [[maybe_unused]] const V last = std::exchange(entry.value, V());
        entry.key = K();
        entry.removed = true;
        if (--live == 0) {
            entries.clear();
            index.clear();
        }
    }

private:
    size_t firstSlot(const K& key) const
    {
        // std::hash gives an integer itself, so the factor spreads the integers over the index.
        const uint64_t hash = uint64_t(std::hash<K>()(key)) * 0x9E3779B97F4A7C15u;
        return size_t(hash >> 32) & (index.size() - 1);
    }
    void occupySlot(const K& key, int32_t at)
    {
        size_t slot = firstSlot(key);
        while (index[slot] >= 0)
            slot = (slot + 1) & (index.size() - 1);
        index[slot] = at;
    }
    void rebuild(std::vector<MapEntry<K, V>>& entries)
    {
        std::erase_if(entries, [](const auto& entry) { return entry.removed; });
        size_t size = 32;
        while (size < (entries.size() + 1) * 4)
            size *= 2;
        index.assign(size, -1);
        for (size_t i = 0; i < entries.size(); ++i)
            occupySlot(entries[i].key, int32_t(i));
    }
};

// A map that is walked in the order of insertion. A replaced value keeps its place. A loop gets
// entries with `key` and `value`.
template<class K, class V>
class Map : public SharedBody<MapBody<K, typename Kept<V>::Type>> {
    using Kept = typename Kept<V>::Type;
    using Base = SharedBody<MapBody<K, Kept>>;
    using Entry = MapEntry<K, V>;

public:
    using Key = K;
    using Item = V;

    using Base::Base;
    Map() = default;
    Map(std::initializer_list<std::pair<K, V>> entries)
    {
        for (const auto& [key, value] : entries)
            set(key, value);
    }

    int size() const { return this->peek() ? int(this->peek()->live) : 0; }
    bool empty() const { return size() == 0; }

    V* find(const K& key) const
    {
        const int32_t at = this->peek() ? this->peek()->find(key) : -1;
        return at < 0 ? nullptr : typed(this->body().items[size_t(at)].value);
    }
    bool has(const K& key) const { return find(key); }
    V& at(const K& key) const
    {
        if (V* value = find(key)) [[likely]]
            return *value;
        throwKey("no such key");
    }
    V get(const K& key, V otherwise = V()) const
    {
        const V* value = find(key);
        return value ? *value : otherwise;
    }
    // Returns the value of the key. A missing key is added with a default value.
    V& operator[](const K& key) const
    {
        V* value = find(key);
        return value ? *value : *typed(this->body().append(key, Kept()));
    }
    void set(K key, V value) const
    {
        if (V* present = find(key))
            std::swap(*present, value);
        else
            append(std::move(key), std::move(value));
    }
    void add(K key, V value) const
    {
        if (find(key))
            throwKey("the key is there already");
        append(std::move(key), std::move(value));
    }
    bool remove(const K& key) const
    {
        const int32_t at = this->peek() ? this->peek()->find(key) : -1;
        if (at >= 0)
            this->body().erase(at);
        return at >= 0;
    }
    void clear() const
    {
        if (!empty()) {
            MapBody<K, Kept>& body = this->body();
            body.index.clear();
            body.live = 0;
            [[maybe_unused]] const auto last = std::exchange(body.forChange(), {});
        }
    }
    List<K> keys() const
    {
        List<K> result;
        for (const Entry& entry : *this)
            result.add(entry.key);
        return result;
    }
    List<V> values() const
    {
        List<V> result;
        for (const Entry& entry : *this)
            result.add(entry.value);
        return result;
    }
    Map clone() const
    {
        if (!*this)
            return nullptr;
        Map copy;
        for (const Entry& entry : *this)
            copy.append(entry.key, entry.value);
        return copy;
    }

    Walk<Map, Entry, MapEntry<K, Kept>> begin() const { return {*this, this->peek()}; }
    std::nullptr_t end() const { return nullptr; }

private:
    static V* typed(Kept& value) { return reinterpret_cast<V*>(&value); }
    void append(K key, V value) const
    {
        this->body().append(std::move(key), std::move(reinterpret_cast<Kept&>(value)));
    }
};

}
