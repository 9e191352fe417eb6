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
    // Forgets what was set before.
    void Clear();
    // Readable while it is set.
    int Get() const { return event.Get(); }

private:
    Descriptor event;
};

// A TCP connection. One thread may receive while another one sends. Failures are SocketExceptions.
class TcpSocket {
public:
    using Deadline = std::chrono::steady_clock::time_point;

    // The first address of the host decides between IPv4 and IPv6; all of that family are tried in turn.
    // Throws at the deadline, also when the name lookup is what takes so long, and as soon as cancel is set.
    static TcpSocket Connect(const std::string& host, int port, Deadline deadline, const WakeUp& cancel);

    // Waits for something and returns how many bytes it was. Throws when the connection has ended.
    size_t Receive(char* data, size_t size);
    // Never waits. Returns how many bytes were taken: fewer than given when the other side is slow.
    size_t Send(const char* data, size_t size);
    // Waits until something can be sent, the connection has ended or the deadline has come.
    void WaitToSend(Deadline deadline) const;
    // Ends the connection and wakes whoever waits for it. Any thread, any number of times.
    void Shutdown();

private:
    explicit TcpSocket(Descriptor socket) : socket(std::move(socket)) {}
    Descriptor socket;
};

}  // namespace game
