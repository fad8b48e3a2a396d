#pragma once

#include "net/socket/byte_array.h"

#include <tuple>

// Reads lists of records out of messages. Each source file that uses this says which fields of a
// record its messages carry, in their order. It does so by a function in the record's namespace:
//
//     static auto wireFields(InterGroup& group) { return std::tie(group.m_groupId, ...); }
//
// The function is static, because another file may read the same record with other fields.

template<class Record>
static void readRecord(InterMsg::ByteArray& msg, Record& record)
{
    std::apply([&](auto&... fields) { msg.read(fields...); }, wireFields(record));
}

template<class T>
static constexpr int32_t leastWireSize = std::same_as<T, Text> ? 1 : sizeof(T);
template<class... Fields>
static constexpr int32_t leastWireSize<std::tuple<Fields&...>> = (... + leastWireSize<Fields>);

// Reads a count, then so many records.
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

// Reads a count, then so many numbers or texts.
template<class T>
static List<T> readValues(InterMsg::ByteArray& msg)
{
    List<T> values;
    for (int32_t left = msg.readCount(leastWireSize<T>); left > 0; --left)
        values.add(msg.read<T>());
    return values;
}
