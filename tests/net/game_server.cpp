/*
 * A small server for tests that takes one client at a time and never waits for it: its sockets
 * don't block, so callers ask again until something is there. It keeps the received bytes until a
 * request is complete, then undoes the word order and the masks. Frames to the client are masked
 * too, but their words stay in order.
 */
#include "tests/net/game_server.h"

#include "core/deployment.h"
#include "net/frames.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

using InterMsg::ByteArray;

GameServer::GameServer(const Text& address)
{
    sockaddr_in6 v6{.sin6_family = AF_INET6};
    sockaddr_in v4{.sin_family = AF_INET};
    // IPv6 is tried first, and just a text that fails there is read as IPv4.
    const bool isV6 = inet_pton(AF_INET6, address.c_str(), &v6.sin6_addr) == 1;
    if (!isV6 && inet_pton(AF_INET, address.c_str(), &v4.sin_addr) != 1)
        throw Fault(address + " is no address");
    auto* place = isV6 ? reinterpret_cast<sockaddr*>(&v6) : reinterpret_cast<sockaddr*>(&v4);
    socklen_t size = isV6 ? sizeof(v6) : sizeof(v4);
    listener_ = socket(place->sa_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (bind(listener_, place, size) != 0 || listen(listener_, 4) != 0)
        throw Fault("no server on " + address);
    // No port was set before bind, so the system chose one, and it must be asked for here.
    getsockname(listener_, place, &size);
    port_ = ntohs(isV6 ? v6.sin6_port : v4.sin_port);
}

GameServer::~GameServer()
{
    disconnect();
    close(listener_);
}

bool GameServer::hasClient()
{
    if (client_ < 0)
        client_ = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    return client_ >= 0;
}

void GameServer::disconnect()
{
    if (client_ >= 0)
        close(client_);
    client_ = -1;
    // Half a request of the old client must not become the start of the next one's.
    received_.clear();
}

void GameServer::send(const Bytes& bytes)
{
    size_t sent = 0;
    while (hasClient() && sent < bytes.size()) {
        const ssize_t size =
            ::send(client_, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        // A full buffer gives EAGAIN and is tried again. MSG_NOSIGNAL turns a closed connection
        // into an error here instead of a signal that ends the process.
        if (size < 0 && errno != EAGAIN)
            throw Fault("the client is gone");
        sent += size_t(std::max<ssize_t>(size, 0));
    }
}

Bytes GameServer::frame(const Bytes& messages)
{
    const size_t length = messages.size() + frames::headerSize;
    const uint32_t header = uint32_t(length) ^ deployment().frameMasks.header;
    Bytes frame = {0, uint8_t(header), uint8_t(header >> 8), 0};
    const size_t tail = messages.size() / 4 * 4;
    // Of nine bytes, byte 5 takes the second byte of mask word 1, and byte 8 is the tail and takes
    // tail mask 0.
    for (size_t i = 0; i < messages.size(); ++i)
        frame.push_back(messages[i] ^
                        (i < tail ? uint8_t(deployment().frameMasks.word[i / 4 % 4] >> i % 4 * 8)
                                  : deployment().frameMasks.tail[i - tail]));
    return frame;
}

std::optional<GameServer::Request> GameServer::next()
{
    if (!hasClient())
        return {};
    std::array<uint8_t, 4096> part;
    for (ssize_t size; (size = recv(client_, part.data(), part.size(), 0)) > 0;)
        received_.insert(received_.end(), part.begin(), part.begin() + size);
    if (received_.size() < frames::headerSize)
        return {};
    const size_t length =
        size_t(received_[1] | received_[2] << 8) ^ (deployment().frameMasks.header & 0xffff);
    // The bytes stay in received_, so a later call goes on from here.
    if (received_.size() < length)
        return {};

    Bytes request(received_.begin() + frames::headerSize, received_.begin() + ptrdiff_t(length));
    received_.erase(received_.begin(), received_.begin() + ptrdiff_t(length));
    const size_t words = request.size() / 4;
    // Three words 3 2 1 become 1 2 3, with the middle one untouched. This comes before the masks,
    // which go by the place in the restored order.
    for (size_t i = 0; i < words / 2; ++i)  // the last word came first
        std::swap_ranges(request.begin() + ptrdiff_t(4 * i), request.begin() + ptrdiff_t(4 * i + 4),
                         request.begin() + ptrdiff_t(4 * (words - i - 1)));
    // The tail masks run backwards here, unlike in frame(): of eleven bytes, byte 8 takes mask 2
    // and byte 10 mask 0.
    for (size_t i = 0; i < request.size(); ++i)
        request[i] ^= i < 4 * words ? uint8_t(deployment().frameMasks.word[i / 4 % 4] >> i % 4 * 8)
                                    : deployment().frameMasks.tail[request.size() - i - 1];
    const auto fields = make<ByteArray>(std::move(request));
    // Reading the id leaves the fields at the first argument.
    const int32_t id = fields->readShort();
    return Request{id, fields};
}
