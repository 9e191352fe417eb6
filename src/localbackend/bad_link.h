#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <thread>
#include <vector>

#include "engine/base/mutex.h"

namespace game {

// A proxy between clients and the back end, for tests: a connection that can be cut. To the back end its clients
// are at 127.0.0.1, or at another address of this computer.
class BadLink {
public:
    explicit BadLink(int target, uint32_t host = 1) : target(target), host(host) {
        sockaddr_in address = Loopback(0);
        socklen_t size = sizeof(address);
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 8);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        accepting = std::thread([this] { Accept(); });
    }
    ~BadLink() {
        shutdown(listener, SHUT_RDWR);
        accepting.join();
        Cut();
        for (std::thread& thread : threads) thread.join();
        for (const int end : ends) close(end);
        close(listener);
    }
    int Port() const { return port; }
    // Requests still arrive, and nothing comes back.
    void LoseAnswers(bool value) { losesAnswers = value; }
    void Cut() {
        const Lock lock(mutex);
        for (const int end : ends) shutdown(end, SHUT_RDWR);
    }

private:
    static sockaddr_in Loopback(int port, uint32_t host = 1) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(port));
        address.sin_addr.s_addr = htonl(127 << 24 | host);
        return address;
    }
    void Accept() {
        for (;;) {
            const int client = accept(listener, nullptr, nullptr);
            if (client < 0) return;
            const int server = socket(AF_INET, SOCK_STREAM, 0);
            const sockaddr_in from = Loopback(0, host), address = Loopback(target);
            bind(server, reinterpret_cast<const sockaddr*>(&from), sizeof(from));
            connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof(address));
            const Lock lock(mutex);
            ends.insert(ends.end(), {client, server});
            threads.emplace_back([=, this] { Pass(client, server, false); });
            threads.emplace_back([=, this] { Pass(server, client, true); });
        }
    }
    void Pass(int from, int to, bool isAnswer) {
        char bytes[4096];
        ssize_t size = 0;
        while ((size = recv(from, bytes, sizeof(bytes), 0)) > 0) {
            if (isAnswer && losesAnswers) continue;
            // The socket waits until it has taken all.
            if (send(to, bytes, size_t(size), MSG_NOSIGNAL) != size) break;
        }
        shutdown(from, SHUT_RDWR);
        shutdown(to, SHUT_RDWR);
    }

    const int target;
    const uint32_t host;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::atomic<bool> losesAnswers{false};
    std::thread accepting;
    Mutex mutex;
    std::vector<int> ends GUARDED_BY(mutex);
    std::vector<std::thread> threads;
};

}  // namespace game
