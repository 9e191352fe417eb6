#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "backend/rpc/connection_settings.h"
#include "backend/rpc/rpc_events.h"
#include "backend/rpc/tcp_socket.h"
#include "engine/base/mutex.h"

namespace game {

// One connection from its beginning to its end, with its calls, events and listeners.
//
// Calls are written by their callers. Three threads do the rest: the receive thread, which also notices the
// end; the event thread, so that the handlers of events may wait for answers to calls of their own; the send
// thread, which pings (keep-alive) and goes on when a slow link doesn't take all at once.
class RpcConnection {
public:
    // lost runs on the receive thread, after the event thread has ended, unless Close was what ended the
    // connection.
    RpcConnection(TcpSocket socket, const ConnectionSettings& settings, std::function<void()> lost);
    // To be called after Join.
    ~RpcConnection() = default;

    bool IsUp() const { return up; }
    RpcEvents& Events() { return events; }

    BinaryValue Call(std::string_view service, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken& token);

    // Ends the connection: waiting calls fail at once. False when it has ended already. Doesn't wait for the
    // threads.
    bool Close();
    // Waits for its threads, which includes `lost`. Not from one of them.
    void Join();

private:
    class Signal;
    struct PendingCall;
    struct AnsweredCalls;

    void Run(const std::function<void()>& lost);
    void Receive();
    void Handle(std::string_view body, AnsweredCalls& answered);
    // Takes the call out of those without an answer. None when it isn't there: it has timed out, or is
    // answered.
    std::shared_ptr<PendingCall> Forget(const std::string& id);
    void SendFrame(std::string_view body, bool othersCall);
    void Write();
    void PingAndWriteRest();

    const ConnectionSettings settings;
    TcpSocket socket;
    RpcEvents events;
    std::atomic<bool> up{true};

    // Calls without an answer yet, by request id.
    Mutex callsMutex;
    std::unordered_map<std::string, std::shared_ptr<PendingCall>> calls GUARDED_BY(callsMutex);

    // One thread at a time writes, and takes along what others add meanwhile.
    Mutex sendMutex;
    std::string added GUARDED_BY(sendMutex);
    bool writing GUARDED_BY(sendMutex) = false;
    // Whether the link takes no more for now: the send thread is the one that writes then.
    bool blocked GUARDED_BY(sendMutex) = false;
    Condition blockedChanged;
    // Only whoever writes touches these.
    std::string outgoing;
    size_t written = 0;
    // Whether something came since the last ping, or a slow link took more.
    std::atomic<bool> isAlive{true};
    // Whether the last answer came within a millisecond.
    std::atomic<bool> answersAreQuick{false};

    Mutex joining;
    std::thread receiving GUARDED_BY(joining);
};

}  // namespace game
