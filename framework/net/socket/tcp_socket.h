#pragma once

#include "engine/names.h"

// A connection over IPv4 or IPv6 that never lets its caller wait.
class TcpSocket {
public:
    // The addresses of a host in the resolver's order, as texts. This one waits.
    static List<Text> addressesOf(const Text& host);

    TcpSocket(const Text& address, int port);  // begins to connect
    explicit TcpSocket(int accepted);          // takes over the handle
    TcpSocket(const TcpSocket&) = delete;
    ~TcpSocket();

    // Whether the attempt has ended; a Fault if without success.
    bool isConnected();
    bool isEnded() const;           // a receive() found that the other side sends nothing more
    Bytes receive();                // what has arrived
    void send(const Bytes& bytes);  // what doesn't leave now goes with the next flush()
    void flush();                   // a Fault for bytes that can never leave

private:
    int handle_;
    bool isEnded_ = false;
    Bytes unsent_;
};

// The server's end, for the local world and for tests.
class TcpListener {
public:
    explicit TcpListener(const Text& address, int port = 0);  // 0 takes a free one
    TcpListener(const TcpListener&) = delete;
    ~TcpListener();

    int port() const;
    std::unique_ptr<TcpSocket> accept();  // null while nobody connects

private:
    int handle_;
};
