#include "net/socket/tcp_socket.h"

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

// Opens a socket and calls `begin`, which connects it to the address or listens there. The socket
// and the connections that it accepts send data without delay.
static int openSocket(const Text& address, int port, int (*begin)(int, const sockaddr*, socklen_t))
{
    const Addresses place = resolve(address, std::to_string(port), AI_NUMERICHOST);
    const int handle = socket(place->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (handle < 0)
        fail(errno);
    const int atOnce = 1;
    setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof(atOnce));
    if (begin(handle, place->ai_addr, place->ai_addrlen) != 0 && errno != EINPROGRESS) {
        const int problem = errno;
        close(handle);
        fail(problem);
    }
    return handle;
}

TcpSocket::TcpSocket(const Text& address, int port) : handle_(openSocket(address, port, connect)) {}

TcpSocket::TcpSocket(int accepted) : handle_(accepted) {}

TcpSocket::~TcpSocket()
{
    close(handle_);
}

bool TcpSocket::isConnected()
{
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

bool TcpSocket::isEnded() const
{
    return isEnded_;
}

static size_t bytesWaiting(int handle)
{
    int count = 0;
    ioctl(handle, FIONREAD, &count);
    return size_t(count);
}

// Reads until nothing waits, because the system may hand over the rest only when the beginning has
// been read. Whoever sends without end mustn't hold up the frame.
Bytes TcpSocket::receive()
{
    constexpr size_t enough = 1 << 20;
    Bytes received;
    do {
        const size_t before = received.size();
        received.resize(before + std::max<size_t>(bytesWaiting(handle_), 1));
        const ssize_t size = recv(handle_, &received[before], received.size() - before, 0);
        isEnded_ = isEnded_ || size == 0 || (size < 0 && errno != EAGAIN && errno != EINTR);
        received.resize(before + size_t(std::max<ssize_t>(size, 0)));
    } while (!isEnded_ && received.size() < enough && bytesWaiting(handle_) > 0);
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
    const ssize_t size =
        isEnded_ ? -1 : ::send(handle_, unsent_.data(), unsent_.size(), MSG_NOSIGNAL);
    const int problem = isEnded_ ? EPIPE : errno;
    if (size >= 0)
        unsent_.erase(unsent_.begin(), unsent_.begin() + size);
    else if (problem != EAGAIN && problem != EINTR) {
        unsent_.clear();  // otherwise every later flush() would fail again
        fail(problem);
    }
}

// Listens at an address, even while old connections there are still closing, which takes a minute.
static int openDoor(int handle, const sockaddr* place, socklen_t size)
{
    const int yes = 1;
    setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    return bind(handle, place, size) == 0 ? listen(handle, SOMAXCONN) : -1;
}

TcpListener::TcpListener(const Text& address, int port)
    : handle_(openSocket(address, port, openDoor))
{
}

TcpListener::~TcpListener()
{
    close(handle_);
}

int TcpListener::port() const
{
    sockaddr_in6 place{};  // its port lies where an IPv4 address has it too
    socklen_t size = sizeof(place);
    getsockname(handle_, reinterpret_cast<sockaddr*>(&place), &size);
    return ntohs(place.sin6_port);
}

std::unique_ptr<TcpSocket> TcpListener::accept()
{
    const int accepted = accept4(handle_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    return accepted < 0 ? nullptr : std::make_unique<TcpSocket>(accepted);
}
