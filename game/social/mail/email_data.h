#pragma once

#include "engine/names.h"

// A mail as the server lists it.
struct EmailData : Object {
    static constexpr int32_t unread = 0, read = 1, taken = 2;  // its states
    static constexpr int32_t plain = 0, withItems = 1;         // its types
    static constexpr int32_t all = -1;                         // in the place of an index

    int32_t CompareTo(const Value& other) const;  // the newest first
    Text ToString() const;

    int32_t Index = 0, State = unread, Time = 0, Type = plain;
    Text Title, Content, Event;
};
