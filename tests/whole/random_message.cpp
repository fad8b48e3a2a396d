/*
 * Writes protobuf messages with random content. payload goes through the fields of a type, asks
 * repeats how often to write each, and calls itself for messages within messages. All draws come
 * from one seeded generator, so the same seed, tables and order of calls give the same bytes.
 */
#include "tests/whole/random_message.h"

#include "config/json_db.h"

#include <protozero/pbf_writer.hpp>

RandomMessages::RandomMessages(uint32_t seed) : random_(seed)
{
    const auto learn = [&]<class Key, class Row>(const Map<Key, Row>& table) {
        // Tables with other keys are passed over at compile time. The tables must be loaded by now
        // and hold at least one id, because number() takes a remainder by the count of ids.
        if constexpr (std::same_as<Key, int32_t>)
            for (const int32_t key : table.keys())
                knownIds_.push_back(key);
    };
    learn(JsonDB::itemdefDBDict);
    learn(JsonDB::system_openDBDict);
    learn(JsonDB::mondefDBDict);
    learn(JsonDB::npcdefDBDict);
    learn(JsonDB::skilldefDBDict);
}

Bytes RandomMessages::payload(const protocol::MessageType& type, int depth)
{
    using enum protocol::Kind;
    std::string bytes;
    protozero::pbf_writer out(bytes);
    for (const protocol::Field& field : type.fields)
        for (size_t left = repeats(field, depth); left > 0; --left)
            switch (field.kind) {
            // The divisor is 0 to 3: 5 / 2 gives 2.5, while a divisor of 0 gives infinity, or NaN
            // for 0 / 0.
            case Float: out.add_float(field.number, float(number()) / float(below(4))); break;
            case Double: out.add_double(field.number, double(number()) / double(below(4))); break;
            case Enum: out.add_enum(field.number, int32_t(below(size_t(field.enumSize)))); break;
            case Text: out.add_string(field.number, text()); break;
            case Message:
            case Record: {
                // On the wire, a nested message is a length and its bytes, just like a string.
                const Bytes inner = payload(*field.message, depth + 1);
                out.add_string(field.number, std::string(inner.begin(), inner.end()));
                break;
            }
            default: out.add_int64(field.number, number());
            }
    return {bytes.begin(), bytes.end()};
}

size_t RandomMessages::repeats(const protocol::Field& field, int depth)
{
    constexpr int deepest = 4;
    constexpr size_t lengths[] = {0, 1, 1, 2, 3, 7, 120};
    // Messages at depth 5 stay empty, which ends the recursion even for types that contain
    // themselves.
    if (depth > deepest || field.shape > protocol::Shape::List)
        return 0;
    // Only lists of the outermost message can have 120 entries. Nested ones have 3 at most, or the
    // size would multiply with each level. Below, a single field is left out one time in ten.
    if (field.shape == protocol::Shape::List)
        return depth == 0 ? lengths[below(std::size(lengths))] : below(4);
    return below(10) > 0;
}

int64_t RandomMessages::number()
{
    constexpr int64_t edges[] = {0, 0, -1, -77, 987654, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN};
    switch (below(3)) {
    case 0: return edges[below(std::size(edges))];
    case 1: return knownIds_[below(knownIds_.size())];
    default: return int64_t(below(6));
    }
}

Text RandomMessages::text()
{
    // The byte 0xff never occurs in valid UTF-8, so texts with it are malformed.
    constexpr const char* pieces[] = {"0",  "-1", "4001;3", "99999999999", "|",        ";",
                                      "#",  "_",  "{0}",    "{9}",         "[ff0000]", "[-]",
                                      "%s", "\n", "你好",   "\xff"};
    constexpr size_t lengths[] = {0, 1, 1, 2, 5, 200};
    Text text;
    for (size_t left = lengths[below(std::size(lengths))]; left > 0; --left)
        text += pieces[below(std::size(pieces))];
    return text;
}
