/*
 * Carries bytes over a non-blocking socket, so the caller has to keep asking. After construction
 * it calls isConnected() until that is true, then receive() and flush() again and again. What
 * send() can't hand to the system waits in unsent_ in its order. Once receive() has set isEnded_,
 * a flush() with bytes left fails.
 */
#include "net/tcp_socket.h"

#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <system_error>

using Addresses = std::unique_ptr<addrinfo, void (*)(addrinfo*)>;

static Addresses resolve(const Text& host, const Text& port, int flags)
{
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = flags;
    addrinfo* found = nullptr;
    if (const int problem = getaddrinfo(host.c_str(), port.c_str(), &wanted, &found))
        throw Fault(host + ": " + gai_strerror(problem));
    return {found, freeaddrinfo};
}

[[noreturn]] static void fail(int problem)
{
    throw Fault(std::generic_category().message(problem));
}

List<Text> TcpSocket::addressesOf(const Text& host)
{
    const Addresses found = resolve(host, "", 0);
    List<Text> addresses;
    for (const addrinfo* one = found.get(); one; one = one->ai_next) {
        std::array<char, NI_MAXHOST> text;
        if (getnameinfo(one->ai_addr, one->ai_addrlen, text.data(), text.size(), nullptr, 0,
                        NI_NUMERICHOST) == 0)
            addresses.add(text.data());
    }
    return addresses;
}

TcpSocket::TcpSocket(const Text& address, int port)
{
    // AI_NUMERICHOST keeps the resolver from asking the network, so a host name is a Fault here.
    // Names go through addressesOf() first.
    const Addresses target = resolve(address, std::to_string(port), AI_NUMERICHOST);
    handle_ = socket(target->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (handle_ < 0)
        fail(errno);
    const int atOnce = 1;
    setsockopt(handle_, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof(atOnce));
    if (connect(handle_, target->ai_addr, target->ai_addrlen) != 0 && errno != EINPROGRESS) {
        // close() may change errno, so it is kept first. The destructor doesn't run for a
        // constructor that throws, hence the close() here.
        const int problem = errno;
        close(handle_);
        fail(problem);
    }
}

TcpSocket::~TcpSocket()
{
    close(handle_);
}

bool TcpSocket::isConnected()
{
    // A timeout of 0 makes poll() return at once. A failed attempt counts as ready too, and
    // SO_ERROR then tells it from a success.
    pollfd state{handle_, POLLOUT, 0};
    if (poll(&state, 1, 0) == 0)
        return false;
    int problem = 0;
    socklen_t size = sizeof(problem);
    getsockopt(handle_, SOL_SOCKET, SO_ERROR, &problem, &size);
    if (problem != 0)
        fail(problem);
    return true;
}

Bytes TcpSocket::receive()
{
    int waiting = 0;
    ioctl(handle_, FIONREAD, &waiting);
    // Room for at least one byte: recv() into an empty buffer could return 0, which is taken for
    // the end of the connection below.
    Bytes received(size_t(std::max(waiting, 1)));
    const ssize_t size = recv(handle_, received.data(), received.size(), 0);
    isEnded_ = isEnded_ || size == 0 || (size < 0 && errno != EAGAIN && errno != EINTR);
    received.resize(size_t(std::max<ssize_t>(size, 0)));
    return received;
}

void TcpSocket::send(const Bytes& bytes)
{
    unsent_.insert(unsent_.end(), bytes.begin(), bytes.end());
    flush();
}

void TcpSocket::flush()
{
    if (unsent_.empty())
        return;
    if (isEnded_)
        fail(EPIPE);
    // Without MSG_NOSIGNAL a closed connection would raise SIGPIPE. The system may take only a
    // part: if it takes 6 of 10 bytes, 4 stay for the next flush().
    const ssize_t size = ::send(handle_, unsent_.data(), unsent_.size(), MSG_NOSIGNAL);
    if (size >= 0)
        unsent_.erase(unsent_.begin(), unsent_.begin() + size);
    else if (errno != EAGAIN && errno != EINTR)
        fail(errno);
}
