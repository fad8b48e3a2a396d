#pragma once

#include "protocol/message_type.h"

#include <random>

// Makes what a careless or hostile server might send: messages as the schema declares them, with
// zero, negative and huge numbers, known and unknown ids, empty and long lists and texts.
class RandomMessages {
public:
    explicit RandomMessages(uint32_t seed);

    engine::Bytes payload(const protocol::MessageType& type, int depth = 0);
    engine::Text text();
    size_t below(size_t count) { return random_() % count; }

private:
    int64_t number();
    size_t repeats(const protocol::Field& field, int depth);

    std::mt19937 random_;
    std::vector<int32_t> knownIds_;
};
