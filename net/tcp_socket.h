#pragma once

#include "engine/names.h"

// A connection over IPv4 or IPv6 that never lets its caller wait.
class TcpSocket {
public:
    // The addresses of a host in the resolver's order, as texts. This one waits.
    static List<Text> addressesOf(const Text& host);

    TcpSocket(const Text& address, int port);  // begins to connect
    TcpSocket(const TcpSocket&) = delete;
    ~TcpSocket();

    // Whether the attempt has ended; a Fault if without success.
    bool isConnected();
    Bytes receive();                // what has arrived
    void send(const Bytes& bytes);  // what doesn't leave now goes with the next flush()
    void flush();                   // a Fault once the other side is gone

private:
    int handle_;
    bool isEnded_ = false;  // the other side sends nothing more
    Bytes unsent_;
};
