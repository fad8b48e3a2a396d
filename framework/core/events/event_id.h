#pragma once

#include "engine/base/value.h"

// The name of an event: a number (a message of the server, an entry of LocalMsgType) or a text such
// as "ChatPanel_SendMsg". Both are compared as a number, a text as its hash.
class EventId {
public:
    template<class T>
        requires(std::integral<T> || std::is_enum_v<T>)
    constexpr EventId(T number) : key_(uint32_t(int32_t(number)))
    {
        if constexpr (std::integral<T>)
            if (!std::in_range<int32_t>(number))
                throw engine::KindFault("an event's number has 32 bits");
    }
    template<size_t size>
    consteval EventId(const char (&name)[size]) : key_(keyOf({name, size - 1})), name_(name)
    {
    }
    template<class T>
        requires(std::convertible_to<T, std::string_view> && !std::is_array_v<T>)
    EventId(const T& name) : key_(keyOf(name)), name_(kept(name))
    {
    }
    static EventId fromValue(const engine::Value& value);
    engine::Value toValue() const;  // the number or the text
    // The event of one reply from a feature of the server. Its parameter is the reply's payload.
    static constexpr EventId ofReply(int32_t window, int32_t talk)
    {
        EventId id(talk);
        id.key_ |= uint64_t(uint32_t(window) & 0x3fffffff) << 32 | 1ull << 62;
        return id;
    }

    constexpr bool isReply() const { return key_ >> 62 == 1; }
    constexpr int32_t window() const { return int32_t(key_ >> 30) >> 2; }
    constexpr int32_t talk() const { return int32_t(key_); }

    constexpr bool operator==(const EventId& other) const { return key_ == other.key_; }
    constexpr uint64_t key() const { return key_; }

private:
    static constexpr uint64_t keyOf(std::string_view name)
    {
        uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
        for (const char c : name)
            hash = (hash ^ uint8_t(c)) * 0x100000001b3;
        return hash | 1ull << 63;
    }

    static const char* kept(std::string_view name);  // returns a copy that stays

    uint64_t key_;
    const char* name_ = nullptr;
};

template<>
struct std::hash<EventId> {
    size_t operator()(EventId id) const { return id.key(); }
};
