#pragma once

#include <atomic>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <random>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "backend/rpc/connection_settings.h"
#include "backend/rpc/rpc_events.h"
#include "backend/rpc/tcp_socket.h"

namespace game {

// One connection from its beginning to its end, with its calls, events and listeners.
//
// It has two threads. The link thread receives, pings, sends what a slow link didn't take at once, and notices the end.
// The event thread delivers events, so that their handlers may wait for answers to calls of their own. Calls are
// written by their callers.
class RpcConnection {
public:
    // lost runs on the link thread, after the event thread has ended, unless Close was what ended the connection.
    RpcConnection(TcpSocket socket, const ConnectionSettings& settings, std::function<void()> lost);
    // Join first.
    ~RpcConnection() = default;

    bool IsUp() const { return up; }
    RpcEvents& Events() { return events; }

    BinaryValue Call(std::string_view service, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken& token);

    // Ends it: waiting calls fail at once. False when it has ended already. Doesn't wait for the threads.
    bool Close();
    // Waits for both threads, which includes `lost`. Not from one of them.
    void Join();

private:
    struct PendingCall;

    void Run(const std::function<void()>& lost);
    void ReceiveAndPing();
    void Handle(std::string_view body);
    std::string NewId();
    void SendFrame(std::string_view body);
    void Write(std::unique_lock<std::mutex>& lock);

    const ConnectionSettings settings;
    TcpSocket socket;
    RpcEvents events;
    std::atomic<bool> up{true};

    // Calls without an answer yet, by request id.
    std::mutex callsMutex;
    std::unordered_map<std::string, std::shared_ptr<PendingCall>> calls;
    std::mt19937_64 random;

    // One thread at a time writes, and takes along what others add meanwhile. When the link takes no more for now,
    // the link thread goes on with the rest.
    std::mutex sendMutex;
    std::string added;
    std::string outgoing;
    size_t written = 0;
    bool writing = false;
    std::atomic<bool> blocked{false};
    WakeUp wake;

    std::mutex joining;
    std::thread link;
};

}  // namespace game
