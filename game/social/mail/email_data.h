#pragma once

#include "engine/names.h"

// A mail as the server lists it.
struct EmailData : Object {
    static constexpr int32_t unread = 0, read = 1, taken = 2;  // the states of a mail
    static constexpr int32_t plain = 0, withItems = 1;         // the types of a mail
    static constexpr int32_t all = -1;  // stands for all mails, in the place of an index

    int32_t CompareTo(const Value& other) const;  // sorts the newest mail first
    Text ToString() const;

    int32_t Index = 0, State = unread, Time = 0, Type = plain;
    Text Title, Content, Event;
};
