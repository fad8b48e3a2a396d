#pragma once

#include "protocol/reader.h"
#include "protocol/writer.h"

// Turns messages into the payloads of the game server's feature channel, and back. Each class of
// messages has a key, which never leaves the program.
class ModelSerializer : public engine::Object {
public:
    // Returns the payload of a message or of a text. Requests without fields send an empty text.
    engine::Bytes write(const engine::Value& root) const;
    template<class T>
    engine::Ref<T> read(std::span<const uint8_t> payload) const
    {
        auto message = engine::make<T>();
        protocol::Reader(payload).read(message.get(), T::messageType);
        return message;
    }

    // Returns the key of a message or an enumeration, or -1 for any other type. A class that is
    // derived from a message has no key.
    int32_t GetKeyImpl(const std::type_info& type) const;
    // For a key without a class, Serialize() writes nothing and Deserialize() returns none.
    void Serialize(int32_t key, const engine::Value& object, protocol::Writer& writer) const;
    // Reads into the given object, or into a new one if there is none.
    engine::Value Deserialize(int32_t key, const engine::Value& object,
                              protocol::Reader& reader) const;
};
