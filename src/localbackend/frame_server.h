#pragma once

#include <atomic>
#include <chrono>
#include <map>
#include <string>
#include <string_view>

#include "backend/rpc/frame_reader.h"
#include "backend/rpc/tcp_socket.h"
#include "engine/base/error.h"

namespace game {

// The address can't be had: another program of this computer has it, most likely.
class AddressTakenException : public InvalidOperationException {
public:
    using InvalidOperationException::InvalidOperationException;
};

// The server's end of the protocol's TCP connections: takes them, and cuts what arrives into frames. All on
// the thread that calls Run.
class FrameServer {
public:
    // Ids are never used twice.
    using ConnectionId = int;

    class Listener {
    public:
        virtual ~Listener() = default;
        // A frame has arrived. Its body is valid during the call only, which may send and close.
        virtual void OnFrame(ConnectionId from, std::string_view body) = 0;
        // A connection is gone, whoever closed it.
        virtual void OnClosed(ConnectionId connection) = 0;
    };

    // Port 0 takes a free one. AddressTakenException.
    FrameServer(const std::string& address, int port);

    int Port() const { return port; }
    // May be called from any thread.
    int ConnectionCount() const { return connectionCount; }

    // Serves clients until the flag is set; Wake makes it look at the flag at once.
    void Run(Listener& listener, const std::atomic<bool>& isEnding);
    void Wake() { wake.Set(); }

    // The client's numeric address.
    const std::string& RemoteAddress(ConnectionId connection) const {
        return connections.at(connection).address;
    }
    // The numeric address at which the client has reached this server.
    std::string LocalAddress(ConnectionId connection) const;

    // Adds a frame to what goes out; nothing when the connection is gone.
    void Send(ConnectionId to, std::string_view body);
    // Whether much is waiting for a client. Whoever sends them more should pause: the client would be cut off
    // for it.
    bool IsBehind(ConnectionId connection) const;
    // Leaves a client's requests alone for as long as a slow line takes for so many bytes.
    void Pause(ConnectionId connection, size_t bytes);
    // Marks a client as known. One that isn't known within seconds is cut off: places are few.
    void SetKnown(ConnectionId connection);
    // Closes a connection after what was sent to it has left, as far as it takes that at once.
    void Close(ConnectionId connection);

private:
    using Clock = std::chrono::steady_clock;

    struct Connection {
        Descriptor socket;
        // Where the client is.
        std::string address;
        FrameReader input;
        std::string output;
        // How much of the output has left.
        size_t sent = 0;
        Clock::time_point lastHeard;
        Clock::time_point since;
        Clock::time_point pauseEnd;
        bool isKnown = false;
        bool isClosing = false;
    };

    void Wait();
    void Accept();
    // Whether there is a place for one more client from there. When there is none left, the address that has the
    // most gives one up: its oldest client goes, rather one that isn't known yet.
    bool MakePlace(const std::string& address);
    // One request of each address, from whoever there has waited longest: nobody keeps the others waiting, however
    // much they ask, and with however many connections.
    void TakeTurns(Listener& listener);
    // Whether there was a request.
    bool TakeTurn(ConnectionId id, Connection& connection, Listener& listener);
    static void Receive(Connection& connection);
    static void Flush(Connection& connection);
    static void ForgetOutput(Connection& connection);
    // Cuts off the client for whom most is waiting, at the address where most is, when it is too much.
    void LimitOutput();

    Descriptor door;
    WakeUp wake;
    int port = 0;
    ConnectionId lastId = 0;
    // The connections, the oldest first.
    std::map<ConnectionId, Connection> connections;
    // Somebody may have more requests here that wait for their turn.
    bool isBusy = false;
    std::atomic<int> connectionCount{0};
};

}  // namespace game
