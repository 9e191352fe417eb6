#pragma once

#include <memory>
#include <mutex>

#include "backend/rpc/rpc_client.h"
#include "engine/base/event.h"

namespace game {

enum class ConnectionState { Connected = 0, ConnectionFailed = 1, Disconnected = 2 };

// All times in milliseconds.
struct ConnectionSettings {
    // After so long without one a ping is sent, and after so long without any byte in answer the link counts as dead.
    int Timeout = 10000;
    int ConnectionTimeout = 10000;
    int RequestTimeout = 10000;
    // The body of a ping.
    uint8_t PongSignal = 1;
};

// The client's end of the connection to the back end. It can be connected again and again; each connection has its
// own calls, events and listeners, which end with it.
//
// There is neither encryption nor proof of who the server is: the protocol has none.
class ClientService : public RpcClient {
public:
    ClientService();
    ~ClientService() override;

    // For the connections made after a change.
    ConnectionSettings Settings;

    // Raised when the link is lost, on the connection's own thread; the next connect waits for the listeners, so they
    // must neither connect nor disconnect. Add listeners before the first connect.
    Event<> ConnectionFailed;
    // Raised by Disconnect, on its caller's thread.
    Event<> Disconnected;

    ConnectionState State() const;

    // Blocks until the connection is up; does nothing when it is. ConnectionFailedException "Can't connect to
    // {host}:{port}". Never on the main thread.
    void Connect(const std::string& host, int port);
    // Ends the connection, or the attempt to make one. Calls that wait fail. When it returns, no event and no
    // listener of a lost connection runs any more.
    void Disconnect();

    BinaryValue Call(std::string_view service, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken& token = {}) override;

    void AddEventListener(const std::shared_ptr<RpcEventListener>& listener) override;
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener) override;
    // Off: events wait, in order. Every connect turns it on.
    void SetProcessEvents(bool on);

private:
    class Connection;
    class Attempt;
};

}  // namespace game
