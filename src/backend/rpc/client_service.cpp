/*
 * Makes, replaces and ends the one connection that calls and events go through. Connect holds
 * connecting for the whole attempt, but mutex only for the moments in which it reads or changes
 * attempt, connection and state. Disconnect takes only mutex, so it can call off an attempt that
 * another thread is waiting for. Calls and listeners use a copy of the connection pointer, outside
 * the lock.
 */
#include "backend/rpc/client_service.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/rpc_connection.h"

namespace game {

ClientService::ClientService() = default;

ClientService::~ClientService() {
    Disconnect();
}

ConnectionState ClientService::State() const {
    const Lock lock(mutex);
    // The field stays Connected when the link is lost, so the connection itself is asked. It can't
    // be null here: Connect sets both under one lock.
    if (state == ConnectionState::Connected && !connection->IsUp()) return ConnectionState::ConnectionFailed;
    return state;
}

std::shared_ptr<RpcConnection> ClientService::Connection() const {
    const Lock lock(mutex);
    return connection;
}

void ClientService::Connect(const std::string& host, int port) {
    const Lock onlyOne(connecting);
    if (State() == ConnectionState::Connected) return;
    // The listeners of a lost link may still be clearing up.
    if (const auto last = Connection()) last->Join();
    Logger::Debug("Connecting to server...");
    const auto thisAttempt = std::make_shared<WakeUp>();
    {
        const Lock lock(mutex);
        attempt = thisAttempt;
    }
    try {
        const auto deadline =
            std::chrono::steady_clock::now() + std::chrono::milliseconds(Settings.ConnectionTimeout);
        TcpSocket socket = TcpSocket::Connect(host, port, deadline, *thisAttempt);
        const Lock lock(mutex);
        // Disconnect may have come after the socket was up but before this lock. It has cleared
        // attempt then, and no connection may appear after it.
        if (attempt != thisAttempt) throw ConnectionFailedException("Disconnected meanwhile");
        attempt = nullptr;
        connection =
            std::make_shared<RpcConnection>(std::move(socket), Settings, [this] { ConnectionFailed(); });
        state = ConnectionState::Connected;
    } catch (...) {
        Logger::CurrentException();
        const Lock lock(mutex);
        attempt = nullptr;
        state = ConnectionState::ConnectionFailed;
        throw ConnectionFailedException("Can't connect to " + host + ":" + std::to_string(port),
                                        std::current_exception());
    }
    Logger::Debug("Connection successfully");
}

void ClientService::Disconnect() {
    Logger::Debug("Disconnect");
    std::shared_ptr<RpcConnection> last;
    bool closed = false;
    {
        const Lock lock(mutex);
        if (attempt) attempt->Set();
        attempt = nullptr;
        last = connection;
        // False for a link that was lost before: the state then goes on saying ConnectionFailed,
        // and Disconnected isn't raised.
        closed = last && last->Close();
        if (closed) state = ConnectionState::Disconnected;
    }
    // Event handlers may make calls, which need mutex to get the connection; joining under the
    // lock could wait for them for ever.
    if (last) last->Join();
    if (closed) Disconnected();
}

BinaryValue ClientService::Call(std::string_view service, std::string_view method,
                                std::vector<BinaryValue> params, const CancellationToken& token) {
    const std::shared_ptr<RpcConnection> current = Connection();
    if (!current) throw ConnectionFailedException();
    return current->Call(service, method, std::move(params), token);
}

void ClientService::AddEventListener(const std::shared_ptr<RpcEventListener>& listener) {
    // Without a connection the listener is dropped, not kept for the next one.
    if (const auto current = Connection()) current->Events().AddListener(listener);
}

void ClientService::RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener) {
    if (const auto current = Connection()) current->Events().RemoveListener(listener);
}

void ClientService::SetProcessEvents(bool on) {
    if (const auto current = Connection()) current->Events().SetProcessing(on);
}

}  // namespace game
