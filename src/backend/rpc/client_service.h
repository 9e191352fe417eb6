#pragma once

#include <memory>

#include "backend/rpc/connection_settings.h"
#include "backend/rpc/rpc_client.h"
#include "engine/base/event.h"
#include "engine/base/mutex.h"

namespace game {

class RpcConnection;
class WakeUp;

enum class ConnectionState { Connected = 0, ConnectionFailed = 1, Disconnected = 2 };

// The client's end of the connection to the back end. It can be connected again and again; calls, events and
// listeners belong to one connection and end with it.
//
// The protocol has neither encryption nor a proof of who the server is.
class ClientService : public RpcClient {
public:
    ClientService();
    ~ClientService() override;

    // Settings for the connections that are made from now on.
    ConnectionSettings Settings;

    // Raised when the link was lost, on the connection's own thread. The next connect waits for the
    // listeners: they must neither connect nor disconnect. Add them before the first connect.
    Event<> ConnectionFailed;
    // Raised by Disconnect, on its caller's thread.
    Event<> Disconnected;

    ConnectionState State() const;

    // Blocks until the connection is up; does nothing when it is. ConnectionFailedException "Can't connect to
    // {host}:{port}" when there is none in time. Never on the main thread.
    void Connect(const std::string& host, int port);
    // Ends the connection, or the attempt to make one; waiting calls fail. It doesn't wait for the network,
    // but when it returns no event handler and no listener of ConnectionFailed runs any more.
    void Disconnect();

    BinaryValue Call(std::string_view service, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken& token = {}) override;

    void AddEventListener(const std::shared_ptr<RpcEventListener>& listener) override;
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener) override;
    // Whether events are handled; if not, they wait, in order. Every connect turns it on.
    void SetProcessEvents(bool on);

private:
    std::shared_ptr<RpcConnection> Connection() const;

    // Held while connecting, so that only one does; never by anybody who mustn't wait.
    Mutex connecting;
    // Held for moments only.
    mutable Mutex mutex;
    // The connection that was made last.
    std::shared_ptr<RpcConnection> connection GUARDED_BY(mutex);
    ConnectionState state GUARDED_BY(mutex) = ConnectionState::Disconnected;
    // Calls off the attempt that is under way.
    std::shared_ptr<WakeUp> attempt GUARDED_BY(mutex);
};

}  // namespace game
