#pragma once

#include "core/events/event_handler.h"
#include "net/socket/frames.h"
#include "net/socket/tcp_socket.h"

#include <future>
#include <queue>

class InterClient;

// The one connection to the game server, for one session. It tells its state by the event
// cResConnetSta, which the client sends too: 0 for a connection, 1 for none, 2 if the server sends
// nothing or nothing readable, 3 if sending has failed.
class BQSocket : public Component, public Listener {
public:
    // If a host has several addresses, they are tried one after the other.
    void OnStartConnect_Click(const Text& host, int32_t port);
    bool IsCorrectIP(const Text& text);
    List<Text> GetSocketIPArray(const Text& host);
    void InitSocket(const Text& address, int32_t port);
    void InitSocket(const Text& host, int32_t port, const List<Text>& addresses);
    void ConnectNextIp();
    void connectCallback(bool isConnected);  // an attempt has ended

    bool Connected() const;
    Bytes ReadBytes();
    void WriteBytes(const Bytes& payload);
    void QueueRev();
    // Returns the content of the oldest frame that has come, or none.
    Ref<InterMsg::ByteArray> takeMessage();
    void Close();
    // Ends the connection together with its client, if `which` is that client or nothing.
    void DestoryToEnd(const Value& which);

    Ref<InterClient> client;

protected:
    int frameOrder() const override { return -400; }
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    void onDestroy() override;

private:
    void beginConnect(const Text& address);
    void reportFailure();
    void takeAddresses();
    void awaitConnection();
    void exchange();

    std::unique_ptr<TcpSocket> mSock;
    bool _connected = false;
    frames::Reader received_;
    std::queue<Ref<InterMsg::ByteArray>> msgBuffer;
    Fresh<std::future<List<Text>>> lookup_;
    List<Text> ipAddressArray;
    int32_t ipIndex = -1;
    int32_t port = 0;
    bool isDomainName = false;
};
