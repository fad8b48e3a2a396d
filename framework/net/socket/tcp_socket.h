#pragma once

#include "engine/names.h"

// A connection over IPv4 or IPv6 that never lets its caller wait.
class TcpSocket {
public:
    // Returns the addresses of a host as texts, in the resolver's order. This call waits.
    static List<Text> addressesOf(const Text& host);

    TcpSocket(const Text& address, int port);  // begins to connect
    explicit TcpSocket(int accepted);          // takes over an accepted connection
    TcpSocket(const TcpSocket&) = delete;
    ~TcpSocket();

    // Returns whether the connection is made. Throws a Fault if the attempt has failed.
    bool isConnected();
    bool isEnded() const;  // whether receive() has found that the other side sends nothing more
    Bytes receive();       // returns what has arrived
    void send(const Bytes& bytes);  // what can't leave now goes with the next flush()
    void flush();                   // throws a Fault if the bytes can never leave

private:
    int handle_;
    bool isEnded_ = false;
    Bytes unsent_;
};

// Accepts connections, as a server does. The local world and tests use it.
class TcpListener {
public:
    explicit TcpListener(const Text& address, int port = 0);  // port 0 takes a free one
    TcpListener(const TcpListener&) = delete;
    ~TcpListener();

    int port() const;
    std::unique_ptr<TcpSocket> accept();  // null while nobody connects

private:
    int handle_;
};
