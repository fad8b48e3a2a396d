#pragma once

#include "engine/base/callback.h"
#include "net/client_state.h"
#include "net/socket/byte_array.h"

class BQSocket;

using InterMsg::ByteArray;

// Sends requests to the game server and events to the bus.
class ClientConnection : public ClientState {
public:
    // Sends a request: its id, then its fields, each as wide as its type; texts end with a zero.
    // Without a connection the request is dropped.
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
    void SendMsgCatch();  // tells the game that sending has failed
    static void writeString(const Ref<ByteArray>& message, const Text& text);
    static Text readString(const Ref<ByteArray>& message);

    // All events of this client go through here: the event's id, its parameter, and whether it is
    // delivered at once instead of in the next frame.
    using DispatchMsgCb = Callback<int32_t, Value, bool>;
    Event<int32_t, Value, bool> fdispatchmsg;
    void dispatchMsg(int32_t id, const Value& param = {}, bool executeRightNow = false);

    uint32_t getcurtime();  // milliseconds since the character entered the game

    void SetSocket(const Ref<BQSocket>& connection);

protected:
    Ref<BQSocket> socket;
    uint32_t startdt = 0;  // when the character entered the game, as Clock::milliseconds()
};
