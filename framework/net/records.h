#pragma once

#include "net/socket/byte_array.h"

#include <tuple>

// Reads lists out of messages. A file says which fields of a record travel in its messages, and in
// which order, in the record's own namespace:
//
//     static auto wireFields(InterGroup& group) { return std::tie(group.m_groupId, ...); }
//
// These are static because another file may read the same record in another form.

template<class Record>
static void readRecord(InterMsg::ByteArray& msg, Record& record)
{
    std::apply([&](auto&... fields) { msg.read(fields...); }, wireFields(record));
}

template<class T>
static constexpr int32_t leastWireSize = std::same_as<T, Text> ? 1 : sizeof(T);
template<class... Fields>
static constexpr int32_t leastWireSize<std::tuple<Fields&...>> = (... + leastWireSize<Fields>);

// A count and so many records.
template<class Record>
static List<Ref<Record>> readRecords(InterMsg::ByteArray& msg)
{
    List<Ref<Record>> records;
    using Fields = decltype(wireFields(std::declval<Record&>()));
    for (int32_t left = msg.readCount(leastWireSize<Fields>); left > 0; --left) {
        records.add(make<Record>());
        readRecord(msg, *records.back());
    }
    return records;
}

// A count and so many numbers or texts.
template<class T>
static List<T> readValues(InterMsg::ByteArray& msg)
{
    List<T> values;
    for (int32_t left = msg.readCount(leastWireSize<T>); left > 0; --left)
        values.add(msg.read<T>());
    return values;
}
