/*
 * Opens TCP connections under a deadline that another thread can cut short, and moves bytes over
 * them. Connect resolves the host, tries its addresses on non-blocking sockets and hands over a
 * blocking one. Each wait on the way polls the cancel event next to what it waits for. After that
 * Receive blocks, while Send takes what fits at once and leaves the waiting to WaitToSend.
 * Shutdown ends both directions but leaves the descriptor open for its owner to close.
 */
#include "backend/rpc/tcp_socket.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <memory>
#include <thread>

namespace game {

namespace {

// The default argument reads errno at the call, so no other system call may come between the
// failure and this.
[[noreturn]] void ThrowError(const char* what, int error = errno) {
    throw SocketException(std::string(what) + ": " + std::strerror(error));
}

// Waits for any of the descriptors; false when the deadline came first.
template <size_t N>
bool Poll(pollfd (&descriptors)[N], TcpSocket::Deadline deadline) {
    for (;;) {
        // Rounded up, so that 0.4 ms left waits 1 ms instead of spinning with 0. A deadline in the
        // past becomes 0, which still looks at the descriptors once.
        const auto left =
            std::chrono::ceil<std::chrono::milliseconds>(deadline - std::chrono::steady_clock::now()).count();
        const int count = poll(descriptors, N, int(std::clamp<int64_t>(left, 0, 1 << 30)));
        if (count > 0) return true;
        if (count < 0 && errno != EINTR) ThrowError("poll");
        // A longer wait than the cap of 1 << 30 ms, about 12 days, has only finished one stretch
        // and goes round again.
        if (count == 0 && left <= 1 << 30) return false;
    }
}

void WaitFor(int fd, short events, TcpSocket::Deadline deadline, const WakeUp& cancel) {
    pollfd descriptors[] = {{fd, events, 0}, {cancel.Get(), POLLIN, 0}};
    if (!Poll(descriptors, deadline)) throw SocketException("Nobody answers");
    // Checked after the wait, so a cancel wins even when fd is ready too.
    if (descriptors[1].revents) throw SocketException("The attempt to connect was given up");
}

// Shared by the caller and the lookup thread; whichever lets go last frees the addresses. The
// thread writes error and addresses before it sets done, and the caller reads them only after
// that.
struct Lookup {
    std::string host;
    std::string port;
    WakeUp done;
    int error = 0;
    addrinfo* addresses = nullptr;

    void Run(int flags) {
        addrinfo hints{};
        hints.ai_socktype = SOCK_STREAM;
        hints.ai_flags = flags;
        error = getaddrinfo(host.c_str(), port.c_str(), &hints, &addresses);
    }
    ~Lookup() {
        if (addresses) freeaddrinfo(addresses);
    }
};

std::shared_ptr<Lookup> FindAddresses(const std::string& host, int port, TcpSocket::Deadline deadline,
                                      const WakeUp& cancel) {
    auto lookup = std::make_shared<Lookup>();
    lookup->host = host;
    lookup->port = std::to_string(port);
    lookup->Run(AI_NUMERICHOST);
    if (lookup->error) {
        // A lookup can't be called off: when it takes too long its thread is left to end alone, with all it
        // needs.
        std::thread([lookup] {
            lookup->Run(0);
            lookup->done.Set();
        }).detach();
        WaitFor(lookup->done.Get(), POLLIN, deadline, cancel);
        lookup->done.Clear();
    }
    if (lookup->error) throw SocketException("Unknown host: " + std::string(gai_strerror(lookup->error)));
    return lookup;
}

}  // namespace

// The old descriptor moves into other and is closed when that is destroyed.
Descriptor& Descriptor::operator=(Descriptor&& other) noexcept {
    std::swap(fd, other.fd);
    return *this;
}

Descriptor::~Descriptor() {
    if (fd >= 0) close(fd);
}

WakeUp::WakeUp() : event(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    if (event.Get() < 0) ThrowError("eventfd");
}

// Adds 1 to the event's counter. The write can fail only when the counter is full, and then it is
// readable anyway.
void WakeUp::Set() {
    const uint64_t one = 1;
    [[maybe_unused]] const ssize_t done = write(event.Get(), &one, sizeof(one));
}

// One read takes the whole count: after three Sets a single Clear is enough. With nothing set it
// returns at once, as the event doesn't block.
void WakeUp::Clear() {
    uint64_t count;
    [[maybe_unused]] const ssize_t done = read(event.Get(), &count, sizeof(count));
}

TcpSocket TcpSocket::Connect(const std::string& host, int port, Deadline deadline, const WakeUp& cancel) {
    const std::shared_ptr<Lookup> lookup = FindAddresses(host, port, deadline, cancel);
    int error = 0;
    for (const addrinfo* address = lookup->addresses; address; address = address->ai_next) {
        if (address->ai_family != lookup->addresses->ai_family) continue;
        Descriptor socket(::socket(address->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
        if (socket.Get() < 0) ThrowError("socket");
        // Forgets the failure of the address before.
        error = 0;
        if (connect(socket.Get(), address->ai_addr, address->ai_addrlen) != 0) error = errno;
        if (error == EINPROGRESS) {
            WaitFor(socket.Get(), POLLOUT, deadline, cancel);
            // Writable means only that the attempt is over. SO_ERROR replaces EINPROGRESS with the
            // outcome: 0 when connected, otherwise the reason, such as ECONNREFUSED.
            socklen_t size = sizeof(error);
            if (getsockopt(socket.Get(), SOL_SOCKET, SO_ERROR, &error, &size) != 0) error = errno;
        }
        // A refusal moves on to the next address, and the socket closes itself. The deadline and
        // cancel throw from WaitFor and end the whole attempt.
        if (error) continue;
        // Blocking again, because Receive relies on recv to wait. Send asks for MSG_DONTWAIT
        // itself.
        fcntl(socket.Get(), F_SETFL, fcntl(socket.Get(), F_GETFL) & ~O_NONBLOCK);
        // Requests are small and somebody waits for each.
        const int on = 1;
        setsockopt(socket.Get(), IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
        // What the system holds back on a slow link goes out before the next ping, so it is little.
        const int unsent = 64 * 1024;
        setsockopt(socket.Get(), IPPROTO_TCP, TCP_NOTSENT_LOWAT, &unsent, sizeof(unsent));
        return TcpSocket(std::move(socket));
    }
    ThrowError("connect", error);
}

// size must be above 0, since a result of 0 is taken for the end of the connection.
size_t TcpSocket::Receive(char* data, size_t size) {
    for (;;) {
        const ssize_t received = recv(socket.Get(), data, size, 0);
        if (received > 0) return size_t(received);
        if (received == 0) throw SocketException("The connection was closed");
        if (errno != EINTR) ThrowError("recv");
    }
}

// MSG_NOSIGNAL turns a write to a closed connection into an error instead of a SIGPIPE that would
// end the process. After 0 or a partial count the caller sends the rest later.
size_t TcpSocket::Send(const char* data, size_t size) {
    const ssize_t sent = send(socket.Get(), data, size, MSG_NOSIGNAL | MSG_DONTWAIT);
    if (sent >= 0) return size_t(sent);
    if (errno == EAGAIN || errno == EINTR) return 0;
    ThrowError("send");
}

// The result doesn't tell which of the three it was; the next Send does, by throwing if the
// connection has ended.
void TcpSocket::WaitToSend(Deadline deadline) const {
    pollfd descriptors[] = {{socket.Get(), POLLOUT, 0}};
    Poll(descriptors, deadline);
}

// A blocked recv returns 0 and Receive throws. The descriptor's number can't be reused while other
// threads still hold it, as it isn't closed here.
void TcpSocket::Shutdown() {
    shutdown(socket.Get(), SHUT_RDWR);
}

}  // namespace game
