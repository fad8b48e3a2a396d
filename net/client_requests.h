#pragma once

#include "net/byte_array.h"
#include "net/client_state.h"

class BQSocket;

using InterMsg::ByteArray;

// What features ask of the game server: one method a message. A request leaves at once, or is
// dropped where there is no connection.
class ClientRequests : public ClientState {
public:
    // A request is its id, then its fields, each as wide as its type here; texts end with a zero.
    template<class... Fields>
    void send(int32_t id, const Fields&... fields)
    {
        const Ref<ByteArray> message = BuildBA(id);
        message->write(fields...);
        SendMsg(message);
    }
    Ref<ByteArray> BuildBA(int32_t id);
    static Ref<ByteArray> BuildByteArray(int32_t id);
    void SendMsg(const Ref<ByteArray>& message);
    void SendByteArrayMsg(const Ref<ByteArray>& message);
    void SendMsgCatch();
    static void writeString(const Ref<ByteArray>& message, const Text& text);
    static Text readString(const Ref<ByteArray>& message);

    uint32_t getcurtime();  // milliseconds since the character entered the game

    void SetSocket(const Ref<BQSocket>& connection);

protected:
    Ref<BQSocket> socket;
    uint32_t startdt = 0;  // when the character entered the game, in milliseconds of the run
};
