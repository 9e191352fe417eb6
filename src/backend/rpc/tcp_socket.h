#pragma once

#include <chrono>
#include <cstddef>
#include <string>

#include "engine/base/error.h"

namespace game {

class SocketException : public Exception {
public:
    using Exception::Exception;
};

// Owns a file descriptor.
class Descriptor {
public:
    Descriptor() = default;
    explicit Descriptor(int fd) : fd(fd) {}
    Descriptor(Descriptor&& other) noexcept : fd(other.fd) { other.fd = -1; }
    Descriptor& operator=(Descriptor&& other) noexcept;
    ~Descriptor();
    int Get() const { return fd; }

private:
    int fd = -1;
};

// Wakes a thread that waits for a socket. Any thread.
class WakeUp {
public:
    WakeUp();
    void Set();
    // What was set before is gone.
    void Clear();
    // Readable while it is set.
    int Get() const { return event.Get(); }

private:
    Descriptor event;
};

// A TCP connection that never blocks. Failures are SocketExceptions.
class TcpSocket {
public:
    using Deadline = std::chrono::steady_clock::time_point;

    // The first address of the host decides between IPv4 and IPv6; all of that family are tried in turn. Throws at the
    // deadline, also when the name lookup is what takes so long, and as soon as cancel is set.
    static TcpSocket Connect(const std::string& host, int port, Deadline deadline, const WakeUp& cancel);

    // Returns how many bytes were taken: fewer than given when the other side is slow.
    size_t Send(const char* data, size_t size);
    // Returns how many bytes there were, none when nothing is there yet. Throws when the other side has closed.
    size_t Receive(char* data, size_t size);
    // Ends the connection and wakes whoever waits for it. Any thread, any number of times.
    void Shutdown();

    // Until something can be received, or sent if so wished, the wake-up is set or the deadline has come.
    // Returns whether it can be sent.
    bool Wait(bool toSend, const WakeUp& wake, Deadline deadline) const;

private:
    explicit TcpSocket(Descriptor socket) : socket(std::move(socket)) {}
    Descriptor socket;
};

}  // namespace game
