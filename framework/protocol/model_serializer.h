#pragma once

#include "protocol/reader.h"
#include "protocol/writer.h"

// Turns messages into the payloads of the game server's feature channel, and back. Each class of
// messages has a key, which never leaves the program.
class ModelSerializer : public engine::Object {
public:
    // A whole payload, of a message or of a text: requests without fields send the empty text.
    engine::Bytes write(const engine::Value& root) const;
    template<class T>
    engine::Ref<T> read(std::span<const uint8_t> payload) const
    {
        auto message = engine::make<T>();
        protocol::Reader(payload).read(message.get(), T::messageType);
        return message;
    }

    // -1 for what is no message; classes derived from a message are none.
    int32_t GetKeyImpl(const std::type_info& type) const;
    // Nothing is written, and none is read, for a key without a class.
    void Serialize(int32_t key, const engine::Value& object, protocol::Writer& writer) const;
    // Into the given object, or a new one.
    engine::Value Deserialize(int32_t key, const engine::Value& object,
                              protocol::Reader& reader) const;
};
